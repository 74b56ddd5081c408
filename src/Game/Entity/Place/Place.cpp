/*
 * Runs a place: its row and name, the role that stands for its people and purse, its members, and
 * the roles present there. Much of it is made late: EnsureRole makes the place role when it is
 * first needed, and GetRoles turns the ids of a record into roles when somebody asks. Joining and
 * leaving pass through AddMember and RemoveMember, which change the list first and then call
 * OnMembership for the entry gift, prestige and studies.
 */
#include "Game/Entity/Place/Place.h"

#include "Engine/Core/Dice.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/Study.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr const char* kCommonFolk = "99995";  // the model of place roles that no row names
}

// Its people and things are made by dice of their own, whenever somebody asks for them first.
uint64_t Place::BirthSeed() {
  auto game = GameUtil::CurGame();
  // Mixes the seed of the game with the id, so one place gets the same dice within a game and
  // another place gets different ones.
  return Dice::Mix(game ? game->seed : 0, "place" + tid);
}

void Place::Init() {
  BorrowedDice dice(BirthSeed());
  BaseBattleObject::Init();
  goodType = Column("good").ToInt();
  SetRef(Column("type_ref").ToInt());
  if (const auto names = PosNameList(); !names.empty()) posMax = static_cast<int>(names.size());
  // A place that has perished is set up without members.
  if (!PlaceSystem::active || !PlaceSystem::active->PlaceDie(tid)) AddConfiguredMembers();
}

void Place::AddConfiguredMembers() {
  auto people = RoleSystem::active.Get();
  bool first = true;
  for (auto& entry : C::Entries(Column("mem"), '-')) {
    // Only the first entry is leader by default. The exchange runs before the checks below, so if
    // that one is skipped the next does not become leader in its stead.
    const int usual = PlaceUtil::PosCode(std::exchange(first, false) ? MemberType::Leader : MemberType::Worker, 0);
    const std::string id = entry.Text(0);
    if (people && people->IsRoleGone(id)) continue;
    auto known = people ? people->GetRoleCreated(id) : nullptr;
    // Somebody who chose a class and now belongs elsewhere is not pulled back by the row.
    if (known && known->ChoseClass() && known->ClassId() != tid) continue;
    auto member = AddMember(id, MemberType::Worker);
    // An entry is id, code and contribution, as in "12-300-50"; without a code the usual one from
    // above holds.
    member->SetPosCode(entry.Int(1, usual));
    if (entry.Has(2)) member->SetContri(entry.Int(2));
    member->BeginWork();
  }
}

void Place::Fields(Record& r) {
  BaseBattleObject::Fields(r);
  Ids present;
  for (auto& one : roles)
    if (one) present.push_back(one->id);
  // Ids that nobody has asked for yet are written along with the loaded roles; otherwise saving
  // early would lose them.
  present.insert(present.end(), loadedRoles.begin(), loadedRoles.end());

  r("name", name, "");
  r("goodType", goodType);
  r("posMax", posMax);
  r("fame", fame, 0);
  r("good", good, 0);
  r("roles", present);
  r("mem", members);
  r("names", posNames, {});
  r("ref", nameSet, -1);
  r("roleId", roleId, "");
  r("skill", trainValues, {});
  int lack = static_cast<int>(roundInfo.lack), lackBefore = static_cast<int>(roundInfo.before);
  r("lack", lack, 0);
  // Falls back on the lack read in the line above, so the two must stay in this order.
  r("lackBefore", lackBefore, lack);
  r("lackYears", roundInfo.years, 0);
  r("lent", lent, false);
  if (!r.Reading()) {
    // The place role has a record of its own, which has to be written along with the place.
    if (!roleId.empty() && RoleSystem::active) RoleSystem::active->SetRoleNeedSave(roleId);
    return;
  }
  if (IsNameOfRow(name)) name.clear();  // older records have what was shown
  constexpr int kMostRanks = 100;       // a code has two digits for them
  posMax = std::clamp(posMax, 1, kMostRanks);
  goodType = std::clamp<int>(goodType, GoodType::Good, GoodType::NotCare);
  roundInfo.lack = static_cast<Lack>(lack);
  roundInfo.before = static_cast<Lack>(lackBefore);
  loadedRoles = std::move(present);
  // AddMember sets this for those who join; members that come from a record need it here.
  for (auto& member : members) member->place = this;
  if (PlaceSystem::IsPlaceNew(tid)) LowerPosts();  // older records kept them
}

// It follows the player's language.
bool Place::IsNameOfRow(const std::string& text) {
  constexpr int kLanguages[]{Language::ChineseSimplified, Language::ChineseTraditional, Language::English};
  return std::ranges::any_of(kLanguages,
                             [&](int language) { return text == ConfigRowUtil::GetNameIn(language, ConfigRow()); });
}

// Its row and its name.

Ref<JsonObject> Place::ConfigRow() {
  // Kept after the first look, so later calls share one row, and a name set on it stays visible.
  if (!config) config = GetConfig(tid);
  return config;
}

