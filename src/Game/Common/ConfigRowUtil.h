// The columns that many tables share. A missing row reads as an empty one.
#pragma once
#include "Engine/Core/Json.h"

class Sprite;

namespace ConfigRowUtil {
// In the player's language, when the table "lang" has the text. With `replace` the texts of mods and of the player win.
std::string GetName(const Ref<JsonObject>& row, bool replace = true);
std::string GetNameIn(int language, const Ref<JsonObject>& row);
// A name that is in no table: the row keeps it in both languages, until its column "name" gets another.
void SetName(const Ref<JsonObject>& row, const std::string& chinese, const std::string& english);
std::string GetDesc(const Ref<JsonObject>& row);
std::string Localize(const std::string& text, bool replace = true);

std::string GetIcon(const Ref<JsonObject>& row);
Ref<Sprite> GetIconSprite(const Ref<JsonObject>& row);

// Whether a column like "+2005-1-3.5;3001-2" names a thing.
bool Lists(const Ref<JsonObject>& row, const Name& column, const std::string& thingId);

std::string SexText(int sex);
bool IsAdult(const Ref<JsonObject>& row);  // others are in no fight, team or suit, and nobody's lover
bool CanMarry(const Ref<JsonObject>& row);
// The number of their home, or from 0 down what they are instead of somebody who has one (Role::KindOfRow).
int HomeNumber(const Ref<JsonObject>& row);
bool LivesSomewhere(const Ref<JsonObject>& row);  // at a place of the country
bool IsPlaceless(const Ref<JsonObject>& row);     // belongs to no place and stands for none
}  // namespace ConfigRowUtil
