/*
 * Keeps one book for each role, with a record for everybody it feels something toward or is bound
 * to, and the marks of what was done this year. A record has a direction: what A feels toward B
 * stands in A's book, and B's own feeling in B's. Plain questions create nothing, while Feeling
 * and AddFeel begin a record where it is missing. Each round the marks are emptied between the
 * updates that need the old ones and those that belong to the new year. When a role is removed,
 * its book goes, and so do the records of it in other books and the states that came from them.
 */
#include "Game/System/Relation/RelationSystem.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(RelationSystem, GameSystem)

namespace {
// Before there is a role system, the table of roles answers instead.
bool IsInCountry(const std::string& id) {
  return RoleSystem::active ? RoleSystem::active->HasRoleData(id) : C::FindRow("role", id) != nullptr;
}

std::string PowerChange(Role* role, int64_t before) { return StringUtil::SignedText(role->Power() - before); }
}  // namespace

// The books.

Found<RoleRelation> RelationSystem::GetRelation(const std::string& roleId, bool create) {
  // A book that exists is returned without asking whether its role is still there; that is checked
  // only before a new one is made. So even with `create` the answer can be null.
  if (auto* book = books.Find(roleId)) return book->Get();
  if (!create || !IsInCountry(roleId)) return nullptr;
  auto book = Make<RoleRelation>();
  book->roleId = roleId;
  books[roleId] = book;
  return book.Get();
}

Ids RelationSystem::Related(const std::string& roleId, int kinds) {
  auto book = active ? active->GetRelation(roleId) : nullptr;
  return book ? book->GetRoleIds(kinds) : Ids();
}

Found<RoleFeel> RelationSystem::Feeling(const std::string& a, const std::string& b) {
  // Both the book and the record in it are begun when missing, so null means that there is no
  // system or that A is unknown.
  auto book = active ? active->GetRelation(a, true) : nullptr;
  return book ? book->GetFeel(b, true) : nullptr;
}

void RelationSystem::AddFeel(const std::string& a, const std::string& b, int64_t n) {
  // Nobody gains feeling toward themselves. The sum is made in 64 bits and clamped afterwards, so
  // a large n can't wrap around.
  if (Ref<RoleFeel> feel = a == b ? nullptr : Feeling(a, b)) feel->SetFeel(ClampToInt(n + feel->Feel()));
}

// No book or no record counts as 0. Scaled, a close bond multiplies the feeling by a constant of
// its kind: a factor of 1.5 turns 101 into 151, as the fraction is dropped.
int RelationSystem::GetFeel(const std::string& a, const std::string& b, bool scaled) {
  auto book = GetRelation(a);
  auto record = book ? book->GetFeel(b, false) : nullptr;
  const int feel = record ? record->Feel() : 0;
  if (!scaled || feel == 0) return feel;
  // Read the other way round than the feeling: what B is to A, from B's book. The index of that
  // kind picks the constant, so the constants after TieScale must stay in the order of
  // IndexOfKind.
  const int kinds = GetSpecialRelation(b, a);
  if (!RelationText::HasCloseRelation(kinds)) return feel;
  return ClampToInt(TruncateLong(C::GlobalFloat(Constant::TieScale + 1 + RelationText::IndexOfKind(kinds)) *
                                 static_cast<double>(feel)));
}

int RelationSystem::GetSpecialRelation(const std::string& a, const std::string& b) {
  // The result is a set of flags, since two people can have several bonds at once; 0 is none.
  auto book = GetRelation(a);
  auto record = book ? book->GetFeel(b, false) : nullptr;
  return record ? record->relation : 0;
}

bool RelationSystem::IsFriend(const std::string& a, const std::string& b) {
  return GetSpecialRelation(a, b) & RoleFeel::Friend;
}

bool RelationSystem::IsParent(const std::string& a, const std::string& b) {
  // The flag stands in A's book, so A is the parent and B the child.
  return GetSpecialRelation(a, b) & RoleFeel::RelativeParent;
}

bool RelationSystem::IsFriendOf(const std::string& a, const std::string& b) {
  const std::string& other = b.empty() ? GameUtil::PlayerId : b;
  if (a == other) return true;
  // Two ids can lead to the same role, so the roles are compared and not only the ids. A role that
  // isn't found equals nobody, not even another missing one.
  auto role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(a) : nullptr;
  return role && role == RoleSystem::active->GetRoleCreated(other);
}

