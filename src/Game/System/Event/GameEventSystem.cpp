#include "Game/System/Event/GameEventSystem.h"

#include <numeric>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Growth/NearestGain.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

MEMBERS(GameEventSystem, GameSystem)

static constexpr int kQuietYears = 4;                   // without a question; then one is due
static constexpr int kNews = 3, kOneInSoManyQuiet = 4;  // lines a year, and how often there is only one of them
static constexpr int kFreshInLives = 4;                 // after so many lives a line is news again

// --- Variables

std::string GameEventSystem::GetVarString(const std::string& name, const std::string& def) {
  const std::string* value = vars.Find(name);
  return value ? *value : def;
}

int64_t GameEventSystem::GetVar(const std::string& name, int64_t def) {
  const std::string* value = vars.Find(name);
  return value ? Value(*value).ToLong() : def;
}

void GameEventSystem::SetVar(const std::string& name, const std::string& value) {
  if (value == "0")
    vars.Remove(name);
  else
    vars[name] = value;
  Common::Emit(Event::EventVar, {name, value});
}

void GameEventSystem::EventSetVar(const std::string& name, const std::string& value) {
  StringUtil::SetValue(name, value);
}

void GameEventSystem::OnEventVar(const std::string& name, const std::string& row) {
  if (name != "main") return;  // how far the main story has come, shown as a task
  TaskSystem::active->RemoveTask(mainTaskId, false);
  if (row == "-1" || !C::IsSet(row)) return;  // told to its end, or put off
  auto words = C::Table("event_desc", row);
  TaskSystem::active->AddTask(
      mainTaskId, true,
      Make<JsonObject>({{"name", ConfigRowUtil::GetName(words, true)}, {"desc", ConfigRowUtil::GetDesc(words)}}));
}

// --- Events now

Ref<GameEvent> GameEventSystem::CreateEvent(const std::string& id) { return BaseObject::Create<GameEvent>(id); }

bool GameEventSystem::RunChecked(const Ref<GameEvent>& event, bool check) {
  if (!event->ConfigRow() || !CanRun(event.Get()) || (check && !event->Check())) return false;
  ActionEvent(event.Get());
  return true;
}

bool GameEventSystem::DoEvent(const std::string& id, bool check) {
  auto game = GameUtil::CurGame();
  if (!game || game->Over() || !C::IsSet(id)) return false;
  return RunChecked(CreateEvent(id), check);
}

bool GameEventSystem::DoEvent(const Ref<JsonObject>& definition, bool check) {
  auto game = GameUtil::CurGame();
  if (!game || game->Over() || !definition) return false;
  auto event = Make<GameEvent>();
  event->tid = definition->Text("id");
  event->SetConfigRow(definition);
  event->Init();
  return RunChecked(event, check);
}

Ref<GameEvent> GameEventSystem::CheckEvent(const std::string& id, bool check, const EventCallback& prepare) {
  auto game = GameUtil::CurGame();
  if (!game || game->Over() || !C::IsSet(id)) return nullptr;
  auto event = CreateEvent(id);
  if (prepare) prepare(event.Get());
  return event->ConfigRow() && CanRun(event.Get()) && (!check || event->Check()) ? event : nullptr;
}

namespace {
// Events that bring each other on. Where they go in a circle, the whole chain ends.
class Chain {
 public:
  explicit Chain(GameEvent& event) {
    if (++depth_ > kLongest && !std::exchange(broken_, true))
      Log::Error("event {0}: one event after the other, without end", {event.tid});
  }
  ~Chain() {
    if (--depth_ == 0) broken_ = false;
  }
  bool Holds() const { return !broken_; }

 private:
  static constexpr int kLongest = 30;
  static inline int depth_ = 0;
  static inline bool broken_ = false;
};
}  // namespace

void GameEventSystem::ActionEvent(GameEvent* event) {
  Ref<GameEvent> keep(event);
  Chain chain(*event);
  if (!chain.Holds()) return;
  event->Run();
  ++eventTimes[event->tid];
  SetLuck(ClampToInt(int64_t{luck} + event->LuckValue()));
}

