// A soul: a gift that the account buys once and every later life receives.
#pragma once
#include <optional>

#include "Game/Entity/BaseObject.h"

class Role;
class Thing;
class ThingGetEntry;

enum class SoulKind { Property = 0, Thing = 1, Shop = 2, All = 99 };
enum class SoulCondKind { None, Achieve };

class SoulEntry : public Object {
 public:
  explicit SoulEntry(Ref<JsonObject> row) : Row(std::move(row)) {}

  Ref<JsonObject> Row;

  std::string Id() { return Row->Text("id"); }
  SoulKind Kind() { return static_cast<SoulKind>(Row->Int("type")); }
  std::string Param1() { return Row->Text("param1"); }
  std::string Param2() { return Row->Text("param2"); }
  int Amount() { return Row->Int("param2"); }
  int Cost() { return Row->Int("soul"); }
  std::string Name();
  std::string Desc();
  Ref<Sprite> Icon();

  bool Owned() { return owned; }
  void SetOwned(bool value);
  void SaveOwned(JsonObject* souls);
  void LoadOwned(JsonObject* souls);

  // What must be achieved first.
  SoulCondKind CondKind() { return static_cast<SoulCondKind>(Row->Int("cond_type")); }
  std::string CondParam() { return Row->Text("cond_param"); }
  bool IsCondMet();
  std::string CondText();

  // What it gives: a property, leave for things to pass on, or a pack of things.
  void ApplyTo(Role* role);
  std::string ThingId();
  std::string Key();
  std::string Match();
  bool MatchesThing(Thing* thing);
  const std::vector<Ref<ThingGetEntry>>& Items();

 private:
  bool owned = false;
  std::optional<std::vector<Ref<ThingGetEntry>>> items;  // once they are read
};