std::vector<Ref<RoleFeel>> RelationSystem::GetFeels(const std::string& toward) {
  // Feelings toward somebody are spread over the books of others, so all books are searched.
  std::vector<Ref<RoleFeel>> records;
  for (auto [id, book] : books.Each())
    if (auto record = book->GetFeel(toward, false)) records.push_back(record);
  return records;
}

std::string RelationSystem::Dump() {
  std::string text;
  auto name = [](const std::string& id) { return ConfigRowUtil::GetName(Role::RoleConfig(id)); };
  for (auto [owner, book] : books.Each()) {
    text += name(owner.Str()) + "\n";
    for (auto [id, record] : book->feels.Each())
      text += Format("--{2} <color=green>{0}</color>=<color=red>{1}</color>\n", {name(id.Str()), record->Feel(), id});
  }
  return text;
}

void RelationSystem::SortByNearness(std::vector<Ref<Role>>& people) {
  // Groups after the bonds of NearestFirst, which take the numbers from 0. If there were five
  // bonds, a feeling above 0 would be group 5, somebody without a record 6, and a known role with
  // a feeling of 0 or less 7.
  constexpr int begun = std::size(RoleFeel::NearestFirst), newFace = begun + 1, other = begun + 2;
  auto turn = [&](const Ref<Role>& role) {
    auto& ties = RoleFeel::NearestFirst;
    auto book = GetRelation(role->tid);
    auto feel = book ? book->GetFeel(GameUtil::PlayerId, false) : nullptr;
    // The bond is taken from the player's book, but the feeling above from the role's own.
    const int tie = RelationText::Nearest(GetSpecialRelation(GameUtil::PlayerId, role->tid));
    const int group = tie                ? static_cast<int>(std::ranges::find(ties, tie) - ties.begin())
                      : !feel            ? newFace
                      : feel->Feel() > 0 ? begun
                                         : other;
    // Sorting is ascending, so values are negated to put the highest first: feelings of 80 and 30
    // become -80 and -30. Only the group of begun feelings goes by feeling, the others by power.
    // Equal keys keep their order.
    return std::pair(group, group == begun ? -int64_t{feel->Feel()} : -role->Power());
  };
  std::ranges::stable_sort(people, {}, turn);
}

// Whoever brought the player up is family from the first day, also in a life that began before this was known, and as
// fond of the player as one's own child is.
void RelationSystem::KnowFamily() {
  // Runs at each start and may be repeated: the feeling is set only where there was no record, and
  // the flags are merely added to those already there.
  auto row = Role::RoleConfig(GameUtil::PlayerId);
  for (auto& parent : row ? C::Words(row->Get("raised")) : Ids()) {
    auto theirs = GetRelation(parent, true), mine = GetRelation(GameUtil::PlayerId, true);
    // Whoever is no longer in the country gets no book and is passed over.
    if (!theirs || !mine) continue;
    // Has to be asked before the lines below create the record, or the first fondness would never
    // be given. With a FeelMax of 1000 it is 500.
    if (!theirs->GetFeel(GameUtil::PlayerId, false))
      theirs->GetFeel(GameUtil::PlayerId, true)->SetFeelValue(Role::FeelMax() / 2);
    theirs->GetFeel(GameUtil::PlayerId, true)->relation |= RoleFeel::RelativeAndParent;
    mine->GetFeel(parent, true)->relation |= RoleFeel::RelativeAndChild;
  }
}

bool RelationSystem::IsNews(const std::string& a, const std::string& b) {
  if (a == GameUtil::PlayerId || b == GameUtil::PlayerId) return true;
  if (auto game = GameUtil::CurGame(); game && game->round < 2) return false;  // what was so before is no news
  auto mine = active ? active->GetRelation(GameUtil::PlayerId) : nullptr;
  // A mere feeling isn't enough; the player's record of that person must hold a bond.
  const auto close = [&](const std::string& id) {
    auto record = mine ? mine->GetFeel(id, false) : nullptr;
    return record && record->relation & RoleFeel::All;
  };
  return close(a) || close(b);
}

bool RelationSystem::IsChildInherit(const std::string& a, const std::string& b) {
  return GetSpecialRelation(a, b) & RoleFeel::RelativeChildInherit;
}

