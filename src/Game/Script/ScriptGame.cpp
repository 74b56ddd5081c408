// The life itself and the story in a script's hands.
#include "Engine/UI/ScrollView.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Script/ScriptClass.h"
#include "Framework/System/Script/ScriptEnv.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Script/ScriptRole.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
using Text = std::string;
// The default for the last argument of `stat`: a script that leaves the value out gets a reading
// instead of a writing. This one number can therefore not be written.
constexpr int kReadsStat = INT_MAX;
constexpr int kMostIndices = 100000;  // a number that makes room must not take all there is

// A story has to be active whenever a script calls `_v` or `_e`.
GameEventSystem& Story() { return *GameEventSystem::active; }

// --- Functions

Ref<ScriptRole> RoleOf(const Text& id) {
  // Empty text and whole numbers below 1 mean the player. "0" and "-3" do; "0.5" and "abc" do not,
  // since the integer written out again differs from them.
  const bool player =
      id.empty() || (Value(id).ToDouble() < 1 && Value(id).ToStr() == std::to_string(Value(id).ToInt()));
  // Without a role system the script still gets a wrapper, only with no role in it, and its
  // members answer with empty values.
  return Make<ScriptRole>(RoleSystem::active ? Ref<Role>(RoleSystem::active->GetRole(player ? GameUtil::PlayerId : id))
                                             : nullptr);
}

std::vector<int> Indices(int count, int need, std::vector<int> weights) {
  // Must come before the cast below, which would turn a negative count into an enormous size.
  if (count < 0 || count > kMostIndices) throw ScriptError("invalid arguments to _randIndex");
  // The weights are fitted to the count: 5, 2 for a count of 4 becomes 5, 2, 0, 0, and a longer
  // list is cut. An empty list stays empty and is passed on as no weights at all.
  if (!weights.empty()) weights.resize(static_cast<size_t>(count));
  return Common::DrawIndices(count, need, weights.empty() ? nullptr : &weights);
}

// Setting up this constant is what registers the functions; nothing reads it afterwards. The
// braces after a function hold the defaults for its last parameters. One name may stand for
// several functions, as `_v` does: with one argument it reads a variable of the story, with two it
// writes one.
[[maybe_unused]] const auto& global =
    ScriptClass::Globals("ScriptGlobal")
        .Static("_r", [](ScriptId id) { return RoleOf(id); }, {""})
        .Static("_t", [](ScriptId id) { return Make<ScriptThing>(ThingFactory::Sample(id)); })
        .Static("_rand", [](int v) { return Common::Rand(v); })
        .Static("_weight", [](std::vector<int> weights) { return Common::WeightedIndex(weights); })
        .Static("_randIndex", &Indices, {-1, Make<JsonArray>()})
        .Static("_s", [](ScriptId id) { return C::Text(id); })
        .Static("_gv", [](int id) { return C::Global(static_cast<Constant>(id)); })
        .Static("_v", [](ScriptId k) { return Story().GetVarString(k); })
        .Static("_v", [](ScriptId k, Text v) { return Story().SetVar(k, v), Text(); })
        .Static("_v",
                [](ScriptId k, double v) {
                  // Turned into text first, so that a number is stored through the same kind of
                  // value as in the text form above.
                  Story().SetVar(k, Value(v).ToStr());
                  return Value();
                })
        .Static("_e", [](ScriptId id, bool check) { return Story().DoEvent(id, check); }, {false})
        .Static("_name", [](ScriptId id) { return Thing::GetShowName(id); })
        .Static("_s_t", [](Text things, ScriptId id) { return GameUtil::ParseCounts(things, '-').Get(id); });

// --- The running life

struct ScriptGame : Object {
  // The object holds nothing itself. Each member looks up the current game or the active place
  // system anew, so a script may keep the object, but those members need a running life.
  static GameSmall& Now() { return *GameUtil::CurGame(); }
  static PlaceSystem& Places() { return *PlaceSystem::active; }
};

// Answers the name of the task that is now over, for the script to show. An unknown id changes
// nothing and answers an empty text.
Text EndTask(ScriptGame&, ScriptId id) {
  Ref<Task> task = TaskSystem::active->GetTask(id);
  if (!task) return "";
  task->SetOver(true);
  return task->DisplayName();
}

int Stat(ScriptGame& game, ScriptId name, int value) {
  // One method serves both ways: stat(name) reads, while stat(name, 5) writes 5 and answers 0, not
  // the new value.
  if (value == kReadsStat) return game.Now().GetStat(name);
  game.Now().SetStat(name, value);
  return 0;
}

