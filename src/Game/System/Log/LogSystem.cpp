/*
 * Turns the events of a running life into deeds filed under the current year, and saves them along
 * with the texts of EventLog. OnAwake binds each event to a handler, which filters it, builds the
 * value and key texts and ends in AddPoint, directly or through AddOnce. Role and thing names
 * enter the keys through the Check functions and are read back by the Parse ones. Apart from the
 * deeds, Log sums ids and amounts in roundEvents, which _UpdateRound empties; being static, it
 * reaches them through active, so it drops what comes before _Init.
 */
#include "Game/System/Log/LogSystem.h"

#include "Engine/Core/Clock.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEvent.h"
#include "Game/System/Log/LogPoint.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(LogSystem, GameSystem)

// --- Writing down

std::vector<Ref<LogPoint>>& LogSystem::CurrentRoundPoints() { return points[g->round]; }

// A year holds at most one deed of an id. A second one is merged into the first if its kind adds
// up or lists values; otherwise the better of the two stays. Without a game or a row in the table
// nothing is written.
void LogSystem::AddPoint(const std::string& id, const std::string& value, const std::string& key) {
  if (!g || !HasPointRow(id)) return;
  auto point = BaseObject::Create<LogPoint>(id);
  point->Set(key, value);
  point->NoteQuestion();
  // Asking for the list also creates an empty one for a year that has none yet.
  auto& round = CurrentRoundPoints();
  auto found = std::find_if(round.begin(), round.end(), [&](auto& p) { return p->tid == id; });
  if (found != round.end()) {
    if (!(*found)->KeepsBest()) return (*found)->Merge(point.Get());
    if (!point->IsBetterThan(found->Get())) return;
    // The better deed goes to the end of the year. The count stays as it was, so no trim is needed
    // here.
    round.erase(found);
    round.push_back(point);
    return;
  }
  round.push_back(point);
  // The new deed takes part in the trim, so it is itself dropped at once if its Pri is the lowest
  // of the four.
  TrimRound(round);
}

// Of what can be gone again, and come back.
void LogSystem::AddOnce(LogPointId id, const std::string& value) {
  const std::string row = std::to_string(static_cast<int>(id));
  // Goes through all years, and through ValueList rather than Value, because a merged deed can
  // hold several values. A deed that TrimRound has dropped is no longer found here.
  for (auto& [year, deeds] : points)
    for (auto& deed : deeds)
      if (deed->tid == row && Contains(deed->ValueList(), value)) return;
  AddPoint(id, value);
}

// Three deeds a year; the least important one is forgotten.
void LogSystem::TrimRound(std::vector<Ref<LogPoint>>& round) {
  if (round.size() < 4) return;
  // Among equals min_element gives the first, so of two deeds with the same lowest Pri the one
  // nearer the front of the list goes.
  round.erase(std::min_element(round.begin(), round.end(), [](auto& a, auto& b) { return a->Pri() < b->Pri(); }));
}

bool LogSystem::HasPointRow(const std::string& id) { return !!C::FindRow("log_point", id); }

// Keeps ids and amounts in step: the n-th amount belongs to the n-th id. With ids "3;5" and
// amounts "10;20", logging 7 for id 5 gives "10;27", while logging 7 for id 8 gives "3;5;8" and
// "10;20;7".
void LogSystem::Log(RoundEventType type, const std::string& id, const std::string& amount, const std::string& extra) {
  if (!active) return;
  // The first entry of a type is stored whole and is done; only later ones have to be added to it.
  auto [it, added] = active->roundEvents.try_emplace(type, RoundEvent{id, amount, extra});
  if (added) return;
  RoundEvent& sum = it->second;
  std::vector<std::string> ids = Split(sum.ids, ";"), amounts = Split(sum.amounts, ";");
  auto found = std::find(ids.begin(), ids.end(), id);
  if (found == ids.end()) {
    sum.ids += ";" + id;
    sum.amounts += ";" + amount;
  } else {
    std::string& at = amounts.at(static_cast<size_t>(found - ids.begin()));
    at = std::to_string(Value(at).ToLong() + Value(amount).ToLong());
    sum.amounts = Join(";", amounts);
  }
  // An extra that began empty or as "0" stays that way for the rest of the year.
  if (!sum.extra.empty() && sum.extra != "0") sum.extra += ";" + extra;
}

void LogSystem::Log(RoundEventType type, int64_t id, int64_t amount, int64_t extra) {
  Log(type, std::to_string(id), std::to_string(amount), std::to_string(extra));
}

