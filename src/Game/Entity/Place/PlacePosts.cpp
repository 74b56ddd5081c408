/*
 * Translates between post codes, ranks, names and rows, and moves members from one post to
 * another. A code is the type times 100 plus a step, while a rank counts the posts of this place
 * from 0. A member's request goes from SeekPost, through a fight if the lead is at stake, to
 * TakePost, Promote and SetMemberPos. CheckPromote decides without changing anything, so it also
 * serves to ask what is in reach. Names come from the place's own list, then from a shared set,
 * then from default texts.
 */
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kWorker = 100, kOfficer = 200, kLeader = 300;
constexpr int kFirstPosName = 3678, kPost = 3675, kNewDuty = 27222;
}  // namespace

// Codes and ranks.

int Place::GetPosIndex(int code) { return PosIndexOf(code / 100, code % 100); }

int Place::PosIndexOf(int type, int value) {
  // With posMax 5, the codes 100, 200, 201, 202 and 300 are the ranks 0 to 4. The leader's rank
  // depends on posMax, so it shifts when the number of posts changes.
  return type == MemberType::Worker ? 0 : type == MemberType::Leader ? posMax - 1 : value + 1;
}

int Place::PosCodeOfIndex(int index) {
  // The reverse of PosIndexOf: with posMax 5, rank 3 is 200 + 3 - 1 = 202 and rank 4 is 300.
  return index == 0 ? kWorker : index + 1 == posMax ? kLeader : kOfficer + index - 1;
}

Place::Members Place::MembersByPos(int code, int direction, bool player) {
  Members found;
  for (auto& member : members) {
    const int above = ComparePos(member->PosCode(), code);
    // Direction 0 finds exactly this post, a positive one all above it, a negative one all below.
    // Only the signs are compared, so the distance doesn't matter.
    if ((direction ? GameUtil::Sign(above) == GameUtil::Sign(direction) : above == 0) &&
        (player || member->tid != GameUtil::PlayerId))
      found.push_back(member);
  }
  return found;
}

// Names.

// Table "global" names the texts of the sets; each text is a label and then the names from the lowest post up.
std::vector<std::string> Place::PosNameList() {
  const auto sets = C::Fields(C::Global(Constant::PostNameSets), ';');
  if (nameSet < 0 || !sets.Has(nameSet)) return {};
  auto names = Split(C::Text(sets.Text(nameSet)), ";");
  // The first piece is the label of the set, not a post.
  names.erase(names.begin());
  return names;
}

void Place::SetRef(int index) { nameSet = index; }

void Place::SetUp(int standsFor, int setOfNames, const std::vector<std::string>& posts) {
  goodType = standsFor;
  SetRef(setOfNames);
  // Set before the loop, since PosCodeOfIndex needs it to tell the leader's rank from the
  // officers'.
  posMax = static_cast<int>(posts.size());
  posNames.clear();
  // Own names are kept only for set -1. With any other set, the list given here just tells how
  // many posts there are.
  if (nameSet == -1)
    for (int i = 0; i < posMax; ++i) posNames[PosCodeOfIndex(i)] = posts[static_cast<size_t>(i)];
  LowerPosts();
  RecomputePrestige();
  Common::Emit(Event::PlaceSettings, {this});
}

void Place::LowerPosts() {
  // Whoever stands above the highest post below the leader comes down to it: 203 becomes 201 when
  // 201 is the top. Others keep their code, and SetPosCode then emits nothing.
  for (auto& member : GetMembersExceptLeader()) member->SetPosCode(std::min(member->PosCode(), BelowLeader()));
}

std::string Place::GetPosName(int code) {
  if (auto own = posNames.find(code); own != posNames.end()) return own->second;
  const auto names = PosNameList();
  if (names.empty()) return DefaultPosNameOf(code);
  const int last = static_cast<int>(names.size()) - 1;
  const int type = code / 100;
  // The worker has the first name, the leader the last, and step 0 of the officers the second. A
  // step beyond the set takes the last name instead of reading past the end.
  return names[type == MemberType::Worker   ? 0
               : type == MemberType::Leader ? last
                                            : std::clamp(code % 100 + 1, 0, last)];
}

std::string Place::MemberPosName(PlaceMember* member) { return GetPosName(member->PosCode()); }

