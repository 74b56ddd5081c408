// One deed in the chronicle of a life.
#pragma once
#include "Game/Entity/BaseObject.h"

// The built-in deeds, by their row in table "log_point".
enum class LogPointId {
  None = 0,
  Title = 1,
  RoleStar = 2,
  SkillStar = 3,
  EquipLv = 4,
  RolePass = 5,
  SkillMake = 6,
  PlacePos = 101,
  PlaceCreate = 102,
  PlaceLv = 103,
  PlaceEnter = 104,
  PlaceKill = 105,
  RelaMgr = 111,
  RelaTeam = 112,
  RelaBorn = 113,
  FightPrac = 121,
  EventMain = 131,
  EventProp = 132,
  EventRela = 133,
};

// How a deed is told; the first six are numbered one lower than their ids.
enum class LogPointType {
  None = -1,
  Title = 0,
  RoleStar = 1,
  SkillStar = 2,
  EquipLv = 3,
  RolePass = 4,
  SkillMake = 5,
  PlacePos = 101,
  PlaceCreate = 102,
  PlaceLv = 103,
  PlaceEnter = 104,
  PlaceKill = 105,
  RelaMgr = 111,
  RelaTeam = 112,
  RelaBorn = 113,
  FightPrac = 121,
  EventMain = 131,
  EventProp = 132,
  EventRela = 133,
};

enum class CombineMode { None = -1, Max, Min, Add, Array };

class LogPoint : public BaseObject {
 public:
  std::string TableName() override { return "log_point"; }
  void Fields(Record& r) override;
  std::string Desc() override { return LineText(true); }
  std::string GetDesc() override { return LineText(false); }

  // What the deed was, and whom or what it concerned; parts are joined by ";".
  void Set(const std::string& key, const std::string& value);
  void NoteQuestion();  // for a deed of the story: what was asked just now, and of whom
  const std::string& Value() { return value; }
  const std::string& Key() { return key; }
  int IntValue();
  const std::vector<std::string>& ValueList();
  const std::vector<std::string>& KeyList();
  void SetValueList(std::vector<std::string> list);
  void SetKeyList(std::vector<std::string> list);

  // Several of one kind in a year become one.
  bool KeepsBest() { return static_cast<int>(ValueType()) < 2; }
  bool IsBetterThan(LogPoint* other);
  void Merge(LogPoint* newer);

  LogPointType Type() { return static_cast<LogPointType>(Column("type").ToInt()); }
  CombineMode ValueType() { return static_cast<CombineMode>(Column("value_type").ToInt()); }
  CombineMode KeyType() { return static_cast<CombineMode>(Column("key_type").ToInt()); }
  int Pri() { return Column("pri").ToInt(); }
  std::string ValueColor() { return Column("value_color").ToStr(); }
  std::string KeyColor() { return Column("key_color").ToStr(); }

  std::string LineText(bool rich);
  std::string ValueText(bool rich);
  std::string KeyText(bool rich);

 private:
  std::string StoryText(bool rich);

  std::string key, value;
  std::vector<std::string> keyList, valueList;
};
