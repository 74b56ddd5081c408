/*
 * Handles how a place stands with others: its good and fame, its people and their work, its levels
 * and actions, who may enter, and its battles. Setters do nothing when the value stays the same;
 * otherwise they emit an event, and fame and people also recompute prestige. People are one pool
 * that members and buildings draw from: SetPeople changes it and FreeWorkers takes hands back when
 * it runs short. Fighters for a battle come from the same pool, beside the members themselves.
 */
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/RoleGroup.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

// Good and bad. What its members are worth moves the whole.

int Place::Good() { return GameUtil::AddClamp(good, MembersGood()); }

void Place::SetGood(int value) {
  if (value == Good()) return;
  // Only the place's own share is stored, since Good() adds the members' on top. Setting 50 while
  // the members are worth 30 stores 20, and the total moves on when a member's worth changes.
  good = GameUtil::SubClamp(value, MembersGood());
  Common::Emit(Event::PlaceGood, {this});
}

int Place::MembersGood() {
  int64_t sum = 0;
  for (auto& member : members)
    if (auto one = member->Role()) sum += one->Good();
  return ClampToInt(sum);
}

// Both limits are exclusive. With a limit of 100, -101 is bad and 101 is good, while -100 to 100
// falls back to the goodType that the place has on its own.
GoodType Place::CurGoodType() {
  const int now = Good(), clear = C::GlobalInt(Constant::PlaceSideFame);
  return now < -clear ? GoodType::Bad : now > clear ? GoodType::Good : static_cast<GoodType>(goodType);
}

// The player's is what they make of it.
GoodType Place::SeenAs() { return LedByPlayer() ? CurGoodType() : static_cast<GoodType>(goodType); }
std::string Place::GoodTypeText() { return PlaceUtil::GoodTypeText(SeenAs()); }

void Place::SetFame(int value) {
  if (value == fame) return;
  fame = value;
  Common::Emit(Event::PlaceFame, {this});
  RecomputePrestige();
}

// People.

void Place::SetPeople(int n) {
  auto own = PlaceRole();
  n = std::max(n, 0);
  if (!own || n == own->count) return;
  own->SetCount(n);
  Common::Emit(Event::PlacePeople, {this});
  // Has to follow SetCount, because the shortage is measured against the new number.
  FreeWorkers();
  RecomputePrestige();
}

int Place::LedPeople() {
  int64_t led = 0;
  for (auto& member : members) led += member->LeadValue();
  return ClampToInt(led);
}

// May be negative: 100 people with 70 led and 50 in buildings give -20, which FreeWorkers reads as
// 20 too many at work.
int Place::FreePeople() {
  int64_t free = static_cast<int64_t>(People()) - LedPeople();
  for (auto& building : Buildings()) free -= building->People();
  return ClampToInt(free);
}

// When there are fewer people than have something to do, the highest members let theirs go first, then the buildings.
void Place::FreeWorkers() {
  int missing = -FreePeople();
  if (missing < 1) return;
  SortMembers();
  // Goes over a copy, so that the list may change meanwhile. With 20 missing, a first member who
  // leads 15 drops to 0 and a second who leads 10 drops to 5; the buildings then keep theirs.
  for (auto& member : Members(members)) {
    const int let = std::min(missing, member->LeadValue());
    if (let < 1) continue;
    member->SetLeadValue(member->LeadValue() - let);
    if ((missing -= let) < 1) return;
  }
  for (auto& building : Buildings()) {
    const int let = std::min(missing, building->People());
    if (let < 1) continue;
    building->SetPeople(building->People() - let);
    if ((missing -= let) < 1) return;
  }
}

// Those already at the task, own, count as available again. With 5 free, 10 own and room for 12
// the answer is 12; with -4 free it is 6. A negative room counts as 0.
int Place::Hands(int own, int room) {
  return static_cast<int>(std::clamp<int64_t>(int64_t{FreePeople()} + own, 0, std::max(0, room)));
}

int64_t Place::TotalPower() {
  int64_t sum = 0;
  for (auto& member : members) sum += member->Power();
  if (int n = People()) sum += RoleGroup::Create(roleId, n)->Power();
  return sum;
}

// How much it does shows only in whoever has it.
std::string Place::EnterThingText() {
  constexpr int kNameAndUse = 21111, kALittle = 23502;
  auto row = C::IsSet(EnterThing()) ? Thing::GetConfigData(EnterThing()) : nullptr;
  if (!row) return "";
  return C::Format(kNameAndUse, {ConfigRowUtil::GetName(row), C::FormatCell(row->Text("desc"), {C::Text(kALittle)})});
}

// Fight levels and actions.

Ids Place::ParseLevels(const Ref<JsonObject>& row) { return row ? C::Words(row->Get("level")) : Ids(); }

