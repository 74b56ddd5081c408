// An achievement, counted over all lives.
#pragma once
#include <optional>

#include "Game/Entity/BaseObject.h"

class ThingGetEntry;

class Achieve : public Object {
 public:
  explicit Achieve(Ref<JsonObject> row) : Row(std::move(row)) {}

  Ref<JsonObject> Row;
  int Count = 0;  // how often it was reached
  int Got = 0;    // how often its bonus was taken

  std::string Id() { return Row->Text("id"); }
  int Type() { return Row->Int("type"); }
  int SubType() { return Row->Int("sub_type"); }
  std::string Param0() { return Row->Text("param0"); }
  std::string Param1() { return Row->Text("param1"); }
  int Target() { return Row->Int("target"); }
  int GameCount() { return Row->Int("game_count"); }  // how often in one life
  int GetNum() { return Row->Int("get_num"); }        // how often the bonus can be taken
  std::string Desc();

  bool IsOver() { return Count >= Target(); }
  bool IsAllGot() { return Got >= GetNum(); }
  const std::vector<Ref<ThingGetEntry>>& BonusItems();
  void GetBonus();

  void AddCount(int n);
  void Clear();
  void SaveTo(JsonObject* json);
  void LoadFrom(JsonObject* json);

 private:
  std::optional<std::vector<Ref<ThingGetEntry>>> bonusItems;  // once they are read
};
