/*
 * Seats a place's members beside the leader and takes on new ones. AskRefusal tells whether
 * anybody can be asked, AskAround draws the candidates and marks the asking as done in
 * RelationSystem, and TakeOn invites the chosen ones and pays for them in one sum at the end. The
 * place comes from Home(), and the figures are 0 and the list of candidates empty without one.
 */
#include "Game/Entity/Place/BigTable.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kPlaces = 3212;

// Multiplies in double and drops the fraction before capping: a ratio of 0.1 on a power of 2345
// gives 234.
int Share(float ratio, int64_t power) {
  return GameUtil::CapToInt(TruncateLong(Widen(ratio) * static_cast<double>(power)), false);
}
}  // namespace

int BigTable::CapacityAt(int atLevel) {
  const auto seats = C::Numbers<int>(C::Global(Constant::CenterCapacity));
  if (seats.empty()) return 0;
  // A level past the list takes its last entry and one below 0 the first: with seats 5, 8, 12 and
  // two tables, level 7 gives 24. The 64-bit product lets a large count clamp instead of
  // overflowing.
  return ClampToInt(int64_t{seats[std::min(static_cast<size_t>(std::max(0, atLevel)), seats.size() - 1)]} * count);
}

std::vector<Building::Cost> BigTable::Costs() {
  auto costs = Building::Costs();
  if (auto place = Home()) costs.push_back({4332, place->TotalPay()});
  return costs;
}

int BigTable::MainValue() {
  auto place = Home();
  return place ? place->MembersIncome() : 0;
}

std::string BigTable::ExtraText() { return C::Format(4337, {C::Text(4338), GameUtil::BigNumText(MainValue())}); }

int BigTable::Seated() {
  auto place = Home();
  return place ? static_cast<int>(place->GetMembersExceptLeader().size()) : 0;
}

// Taking on.

int BigTable::Fee(Role& newcomer) { return Share(Place::InviteCostRatio(), newcomer.Power()); }
int BigTable::CoaxPrice(Role& newcomer) { return Share(Place::InvitePowerRatio(), newcomer.Power()); }

int BigTable::UsualFee(bool coax) {
  auto place = Home();
  if (!place) return 0;
  auto members = place->GetMembersExceptLeader();
  // A leader who is alone stands in for the members, so that there is still a power to go by.
  if (members.empty()) members = place->GetMembers();
  if (members.empty()) return 0;
  std::vector<int> powers;
  for (auto& member : members) powers.push_back(member->Power());
  std::sort(powers.begin(), powers.end());
  // The middle of the sorted powers, the upper one when their number is even: 10, 40, 90, 200
  // gives 90. One very strong member hardly moves it, as an average would.
  return Share(coax ? Place::InvitePowerRatio() : Place::InviteCostRatio(), powers[powers.size() / 2]);
}

std::string BigTable::AskRefusal(bool replace) {
  if (Seated() >= Capacity() && !replace) return C::Text(3698);
  return RelationSystem::active->BuildCenterSelectRole ? C::Text(4354) : "";
}

std::vector<Ref<Role>> BigTable::AskAround(bool coax) {
  std::vector<Ref<Role>> found;
  auto people = RoleSystem::active.Get();
  auto place = Home();
  auto row = place ? place->LevelRow() : nullptr;
  // Passing true leaves a full table out of the question here; TakeOn checks the seats itself.
  if (!row || !AskRefusal(true).empty()) return found;
  RelationSystem::active->BuildCenterSelectRole = true;  // whatever comes of it

  const auto stars = C::Numbers<int>(row->Get("employ_star"));
  auto weights = C::Numbers<int>(row->Get("employ_w"));
  if (stars.empty() || weights.size() != stars.size()) return found;
  // Coaxing doubles the last band, 5 to 10, and lifts a weight below 1 to 10, since doubling 0
  // would change nothing.
  if (coax) weights.back() = weights.back() < 1 ? 10 : 2 * weights.back();
  std::vector<int> wanted(stars.size());
  // Counts the draws for each band first, so that people are asked once for a band with the number
  // wanted.
  for (int i = 0; i < Most; ++i) ++wanted[static_cast<size_t>(Common::WeightedIndex(weights))];
  for (size_t band = 0; band < stars.size(); ++band) {
    if (!wanted[band]) continue;
    const int above = band + 1 < stars.size() ? stars[band + 1] : Role::MaxStar();
    for (auto& role : people->GetRolesToClass(place.Get(), wanted[band], stars[band], above)) found.push_back(role);
  }
  // Relatives come on top of the draws and without limits of star; Contains keeps one who was
  // drawn already from being listed twice.
  for (auto& id : RelationSystem::Related(GameUtil::PlayerId, RoleFeel::Relative))
    if (auto kin = people->GetRoleData(id); kin && people->CheckRoleToClass(kin, place->tid, kMinInt, kMaxInt))
      if (Ref<Role> role = people->GetRole(id); role && !Contains(found, role)) found.push_back(role);
  return found;
}

int BigTable::TakeOn(const std::vector<Ref<Role>>& chosen, bool coax, bool replace) {
  Ref<Place> place = Home().Get();
  if (!place) return 0;
  int came = 0;
  OnOnePage("taking people on", [&] {
    int64_t fees = 0, dinners = 0;
    // Read once, because nothing is paid before the loop ends; the running sums are held against
    // it instead.
    const int64_t purse = place->PlaceRole()->Money();
    for (auto& role : chosen) {
      if (!role) continue;
      const int64_t fee = Fee(*role), spent = fees + dinners + fee;
      // With a purse of 100 and 60 spent, a fee of 50 makes 110 and ends the round, even if
      // somebody cheaper follows.
      if (spent > purse) {
        EventLog::Bad(C::Text(4470), DisplayName());
        break;
      }
      if (Seated() >= Capacity() && !replace) break;
      int dinner = 0;
      // Coaxing is allowed only if its full price fits in the purse as well; otherwise the
      // invitation goes out without it.
      if (!place->Invite(role->tid, coax && spent + CoaxPrice(*role) <= purse, dinner)) {
        EventLog::Bad(C::Format(4471, {role->DisplayName(), place->DisplayName()}), C::Text(kPlaces));
        continue;
      }
      fees += fee;
      dinners += dinner;
      ++came;
      // Runs after the newcomer has joined, so the newcomer is compared too and may be the one who
      // goes.
      if (Seated() > Capacity()) LetTheWeakestGo();
    }
    if (!came) return;
    place->SpendMoney(ClampToInt(fees + dinners));
    EventLog::Bad(C::Format(4033, {GameUtil::BigNumText(dinners), GameUtil::BigNumText(fees)}), DisplayName());
  });
  return came;
}

void BigTable::LetTheWeakestGo() {
  auto place = Home();
  Ref<PlaceMember> weakest;
  auto worth = [](PlaceMember& member) { return std::pair(member.Role() ? member.Role()->Star() : 0, member.Power()); };
  // Stars count before power, so one star with power 900 goes before two stars with 300. On a tie
  // the later in the list goes.
  for (auto& member : place->GetMembersExceptLeader())
    if (!weakest || worth(*member) <= worth(*weakest)) weakest = member;
  if (weakest) RelationSystem::active->RemoveFromClass(place->tid, weakest->tid, true);
}
