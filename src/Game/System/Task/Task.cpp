/*
 * Carries a task from loading through its progress to its reward. SetCount and SetOver report to
 * TaskSystem when the task is done; ClaimReward, which they call themselves if the claim limit is
 * 0, counts the claim and pays by the type of bonus. After the last claim it runs the closing
 * events and adds the tasks that follow. Whether its fields come from JSON or a saved record, Init
 * must run after them, as it begins the watching.
 */
#include "Game/System/Task/Task.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
constexpr int kTasks = 3645, kPaid = 21103;

// Whoever collects a reward has the list of what there is to do open: no window need tell it again.
void Note(const std::string& line) { EventLog::Tell(EventLog::LogType::Log, line, C::Text(kTasks)); }
}  // namespace

// --- Its life

void Task::Init() {
  BaseObject::Init();
  triggerType = static_cast<TriggerType>(Column("trigger_type").ToInt());
  Watch();
}

void Task::InitFromJson(const Ref<JsonObject>& json) {
  auto read = [&](const Name& key, auto& field) {
    // A key that is absent leaves the field as it was.
    if (json->Has(key)) field = FromValue<std::remove_cvref_t<decltype(field)>>(json->Get(key));
  };
  read("param0", param0);
  read("param1", param1);
  read("target", target);
  read("bonus_item", bonusItem);
  read("name", customName);
  read("desc", customDesc);
  Init();
}

void Task::Fields(Record& r) {
  BaseObject::Fields(r);
  r("count", count);
  r("got", got, 0);
  r("param0", param0, "");
  r("param1", param1, "");
  r("over", over, false);
  r("target", target, -1);
  r("bonus_item", bonusItem, "");
  r("name", customName, "");
  r("desc", customDesc, "");
  // Only when reading: saving goes through here too and must not start the watch again.
  if (r.Reading()) Init();
}

void Task::OnDispose() {
  BaseObject::OnDispose();
  Unwatch();
  // The events of removal belong to a life that goes on; when it is over or gone, clearing up its
  // tasks must not set them off.
  if (auto game = GameUtil::CurGame(); game && !game->Over()) RunEvents("remove_event");
}

std::string Task::DisplayName() { return customName.empty() ? BaseObject::DisplayName() : customName; }

Ref<Sprite> Task::IconSprite() {
  const std::string target = targetIds.empty() ? "" : targetIds[0];
  if (ModUtil::IdNumber(target) < 1) return BaseObject::IconSprite();
  switch (TargetTypeOf()) {
    case TargetType::Thing: return ConfigRowUtil::GetIconSprite(Thing::GetConfigData(target));
    case TargetType::Role: return ConfigRowUtil::GetIconSprite(Role::RoleConfig(target));
    case TargetType::Place: return ConfigRowUtil::GetIconSprite(C::FindRow("place", target));
    default: return BaseObject::IconSprite();
  }
}

// A task with a successor can't be dropped, whatever its own column says, as the chain would end
// there.
bool Task::CanRemove() { return !C::IsSet(Column("next_task").ToStr()) && Column("can_remove").ToInt() == 1; }

std::string Task::GetDesc() {
  if (!customDesc.empty()) return customDesc;
  return C::FormatCell(Column("desc").ToStr(),
                       {TargetCount(), targetNames.empty() ? Column("param0").ToStr() : targetNames,
                        targetText.empty() ? Column("param1").ToStr() : targetText});
}

// --- Progress

void Task::AddCount(int n) {
  if (!IsOver()) SetCount(GameUtil::AddClamp(count, n));
}

void Task::SetCount(int n) {
  if (n == count) return;
  Ref<Task> keep(this);  // being paid may end it
  // Remembered so that TaskSystem is told only when the count crosses the goal, not at each change
  // beyond it.
  const bool before = IsOver();
  count = n;
  if (IsOver() && !before) TaskSystem::active->OnTaskOver(this);
  Common::Emit(Event::TaskCount, {this});
  // This may be reached again when the count changes after the goal; the claims counted in
  // ClaimReward keep it from paying twice.
  if (ClaimLimit() == 0 && IsOver()) ClaimReward();
}

void Task::SetOver(bool value) {
  Ref<Task> keep(this);
  over = value;
  if (!over) return;
  TaskSystem::active->OnTaskOver(this);
  if (ClaimLimit() == 0) ClaimReward();
}

// --- The reward

Found<Role> Task::RewardRole() {
  auto player = GameUtil::Player();
  if (!IsClassTask()) return player;
  // A class task pays the role of the player's class place, and nobody while the player has none.
  auto place = player ? player->ClassPlace() : nullptr;
  return place ? place->PlaceRole().Get() : nullptr;
}

