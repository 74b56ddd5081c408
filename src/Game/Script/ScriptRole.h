// What scripts hold in their hands of things and people: thin covers that answer also when there is nothing inside.
#pragma once
#include "Game/Entity/Role/Role.h"

class ScriptThing : public Object {
 public:
  explicit ScriptThing(Ref<Thing> thing) : _t(std::move(thing)) {}

  bool ok() const { return !!_t; }
  std::string tid() const { return _t ? _t->tid : ""; }
  std::string name() const { return _t ? _t->DisplayName() : ""; }
  int p() const { return _t ? _t->Power() : 0; }
  virtual int lv() const;
  virtual void SetLv(int level);
  virtual int star() const;

  Ref<Thing> _t;
};

class ScriptRole : public ScriptThing {
 public:
  static constexpr int equipTypes[]{0, 2};  // weapon and shield
  static inline const Ids forbidTalentTids{"8031", "8032", "8033", "8034", "8035"};
  static constexpr int fightTypes[]{3, 4};  // single and group

  explicit ScriptRole(Ref<Role> role) : ScriptThing(std::move(role)) {}
  Ref<Role> role() const { return As<Role>(_t); }
  int lv() const override;
  void SetLv(int level) override;
  int star() const override;
};