int GameEventSystem::GetEventTimes(const std::string& id) { return eventTimes.Get(id); }

void GameEventSystem::SetEventTimes(const std::string& id, int n) {
  if (n == 0)
    eventTimes.Remove(id);
  else
    eventTimes[id] = n;
}

Ids GameEventSystem::NewsTold() {
  Ids told;
  for (auto& event : triggerLists[GameEvent::Round])
    if (event->IsLine() && GetEventTimes(event->tid) > 0) told.push_back(event->tid);
  return told;
}

bool GameEventSystem::CanRun(GameEvent* event) {
  int limit = event->Limit();
  if (limit == 0 && event->trigger == GameEvent::Round && event->IsLine()) limit = 1;  // nobody reads old news
  if (limit != 0 && GetEventTimes(event->tid) >= limit) return false;
  return currentChoiceEvent.empty() || !event->IsChoice();
}

void GameEventSystem::SetChoiceEvent(const std::string& id) {
  if (!choiceEvent.empty() && !id.empty() && choiceEvent != id)
    Log::Warning("choiceEvent is not null:{0}", {choiceEvent});
  choiceEvent = id;
}

// --- Events of a trigger

void GameEventSystem::TriggerEvents(int trigger) {
  auto data = App::Data();
  if (data && data->GuideStep() == 0) return;  // the player still reads how the game is played
  auto it = triggerLists.find(trigger);
  if (it == triggerLists.end()) return;
  if (trigger != GameEvent::Round) {
    RunEvents(it->second, kNews);
    return;
  }
  DrawRoundEvents(it->second);
  const int told = RunEvents(roundEvents, Common::Rand(kOneInSoManyQuiet) ? kNews : 1);
  const int year = GameUtil::CurGame()->round;
  if (year == 0) return;
  // No year is blank as long as there is a line for it, and nobody lives for long without being asked something.
  if (told == 0) RunOneOf(it->second, &GameEvent::IsLine);
  if (choiceEvent.empty() && year - GetVar("asked") >= kQuietYears) RunOneOf(it->second, &GameEvent::IsChoice);
  if (!choiceEvent.empty()) SetVar("asked", year);
}

namespace {
using Events = std::vector<Ref<GameEvent>>;

// What is certain here, and so many of the others by their weights; all of them below 0.
void Draw(const Events& bucket, int count, Events& drawn) {
  const std::string place = GameUtil::CurGame()->PlaceId();
  const bool arriving = GameUtil::CurGame()->round == 0;  // a life begins with nothing but that
  std::vector<int> weights;
  std::vector<bool> taken(bucket.size());
  for (size_t k = 0; k < bucket.size(); ++k) {
    weights.push_back(bucket[k]->weight);
    if (bucket[k]->weight < 100 || bucket[k]->ChanceAt(place) < 100 || !bucket[k]->CheckConditions()) continue;
    taken[k] = true;
    drawn.push_back(bucket[k]);
  }
  const int size = static_cast<int>(bucket.size());
  if (arriving || size == 0 || count == 0) return;
  std::vector<int> chosen;
  if (count > 0 && count < size) {
    chosen = Common::DrawIndices(size, count, &weights);
  } else {  // the order comes later
    chosen.resize(bucket.size());
    std::iota(chosen.begin(), chosen.end(), 0);
  }
  for (int k : chosen)
    if (!taken[static_cast<size_t>(k)]) drawn.push_back(bucket[static_cast<size_t>(k)]);
}
}  // namespace

