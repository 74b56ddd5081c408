/*
 * Gives out fates, which are role states marked so in the thing table. LoadThingTable has to run
 * first and splits them by whether they name roles. InitPlayerFates draws a few of those that do,
 * and RefreshFates gives or takes the others as their conditions come and go. The handlers at the
 * end call it when something happens that may change a condition.
 */
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/ThingRequirement.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
using Fates = std::vector<Ref<ThingRequirement>>;

Ref<ThingRequirement> TakeOneOf(Fates& fates, const std::function<bool(ThingRequirement&)>& accepts, Ids& roleIds) {
  Fates fitting;
  std::copy_if(fates.begin(), fates.end(), std::back_inserter(fitting), [&](auto& fate) { return accepts(*fate); });
  auto taken = Common::OneOf(fitting);
  if (!taken) return nullptr;
  // What is taken leaves the list, and its people join roleIds, so the next draw can avoid both.
  // If nothing fits, neither is touched.
  std::erase(fates, taken);
  roleIds.insert(roleIds.end(), taken->roles.begin(), taken->roles.end());
  return taken;
}
}  // namespace

void ThingSystem::LoadThingTable() {
  fatesRole.clear();
  fatesCondition.clear();
  for (auto& row : C::Rows("thing")) {
    const std::string id = row->Text("id");
    if (row->Int("param0") != RoleStateType::Fate || Thing::GetTypeOfId(id) != ThingType::RoleState) continue;
    auto fate = Make<ThingRequirement>(id);
    (fate->HasRoles() ? fatesRole : fatesCondition).push_back(fate);
  }
}

std::vector<size_t> ThingSystem::FatesBeside(size_t first) {
  constexpr size_t kPeople = 5;
  if (first >= kPeople) return {};
  // The groups are to make five people together: after 2 come 2 and 1, after 3 comes 2, after 4
  // comes 1, and after 5 or more nothing.
  return first == 2 ? std::vector<size_t>{2, 1} : std::vector<size_t>{kPeople - first};
}

void ThingSystem::InitPlayerFates() {
  auto role = player();
  // A copy, because drawing takes fates out of the list.
  auto candidates = fatesRole;
  std::erase_if(candidates, [&](auto& fate) { return fate->element != role->Element(); });
  Ids people;
  auto first = TakeOneOf(
      candidates, [](auto& fate) { return fate.roles.size() > 1; }, people);
  if (!first) return;
  role->AddThing(first->tid, 1);
  for (size_t size : FatesBeside(people.size()))
    if (auto fate = PickFate(candidates, size, people)) role->AddThing(fate->tid, 1);
}

Ref<ThingRequirement> ThingSystem::PickFate(Fates& candidates, size_t roleNum, Ids& roleIds) {
  auto fits = [&](ThingRequirement& fate) { return fate.roles.size() == roleNum && !fate.SharesRole(roleIds); };
  return TakeOneOf(candidates, fits, roleIds);
}

void ThingSystem::RefreshFates(Role* role) {
  if (!role) role = player().Get();
  if (!role) return;
  for (auto& fate : role->ThingsOf<Fate>()) fate->UpdateOn();
  for (auto& fate : fatesCondition) {
    // Holding it already is checked so that a condition that stays met doesn't add the fate again
    // on each refresh.
    bool met = fate->IsMet(role), held = role->CountOf(fate->tid) > 0;
    if (met && !held) role->AddThing(fate->tid, 1);
    if (!met && held) role->RemoveThing(fate->tid, 1);
  }
}

void ThingSystem::OnEquip(Ref<Thing> thing) {
  if (thing && thing->owner) RefreshFates(thing->owner.Get());
}

void ThingSystem::OnPlayerTeam() { RefreshFates(); }

void ThingSystem::OnAnotherSkillAtk(Ref<Thing> skill) {
  if (skill && skill->owner && skill->owner->IsPlayer) RefreshFates();
}