namespace {
constexpr char kCalled = '=';

std::string Kept(const std::string& id, const std::string& name) { return "$" + id + kCalled + name; }
// Prefers the name of today and falls back on the kept one. For "$12=Lan" end is 3, so "12" is
// looked up, and "Lan" is returned if that gives nothing. Without "=" the whole rest is the id and
// there is no fallback; text without "$" is already a name.
std::string NameOf(const std::string& text, std::string (*nameOf)(const std::string& id)) {
  if (!text.starts_with('$')) return text;
  const size_t end = std::min(text.find(kCalled), text.size());
  const std::string name = nameOf(text.substr(1, end - 1));
  return name.empty() && end < text.size() ? text.substr(end + 1) : name;
}
}  // namespace

// A random role is kept by name alone, others with their id, so that a later change of name shows.
// No role gives an empty text.
std::string LogSystem::CheckRoleParam(Role* role) {
  if (!role) return "";
  return RoleSystem::IsRoleRandom(role->tid) ? role->DisplayName() : Kept(role->tid, role->DisplayName());
}
// Needs a thing; the handlers here make sure of one with IsPlayers before they call.
std::string LogSystem::CheckThingParam(Thing* thing) {
  return thing->IsGeneratedId() ? thing->DisplayName() : Kept(thing->tid, thing->DisplayName());
}
std::string LogSystem::ParseRoleParam(const std::string& text) { return NameOf(text, Role::GetRoleName); }
std::string LogSystem::ParseThingParam(const std::string& text) { return NameOf(text, Thing::GetShowName); }

// --- What the others tell

void LogSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::RoleSetTitle, {this, &LogSystem::OnTitle});
  handle(Event::RoleAddTitle, {this, &LogSystem::OnNewTitle});
  handle(Event::RoleSetStar, {this, &LogSystem::OnRoleStar});
  handle(Event::ThingStar, {this, &LogSystem::OnThingStar});
  handle(Event::EquipUp, {this, &LogSystem::OnEquipUp});
  handle(Event::PassLv, {this, &LogSystem::OnPass});
  handle(Event::SkillMake, {this, &LogSystem::OnSkillMade});
  handle(Event::PlacePromote, {this, &LogSystem::OnPromoted});
  handle(Event::PlaceAdd, {this, &LogSystem::OnPlaceFounded});
  handle(Event::PlaceLevel, {this, &LogSystem::OnPlaceLevel});
  handle(Event::PlayerClass, {this, &LogSystem::OnPlayerClass});
  handle(Event::PlaceRemoveBefore, {this, &LogSystem::OnPlaceRemoved});
  handle(Event::RoleRelation, {this, &LogSystem::OnRelation});
  handle(Event::PlayerTeam, {this, &LogSystem::OnTeam});
  handle(Event::RoleMakeLove, {this, &LogSystem::OnBirth});
  handle(Event::MapPrac, {this, &LogSystem::OnPractice});
  handle(Event::EventVar, {this, &LogSystem::OnStoryVar});
  handle(Event::GameEvent, {this, &LogSystem::OnStory});
}

namespace {
std::string Flag(bool on) { return on ? "1" : "0"; }
bool IsPlayers(const Ref<Thing>& thing) { return thing && thing->owner && thing->owner->IsPlayer; }
}  // namespace