std::map<int, std::string> Place::GetPosNames() {
  if (!posNames.empty()) return posNames;
  std::map<int, std::string> names;
  for (int code : {kWorker, kLeader}) names[code] = GetPosName(code);
  // Two of the posts are the worker's and the leader's, so posMax 5 leaves 200, 201 and 202. The
  // map sorts by code, hence from the lowest post up.
  for (int code = kOfficer; code - kOfficer < posMax - 2; ++code) names[code] = GetPosName(code);
  return names;
}

std::string Place::DefaultPosName(int type, int value) {
  const std::string text = C::Text(kFirstPosName + type - 1);
  // Step 0 shows the plain name; step 2 adds "+2".
  return value < 1 ? text : text + "+" + std::to_string(value);
}

std::string Place::DefaultPosNameOf(int code) { return DefaultPosName(code / 100, code % 100); }

// Rows and pay.

Ref<PlacePosConfig> Place::GetPos(int code) {
  const auto rows = C::Fields(Column("pos"), ';');
  // A place may list fewer rows than it has ranks; its last row then serves the rest. Rank 4 with
  // three rows takes row 2. An empty list gives -1 and so null.
  const int at = std::min(GetPosIndex(code), static_cast<int>(rows.Size()) - 1);
  return at < 0 || !rows.Has(at) ? nullptr : Make<PlacePosConfig>(rows.Text(at));
}

Ref<JsonObject> Place::GetPosMgrRow(int rank) {
  auto table = C::Table("place_pos_mgr");
  if (!table) return nullptr;
  // The keys count from 1, so rank 0 reads "1". Ranks past the end share the last row: rank 6 in a
  // table of 4 reads "4".
  return table->Object(std::to_string(std::min(rank, static_cast<int>(table->Size()) - 1) + 1));
}

int Place::PosPay(int code, int power, bool player) {
  // The player gets the fixed sum from the place's own row, others a share of their power from the
  // general table: 301 at a ratio of 0.5 gives 150.
  if (player) {
    auto post = GetPos(code);
    return post ? post->money : 0;
  }
  auto row = GetPosMgrRow(GetPosIndex(code));
  return row ? Truncate(row->Float("pay_ratio") * static_cast<float>(power)) : 0;
}

// Promotion. A post without a row asks for nothing.

Place::PromoteResult Place::CheckPromote(PlaceMember* member, int code) {
  // Keeping the same post counts as lower too, so each promotion has to go up.
  if (ComparePos(code, member->PosCode()) < 1) return PromoteResult::PosLower;
  if (auto post = GetPos(code); post && !post->CanTake(member)) return PromoteResult::Condition;
  // Relatives matter for the lead alone, and are looked at after the post's own demands.
  return code / 100 == MemberType::Leader && MissingRelatives(member->Role()) > 0 ? PromoteResult::LeaderRela
                                                                                  : PromoteResult::OK;
}

int Place::MissingRelatives(Role* candidate) {
  int missing = LeaderRela();
  // Without a candidate nobody can be counted, so the full number is missing.
  if (missing < 1 || !candidate) return missing;
  for (auto& id : RelationSystem::Related(candidate->tid, RoleFeel::Relative))
    if (auto relative = RoleSystem::active->GetRole(id)) missing -= relative->ClassId() == tid;
  return missing;
}

void Place::ReportPromoteFail(PromoteResult result, int code) {
  auto tell = [&](const std::string& text) { EventLog::Refuse(text, DisplayName()); };
  switch (result) {
    case PromoteResult::OK: return;
    case PromoteResult::PosLower: return tell(C::Text(3777));
    case PromoteResult::LeaderRela: return tell(C::Format(3781, {}));
    case PromoteResult::Condition: {
      auto post = GetPos(code);
      return tell(C::Format(3778, {post ? post->GetNeedText() : C::Text(3834)}));
    }
  }
}

// Without check the demands are skipped, yet contribution and fame are still taken.
bool Place::Promote(PlaceMember* member, int code, bool check) {
  if (check)
    if (auto result = CheckPromote(member, code); result != PromoteResult::OK) {
      ReportPromoteFail(result, code);
      return false;
    }
  if (auto post = GetPos(code)) {
    member->SubContri(post->contri);
    if (auto promoted = member->Role(); promoted && post->fame) promoted->SetFame(promoted->Fame() - post->fame);
  }
  SetMemberPos(member, code);
  // Comes after the move, so that the prestige is worked out with the new posts.
  RecomputePrestige();
  return true;
}

