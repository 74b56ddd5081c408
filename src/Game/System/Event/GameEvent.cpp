/*
 * Plays one event from its configuration row. Init reads trigger, chance and conditions; Check
 * throws the dice and then asks the conditions; Run sets the variables, does what the type asks
 * for and emits the result, all within one page of the log. A question only gets queued there: its
 * answer arrives later through OnChoice, which hands the chosen events back to the system. The
 * event that is being asked is noted in the system from RunChoice until OnChoice.
 */
#include "Game/System/Event/GameEvent.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventCondition.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"

void GameEvent::Init() {
  BaseObject::Init();
  trigger = static_cast<Trigger>(Column("trigger_type").ToInt());
  ParseChance();
}

void GameEvent::ParseChance() {
  if (std::string cond = Column("cond").ToStr(); !cond.empty()) conditions = Make<EventConditions>(cond);
  // "5 6-30": anywhere, and in the place 6.
  const std::string text = Column("chance").ToStr();
  // The first field is the general chance, 5 in the example. An entry without a dash has no second
  // field and is skipped below, so only "6-30" is stored, as 30 for the place "6".
  Chance = C::Fields(text, ' ').Float(0);
  for (auto& place : C::Entries(text, '-', ' '))
    if (place.Has(0) && place.Has(1)) placeChances[place.Text(0)] = place.Float(1);
}

std::string GameEvent::Param1Text() {
  std::string text = Column("param1").ToStr();
  return StringUtil::IsVarOrScript(text) ? StringUtil::EvalValue(text) : text;
}

std::string GameEvent::Param0Key(const std::string& id) {
  auto row = C::FindRow("event", id);
  return row ? C::Fields(C::Fields(row->Get("param0"), ';').Text(0), ' ').Text(0) : "";
}

Ref<JsonObject> GameEvent::LuckRow() {
  if (!luckRow) luckRow = GameEventSystem::GetEventLuckData(tid);
  return *luckRow;
}

int GameEvent::LuckType() {
  auto row = LuckRow();
  return row ? row->Int("type") : EventLuck::None;
}

int GameEvent::LuckValue() {
  auto row = LuckRow();
  return row ? row->Int("luck") : 0;
}

bool GameEvent::CheckConditions() { return !conditions || conditions->Check(); }
bool GameEvent::MayCome() { return !conditions || conditions->MayCome(); }
bool GameEvent::IsElsewhere(const std::string& taskId) { return conditions && conditions->IsElsewhere(taskId); }

float GameEvent::PlaceChance(const std::string& placeId) {
  const float* chance = placeChances.Find(placeId);
  // -1 says that the place has no chance of its own, which differs from 0: ChanceAt falls back to
  // the general chance for the first, but keeps the second.
  return chance ? *chance : -1;
}

float GameEvent::ChanceAt(const std::string& placeId) {
  float c = PlaceChance(placeId);
  if (c < 0) c = Chance;
  auto events = GameEventSystem::active.Get();
  constexpr float kCertain = 100, kAlmost = 99;
  if (c >= kCertain || c <= 0 || !events) return c;  // nothing bends what is certain, and luck makes nothing so
  // With ratios of 1.5 and 1, a chance of 30 becomes 45, and 80 would become 120 but is held at
  // 99. A ratio of the event itself counts only above 0.
  c *= events->GetLuckRatio(LuckType()) * GameEventSystem::EventChanceRatio();
  if (IsLine() && trigger == Round) c *= events->newsRatio;
  const float ratio = events->GetEventChanceRatio(tid);
  return std::min(ratio > 0 ? c * ratio : c, kAlmost);
}

bool GameEvent::Check() {
  auto game = GameUtil::CurGame();
  return Common::Chance(ChanceAt(game ? game->PlaceId() : ""), 100) && CheckConditions();  // the dice cost less
}

void GameEvent::Run() {
  auto game = GameUtil::CurGame();
  if (!game || game->Over()) return;
  // Holds the event until Run is through, even if what it sets off drops the other references to
  // it.
  Ref<GameEvent> keep(this);
  EventLog::Begin();
  try {
    // Comes before the branch, so that what the event does already finds the new values. An
    // exception from here on skips the rest, Emit included, but the page is still closed below.
    ApplyVars();
    switch (Type()) {
      case Kind::Thing: GiveThings(); break;
      case Kind::Property: ChangeProps(); break;
      case Kind::AppointFight: AppointFights(); break;
      case Kind::Choice: RunChoice(system->GetEventTimes(tid)); break;
      case Kind::Relation: ChangeRelations(); break;
      case Kind::Combine: RunCombined(); break;
      case Kind::Special: RunSpecial(); break;
      default: break;
    }
    Emit();
  } catch (...) {
    Log::Error("event error: {0}\n{1}", {tid, Log::MessageOf(std::current_exception())});
  }
  EventLog::End();
}

void GameEvent::AskAgain() {
  Ref<GameEvent> keep(this);
  OnOnePage("a question", [&] { RunChoice(system->GetEventTimes(tid) - 1); });  // it is counted already
}

void GameEvent::ApplyVars() {
  // Reset on each run, also without variables, so that Emit doesn't pass on the result of an
  // earlier one.
  result = 0;
  const std::string text = VarText();
  if (text.empty()) return;
  if (!StringUtil::ScriptPart(text).empty()) {
    StringUtil::EvalValue(text);
    return;
  }
  for (auto& one : C::Entries(text, '=', ',')) {
    const std::string value = one.Text(1);  // perhaps an id of a mod's own, which stands for itself
    system->EventSetVar(one.Text(0), StringUtil::IsExpression(value) ? StringUtil::EvalValue(value) : value);
  }
}

