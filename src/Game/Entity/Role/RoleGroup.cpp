/*
 * Makes one role object stand for a number of copies of a template role, which is looked up by tid
 * when first needed and then held weakly. Properties are the template's times the count, while
 * speed and class are passed on unchanged.
 */
#include "Game/Entity/Role/RoleGroup.h"

#include "Engine/Core/Numbers.h"
#include "Game/Common/Record.h"
#include "Game/System/Role/RoleSystem.h"

Ref<RoleGroup> RoleGroup::Create(const std::string& tid, int count) {
  auto group = Make<RoleGroup>();
  group->tid = group->id = tid;
  group->SetCount(count);
  group->Init();
  return group;
}

Found<Role> RoleGroup::TemplateRole() {
  if (!templateRole && RoleSystem::active) templateRole = RoleSystem::active->GetRole(tid);
  return templateRole.Get();
}

void RoleGroup::Fields(Record& r) {
  r("tid", tid);
  r("count", count);
}

void RoleGroup::Load(const std::string& text, Ref<JsonObject> json) { Record::Load(*this, text, json); }

// It acts as fast as one of them.
float RoleGroup::ActionInterval() {
  auto one = TemplateRole();
  return IntervalOfSpeed(one ? one->Asp() : 0);
}

int RoleGroup::CalcPower() {
  int power = Role::CalcPower();
  return power ? power : 1;
}

Ref<Role> RoleGroup::Clone() { return Create(tid, count); }

int RoleGroup::PropValue(const Name& key) {
  auto one = TemplateRole();
  // Multiplied in 64 bits, so 3,000,000 times 1,000 is clamped to the int range and doesn't
  // overflow.
  return one ? ClampToInt(static_cast<int64_t>(one->PropValue(key)) * count) : 0;
}

std::string RoleGroup::ClassId() {
  auto one = TemplateRole();
  return one ? one->ClassId() : "";
}