Ref<JsonObject> Place::GetConfig(const std::string& id) {
  // Without a running PlaceSystem the plain table answers.
  return PlaceSystem::active ? PlaceSystem::active->GetPlaceData(id) : C::FindRow("place", id);
}

std::string Place::DisplayName() { return name.empty() ? BaseBattleObject::DisplayName() : name; }

// One that was founded has no seal of its own: it shows how its name begins, in the colour of what it stands for.
Ref<Sprite> Place::IconSprite() {
  if (!PlaceSystem::IsPlaceNew(tid)) return BaseBattleObject::IconSprite();
  const GoodType seen = SeenAs();
  const char* like = seen == GoodType::Good ? "9105" : seen == GoodType::Bad ? "9110" : "9101";
  return GameUtil::NamedIcon(like, DisplayName());
}

void Place::SetCustomName(const std::string& text) {
  // Entering the name already shown stores nothing, so a place without a name of its own goes on
  // following its row.
  if (text == DisplayName()) return;
  name = text;
  if (PlaceSystem::IsPlaceNew(tid) && ConfigRow()) ConfigRow()->Set("name", text);  // the row is its own
  Common::Emit(Event::PlaceName, {this});
}

std::string Place::GetPlaceName(const std::string& id) {
  auto place = PlaceSystem::active ? PlaceSystem::active->GetPlaceCreated(id) : nullptr;
  return place ? place->DisplayName() : ConfigRowUtil::GetName(GetConfig(id));
}

PlaceKind Place::Kind(const Ref<JsonObject>& row) {
  // An id without a row counts as Special, and so IsClass says no to it.
  return row ? static_cast<PlaceKind>(row->Int("type")) : PlaceKind::Special;
}

bool Place::IsClass(const std::string& id) { return Value(id).ToInt() >= 0 && Kind(GetConfig(id)) == PlaceKind::Class; }

// The place role.

std::string Place::EnsureRole() {
  auto people = RoleSystem::active.Get();
  // Later calls end here, which makes it cheap for PlaceRole to ask each time.
  if (role || !people) return roleId;
  BorrowedDice dice(BirthSeed());
  // Has to be read before roleId is filled below, since it decides whether the role still needs
  // its first belongings.
  const bool isNew = roleId.empty(), perished = PlaceSystem::active && PlaceSystem::active->PlaceDie(tid);
  if (isNew) roleId = Column("role").ToStr();
  // Without an id from the record or the row, the role is copied from the common model, and the
  // callback notes the id of the copy. A perished place gets no such copy.
  if (roleId.empty() && !perished)
    if (auto row = people->GetRoleData(kCommonFolk))
      role = people->CopyRole(row, {this, [this](Ref<JsonObject> copy) { roleId = copy->Text("id"); }});
  if (!role && !roleId.empty()) role = people->GetRole(roleId);
  if (!role) return roleId;
  // A role whose id came from a record is not filled again, or it would gain its belongings a
  // second time.
  if (isNew && !perished) FillRole(role.Get());
  if (role->ClassId() != tid) role->SetClassId(tid);
  ReadBuyConditions();
  return roleId;
}

Found<Role> Place::PlaceRole() {
  EnsureRole();
  return role.Get();
}

int Place::People() {
  auto own = PlaceRole();
  return own ? own->count : 0;
}

int64_t Place::Inhabitants() { return People() + std::ssize(GetMembersExceptLeader()); }

void Place::AddMoney(int n) {
  // Zero and negative sums are ignored, so this cannot be used to take money away.
  if (auto own = n > 0 ? PlaceRole() : nullptr) own->AddMoney(n);
}

void Place::SpendMoney(int n) {
  auto own = n > 0 ? PlaceRole() : nullptr;
  // Takes what is there and no more: asked for 500 with 300 in the purse, it leaves 0. The caller
  // is not told, so whoever needs the full sum must check first.
  if (own && own->Money() > 0) own->SpendMoney(std::min(n, own->Money()));
}

// Members.

Place::Members Place::GetMembersExceptLeader() {
  // Works on a copy of the list, so a caller may remove members from the place while going through
  // it.
  Members others = members;
  std::erase_if(others, [](auto& member) { return member->IsLeader(); });
  return others;
}

Found<PlaceMember> Place::GetMember(const std::string& id) {
  for (auto& member : members)
    if (member->tid == id) return member.Get();
  return nullptr;
}

Found<PlaceMember> Place::GetLeader() {
  for (auto& member : members)
    if (member->IsLeader()) return member.Get();
  return nullptr;
}

bool Place::LedByPlayer() {
  auto leader = GetLeader();
  return leader && leader->tid == GameUtil::PlayerId;
}

Found<PlaceMember> Place::AddMember(const std::string& id, int memberType) {
  auto member = Make<PlaceMember>(id, memberType);
  member->place = this;
  members.push_back(member);
  if (id == GameUtil::PlayerId && PlaceSystem::active) PlaceSystem::active->OnPlayerMoves();
  OnMembership(member.Get(), true);
  Common::Emit(Event::PlaceAddMember, {this, id});
  return member.Get();
}