// Without a reward of its own what was asked for is paid in coppers. A present to somebody is none of that.
std::string Task::Reward() {
  if (!BonusItem().empty() || !acceptedThings.empty()) return BonusItem();
  // Written like a line of bonus items, so a "param1" of 50 becomes the money counter, a dash and
  // 50, and goes the same way as other rewards.
  return std::string(Counter::Money) + "-" + std::to_string(Value(param1).ToInt());
}

const Task::Entries& Task::BonusEntries() {
  // Read once and kept: a reward that changes after the first call isn't seen here.
  if (!bonusEntries) bonusEntries = ThingGetEntry::ListOf(Reward());
  return *bonusEntries;
}

std::string Task::BonusDesc() {
  const std::string text = Column("bonus_desc").ToStr();
  return text.empty() ? "" : C::Text(text);
}

void Task::ClaimReward() {
  Ref<Task> keep(this);
  const bool toSomebody = BonusTypeOf() == BonusType::Thing || BonusTypeOf() == BonusType::Feel;
  // Things and feelings need somebody to get them. Leaving before the claim is counted keeps the
  // reward for later; events need nobody.
  if (toSomebody && !RewardRole()) return;
  // A limit of -1 means claims without end, 0 and 1 mean one, and 3 means three.
  const int times = ClaimLimit() < 0 ? kMaxInt : std::max(1, ClaimLimit());
  if (got >= times) return;
  // Counted before paying, because the payment may lead back here: with a single claim, the inner
  // call then finds got at 1 and leaves.
  if (++got == times) Unwatch();  // it may count what it pays
  OnOnePage("a reward", [&] { Pay(); });
  // What follows waits for the last claim; with a limit of 3, the first two only pay.
  if (got < times) return;
  TaskSystem::active->OnTaskGot(this);
  RunEvents("bonus_event");
  auto& tasks = *TaskSystem::active;
  if (const std::string next = Column("next_task").ToStr(); C::IsSet(next))
    for (auto& id : Common::ParsePick(next, true)) {
      // Life may have brought a step of the main chain before its turn. Errands come again, but not one after another
      // when each is done as soon as it comes.
      const bool once = arriving || TypeOf() == TaskType::Main;
      // A step that comes once is skipped if it was ever had, others only while they are still
      // running.
      if (once ? tasks.HadTask(id) : tasks.GetTask(id) != nullptr) continue;
      if (auto task = tasks.AddTask(id, false)) Note(C::Format(3644, {task->DisplayName(), task->GetDesc()}));
    }
}

void Task::Pay() {
  switch (BonusTypeOf()) {
    // The role is taken for granted here, since ClaimReward has checked it for both types.
    case BonusType::Thing: return PayThings(*RewardRole());
    case BonusType::Feel: return PayFeelings(*RewardRole());
    case BonusType::Event: return PayEvents();
  }
}

void Task::PayThings(Role& to) {
  Entries given;
  to.AddThingsByText(Reward(), &given);
  // Only what really came is listed and told, which may be nothing.
  if (given.empty()) return;
  std::vector<std::string> names;
  for (auto& thing : given) names.push_back(StringUtil::Counted(Thing::GetShowName(thing->id), thing->Count()));
  Note(C::Format(kPaid, {DisplayName(), C::List(names)}));
  UITip::ShowTip(C::Format(3251, {C::List(names)}));
}

void Task::PayFeelings(Role& to) {
  for (auto& entry : BonusEntries()) {
    // The entry names who feels, and the one rewarded is whom the feeling is for. The count may be
    // negative.
    Ref<RoleFeel> feel = RelationSystem::Feeling(entry->id, to.tid);
    if (!feel) continue;
    feel->SetFeel(Common::SaturatingAdd(feel->Feel(), entry->Count()));
    EventLog::Good(C::Format(4582, {Role::GetRoleName(entry->id), StringUtil::SignedText(entry->Count())}),
                   C::Text(kTasks));
  }
}

void Task::PayEvents() {
  bool any = false;
  // With |= each event is run even after one has succeeded; || would stop at the first.
  for (auto& id : Common::ParsePick(BonusItem(), true)) any |= GameEventSystem::active->DoEvent(id, false);
  if (!any) EventLog::Bad(C::Text(3655), C::Text(kTasks));
}

void Task::RunAddEvents() { RunEvents("add_event"); }

void Task::RunEvents(const Name& column) {
  const std::string events = Column(column).ToStr();
  if (!C::IsSet(events)) return;
  OnOnePage("events of a task", [&] {
    for (auto& id : Common::ParsePick(events, true)) GameEventSystem::active->DoEvent(id, false);
  });
}