// `placeNum` and `goodPlace` answer how many places there are, not the places themselves. `pm`,
// `stat` and `nearRoles` may be called without their last argument.
[[maybe_unused]] const auto& game =
    ScriptClass::Of<ScriptGame>("ScriptGame")
        .New([] { return Make<ScriptGame>(); })
        .Read("g", [](ScriptGame&) { return Ref<GameSmall>(GameUtil::CurGame()); })
        .Read("round", [](ScriptGame& g) { return g.Now().round; })
        .Read("place", [](ScriptGame& g) { return g.Now().PlaceId(); })
        .Read("placeName", [](ScriptGame& g) { return Place::GetPlaceName(g.Now().PlaceId()); })
        .Read("choice", [](ScriptGame&) { return EventLog::CurrentChoice(); })
        .Read("placeNum", [](ScriptGame& g) { return g.Places().PlaceIds().size(); })
        .Method("isAdsReady", [](ScriptGame&, int type) { return SDKSystem::IsAdsReady(static_cast<AdsType>(type)); })
        .Method("removeRole", [](ScriptGame&, ScriptId id) { RoleSystem::active->RemoveRole(id); })
        .Method("randomPlace", [](ScriptGame& g) { return Common::OneOf(g.Places().PlaceIds()); })
        .Method("pm", [](ScriptGame&, int power, bool relation) { return GameUtil::TitlePower(power, relation); },
                {true})
        .Method("taskOver", &EndTask)
        .Method("goodPlace", [](ScriptGame& g, int goods) { return g.Places().GetGoodPlaces(goods).size(); })
        .Method("stat", &Stat, {kReadsStat})
        .Method("nearRoles",
                [](ScriptGame&, ScriptId role, int range, int count, int first) {
                  // Seen to before the search begins, with the same upper limit for the count as
                  // in Indices.
                  if (range < 0 || count < 0 || count > kMostIndices)
                    throw ScriptError("invalid arguments to nearRoles");
                  GameEvent::NearPowerRoles(role, range, count, first);
                },
                {2});

// --- The chronicle

using Handler = Ref<ScriptFunction>;
// A script may leave a function out; a missing one becomes an empty callback.
GameCallback Then(const Handler& f) { return f ? f->AsListener() : GameCallback(); }

// [kind, text, title, button, function, second button, function], of which the last may be missing.
void PrintEntry(EventLog&, const Ref<JsonArray>& entry) {
  // Without an array each position reads as an empty value, so the lines below need no test of
  // their own.
  const auto at = [&](size_t i) { return entry ? entry->At(i) : Value(); };
  const auto then = [&](size_t i) { return Then(at(i).To<ScriptFunction>()); };
  const int kind = at(0).ToInt();
  // The number is tested before the cast, so only the kinds up to Warn get through and any other
  // stops the script with an error.
  if (kind < 0 || kind > static_cast<int>(EventLog::LogType::Warn)) throw ScriptError("invalid arguments to Print");
  EventLog::Log(static_cast<EventLog::LogType>(kind), at(1).ToStr(), at(2).ToStr(), at(3).ToStr(), then(4),
                at(5).ToStr(), then(6));
}

// Adds one function for each kind of entry and then a second Log that takes the kind as a number.
// The class comes back, so that the caller can go on adding to it.
ScriptClass& WithLines(ScriptClass& list) {
  using Type = EventLog::LogType;
  // These stand for the last four parameters, button, function, second button and its function, so
  // a script must give at least the text and the title.
  const Args defaults = {"", Value(), "", Value()};
  // Only the first item names std::pair; it settles the type for the others in the braces.
  for (auto [name, type] :
       {std::pair("Log", Type::Log), {"Bad", Type::Bad}, {"Good", Type::Good}, {"Warn", Type::Warn}})
    list.Static(
        name,
        [type](Text text, Text title, Text button, Handler first, Text second, Handler then) {
          // `type` was captured by value, since scripts call this long after the loop is over.
          EventLog::Log(type, text, title, button, Then(first), second, Then(then));
        },
        defaults);
  // Shares its name with the Log above and differs by the number in front, which picks the kind
  // that the other four have built in.
  return list.Static(
      "Log",
      [](int kind, Text text, Text title, Text button, Handler first, Text second, Handler then) {
        if (kind < 0 || kind > static_cast<int>(Type::Warn)) throw ScriptError("invalid arguments to Log");
        EventLog::Log(static_cast<Type>(kind), text, title, button, Then(first), second, Then(then));
      },
      defaults);
}

// `Print` and `_Print` are two names for one function. `CurrentChoice` asks the method, while
// `currentChoice` reads and writes the field itself.
[[maybe_unused]] const auto& chronicle =
    WithLines(ScriptClass::Of<EventLog>("EventLog", "IEventEmitter"))
        .Static("Choice",
                [](Text text, Text title, std::vector<Text> options, Handler then) {
                  if (options.empty()) throw ScriptError("invalid arguments to Choice");  // nobody could go on
                  EventLog::Choice(text, title, options, Then(then));
                })
        .Static("Begin", &EventLog::Begin)
        .Static("End", &EventLog::End)
        .Static("Page", &EventLog::Page)
        .StaticRead("CurrentChoice", &EventLog::CurrentChoice)
        .StaticRead("Disabled", &EventLog::Disabled)
        .StaticWrite("Disabled", &EventLog::SetDisabled)
        .StaticRead("currentChoice", [] { return EventLog::currentChoice; })
        .StaticWrite("currentChoice", [](int choice) { EventLog::currentChoice = choice; })
        .Method("BeginPage", &EventLog::BeginPage)
        .Method("EndPage", &EventLog::EndPage)
        .Method("UpdatePage", &EventLog::UpdatePage)
        .Method("Print", &PrintEntry)
        .Method("_Print", &PrintEntry)
        .StaticRead("Instance", [] { return Ref<EventLog>(EventLog::Instance()); })
        .Field("logTypeConfigs", &EventLog::logTypeConfigs)
        .Read("textCtrl", [](EventLog& log) { return Ref<TextCtrl>(log.textCtrl.Get()); })
        .Read("content", [](EventLog& log) { return Ref<SceneObject>(log.content.Get()); })
        .Read("scrollRect", [](EventLog& log) { return Ref<ScrollView>(log.scrollRect.Get()); });
}  // namespace