void Place::SetMemberPos(PlaceMember* member, int code) {
  auto move = [](PlaceMember& who, int to) {
    // Asked before the post changes, as PosWorth depends on it. A player who agreed on other pay
    // keeps that; for everybody else Pay is PosPay, so this holds.
    const bool usual = who.Pay() == who.PosWorth();
    who.SetPosCode(to);
    if (usual) who.SetPay(who.PosWorth());  // a new post pays what it is worth, without being asked
  };
  // The old leader steps down before the new one rises, so the place never has two at once.
  // Somebody who leads already isn't moved down first.
  if (code / 100 == MemberType::Leader)
    if (auto leader = GetLeader(); leader && leader != member) move(*leader, BelowLeader());
  move(*member, code);
  Common::Emit(Event::PlacePromote, {member});
}

// What a member asks for.

bool PlaceMember::MustBeatLeader(int code) {
  // True only when nothing else stands in the way. If a demand isn't met, SeekPost goes on to
  // TakePost, where Promote tells the reason and no fight takes place.
  return code / 100 == MemberType::Leader && place->GetLeader() &&
         place->CheckPromote(this, code) == Place::PromoteResult::OK;
}

void PlaceMember::SeekPost(int code) {
  if (!MustBeatLeader(code)) return TakePost(code);
  auto settle = [this, code](Value winner) {
    // Winner 0 is the side of this member. A fight without a result counts as lost. TakePost
    // checks the demands once more after a win.
    if (!winner.IsNull() && winner.ToInt() == 0) return TakePost(code);
    EventLog::Bad(C::Format(4027, {Role()->DisplayName()}), C::Text(kPost));
  };
  Role()->Fight(place->GetLeader()->Role(), {this, settle}, BattleType::Single, 2006, 2008, 2007);
}

int PlaceMember::PostInReach() {
  int post = PosCode();
  // Tries the ranks above its own and stops short of the leader's: with posMax 5, rank 1 tries 2
  // and 3. A refusal doesn't end the search, as a higher post may ask for less.
  for (int rank = PosIndex() + 1; rank < place->posMax - 1; ++rank)
    if (const int code = place->PosCodeOfIndex(rank); place->CheckPromote(this, code) == Place::PromoteResult::OK)
      post = code;
  return post;
}

void PlaceMember::TakePost(int code) {
  const std::string who = Role()->DisplayName();
  // Read before Promote changes it; the tasks below are compared with it.
  const int before = PosCode();
  if (!place->Promote(this, code, true)) return;  // who said why not

  std::string duty;  // the best of those that were for higher posts
  // A task is new when it was above the old post and fits the present one. Each find replaces the
  // one before, so the last in the column's order is told.
  for (const std::string& id : C::Words(place->Column("task_time")))
    if (auto row = TaskTimeRow(id); row && row->Int("pos") > before && CanTakeTask(id))
      duty = "\n" + C::Format(kNewDuty, {ConfigRowUtil::GetName(row)});
  EventLog::Good(C::Format(4025, {who, place->GetPosName(code)}) + duty, C::Text(kPost));
  auto post = place->GetPos(code);
  const int rights = post ? post->can_new : 0;
  if (rights & PlacePosRight::PlaceForbidden)
    GameUtil::LogWarn(C::Format(4508, {place->tid}));
  else if (rights & PlacePosRight::Manage)
    GameUtil::LogWarn(C::Text(4509));
}

void PlaceMember::SeekPay(int money) {
  const std::string who = Role()->DisplayName();
  // A member can settle for less than the post is worth, but not ask for more.
  if (money > PosWorth()) return EventLog::Refuse(C::Format(4028, {who}));
  SetPay(money);
  EventLog::Good(C::Format(4026, {who, money}), C::Text(kPost));
}

std::string PlaceUtil::GoodTypeText(int goodType) { return C::Text(3658 + goodType); }

std::string PlaceUtil::GetPosText(int rights) {
  std::vector<std::string> parts;
  if (rights & PlacePosRight::PlaceForbidden) parts.push_back(C::Text(4276));
  if (rights & PlacePosRight::Manage) parts.push_back(C::Text(4277));
  return C::List(parts);
}
