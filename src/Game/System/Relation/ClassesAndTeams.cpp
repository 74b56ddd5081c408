/*
 * Lets people into sects and teams and out of them again. The marks are lists of ids that remember
 * whom or what a change has touched, and most changes look there first and refuse a second one. A
 * change goes on to the player, the place or the role, which keep the membership itself. The
 * yearly loyalty check heeds the team marks too, so whoever bears one isn't drawn to leave.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kPlaces = 3212;
}  // namespace

// Sects.

void RelationSystem::EnterClass(const std::string& placeId) {
  if (ClassMark(placeId)) return Refuse(3172);
  // Set whatever comes of the application. It also bars the way out: while it stands, WhyNotLeave
  // answers 3355 for this place.
  classMark.push_back(placeId);
  player()->ApplyToClass(placeId);
}

int RelationSystem::WhyNotLeave(const std::string& placeId) {
  return PlaceSystem::IsPlaceNew(placeId) ? 3794 : ClassMark(placeId) ? 3355 : 0;  // who founded it stays
}

void RelationSystem::AskToLeaveClass(const std::string& placeId, GameCallback then) {
  if (const int why = WhyNotLeave(placeId)) return Refuse(why);
  // Taken once and kept by the lambda, so the sum in the question is the one that the purse is
  // measured against on consent. The purse itself is read only then, as it may have changed
  // meanwhile.
  const int fine = player()->LeavingFine();
  auto leave = [this, placeId, fine, then] {
    if (player()->Money() < fine) return GameUtil::TipNotEnough();
    LeaveClass(placeId);
    then();
  };
  UIDialog::Ask({.text = C::Format(22002, {fine}), .title = C::Text(kPlaces), .forGood = true}, {this, leave});
}

void RelationSystem::LeaveClass(const std::string& placeId) {
  if (const int why = WhyNotLeave(placeId)) return Refuse(why);
  player()->LeaveClass(placeId, "3218");
}

bool RelationSystem::InviteToClass(const std::string& placeId, const std::string& roleId, bool pay, int& cost) {
  cost = 0;
  if (InviteClassMark(roleId) || !Role::IsAdultId(roleId)) return false;
  // Marked before the draw, so whoever declines can't be asked again while the mark stands. The
  // same list keeps a newcomer from being sent away without force, and one sent away from being
  // invited.
  inviteClassMark.push_back(roleId);
  Ref<Place> place = PlaceSystem::active->GetPlace(placeId);
  Ref<Role> role = RoleSystem::active->GetRole(roleId);
  const std::string old = role ? role->ClassId() : "";
  if (!place || !role || old == placeId) return false;

  auto leader = place->GetLeader();
  const int feel = leader ? GetFeel(roleId, leader->tid) : 0;
  // A rate of 0 gives 0.5, and payment lifts that to 1, a sure yes. A rate of -0.6 gives 0.2, or
  // 0.7 when paid. From 0.8 on no price is asked, even with pay set.
  float chance = std::clamp(Role::FeelRate(static_cast<float>(feel)) * 0.5f + 0.5f, 0.0f, 1.0f);
  if (chance < 0.8f && pay) {
    cost = GameUtil::CapToInt(TruncateLong(Place::InvitePowerRatio() * static_cast<double>(role->Power())), false);
    chance += 0.5f;
  }
  if (!Common::Chance(std::min(chance, 1.0f), 1)) return false;

  if (auto left = old.empty() ? nullptr : PlaceSystem::active->GetPlaceCreated(old)) left->RemoveMember(roleId);
  auto member = place->AddMember(roleId, MemberType::Worker);
  if (!member) return false;
  role->SetClassId(placeId);
  member->BeginWork();
  if (GameUtil::CurGame()->PlaceId() == placeId) place->AddRoundRole(roleId);
  const std::string line = C::Format(3699, {role->DisplayName(), place->DisplayName()});
  EventLog::Tell(EventLog::LogType::Good, line, C::Text(kPlaces));
  return true;
}

void RelationSystem::RemoveFromClass(const std::string& placeId, const std::string& roleId, bool force) {
  if (InviteClassMark(roleId) && !force) return Refuse(3702);
  Ref<Place> place = PlaceSystem::active->GetPlace(placeId);
  if (!place || !place->HasMember(roleId)) return;
  inviteClassMark.push_back(roleId);
  Ref<Role> role = RoleSystem::active->GetRole(roleId);
  place->RemoveMember(roleId);
  // Without a role the place still loses its member, and the line below finds the name by id.
  if (role) role->SetClassId("");
  const std::string line = C::Format(3701, {Role::GetRoleName(roleId), place->DisplayName()});
  EventLog::Tell(EventLog::LogType::Good, line, C::Text(kPlaces));
}

void RelationSystem::PromoteClass(const std::string& roleId) { promoteClassMark.push_back(roleId); }

// Teams.

void RelationSystem::AddTeamMember(const std::string& ownerId, const std::string& roleId) {
  if (TeamMark(roleId)) return Refuse(3172);
  teamMark.push_back(roleId);
  RoleSystem::active->GetRole(ownerId)->InviteTeamMember(roleId);
}

bool RelationSystem::RemoveTeamMember(const std::string& ownerId, const std::string& roleId) {
  if (TeamMark(roleId)) {
    Refuse(3174);
    return false;
  }
  return RoleSystem::active->GetRole(ownerId)->RemoveTeamMember(roleId);
}

// Whoever isn't fond of the player goes home at the end of the year, and isn't here in the next.
void RelationSystem::UpdateTeamLoyalty() {
  // The less somebody feels, the likelier they go: if the maximum were 1000, a feeling of 250
  // would mean 750 in 1000, and a full 1000 none at all. The subtraction is done in 64 bits, so a
  // deep grudge can't overflow it.
  const int most = Role::FeelMax();
  Ids leaving;
  for (auto& id : player()->Team())
    if (!TeamMark(id) &&
        Common::Chance(ClampToInt(int64_t{most} - Role::CapFeel(GetFeel(id, GameUtil::PlayerId, true))), most))
      leaving.push_back(id);
  // A second loop, because removing members while walking the team could upset the walk.
  for (auto& id : leaving) {
    player()->RemoveTeamMember(id);
    // Must follow the removal: Household() begins with the team, so anybody still in it would
    // count as staying. What is left are lovers, children and those whose home is here.
    const bool stays = Contains(Household(), id) || RoleSystem::LivesAt(Role::RoleConfig(id), g->PlaceId());
    if (g->place && !stays) std::erase_if(g->place->GetRoles(), [&](auto& role) { return role && role->tid == id; });
  }
}
