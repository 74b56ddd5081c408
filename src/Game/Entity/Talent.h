// What somebody is born with or grows into: one value, in thousandths, whose meaning depends on the kind.
#pragma once
#include "Game/Entity/ThingItem.h"

class Skill;

struct TalentKinds {
  enum Kind : int {
    SkillAtk = 0,
    SkillFp = 1,
    SkillFly = 2,
    SkillIq = 3,
    SkillSpecial = 4,
    RoleLevel = 5,
    RoleStar = 6,
    RoleFp = 7,
    FpMake = 20,
    FpUse = 21,
    Feel = 22,
    AtkJian = 23,
    FpDao = 24,
    Fly = 25,
    LearnSkillAtkQuan = 40,
    LearnSkillAtkJian = 41,
    LearnSkillAtkDao = 42,
    LearnSkillAtkGun = 43,
    LearnSkillAtkBian = 44,
    AddSkillAtkQuan = 45,
    AddSkillAtkJian = 46,
    AddSkillAtkDao = 47,
    AddSkillAtkGun = 48,
    AddSkillAtkBian = 49,
    AddDef = 50,
    AddFpMax = 51,
    AddCrit = 52,
    AddAtk = 53,
    AddEvd = 54,
    AddMoney = 55,
    AddMind = 56,
    AddContri = 57,
    FiveElements = 100,  // which element somebody belongs to, and how strongly
  };
};
using TalentKind = TalentKinds::Kind;

class Talent : public ThingItem {
 public:
  bool keepBest = false;  // the next roll may only improve it

  void Init() override;
  std::string GetDesc() override;
  int GetInt(const Name& key) override;
  void SetLevel(int value) override;

  int Value() { return GetInt("v"); }
  float Value01() { return Value() / 1000.0f; }
  std::string ValueText();
  void SetValue(int value);
  void RollValue();

  // Some kinds work only with a certain weapon, school or thing.
  bool IsConditional();
  bool IsActive();

  int Element() { return Column("param6").ToInt(); }
  float InheritRatio() { return (Column("param4").ToInt() - GetInt("r")) / 1000.0f; }  // that a partner's passes on
  float ChildChance() { return Column("param5").ToInt() / 1000.0f; }

 private:
  Found<Skill> Strengthened();    // the skill that it makes stronger now
  bool HasItsElement(int index);  // whether its holder belongs to the element that it asks for
};
