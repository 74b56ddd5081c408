/*
 * Keeps a member's post, contribution, pay and orders, and plays out its year. UpdateRound drives
 * that year: the task's reward, then pay, practice, work and fights. Practice and work draw on the
 * same mind of the role, and fights take their share from the work, so the order decides what is
 * left for each. Lines about the year gather in told through Tell. Posts, pay and people are
 * worked out through the place, which has to be set before they are asked for.
 */
#include "Game/Entity/Place/PlaceMember.h"

#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Study.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Role/RoleSystem.h"

PlaceMember::PlaceMember(std::string roleId, int type) : tid(std::move(roleId)), type(static_cast<MemberType>(type)) {}

void PlaceMember::Fields(Record& r) {
  r("tid", tid);
  r("type", type);
  r("typeValue", typeValue);
  r("contri", contri);
  r("pay", pay);
  r("mindR", mindR);
  r("mindS", mindS);
  r("mindL", mindL);
  r("level", level);
  r("people", people);
  r("task", task);
  r("payed", payed, false);
  r("told", told, "");
  // PosCode packs both into type * 100 + typeValue, so a step of 100 would read as the next type.
  // The clamps keep the type in 0..3 and the step in 0..99.
  type = std::clamp(type, MemberType::None, MemberType::Leader);
  typeValue = std::clamp(typeValue, 0, 99);
}

std::string PlaceMember::Save(Ref<JsonObject> json) { return Record::Save(*this, json); }
void PlaceMember::Load(const std::string& text, Ref<JsonObject> json) { Record::Load(*this, text, json); }

Found<::Role> PlaceMember::Role() {
  // Looked up by tid at first use and then remembered in a weak pointer. Callers have to expect
  // null, as there may be no active RoleSystem.
  if (!role_ && RoleSystem::active) role_ = RoleSystem::active->GetRole(tid);
  return role_.Get();
}

int PlaceMember::Power() {
  auto role = Role();
  return role ? role->Power() : 0;
}

// Its post.

void PlaceMember::SetType(int value) {
  // An unchanged value emits nothing.
  if (value == type) return;
  type = static_cast<MemberType>(value);
  Common::Emit(Event::MemberType, {this});
}

void PlaceMember::SetTypeValue(int value) {
  if (value == typeValue) return;
  typeValue = value;
  Common::Emit(Event::MemberTypeValue, {this});
}

void PlaceMember::SetPosCode(int code) {
  if (code == PosCode()) return;
  // Code 203 splits into type 2 and step 3. The type goes first, so whoever listens to its event
  // still sees the old step.
  SetType(code / 100);
  SetTypeValue(code % 100);
}

int PlaceMember::PosIndex() { return place->PosIndexOf(type, typeValue); }
std::string PlaceMember::PosText() { return place->MemberPosName(this); }

int PlaceMember::MaxPeople() {
  // The leader and a rank without a row get 0.
  auto row = IsLeader() ? nullptr : Place::GetPosMgrRow(PosIndex());
  return row ? row->Int("people") : 0;
}

void PlaceMember::SetContri(int value) {
  if (value == contri) return;
  contri = value;
  Common::Emit(Event::MemberContri, {this});
}

void PlaceMember::AddContri(int n) {
  // Zero and negative amounts are ignored, so adding can't turn into taking away.
  if (n > 0) SetContri(GameUtil::AddClamp(contri, n));
}

void PlaceMember::SubContri(int n) {
  if (n > 0) SetContri(GameUtil::SubClamp(contri, n));
}

// Money.

int PlaceMember::Pay() { return tid == GameUtil::PlayerId ? pay : PosPay(); }
int PlaceMember::PosPay() { return place->PosPay(PosCode(), Power(), tid == GameUtil::PlayerId); }
// Once drawn, payed blocks another draw until DrawPayByItself clears it in the next year.
bool PlaceMember::CanDrawPay() { return !payed && contri >= Place::PayContriCost(); }

// Doesn't ask CanDrawPay, so the caller has to. The contribution is spent and the year marked
// before the amount is known, also when the pay is below 1.
void PlaceMember::DrawPay(bool tell) {
  SubContri(Place::PayContriCost());
  payed = true;
  const int money = Pay();
  if (money < 1) return;
  Role()->AddMoney(money);
  if (tell) EventLog::Good(C::Format(3808, {money}), place->DisplayName());
}