void LogSystem::OnTitle(Ref<Role>, int kind, const std::string& id) {
  // Shares its row with OnNewTitle, so a title that is both gained and put on is written once.
  if (kind == 0 && Value(id).ToInt() > 1) AddOnce(LogPointId::Title, id);  // with the first one everybody begins
}
void LogSystem::OnNewTitle(Ref<Role>, const std::string& id) { AddOnce(LogPointId::Title, id); }
void LogSystem::OnRoleStar(Ref<Role> role, const std::string& star) {
  if (role && role->IsPlayer) AddPoint(LogPointId::RoleStar, star);
}
void LogSystem::OnThingStar(Ref<Thing> thing, const std::string& star) {
  if (IsPlayers(thing) && thing->type == ThingType::Skill)
    AddPoint(LogPointId::SkillStar, star, CheckThingParam(thing.Get()));
}
void LogSystem::OnEquipUp(Ref<ThingItem> thing) {
  if (IsPlayers(thing) && thing->type == ThingType::Equipment)
    AddPoint(LogPointId::EquipLv, std::to_string(thing->Level()), CheckThingParam(thing.Get()));
}
void LogSystem::OnPass(Ref<::RolePass> pass) {
  // Only the highest level counts, and once in a life for each tid.
  if (pass && pass->Level() == pass->MaxLevel()) AddOnce(LogPointId::RolePass, pass->tid);
}
void LogSystem::OnSkillMade(Ref<JsonObject> row, const std::string& kind, int grade) {
  if (grade == 6) AddPoint(LogPointId::SkillMake, ConfigRowUtil::GetName(row), kind);
}
void LogSystem::OnPromoted(Ref<PlaceMember> member) {
  if (member && member->tid == GameUtil::PlayerId)
    AddPoint(LogPointId::PlacePos, std::to_string(member->PosCode()), player()->ClassPostText());
}
void LogSystem::OnPlaceFounded(Ref<Place> place) {
  if (place) AddPoint(LogPointId::PlaceCreate, "0", place->DisplayName());
}
void LogSystem::OnPlaceLevel(Ref<Place> place) {
  if (place) AddPoint(LogPointId::PlaceLv, std::to_string(place->Level()));
}
void LogSystem::OnPlayerClass(const std::string& place, bool joined) {
  const std::string name = Place::GetPlaceName(place);
  // A founder's own joining would tell the same thing twice. The founding must already be written
  // this year, under the same name, for this to find it.
  const bool founded = std::ranges::any_of(CurrentRoundPoints(), [&](auto& deed) {
    return deed->Type() == LogPointType::PlaceCreate && deed->Key() == name;
  });
  if (!founded) AddPoint(LogPointId::PlaceEnter, Flag(joined), name);
}
void LogSystem::OnPlaceRemoved(const std::string& removed, const std::string& other) {
  const std::string own = player() ? player()->ClassId() : "";
  // Concerns the player only if the own place is one of the two. An empty id has to be ruled out
  // first, or it could match an empty argument.
  if (own.empty() || (own != removed && own != other)) return;
  const std::string them = own == removed ? other : removed;
  // The value is "1" when the own place was the one removed and "0" when it was the other party;
  // the key names the own place first either way.
  AddPoint(LogPointId::PlaceKill, own == removed ? "1" : "0",
           Place::GetPlaceName(own) + ";" + Place::GetPlaceName(them));
}
void LogSystem::OnRelation(Ref<Role> role, Ref<Role> other, const std::string& kind, bool begun) {
  if (role && role->IsPlayer) AddPoint(LogPointId::RelaMgr, Flag(begun), kind + ";" + CheckRoleParam(other.Get()));
}
void LogSystem::OnTeam(const std::string& id, bool joined) {
  if (Role::KindOfId(id) == RoleKind::Pet)
    AddPoint(LogPointId::RelaTeam, Flag(joined), Kept(id, Role::GetRoleName(id)));
}
void LogSystem::OnBirth(Ref<Role>, Ref<Role> other, Ref<Role> child) {
  // The child's part has no "=", so its name is looked up when the deed is told and not fixed now.
  if (child) AddPoint(LogPointId::RelaBorn, "0", CheckRoleParam(other.Get()) + ";$" + child->tid);  // named only later
}
void LogSystem::OnPractice(const std::string& floor) { AddPoint(LogPointId::FightPrac, floor); }
void LogSystem::OnStoryVar(const std::string& name, const std::string& value) {
  if (name == "main" && value == "-1") AddPoint(LogPointId::EventMain, "0");
}
void LogSystem::OnStory(const std::string& id, Ref<JsonObject>, Value result, Ref<GameEvent> event) {
  // AddPoint checks the row too, but the Relation branch below reads from it and so needs to know
  // that it exists.
  if (!event || !HasPointRow(id)) return;
  std::string key, value;
  if (event->Type() == GameEvent::Kind::Property) {
    // A Property event with a result below 1 leaves no deed.
    if (result.ToLong() < 1) return;
    value = result.ToStr();
  } else if (event->Type() == GameEvent::Kind::Relation && C::FindRow("log_point", id)->Text("key").empty()) {
    // The role comes from the event's first parameter, but only if the row has no key text of its
    // own. If no role is found the key stays empty.
    key = CheckRoleParam(RoleSystem::active->GetRole(event->Param1Text()).Get());
  }
  AddPoint(id, value, key);
}

// --- The session's hooks

void LogSystem::_Init() {
  GameSystem::_Init();
  Name = "log";
  active = this;
}

void LogSystem::_Update() {
  GameSystem::_Update();
  // The clock stands still once the life is over, so time counts only what was played.
  if (!g->Over()) time += Clock::Delta();
}

void LogSystem::_UpdateRound() { roundEvents.clear(); }
void LogSystem::_Over(const std::string& reason) {
  MakeRecord(reason);
  TellLastYear();
}

void LogSystem::_Stop() {
  GameSystem::_Stop();
  time = 0;
  points.clear();
}

void LogSystem::Fields(Record& r) {
  // When writing, the EventLog texts are fetched first; when reading, they start empty, are filled
  // by the calls below and are handed back at the end.
  std::string text = r.Reading() ? "" : EventLog::Text();
  Rows waiting = r.Reading() ? Rows() : EventLog::Waiting();
  r("time", time);
  r("text", text);
  r("wait", waiting, {});
  r("pts", points, {});
  if (!r.Reading()) return;
  EventLog::SetText(text);
  EventLog::SetWaiting(waiting);
}
