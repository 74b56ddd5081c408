// Something that has hold of a role for a while. There is a class for each kind, and ThingFactory makes the right one.
//
// Columns of every kind: "param0" the kind · "param4" the years that it lasts, below 1 without end · "param5" 1 when it
// harms.
#pragma once
#include "Game/Entity/Thing.h"

struct RoleStateTypes {
  enum Type : int { Poison = 0, Relation = 1, Prop = 2, DontAddThing = 3, None = 4, Battle = 5, Fate = 6 };
};
using RoleStateType = RoleStateTypes::Type;

class RoleState : public Thing {
 public:
  static constexpr int Title = 2083;  // of all its lines

  int round = 0;  // years that it has lasted

  void Fields(Record& r) override;
  void OnOwnerSet() override;
  Ref<Thing> UnequipSameKind() override { return IsEquipKind() ? nullptr : Thing::UnequipSameKind(); }
  int KindCode() override { return Thing::KindCode() + (Param5Flag() ? 10 : 0); }

  bool Param5Flag() { return Column("param5").ToInt() == 1; }  // harmful
  int Duration() { return Column("param4").ToInt(); }
  int Level() { return Quality(); }

  void UpdateRound() override;
  void End();  // undoes what it changed and leaves its role

 protected:
  virtual void LiveYear(bool first) {}
  virtual void OnEnd() {}  // it has left its role already

  // Effects are "hp;-10;1 atk;50": property, amount, 1 for percent of what is there. Those that `record` keeps are
  // taken back by Undo.
  void ApplyEffects(const std::vector<std::string>& effects, bool record, int textId);
  void Undo();
  static std::vector<std::string> EffectTexts(const Value& effects);  // "attack+10%", "health-5"
  static std::string DurationText(int n);                             // below 1 without end

 private:
  int64_t ApplyEffect(const std::string& entry);
  std::string record;  // changes to undo
};