const Ids& Place::GetLevels() {
  if (!levels) levels = ParseLevels(ConfigRow());
  const std::string forbidden = Column("forbid").ToStr();
  if (!C::IsSet(forbidden)) return *levels;
  // The cached list is adjusted on each call, so a new post of the player opens or closes the
  // forbidden level at once. Who is no member, or has no post, finds it closed.
  auto player = GetMember(GameUtil::PlayerId);
  auto post = player ? GetPos(player->PosCode()) : nullptr;
  const bool open = post && post->HasRight(PlacePosRight::PlaceForbidden);
  const auto at = std::find(levels->begin(), levels->end(), forbidden);
  if (open && at == levels->end()) levels->push_back(forbidden);
  if (!open && at != levels->end()) levels->erase(at);
  return *levels;
}

std::string Place::ForbidLevelName() {
  auto row = FightSystem::GetLevelData(Column("forbid").ToStr());
  return row ? ConfigRowUtil::GetName(row) : "";
}

const Ids& Place::Actions() {
  if (!actions) actions = C::Words(Column("action"));
  return *actions;
}

// At the door.

int Place::BarTo(Role& role) {
  // The first bar that applies is returned, and 0 means none. In both settings -1 asks for
  // nothing, while EnterLover of 0 turns away whoever has a lover.
  if (EnterSex() != -1 && EnterSex() != role.Sex()) return 3214;
  const auto lovers = std::ssize(RelationSystem::Related(role.tid, RoleFeel::Lover));
  if (EnterLover() != -1 && EnterLover() < lovers) return 3215;
  const bool known = role.Fame() >= C::GlobalInt(Constant::OpenDoorsFame);
  // Only the well known are judged by their good: below 0 they are barred from good places, from 0
  // on from bad ones.
  return known && goodType == (role.Good() < 0 ? GoodType::Good : GoodType::Bad) ? 3811 : 0;
}

bool Place::TakesFree(Role& role) {
  // Either way in is enough, friends inside or power, and a setting of 0 or less switches that way
  // off.
  const Ids friends = RelationSystem::Related(role.tid, RoleFeel::Friend);
  const auto inside = std::ranges::count_if(friends, [&](auto& id) {
    auto one = RoleSystem::active->GetRole(id);
    return one && one->ClassId() == tid;
  });
  return (EnterFriends() > 0 && inside >= EnterFriends()) || (EnterPower() > 0 && role.Power() >= EnterPower());
}

std::optional<int> Place::EntryPrice(Role& role) {
  // No value means that money won't open the door, 0 that entry is free. Being in a class already,
  // hatred or a bar outweighs friends and power, so these come before TakesFree. Without a price
  // above 0, who isn't taken free isn't taken at all.
  const int toward = RelationSystem::active->GetSpecialRelation(role.tid, PlaceRoleId());
  if (!role.ClassId().empty() || !IsClass(tid) || toward & RoleFeel::Hatred || BarTo(role)) return std::nullopt;
  if (TakesFree(role)) return 0;
  return EnterMoney() > 0 ? std::optional(EnterMoney()) : std::nullopt;
}

// Wars.

// People whom a member leads come with the battle.
Ref<BattleGroup> Place::MakeBattleGroup() {
  BattleGroup::Roles fighters;
  // Of 100 people with 30 led, the common group has 70; with none left over there is no group.
  if (int n = People() - LedPeople(); n > 0) fighters.push_back(RoleGroup::Create(roleId, n));
  SortMembers();
  for (auto& member : members)
    if (Ref<Role> one = member->Role()) fighters.push_back(one);
  return Make<BattleGroup>(fighters, 0);
}

void Place::FightPlace(const std::string& placeId, bool quiet) {
  Ref<Place> other = PlaceSystem::active->GetPlace(placeId);
  auto fights = FightSystem::active.Get();
  auto battles = BattleSystem::active.Get();
  if (!other || other == this || !fights || !battles) return;
  auto player = GameUtil::Player();
  const bool ours = player && player->ClassId() == tid;
  const std::string enemy = other->PlaceRoleId();
  if (ours && fights->HasFightedRole(enemy)) return UITip::ShowTip(3786);
  auto begin = [&] {
    // Set when the battle begins, not when it is asked for. The limit concerns the player's own
    // class; other places may fight the same enemy again.
    if (ours) fights->SetHasFightedRole(enemy, true);
    auto battle = Make<BattleInfo>(
        BattleInfo::Params{{"title", 3785}, {"win", 3774}, {"lose", 3775}, {"type", BattleType::Class}},
        BattleInfo::Groups{MakeBattleGroup(), other->MakeBattleGroup()});
    // Only a battle that somebody waits for is shown.
    battles->StartBattle(quiet ? GameCallback() : GameCallback(this, [] {}), battle);
  };
  if (quiet)
    begin();
  else
    BattleSystem::Enter(begin);
}

bool Place::Invite(const std::string& id, bool pay, int& cost) {
  return RelationSystem::active && RelationSystem::active->InviteToClass(tid, id, pay, cost);
}
