// A role in a battle, with the values that blows read. They are read once, and again after Changed(): a battle of two
// asks for them a hundred times. Breath that it spends moves its power alone, by one term.
#pragma once
#include <optional>

#include "Game/System/Battle/DamageCalc.h"

class SkillAtk;

// What blows read of somebody.
struct FightValues {
  int power = 0, fp = 0;  // the power that it had with so much breath
  int atk = 0, def = 0, hit = 0, evd = 0, blk = 0, crit = 0, critdef = 0;
  float critTimes = 1;  // of a critical blow
  float damageAdd = 0, damageSub = 0, damageBack = 0, drain = 0, drainFp = 0;
  float fpRate = 0;  // how much of its breath goes into a blow
  int element = 0;
  float interval = 1;  // the battle time between two actions
};

class Fighter {
 public:
  explicit Fighter(Ref<Role> role, int group = 0) : role(std::move(role)), group(group) {}

  const Ref<Role> role;
  int group;  // the number of its side

  // For one battle somebody can be as strong as the story needs him: so many times what he is.
  void SetScale(float factor);
  int HpMax();

  const FightValues& Now() { return values ? *values : Read(); }
  void Changed() { values.reset(); }
  void NoticeChanges();  // since the last battle
  double Power();

  // A blow, and what comes back from it. Without a roll it lands for certain.
  Blow Strike(Fighter& target, bool roll = true);

  // What its breath adds to a blow, and what that costs.
  int64_t FpAttackValue(Fighter& target, int& spent);
  void SpendFp(int n);
  void Regain(int64_t amount);  // health, and stamina with it
  // Before it strikes, whoever is half exhausted turns breath into stamina.
  void CatchBreath();

 private:
  const FightValues& Read();
  int Scaled(int value) const;
  std::optional<FightValues> values;
  float scale = 1;
  int against = -1;  // the element of its last target, and what its skill made of breath then
  float fpFactor = 0;
};