void PlaceMember::BeginWork() {
  SetPay(PosWorth());
  // With a role at hand, SetMindUse turns this into its mark for "all", so it needn't know how
  // much mind there is.
  SetMindUse(kMaxInt);
}

// Twice the power times the ratio: power 100 at 0.5 gives 100.
int PlaceMember::Income() { return Truncate(static_cast<float>(Power()) * 2 * Place::IncomeRatio()); }

// What it does for the place.

int PlaceMember::MindUse() {
  auto role = Role();
  // mindR can hold the mark for "all", far above what the role has, so the real amount is bounded
  // here. The smaller of the two fits an int because mindR is one.
  return role ? static_cast<int>(std::min<int64_t>(mindR, role->DoublePower())) : 0;
}

void PlaceMember::SetMindUse(int value) {
  auto role = Role();
  // With a DoublePower of 80, a value of 80 or 200 is stored as kMost, while 79 stays 79 even when
  // the role grows.
  mindR = role && value > 0 && value >= role->DoublePower() ? Record::kMost : value;
}

int PlaceMember::StudyMind() {
  // Adds up the studies of the place in which this member is the teacher.
  int64_t mind = 0;
  for (auto& building : place->Buildings())
    if (auto study = As<Study>(building); study && study->TeacherId() == tid) mind += study->mind;
  return ClampToInt(mind);
}

void PlaceMember::SetFightLv(const std::string& levelId) {
  // Emits also when the level stays the same, unlike the setters of the post.
  level = levelId;
  Common::Emit(Event::MemberFightLv, {this});
}

Ref<JsonObject> PlaceMember::TaskTimeRow(const std::string& taskId) { return C::FindRow("place_task_time", taskId); }

bool PlaceMember::CanTakeTask(const std::string& taskId) {
  auto row = TaskTimeRow(taskId);
  // A task without a row is open to everybody.
  return !row || PosCode() >= row->Int("pos");
}

std::string PlaceMember::TaskBonusText(const std::string& taskId, size_t most) {
  auto row = TaskTimeRow(taskId);
  if (!row) return "";
  std::vector<std::string> parts;
  if (const int gain = row->Int("bonus_contri"); gain > 0)
    parts.push_back(BaseBattleObject::GetPropName("contri") + " +" + std::to_string(gain));
  const auto things = GameUtil::ParseCounts(row->Text("bonus_thing"), '-');
  for (auto [id, count] : things.Each()) parts.push_back(Thing::GetShowName(id.Str()) + " +" + std::to_string(count));
  // The contribution was added first, so it is what remains when most is 1. Taking the smaller
  // size keeps resize from filling up with empty parts.
  parts.resize(std::min(parts.size(), most));
  return C::List(parts);
}

void PlaceMember::SetLeadValue(int n) {
  people = n;
  Common::Emit(Event::MemberLead, {this});
}

int PlaceMember::AssignablePeople() {
  auto player = GameUtil::Player();
  // The answer is for the player's hand: how many more they can give to this member. Without the
  // right to manage it, none.
  if (!player || player->CanManage(Role()) < 1) return 0;
  auto own = place->GetMember(GameUtil::PlayerId);
  if (!own) return 0;
  // A player who leads draws on all free people. Any other has the share of their own post, less
  // what they lead and what everybody below them leads: of 50, with 10 of their own and 15 and 5
  // below, 20 are left.
  if (own->IsLeader()) return place->FreePeople();
  int left = own->MaxPeople() - own->people;
  for (auto& member : place->MembersByPos(own->PosCode(), -1, true)) left -= member->people;
  return left;
}

// The people that it leads come with the battle.
Ref<BattleGroup> PlaceMember::MakeBattleGroup() {
  BattleGroup::Roles roles;
  if (Ref<::Role> role = Role()) roles.push_back(role);
  return Make<BattleGroup>(roles, 0);
}

// Its year.