void GameEventSystem::DrawRoundEvents(const std::vector<Ref<GameEvent>>& events) {
  // For each line that is left out another one comes sooner: after a long life that is more than half of them.
  constexpr float kLongLife = 130, kMore = 1.5f;
  const auto leftOut = std::ranges::count_if(events, [](auto& event) { return IsOldNews(event.Get()); });
  newsRatio = 1 + kMore * std::min(1.0f, static_cast<float>(leftOut) / kLongLife);
  Events buckets[3];  // bad, challenging, and all others
  for (const auto& event : events) {
    if (!CanRun(event.Get()) || IsOldNews(event.Get())) continue;
    event->weight = CalcWeight(event.Get());
    if (event->weight < 1) continue;  // not at this place
    const int luckType = event->LuckType();
    buckets[luckType == EventLuck::Bad ? 0 : luckType == EventLuck::Challenge ? 1 : 2].push_back(event);
  }
  roundEvents.clear();
  for (size_t i = 0; i < std::size(buckets); ++i)
    Draw(buckets[i], i < drawCounts.size() ? drawCounts[i] : -1, roundEvents);
  // With the rules' dice: equal lives meet equal events.
  for (size_t i = roundEvents.size(); i > 1; --i)
    std::swap(roundEvents[i - 1], roundEvents[static_cast<size_t>(Common::Rand(static_cast<int>(i)))]);
  std::stable_sort(roundEvents.begin(), roundEvents.end(), [](auto& a, auto& b) { return a->weight > b->weight; });
}

// What the life before was told counts 3, and one less with each life after that; 0 is news.
int GameEventSystem::Staleness(GameEvent* event) {
  auto line = InheritSystem::active.Get();
  const int lives = line && event->Chance < 100 && event->IsLine() ? line->family.news.Get(event->tid) : 0;
  return lives ? std::max(0, kFreshInLives - lives) : 0;
}

// It comes only where a year would be blank without it.
bool GameEventSystem::IsOldNews(GameEvent* event) { return Staleness(event) == kFreshInLives - 1; }

// What has not happened yet comes first, in this life and then in those before it. Only what is certain never waits: so
// a lost fight is asked about again like any other step of its story.
int GameEventSystem::CalcWeight(GameEvent* event) {
  const float chance = event->ChanceAt(GameUtil::CurGame()->PlaceId());
  const int times = chance < 100 ? GetEventTimes(event->tid) + Staleness(event) : 0;
  return std::max(1, 8 >> std::min(times, 3)) * Truncate(std::ceil(chance));
}

int GameEventSystem::RunEvents(const std::vector<Ref<GameEvent>>& candidates, int mostLines) {
  const auto events = candidates;  // a run may trigger others
  const int most = EventTriggerMax();
  int count = 0, lines = 0;
  Ref<GameEvent> choice;  // one question at a time, after everything else
  for (const auto& event : events) {
    const bool silent = event->Type() == GameEvent::Kind::None;  // it only notes something down
    const int room = mostLines - (Staleness(event.Get()) > 1);   // what the family knows only fills a year
    if ((count >= most && !silent) || (event->IsLine() && lines >= room)) continue;
    if (!CanRun(event.Get()) || (choice && event->IsChoice()) || !event->Check()) continue;
    if (event->IsChoice())
      choice = event;
    else
      ActionEvent(event.Get());
    lines += event->IsLine();
    count += !silent;
  }
  EndErrands();  // told before the question, whose answer may send somebody there anew
  if (choice && choice->CheckConditions()) ActionEvent(choice.Get());
  return count;
}

// One of that kind that fits the year, whatever its chance.
void GameEventSystem::RunOneOf(const std::vector<Ref<GameEvent>>& events, bool (GameEvent::*kind)()) {
  std::vector<Ref<GameEvent>> fitting;
  std::vector<int> weights;
  for (const auto& event : events) {
    if (!(event.Get()->*kind)() || !CanRun(event.Get()) || !event->CheckConditions()) continue;
    fitting.push_back(event);
    weights.push_back(IsOldNews(event.Get()) ? 1 : CalcWeight(event.Get()));
  }
  if (std::none_of(weights.begin(), weights.end(), [](int weight) { return weight > 0; })) return;
  auto event = fitting[static_cast<size_t>(Common::WeightedIndex(weights))];
  if (event->CheckConditions()) ActionEvent(event.Get());  // they leave in the variables whom it is about
}