void RelationSystem::SetChildInherit(const std::string& a, const std::string& b, bool on) {
  // Only turning it on may create a book or a record; turning it off where there is none does
  // nothing.
  auto book = GetRelation(a, on);
  // Takes the right from whoever had it, so that one child inherits at most. The inner call has
  // `on` false and skips this loop, so it goes no deeper.
  if (on && book)
    for (auto& id : book->GetRoleIds(RoleFeel::RelativeChildInherit)) SetChildInherit(a, id, false);
  auto record = book ? book->GetFeel(b, on) : nullptr;
  if (!record) return;
  // The other bonds of the same record are kept.
  const int others = record->relation & ~RoleFeel::RelativeChildInherit;
  record->SetRelationFlags(on ? others | RoleFeel::RelativeChildInherit : others);
}

// The strength that bonds give.

void RelationSystem::AddRelationBuffer(const std::string& roleId, const std::string& other, int kind) {
  // Some kinds give no state and have no id. For a lover the state is given only where MayLove
  // agrees.
  const std::string id = RelationText::BufferThingId(kind);
  if (id.empty() || (kind == RoleFeel::Lover && !MayLove(roleId, other))) return;
  Ref<Role> role = RoleSystem::active->GetRole(roleId);
  if (!role) return;
  // Has to come right before Create, which takes up these values. RemoveRelationBuffer later finds
  // the state by them: who caused it, and by which bond.
  ThingFactory::SetNextParams({other, std::to_string(kind)});
  auto state = ThingFactory::Create(id);
  const int before = role->Power();
  if (!role->AddThing(state, 1, true)) return;
  // Told only when the power really changed and the player would hear of these two.
  if (role->Power() != before && IsNews(roleId, other))
    EventLog::Figures(C::Format(3013, {state->DisplayName(), PowerChange(role.Get(), before)}));
}

void RelationSystem::RemoveRelationBuffer(const std::string& roleId, const std::string& other, int kind) {
  const std::string id = RelationText::BufferThingId(kind);
  Ref<Role> role = id.empty() ? nullptr : RoleSystem::active->GetRoleCreated(roleId);
  if (!role) return;
  for (auto& state : role->GetThingsByTid(id)) {
    // Bonds with several people can give states of the same id, so person and kind must both
    // match.
    if (state->param1 != other || Value(state->param2).ToInt() != kind) continue;
    const int before = role->Power();
    role->RemoveThing(state->id);
    if (role->Power() != before && IsNews(roleId, other))
      EventLog::Bad(C::Format(3014, {state->DisplayName(), PowerChange(role.Get(), before)}), C::Text(2083));
    // One bond gave one state, and leaving here also means that the loop doesn't go on after the
    // removal.
    return;
  }
}

// What was done this year.

bool RelationSystem::AskMark(const std::string& id) { return Contains(createRelationMark, id); }
bool RelationSystem::TeamMark(const std::string& id) { return Contains(teamMark, id); }
bool RelationSystem::ClassMark(const std::string& id) { return Contains(classMark, id); }
bool RelationSystem::PlayMark(const std::string& id) { return Contains(playMark, id); }
bool RelationSystem::AttackMark(const std::string& id) { return Contains(attackMark, id); }
bool RelationSystem::MakeLoveMark(const std::string& id) { return Contains(makeLoveMark, id); }
bool RelationSystem::InviteClassMark(const std::string& id) { return Contains(inviteClassMark, id); }
bool RelationSystem::PromoteClassMark(const std::string& id) { return Contains(promoteClassMark, id); }
bool RelationSystem::MgrMark(const std::string& id) { return Contains(mgrMark, id); }

void RelationSystem::SetMgrMark(const std::string& id, bool on) {
  // Keeps an id from being listed twice.
  if (on == MgrMark(id)) return;
  if (on)
    mgrMark.push_back(id);
  else
    std::erase(mgrMark, id);
}

// What isn't named here lasts: the locked roles, the talks in this life and the lines told. Fields
// also calls this before it reads a record.
void RelationSystem::ForgetYear() {
  talkCount.Clear();
  giftFeel.Clear();
  for (auto& mark : YearMarks()) (this->*mark.ids).clear();
  BuildCenterSelectRole = false;
  ContriMark = 0;
}