bool PlaceMember::UpdateRound() {
  // Held strongly for the whole year, as role_ itself is weak.
  Ref<::Role> role = Role();
  if (!role) return false;
  told.clear();
  // Comes before the pay, so that contribution earned by the task can already cover the cost of
  // drawing it.
  DoTask(*role);
  const bool isPlayer = tid == GameUtil::PlayerId;
  if (isPlayer) DrawPayByItself();
  const bool active = IsActive(*role, GameUtil::Player().Get());
  // Stands before the check of active, so a member who does nothing still costs its pay.
  if (!isPlayer && place->LedByPlayer()) TakePay();
  if (!active) return false;

  // Practice first: work takes whatever is left.
  if (mindS >= 1) Practise(*role);
  // Read after the practice, which has already spent from the same mind.
  const int64_t own = std::min<int64_t>(mindR, role->Mind());
  if (own >= 1) role->SpendMind(own);
  auto folk = place->PlaceRole();
  // The people's mind counts as work but isn't taken from their role. With 30 of its own and 10
  // people of 5 mind each, the work is 80; what FightLevel uses is then subtracted, and the rest
  // earns money.
  int64_t work = std::max<int64_t>(own, 0) + (folk ? folk->Mind() * people : 0);
  if (mindL >= 1 && !level.empty()) work -= FightLevel(*role, work);

  const int money =
      work >= 1 ? GameUtil::CapToInt(TruncateLong(Place::IncomeRatio() * static_cast<float>(work)), false) : 0;
  if (money < 1) return false;
  place->AddMoney(money);
  Tell(C::Format(4030, {role->DisplayName(), GameUtil::BigNumText(money, 1, true)}));
  return false;
}

void PlaceMember::Tell(const std::string& line) { told += (told.empty() ? "" : "\n") + line; }

void PlaceMember::TakePay() {
  const int money = Pay();
  if (money < 1) return;
  place->SpendMoney(money);
  // Added up for the place's yearly account, beside the money that is really spent.
  place->roundInfo.pay = GameUtil::AddClamp(place->roundInfo.pay, money);
}

void PlaceMember::DoTask(::Role& role) {
  auto row = task.empty() ? nullptr : TaskTimeRow(task);
  if (!row) return;
  int gain = row->Int("bonus_contri");
  // The player gets a bonus on top: a gain of 10 with rates of 0.25 and 0.25 becomes 15. The
  // things of the task aren't scaled.
  if (role.IsPlayer)
    gain += Truncate(static_cast<float>(gain) * (role.GetTalentValue(TalentKind::AddContri) + role.ContriRate()));
  AddContri(gain);
  role.AddThingsByText(row->Text("bonus_thing"));
}

void PlaceMember::DrawPayByItself() {
  // A new year begins for the player's pay, whether or not it is then drawn automatically.
  payed = false;
  auto account = App::Data();
  if (pay > 0 && CanDrawPay() && account && account->PlaceAutoPay())
    DrawPay(!place->LedByPlayer());  // whose own line tells it
}

bool PlaceMember::IsActive(::Role& role, ::Role* player) {
  if (!player || place->CanManage(player, &role) < 1) return false;
  // In a place that the player leads, everybody whom they can manage takes part. Elsewhere the
  // member needs some order, and mind for fights counts as one only together with a level.
  return place->LedByPlayer() || mindS >= 1 || (mindL >= 1 && !level.empty()) || mindR >= 1 || people >= 1;
}

void PlaceMember::Practise(::Role& role) {
  // Practises one skill a year: the first that the role has in this order of kinds.
  Ref<Skill> skill;
  for (int kind : {SkillKind::Atk, SkillKind::Fp, SkillKind::Fly, SkillKind::Special})
    if (!skill) skill = role.GetSkill(kind);
  if (!skill) return;

  // Bounded by the order and by the mind that the role still has.
  int64_t left = std::min<int64_t>(mindS, role.Mind());
  float gained = 0;
  while (left >= 1 && skill->Level() < skill->MaxLevel()) {
    if (!skill->CheckUpCond()) {
      // A blocked rise after some progress ends the loop, and the progress is reported below.
      // Blocked at the very start, the member tells that instead.
      if (gained > 0) break;
      return Tell(C::Format(3895, {role.DisplayName(), skill->DisplayName()}));
    }
    // At least 1, since it is a divisor below.
    const int64_t whole = std::max(1, skill->LevelMindCost());
    // Each turn buys at most the rest of the current level. At a cost of 200 and progress 0.25,
    // 150 is missing; with 100 left, 100 is spent and the progress becomes 0.75.
    const auto missing = static_cast<int64_t>(std::ceil((1 - skill->Prog()) * static_cast<float>(whole)));
    const int64_t mind = std::min(missing, left);
    // The money goes by the share of the level and is multiplied before dividing, or the share
    // would round to 0: 60 * 100 / 200 is 30.
    const int64_t money = skill->LevelMoneyCost() * mind / whole;
    // Without the test for mind, a step with nothing missing would spend nothing and loop for
    // ever.
    if (mind < 1 || role.Money() < money) break;
    role.SpendMind(mind);
    role.SpendMoney(static_cast<int>(money));
    left -= mind;
    const float step = static_cast<float>(mind) / static_cast<float>(whole);
    skill->SetProg(step + skill->Prog());
    gained += step;
  }
  if (gained <= 0) return;
  const float grown = static_cast<float>(skill->Level()) + skill->Prog();
  Tell(C::Format(3739, {role.DisplayName(), skill->DisplayName(), FixedText(grown, 3)}));
}

