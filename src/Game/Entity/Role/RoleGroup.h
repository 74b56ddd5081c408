// A crowd of equals: so many of one template role, fighting as one.
#pragma once
#include "Game/Entity/Role/Role.h"

class RoleGroup : public Role {
 public:
  static Ref<RoleGroup> Create(const std::string& tid, int count);
  Found<Role> TemplateRole();

  void Fields(Record& r) override;
  void Load(const std::string& text, Ref<JsonObject> json) override;
  float ActionInterval() override;
  int CalcPower() override;
  Ref<Role> Clone() override;
  int PropValue(const Name& key) override;
  std::string ClassId() override;

 private:
  Weak<Role> templateRole;
};