// The one list that both ForgetYear and Fields go through, so a yearly mark added here is emptied
// and saved alike. The keys are names in saved records; with another name, old marks would no
// longer be found. The list is never deleted, so it is still there while the program ends.
const std::vector<RelationSystem::MarkList>& RelationSystem::YearMarks() {
  static const auto& marks = *new std::vector<MarkList>{
      {"createRelation", &RelationSystem::createRelationMark},
      {"team", &RelationSystem::teamMark},
      {"class", &RelationSystem::classMark},
      {"play", &RelationSystem::playMark},
      {"attack", &RelationSystem::attackMark},
      {"makeLove", &RelationSystem::makeLoveMark},
      {"inviteClassMark", &RelationSystem::inviteClassMark},
      {"promoteClassMark", &RelationSystem::promoteClassMark},
  };
  return marks;
}

// The life of the system.

void RelationSystem::_Init() {
  GameSystem::_Init();
  Name = "relation";
  active = this;
  // The rates and the two thresholds of RoleFeel are static, so they can be read without this
  // object, but hold their real values only from here on.
  teamFeeRate = C::GlobalFloat(Constant::TeamFee);
  masterFeeRate = C::GlobalFloat(Constant::MasterFee);
  loverFeeRate = C::GlobalFloat(Constant::LoverFee);
  relativeFeeRate = C::GlobalFloat(Constant::KinFee);
  RoleFeel::FriendFeel = C::GlobalInt(Constant::FriendFeel);
  RoleFeel::HatredFeel = C::GlobalInt(Constant::FoeFeel);
  talkLimit = C::GlobalInt(Constant::TalksAYear);
  giveRoundMax = C::GlobalInt(Constant::GiftFeelAYear);
}

void RelationSystem::_Start() {
  GameSystem::_Start();
  // Family comes first, so that whoever raised the player already counts as such when forbidden
  // love is ended.
  KnowFamily();
  EndForbiddenLove();
}

void RelationSystem::_UpdateRound() {
  GameSystem::_UpdateRound();
  // Has to run while teamMark is still full. What the two updates after ForgetYear mark or count
  // belongs to the new year.
  UpdateTeamLoyalty();  // spares those who came this year
  ForgetYear();
  UpdateHostility();
  PayUpkeep();
}

void RelationSystem::_Stop() {
  GameSystem::_Stop();
  // These outlast a year and so aren't touched by ForgetYear; they end with the life.
  books.Clear();
  couples.Clear();
  mgrMark.clear();
  talksInLife.Clear();
  toldLines.Clear();
}

void RelationSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::RoleBattle, {this, &RelationSystem::OnRoleBattle});
  handle(Event::RoleRemove, {this, &RelationSystem::OnRoleRemove});
  handle(Event::RoleSetAge, {this, &RelationSystem::OnRoleSetAge});
}

// The role's own book goes first, then what others hold about it. `row` names the role by its id,
// and without a row nothing is done.
void RelationSystem::OnRoleRemove(const std::string&, Ref<JsonObject> row) {
  if (!row) return;
  const std::string gone = row->Text("id");
  books.Remove(gone);
  for (auto [owner, book] : books.Each()) {
    Ref<RoleFeel> record = book->GetFeel(gone, false);
    if (!record) continue;
    // The flags of the record tell which states to take away, so this comes before the record is
    // removed.
    for (int kind : RoleFeel::SpecialKinds)
      if (record->relation & kind) RemoveRelationBuffer(owner.Str(), gone, kind);
    book->feels.Remove(gone);
  }
}

void RelationSystem::OnRoleSetAge(Ref<Role> role) {
  // A new age can make somebody a child again, and love that was allowed before may then be
  // forbidden.
  if (role && !role->IsAdult()) EndForbiddenLove();
}

void RelationSystem::Fields(Record& r) {
  if (r.Reading()) ForgetYear();  // perhaps that of another life
  r.Needs("relations", books);
  r("couples", couples, {});
  r.Needs("talk", talkCount);
  r.Needs("feel", giftFeel);
  r("talks", talksInLife, {});
  r("told", toldLines, {});
  for (auto& mark : YearMarks()) r.Needs(mark.key, this->*mark.ids);
  r("mgr", mgrMark, {});
  r("bcs", BuildCenterSelectRole, false);
  r("contri", ContriMark, 0);
  // A book's owner is set from the key it stands under, just as GetRelation does for a new book.
  if (r.Reading())
    for (auto [id, book] : books.Each()) book->roleId = id.Str();
}
