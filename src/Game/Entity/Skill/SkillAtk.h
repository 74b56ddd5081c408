// A way to strike, with a weapon or bare hands.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingFactory.h"

// The five weapon kinds that skills are made for, numbered.
namespace WeaponTypeUtil {
int ToIndex(int flag);  // fist 0, sword 1, sabre 2, staff 3, whip 4; 0 for any other
int ToFlag(int index);
// Whether a skill for that weapon can be used with the one in hand; bare hands are WeaponType::Quan.
bool Fits(int wanted, int held);
}  // namespace WeaponTypeUtil

class SkillAtk : public Skill {
 public:
  int PosValue = 1, NegValue = 1;  // which share of positive and negative energy it asks for

  void Init() override;
  std::string GetDesc() override;
  int GetInt(const Name& key) override;
  int KindCode() override;
  int PropBase(const Name& key) override;
  static int PropCapOf(int element, const Name& key);

  int Param4() { return Column("param4").ToInt(); }  // WeaponType
  int Param6() { return Column("param6").ToInt(); }  // its element
  static int WeaponIndexOf(int flag);                // the element of a weapon
  float FpUseRate();
  float CostFactor() override;
};