namespace {
// Many battles in a row: no word of them in the chronicle, groups kept from one to the next, and their spoils counted.
class BattleSeries {
 public:
  explicit BattleSeries(BattleSystem* battles) : battles_(battles), onDrop_(spoils_.Get(), &Spoils::Add) {
    EventLog::SetDisabled(true);
    Common::On(Event::BattleInfoDrop, onDrop_);
    battles_->CacheMode = true;
    battles_->ClearCache();
  }
  // Undoes the constructor however the block is left. It sets both flags to false rather than to
  // their former state, so two series must not overlap.
  ~BattleSeries() {
    battles_->CacheMode = false;
    Common::Off(Event::BattleInfoDrop, onDrop_);
    EventLog::SetDisabled(false);
  }
  BattleSeries(const BattleSeries&) = delete;

  struct Spoils : Object {
    void Add(const std::vector<Ref<Thing>>& things) {
      // The same thing from several battles adds up under its id, with clamping.
      for (auto& thing : things)
        if (thing) counts[thing->tid] = GameUtil::AddClamp(counts.Get(thing->tid), thing->count);
    }
    OrderedMap<int> counts;
  };
  // Shared, so the counts outlive the series and can be reported after it.
  Ref<Spoils> TheSpoils() { return spoils_; }

 private:
  BattleSystem* battles_;
  // Has to stand before onDrop_: members are built in the order of declaration, and the callback
  // takes this object's pointer.
  Ref<Spoils> spoils_ = Make<Spoils>();
  GameCallback onDrop_;
};
}  // namespace

// Fights its level as often as the mind for it lasts. Returns that mind, which is gone either way.
int64_t PlaceMember::FightLevel(::Role& role, int64_t work) {
  const int64_t mind = std::min<int64_t>(mindL, work);
  auto fights = FightSystem::active.Get();
  auto battles = BattleSystem::active.Get();
  if (!fights || !battles) return mind;
  BattleGroup::Roles enemies;
  // One fight costs the summed power of the enemies, read once before the first battle.
  int64_t need = 0;
  for (auto& id : FightSystem::GetLevelRoles(level))
    if (Ref<::Role> enemy = RoleSystem::active->GetRole(id)) {
      enemies.push_back(enemy);
      need += enemy->Power();
    }
  const int times = fights->GetLevelTimes(level);
  // Enemies of 40 and 60 need 100 a fight: 350 mind and 5 times left allow 3 fights. A need of 0
  // gives no fight instead of a division by zero.
  const auto count = static_cast<int>(need > 0 ? std::min<int64_t>(times, mind / need) : 0);
  if (count < 1) {
    Tell(C::Format(27155, {role.DisplayName()}));
    return mind;
  }

  Ref<BattleSeries::Spoils> spoils;
  int won = 0;
  {
    BattleSeries series(battles);
    spoils = series.TheSpoils();
    auto battle = Make<BattleInfo>(
        BattleInfo::Params{{"title", 3773}, {"win", 3774}, {"lose", 3775}, {"type", BattleType::ClassMember}},
        BattleInfo::Groups{MakeBattleGroup(), Make<BattleGroup>(enemies, 0)});
    for (int fought = 1; fought <= count; ++fought) {
      // A result of 0 means that the first group won, which is the member's own.
      won += battles->StartBattle(nullptr, battle) == 0;
      // Counted down from the number read before the loop: 5 becomes 4, 3, 2. Reading it anew here
      // would subtract too much.
      fights->SetLevelTimes(level, times - fought);
    }
  }
  // There is a first enemy here, because a count of 1 or more needs enemies with some power.
  Tell(C::Format(3863, {role.DisplayName(), enemies[0]->DisplayName(), count, won}));
  std::vector<std::string> brought;
  for (auto [id, n] : spoils->counts.Each()) brought.push_back(StringUtil::Counted(Thing::GetShowName(id.Str()), n));
  if (!brought.empty()) Tell(C::Format(27154, {C::List(brought)}));
  return mind;
}