// The first five arguments stand in variables 11 to 15.
void GameEventSystem::SetTriggerVars(const Args& args) {
  for (size_t i = 0; i < std::min<size_t>(args.size(), 5); ++i) SetVar(static_cast<int>(11 + i), args[i].ToStr());
}

void GameEventSystem::OnRoleBattle(Args& args) {
  SetTriggerVars(args);
  TriggerEvents(GameEvent::RoleBattle);
}

void GameEventSystem::OnRoleTalk(Args& args) {
  SetTriggerVars(args);  // a role reads as its id
  TriggerEvents(GameEvent::RoleTalk);
}

void GameEventSystem::OnRoleFpAdd(Args& args) {
  SetTriggerVars(args);
  TriggerEvents(GameEvent::RoleFpAdd);
}

void GameEventSystem::OnRoleGive(Args& args) {
  Args told = args;
  if (told.size() > 2) {
    std::vector<std::string> gifts;
    if (auto list = told[2].To<JsonArray>())
      for (const Value& item : *list)
        if (auto gift = item.To<ThingGetEntry>(); gift && gift->Count() >= 1)
          gifts.push_back(gift->id + "-" + std::to_string(gift->Count()));
    told[2] = Join(";", gifts);
  }
  SetTriggerVars(told);
  TriggerEvents(GameEvent::RoleGive);
}

// --- Luck

void GameEventSystem::SetLuck(int value) {
  if (luck == value) return;
  luck = value;
  UpdateLuckState();
}

float GameEventSystem::GetLuckRatio(int kind) {
  auto it = luckRatios.find(kind);
  return it == luckRatios.end() ? 1 : it->second;
}

Ref<JsonObject> GameEventSystem::GetEventLuckData(const std::string& eventId) {
  return C::FindRow("event_luck", eventId);
}
float GameEventSystem::GetEventChanceRatio(const std::string& eventId) {
  return static_cast<float>(GetVar("c" + eventId)) / 100;
}
float GameEventSystem::EventChanceRatio() {
  static auto& ratio = *new C::FromTable<float>("global", [] { return C::GlobalFloat(Constant::EventChanceFactor); });
  return ratio.Get();
}
int GameEventSystem::EventTriggerMax() { return C::GlobalInt(Constant::EventsAYear); }
int GameEventSystem::ChallengeLuckValue() { return C::GlobalInt(Constant::GoodLuckBelow); }
int GameEventSystem::BadLuckValue() { return C::GlobalInt(Constant::BadLuckFrom); }

void GameEventSystem::UpdateLuckState() {
  const int challenge = ChallengeLuckValue();
  const EventLuck now = luck < -challenge        ? EventLuck::Good2
                        : luck < challenge       ? EventLuck::Good
                        : luck >= BadLuckValue() ? EventLuck::Bad
                                                 : EventLuck::Challenge;
  if (now == luckState) return;
  luckState = now;
  UpdateLuckRatios();
}

void GameEventSystem::UpdateLuckRatios() {
  auto set = [&](float good, float challenge, float bad) {
    luckRatios = {{EventLuck::Good, good}, {EventLuck::Challenge, challenge}, {EventLuck::Bad, bad}};
  };
  switch (luckState) {
    case EventLuck::Good2: return set(4, 0.5f, 0.125f);
    case EventLuck::Good: return set(2, 1, 0.25f);
    case EventLuck::Challenge: return set(1, 1, 0.5f);
    default: return set(0.5f, 2, 1);
  }
}

// --- The session's hooks

void GameEventSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::RoleBattle, {this, &GameEventSystem::OnRoleBattle});
  handle(Event::RoleTalk, {this, &GameEventSystem::OnRoleTalk});
  handle(Event::RoleFpAdd, {this, &GameEventSystem::OnRoleFpAdd});
  handle(Event::RoleGive, {this, &GameEventSystem::OnRoleGive});
  handle(Event::EventVar, {this, &GameEventSystem::OnEventVar});
  handle(Event::ThingLv, {this, &GameEventSystem::OnThingLv});
}

