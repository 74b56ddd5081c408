// What the leader tells the members to do in a year.
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Fight/FightSystem.h"

namespace {
// How often they can fight there next year.
int FightsFor(int64_t effort, const std::string& level) {
  const int need = FightSystem::active->GetLevelNeedMind(level), times = FightSystem::active->LevelTimesNextYear(level);
  // Effort 100 at a need of 30 would do for 3 fights, but 2 times allow just 2. A need of 0 gives
  // none.
  return need > 0 ? static_cast<int>(std::min<int64_t>(times, effort / need)) : 0;
}

// Whoever works something out in the study does that first.
int64_t EffortToSend(PlaceMember& member) { return std::max<int64_t>(0, member.TotalEffort() - member.StudyMind()); }
}  // namespace

// Posts.

std::string PlaceMember::AppointRefusal(int code) {
  auto leader = place->GetLeader();
  // Only posts strictly below the leader's own can be given, and none where nobody leads.
  if (!leader || Place::ComparePos(leader->PosCode(), code) < 1) return C::Text(3687);
  // Judged by the general table of ranks, not by the place's own rows that CheckPromote uses. A
  // rank without a row asks for nothing but a role.
  auto post = Make<PlacePosConfig>(Place::GetPosMgrRow(place->GetPosIndex(code)));
  return post->CanTake(this) ? "" : C::Text(4319);
}

int PlaceMember::BestPost() {
  // Starts from the present post, so the answer is never lower.
  int best = PosCode();
  for (auto& [code, name] : place->GetPosNames())
    if (code > best && AppointRefusal(code).empty()) best = code;
  return best;
}

// One member.

int PlaceMember::MostPeople() {
  // AssignablePeople has already subtracted those that this member leads, so they are added back
  // before the cap of the post.
  return place->LedByPlayer() ? place->Hands(people, MaxPeople()) : std::min(AssignablePeople() + people, MaxPeople());
}

int64_t PlaceMember::EffortOfPeople(int n) {
  auto folk = place->PlaceRole();
  return folk ? folk->DoublePower() * n : 0;
}

int PlaceMember::FightsOrdered() {
  // Limited both by the effort left after study and by the mind set aside for fights.
  return level.empty() ? 0 : FightsFor(std::min<int64_t>(EffortToSend(*this), mindL), level);
}

// All of them.

OrderedMap<int> Place::OrderedFights() {
  // Members at the same level share its times: 3 and 4 fights with 5 times count as 5.
  OrderedMap<int> fights;
  for (auto& member : GetMembersExceptLeader())
    if (const std::string& level = member->level; !level.empty())
      fights[level] = std::min(fights[level] + member->FightsOrdered(), FightSystem::active->LevelTimesNextYear(level));
  return fights;
}

void Place::EndFights() {
  for (auto& member : GetMembersExceptLeader()) member->SetFightLv("");
}

int Place::SendToFight(const std::string& level) {
  const int times = FightSystem::active->LevelTimesNextYear(level);
  // Begins with the fights already ordered there, so the returned number includes them.
  int taken = OrderedFights().Get(level);
  for (auto& member : GetMembersExceptLeader()) {
    if (taken >= times) break;
    const int64_t effort = EffortToSend(*member);
    // Whoever has a level already, this one or another, keeps that order.
    const int fights = member->level.empty() ? FightsFor(effort, level) : 0;
    if (fights < 1) continue;
    // The mind is set before the level, whose event then finds both in place.
    member->SetFightMind(ClampToInt(effort));
    member->SetFightLv(level);
    taken += fights;
  }
  return taken;
}

void Place::ReleasePeople() {
  for (auto& member : GetMembersExceptLeader()) {
    member->SetLeadValue(0);
    // Without people, a fighter can give no more than its own mind, so the order is cut to that.
    if (!member->level.empty()) member->SetFightMind(member->MindUse());
  }
}