namespace {
// What ends like one; the rest are figures: "fame +5".
bool IsSentence(const std::string& line) {
  static constexpr const char* kEnds[]{".", "!", "?", "”", "…", ")", "。", "！", "？", "）"};
  const std::string plain = PlainText(line);
  return std::any_of(std::begin(kEnds), std::end(kEnds), [&](const char* end) { return plain.ends_with(end); });
}
}  // namespace

void GameEvent::LogLine(const std::string& text, bool good, int title, const Args& args) {
  if (!C::IsSet(text)) return;
  const std::string line = StringUtil::FormatText(text, args);
  // Figures are added each time, while a sentence is told only if this life has not read it yet. A
  // "bad" of 2 makes it a plain line, which opens no dialog by itself.
  if (!IsSentence(line)) return EventLog::Figures(line);
  const bool news = Column("bad").ToStr() != "2";
  EventLog::TellOnce(!news  ? EventLog::LogType::Log
                     : good ? EventLog::LogType::Good
                            : EventLog::LogType::Bad,
                     line, C::Text(title));
}

void GameEvent::Emit() { Common::Emit(Event::GameEvent, {tid, ConfigRow(), result, this}); }

// --- A question

namespace {
// What the rows of an answer take from the player's purse.
int64_t PriceOf(const std::vector<std::string>& rows) {
  int64_t price = 0;
  for (const std::string& id : rows) {
    auto row = C::FindRow("event", id);
    if (!row || row->Int("type") != static_cast<int>(GameEvent::Kind::Thing) || row->Text("param1") != "0") continue;
    for (auto& entry : C::Entries(row->Get("param0"), ','))
      if (entry.Text(0) == Counter::Money) price -= std::min(0, entry.Int(1));
  }
  return price;
}
}  // namespace

Ids GameEvent::Wordings(const JsonObject& question) {
  Ids texts = C::Words(question.Get("again"));
  // The first wording is always there, so the list is never empty; RunChoice relies on that when
  // it takes the last one.
  texts.insert(texts.begin(), question.Text("sid"));
  return texts;
}

void GameEvent::RunChoice(int timesBefore) {
  std::vector<std::string> labels;
  std::vector<Ids> events;
  auto player = GameUtil::Player();
  auto options = Split(Column("param0").ToStr(), ";");
  const auto tooDear = [&](const std::string& option) {
    // Debts count as an empty purse; otherwise a price of 0 would be too dear for someone with
    // -10.
    return player && PriceOf(Split(option, " ")) > std::max(player->Money(), 0);
  };
  // If every answer is too dear they all stay, as the question would have none left. It must
  // happen before the loop, so that labels, events and the index of the answer match.
  if (!std::ranges::all_of(options, tooDear)) std::erase_if(options, tooDear);  // nobody offers what he hasn't got
  for (const std::string& option : options) {
    std::vector<std::string> words = Split(option, " ");
    std::string label = words[0];
    if (!StringUtil::ScriptPart(label).empty()) {
      label = StringUtil::EvalValue(label);
    } else if (!label.empty()) {
      Ref<Object> object;
      const std::string resolved = StringUtil::EvalValueWithObject(label, object);
      label = object && !resolved.empty() ? resolved : StringUtil::FormatText(label);
    }
    labels.push_back(label);
    words.erase(words.begin());
    events.push_back(OptionEvents(std::move(words)));
  }
  system->SetChoiceEvent(tid);
  system->currentChoiceEvent = tid;
  const std::string title = Column("title").ToStr();  // what its story is called
  const Ids wordings = Wordings(*ConfigRow());
  // Each time it is asked the next wording comes, and then the last one stays: with three of them,
  // 0, 1, 2 and 5 times before give the first, second, third and third.
  system->wording = wordings[std::min(static_cast<size_t>(std::max(0, timesBefore)), wordings.size() - 1)];
  EventLog::Choice(StringUtil::FormatText(system->wording), C::TextOrRaw(C::IsSet(title) ? title : "2095"), labels,
                   {system.Get(), [labels, events] {
                      auto at = static_cast<size_t>(std::max(0, EventLog::CurrentChoice()));
                      if (at < labels.size()) OnChoice(labels[at], events[at]);
                    }});
}

// One by weight when any has a weight, else all of them.
Ids GameEvent::OptionEvents(std::vector<std::string> words) {
  if (words.empty()) return {"0"};
  if (words.size() == 1) return words;
  std::vector<int> weights;
  bool weighted = false;
  for (std::string& word : words) {
    size_t dash = word.find('-');
    // A word without a dash weighs 1 beside weighted ones: of "101 102-3" the second is drawn
    // three times as often. The weight is cut off below, leaving the bare id.
    weights.push_back(dash == word.npos ? 1 : Value(word.substr(dash + 1)).ToInt());
    weighted |= dash != word.npos;
    word.resize(std::min(dash, word.size()));
  }
  if (!weighted) return words;
  return {words[static_cast<size_t>(Common::RandomIndices(static_cast<int>(words.size()), 1, weights)[0])]};
}

void GameEvent::OnChoice(const std::string& label, const Ids& events) {
  // Cleared before the events run, because one of them may ask a new question and note itself
  // here; clearing afterwards would wipe that out.
  system->SetChoiceEvent("");
  system->currentChoiceEvent = "";
  // The page of Run may be closed long since, so the answer gets one of its own. If an event
  // throws, those after it are skipped, but the page still ends.
  EventLog::Begin();
  try {
    // What comes of an answer is shown, also when it is neither good nor bad.
    EventLog::Tell(EventLog::LogType::Warn, C::Format(2461, {label}), C::Text(2095));
    for (const std::string& id : events) system->DoEvent(id, false);
  } catch (...) {
    Log::Warning("choice: {0}", {Log::MessageOf(std::current_exception())});
  }
  EventLog::End();
}