void GameEventSystem::_Init() {
  GameSystem::_Init();
  Name = "event";
  active = this;
  GameEvent::system = this;
  drawCounts = C::Numbers<int>(C::Global(Constant::EventsByLuck));
  triggerLists.clear();
  auto table = C::Table("event");
  if (!table) return;
  for (auto [id, value] : table->Each()) {
    auto row = value.To<JsonObject>();
    const std::string chance = row ? row->Text("chance") : "";
    if (!C::IsSet(chance)) continue;
    auto event = CreateEvent(id.Str());
    triggerLists[event->trigger].push_back(event);
  }
}

void GameEventSystem::_Start() {
  GameSystem::_Start();
  UpdateLuckState();
  UpdateLuckRatios();  // the same odds as before the record was saved
  // The story so far in the words and the language of today.
  auto words = C::FindRow("event_desc", GetVarString("main"));
  if (auto soFar = words ? TaskSystem::active->GetTask(mainTaskId) : nullptr) {
    soFar->SetCustomName(ConfigRowUtil::GetName(words, true));
    soFar->SetCustomDesc(ConfigRowUtil::GetDesc(words));
  }
  // A question that was asked but not answered counts for no second time.
  if (choiceEvent.empty() || choiceEvent == currentChoiceEvent) return;
  if (auto event = CreateEvent(choiceEvent); event->ConfigRow()) event->AskAgain();
}

void GameEventSystem::_UpdateRound() {
  NoteYear();
  TriggerEvents(GameEvent::Round);
}

// Nobody is sent to a question that the story has left behind, or from which it was set back.
void GameEventSystem::EndErrands() {
  auto tasks = TaskSystem::active.Get();
  if (!tasks) return;
  for (auto& task : tasks->GetTasks(static_cast<int>(Task::TaskType::Branch))) {
    const auto inVain = [&](const std::string& id) { return CreateEvent(id)->IsElsewhere(task->tid); };
    if (task->TargetTypeOf() != Task::TargetType::Event || task->IsOver() ||
        !std::ranges::all_of(task->TargetIds(), inVain))
      continue;
    tasks->RemoveTask(task->tid, true);
    SetVar("task" + task->tid, 0);  // it comes again when the story gets there
  }
}

// What is asked about the year that is over: the work that it was spent on, how the purse compares with last year's,
// and for how many years nothing has grown, nothing was spent, and the work was the same.
void GameEventSystem::NoteYear() {
  constexpr int fromNothing = 9;
  auto player = GameUtil::Player();
  if (!player) return;
  const int64_t money = player->Money(), before = GetVar("purse");
  SetVar("gain", before > 0 ? std::max<int64_t>(money, 0) / before : fromNothing);
  auto count = [this](const char* years, bool oneMore) { SetVar(years, oneMore ? GetVar(years) + 1 : 0); };
  count("saving", money > before);
  SetVar("purse", money);
  auto action = PlaceSystem::active ? PlaceSystem::active->GetAction() : nullptr;
  const std::string work = action ? action->tid : "0";
  count("same", work == GetVarString("work"));
  SetVar("work", work);
  const int grown = NearestGain::StepsTaken(*player);
  count("still", grown == GetVar("grown"));
  SetVar("grown", grown);
}

bool GameEventSystem::StandsStill() {
  auto player = GameUtil::Player();
  return player && GetVar("still") > 0 && NearestGain::StepsTaken(*player) == GetVar("grown");
}

void GameEventSystem::OnThingLv(Ref<Skill> skill) {
  if (skill && skill->owner == GameUtil::Player()) SetVar("art", GameUtil::CurGame()->round + 1);
}

void GameEventSystem::_Stop() {
  GameSystem::_Stop();
  choiceEvent = currentChoiceEvent = "";
  eventTimes.Clear();
  vars.Clear();
  SetLuck(0);
}

void GameEventSystem::Fields(Record& r) {
  r("choiceEvent", choiceEvent);
  r("var", vars);
  r("limit", eventTimes);
  r("luck", luck, 0);
}