void Place::RemoveMember(const std::string& id) {
  // The Ref keeps the member alive after it is erased from the list, because the calls below still
  // need its tid.
  Ref<PlaceMember> member = GetMember(id);
  if (!member) return;
  if (member->tid == GameUtil::PlayerId && PlaceSystem::active) PlaceSystem::active->OnPlayerMoves();
  std::erase(members, member);
  OnMembership(member.Get(), false);
  Common::Emit(Event::PlaceRemoveMember, {this, member->tid});
}

void Place::OnMembership(PlaceMember* member, bool joined) {
  if (member->tid == GameUtil::PlayerId) LendEntryThing(joined);
  // The list has changed by now, so this asks who leads after the change, not before.
  if (LedByPlayer()) RecomputePrestige();
  if (joined) return;
  // Whoever leaves is also struck from the studies of the place.
  for (auto& building : Buildings())
    if (auto study = As<Study>(building)) study->Forget(member->tid);
}

// What the player is given on the first day belongs to the place as long as nothing was learned with it.
void Place::LendEntryThing(bool joined) {
  const std::string id = EnterThing();
  auto player = GameUtil::Player();
  if (!C::IsSet(id) || !player) return;
  // A player who already has such a thing is given none, and lent stays as it was, so a copy of
  // their own is not asked back on leaving.
  if (joined && player->CountOf(id) == 0) {
    Ref<Thing> thing = player->AddThing(id, 1);
    if (!thing) return;
    lent = true;
    if (auto item = As<ThingItem>(thing)) item->SetLevel(1);
    constexpr int kGiven = 4271, kFoundThere = 24593;  // whoever founds a place has nobody to be given it by
    EventLog::Good(C::Format(PlaceSystem::IsPlaceNew(tid) ? kFoundThere : kGiven, {thing->DisplayName()}),
                   DisplayName());
  } else if (!joined && std::exchange(lent, false)) {
    auto item = As<ThingItem>(Ref<Thing>(player->FindThingByTid(id)));
    // Above level 1 something was learned with it, and the player keeps it. The mark was cleared
    // by the exchange above either way, so one loan is asked back at most once.
    if (!item || item->Level() > 1) return;
    player->RemoveThing(id, 1);
    constexpr int kAskedBack = 4272, kGoneWithIt = 24585;
    const bool perished = PlaceSystem::active && PlaceSystem::active->PlaceDie(tid);
    EventLog::Bad(C::Format(perished ? kGoneWithIt : kAskedBack, {Thing::GetShowName(id)}), DisplayName());
  }
}

void Place::SortMembers() {
  struct Entry {
    int code, power;
    Ref<PlaceMember> member;
  };
  std::vector<Entry> entries;
  // Code and power are read once for each member, so the comparisons work on fixed numbers.
  for (auto& member : members) entries.push_back({member->PosCode(), member->Power(), member});
  // Higher codes come first, then higher power: (200, 50), (100, 900), (200, 80) becomes 80, 50,
  // 900. Equal members keep their order.
  std::stable_sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
    return std::pair(a.code, a.power) > std::pair(b.code, b.power);
  });
  members.clear();
  for (auto& entry : entries) members.push_back(entry.member);
}

int Place::CanManage(Role* a, Role* b) {
  // Comes before the null check, so two nulls also give 1.
  if (a == b) return 1;
  if (!a || !b) return -1;
  auto manager = GetMember(a->tid);
  return manager && manager->IsLeader() && HasMember(b->tid) ? 1 : -1;
}

// Who is there.

std::vector<Ref<Role>>& Place::GetRoles() {
  // The ids are taken out before the first role is fetched, so a call that comes back here
  // meanwhile does not load them twice. Without a RoleSystem they stay waiting.
  if (auto people = RoleSystem::active.Get())
    for (auto& id : std::exchange(loadedRoles, {}))
      if (Ref<Role> one = people->GetRole(id)) roles.push_back(one);
  return roles;
}

std::vector<Ref<Role>>& Place::RefreshRoles() {
  // RoleSystem puts together who is present, so ids still waiting from the record must not be
  // added afterwards.
  loadedRoles.clear();
  return RoleSystem::active ? RoleSystem::active->GetRoles(this, roles) : roles;
}

Found<Role> Place::AddRoundRole(const std::string& id) {
  // GetRoles loads the waiting ids first, so somebody known only from the record is found here and
  // not added again.
  for (auto& one : GetRoles())
    if (one && one->id == id) return one.Get();
  Ref<Role> one = RoleSystem::active ? RoleSystem::active->GetRole(id) : nullptr;
  if (!one) return nullptr;
  roles.push_back(one);
  Common::Emit(Event::PlaceAddRoundRole, {this, one});
  return one.Get();
}

void Place::OnRoleRemoved(const std::string& id) {
  // An id still waiting has to go too, or the next GetRoles would bring the role back.
  std::erase(loadedRoles, id);
  std::erase_if(roles, [&](auto& one) { return !one || one->id == id; });
  RemoveMember(id);
}
