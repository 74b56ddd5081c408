// One passage of inner energy that a role opens level by level.
#pragma once
#include "Game/Entity/BaseBattleObject.h"

class Calc1;
class Role;

class RolePass : public BaseBattleObject {
 public:
  Weak<Role> owner;

  std::string TableName() override { return "role_pass"; }
  void Init() override;
  void Fields(Record& r) override;

  int Level() { return level; }
  void SetLevel(int value);
  int MaxLevel() { return Column("max_level").ToInt(); }
  float Progress() { return progress; }  // toward the next level, below 1
  void SetProgress(float value);
  int FpType() { return Column("fp_type").ToInt(); }  // the sign of the energy it serves
  int NeedStar() { return Column("need_star").ToInt(); }

  // Once complete, some can be walked again for a bonus of up to 100 percent.
  bool CanReset() { return Column("can_reset").ToInt() == 1; }
  bool CanPass() { return CanReset() && upCrit < 100; }
  int UpCrit() { return upCrit; }
  void SetBonusPercent(int value);
  static float PassRate();

  int AirPass() { return Column("air_pass").ToInt(); }  // what all levels cost together
  int AirPerLevel();
  float AirMakeRate() { return Column("air_make").ToFloat() / 1000; }
  float AirRate();

  // What it gives. A level of -1 is the present one with its progress.
  int GetPropValue(const Name& key, int def = 0) override;
  virtual int PassPropValue(const Name& key, float level = -1);
  std::vector<Ref<Calc1>> Calculators();

 private:
  OrderedMap<Ref<Calc1>> calcs;
  int level = 0, upCrit = 0;
  float progress = 0;
};
