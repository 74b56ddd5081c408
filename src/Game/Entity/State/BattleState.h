// What lies on a fighter during a battle: weakened, stunned, silenced. It lives in battle time, and there is a class
// for each effect.
//
// Columns: "param1" the effect · "param2" "seconds;interval" · "param3" what it does, mostly at every interval ·
// "param6" what it does at its beginning.
#pragma once
#include "Game/Entity/State/RoleState.h"

class BattleState : public RoleState {
 public:
  enum class BattleEffect {
    Prop = 200,
    Stun = 300,
    Silent = 301,
    DontAddThing = 600,
    SkillEffect = 601,
    Immune = 602,
    NextMust = 603,
  };
  static Ref<BattleState> Make(BattleEffect effect);

  Ref<Object> source;  // the skill effect type that laid it on

  int KindCode() override { return RoleState::KindCode() + static_cast<int>(EffectKind()); }
  std::string GetDesc() override { return BattleDesc(); }
  std::string BattleDesc();

  BattleEffect EffectKind() { return static_cast<BattleEffect>(Column("param1").ToInt()); }
  virtual bool AllowsAction() { return true; }

  float BattleDuration();  // in seconds; 0 without end
  float TickInterval();    // below 0 it never ticks
  float Elapsed() { return Value(param1).ToFloat(); }
  void SetElapsed(float time);
  bool AddBattleTime(float time);  // true when it has ended

 protected:
  void LiveYear(bool first) override;
  void OnEnd() override { RemoveBattleEffect(); }

  virtual void ApplyBattleEffect() {}
  virtual void RemoveBattleEffect() {}
  virtual void Tick() {}
  virtual std::string EffectDesc() { return Thing::GetDesc(); }

  Value Effect() { return Column("param3"); }
  Value StartEffect() { return Column("param6"); }
};
