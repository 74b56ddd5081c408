// Makes the object of the right class for a thing id.
#pragma once
#include "Engine/Core/Texts.h"
#include "Game/Entity/Thing.h"

// What weapons and attack skills belong to; bare hands are 0.
struct WeaponTypes {
  enum Type : int { None = 0, Quan = 0, Jian = 1, Dao = 2, Gun = 4, Zhang = 8, Bian = 16, All = 31 };
};
using WeaponType = WeaponTypes::Type;

namespace ThingFactory {
// With a row no table is asked. Only a role id without a role gives none. The thing has no owner yet.
Ref<Thing> Create(const std::string& tid, Ref<JsonObject> row = nullptr);
// One that nobody will have, only to be looked at or weighed: the dice of the life are left alone.
Ref<Thing> Sample(const std::string& tid);

// The next thing made gets these as its `param1` and `param2`.
void SetNextParams(const Args& args);
void ClearNextParams();

// Keys of things that do not stack: "-1", "-2" and so on. The counter belongs to the life.
std::string NewTempId();
int TempIdCounter();
void SetTempIdCounter(int n);

std::string WeaponKindName(int kind);
}  // namespace ThingFactory
