#include "Game/System/Log/LogSystem.h"

#include "Engine/Core/Clock.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/ThingItem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEvent.h"
#include "Game/System/Log/LogPoint.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(LogSystem, GameSystem)

// --- Writing down

std::vector<Ref<LogPoint>>& LogSystem::CurrentRoundPoints() { return points[g->round]; }

void LogSystem::AddPoint(const std::string& id, const std::string& value, const std::string& key) {
  if (!g || !HasPointRow(id)) return;
  auto point = BaseObject::Create<LogPoint>(id);
  point->Set(key, value);
  auto& round = CurrentRoundPoints();
  auto found = std::find_if(round.begin(), round.end(), [&](auto& p) { return p->tid == id; });
  if (found != round.end()) {
    if (!(*found)->KeepsBest()) return (*found)->Merge(point.Get());
    if (!point->IsBetterThan(found->Get())) return;
    round.erase(found);
    round.push_back(point);
    return;
  }
  round.push_back(point);
  TrimRound(round);
}

// Three deeds a year; the least important one is forgotten.
void LogSystem::TrimRound(std::vector<Ref<LogPoint>>& round) {
  if (round.size() < 4) return;
  round.erase(std::min_element(round.begin(), round.end(), [](auto& a, auto& b) { return a->Pri() < b->Pri(); }));
}

bool LogSystem::HasPointRow(const std::string& id) { return !!C::FindRow("log_point", id); }

void LogSystem::Log(RoundEventType type, const std::string& id, const std::string& amount, const std::string& extra) {
  if (!active) return;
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
  if (!sum.extra.empty() && sum.extra != "0") sum.extra += ";" + extra;
}

void LogSystem::Log(RoundEventType type, int64_t id, int64_t amount, int64_t extra) {
  Log(type, std::to_string(id), std::to_string(amount), std::to_string(extra));
}

std::string LogSystem::CheckRoleParam(Role* role) {
  if (!role) return "";
  return RoleSystem::IsRoleRandom(role->tid) ? role->DisplayName() : "$" + role->tid;
}
std::string LogSystem::CheckThingParam(Thing* thing) {
  return thing->IsGeneratedId() ? thing->DisplayName() : "$" + thing->tid;
}
std::string LogSystem::ParseRoleParam(const std::string& text) {
  return text.starts_with('$') ? Role::GetRoleName(text.substr(1)) : text;
}
std::string LogSystem::ParseThingParam(const std::string& text) {
  return text.starts_with('$') ? Thing::GetShowName(text.substr(1)) : text;
}

// --- What the others tell

void LogSystem::OnAwake() {
  GameSystem::OnAwake();
  handle("role_set_title", {this, &LogSystem::OnTitle});
  handle("role_add_title", {this, &LogSystem::OnNewTitle});
  handle("role_set_star", {this, &LogSystem::OnRoleStar});
  handle("thing_star", {this, &LogSystem::OnThingStar});
  handle("equip_up", {this, &LogSystem::OnEquipUp});
  handle("pass_lv", {this, &LogSystem::OnPass});
  handle("skill_make", {this, &LogSystem::OnSkillMade});
  handle("place_promote", {this, &LogSystem::OnPromoted});
  handle("place_add", {this, &LogSystem::OnPlaceFounded});
  handle("place_level", {this, &LogSystem::OnPlaceLevel});
  handle("player_class", {this, &LogSystem::OnPlayerClass});
  handle("place_remove_before", {this, &LogSystem::OnPlaceRemoved});
  handle("role_relation", {this, &LogSystem::OnRelation});
  handle("player_team", {this, &LogSystem::OnTeam});
  handle("role_make_love", {this, &LogSystem::OnBirth});
  handle("map_prac", {this, &LogSystem::OnPractice});
  handle("event_var", {this, &LogSystem::OnStoryVar});
  handle("game_event", {this, &LogSystem::OnStory});
}

namespace {
Value At(const Args& args, size_t i) { return i < args.size() ? args[i] : Value(); }
std::string Flag(const Value& v) { return v.ToBool() ? "1" : "0"; }
bool IsPlayer(const Value& v) {
  auto role = v.To<Role>();
  return role && role->IsPlayer;
}
}  // namespace

void LogSystem::OnTitle(Args& args) {
  if (At(args, 1).ToInt() == 0) AddPoint(LogPointId::Title, At(args, 2).ToStr());
}
void LogSystem::OnNewTitle(Args& args) { AddPoint(LogPointId::Title, At(args, 1).ToStr()); }
void LogSystem::OnRoleStar(Args& args) {
  if (IsPlayer(At(args, 0))) AddPoint(LogPointId::RoleStar, At(args, 1).ToStr());
}
void LogSystem::OnThingStar(Args& args) {
  auto thing = At(args, 0).To<Thing>();
  if (thing && thing->owner && thing->owner->IsPlayer && thing->type == ThingType::Skill)
    AddPoint(LogPointId::SkillStar, At(args, 1).ToStr(), CheckThingParam(thing.Get()));
}
void LogSystem::OnEquipUp(Args& args) {
  auto thing = At(args, 0).To<ThingItem>();
  if (thing && thing->owner && thing->owner->IsPlayer && thing->type == ThingType::Equipment)
    AddPoint(LogPointId::EquipLv, std::to_string(thing->Level()), CheckThingParam(thing.Get()));
}
void LogSystem::OnPass(Args& args) {
  auto pass = At(args, 0).To<::RolePass>();
  if (pass && pass->Level() == pass->MaxLevel()) AddPoint(LogPointId::RolePass, pass->tid);
}
void LogSystem::OnSkillMade(Args& args) {
  if (At(args, 2).ToInt() == 6)
    AddPoint(LogPointId::SkillMake, ConfigRowUtil::GetName(At(args, 0).To<JsonObject>()), At(args, 1).ToStr());
}
void LogSystem::OnPromoted(Args& args) {
  auto member = At(args, 0).To<PlaceMember>();
  if (member && member->tid == GameUtil::PlayerId && member->place)
    AddPoint(LogPointId::PlacePos, std::to_string(member->PosCode()), member->place->DisplayName() + member->PosText());
}
void LogSystem::OnPlaceFounded(Args& args) {
  if (auto place = At(args, 0).To<Place>()) AddPoint(LogPointId::PlaceCreate, "0", place->DisplayName());
}
void LogSystem::OnPlaceLevel(Args& args) {
  if (auto place = At(args, 0).To<Place>()) AddPoint(LogPointId::PlaceLv, std::to_string(place->Level()));
}
void LogSystem::OnPlayerClass(Args& args) {
  AddPoint(LogPointId::PlaceEnter, Flag(At(args, 1)), Place::GetPlaceName(At(args, 0).ToStr()));
}
void LogSystem::OnPlaceRemoved(Args& args) {
  const std::string removed = At(args, 0).ToStr(), other = At(args, 1).ToStr(),
                    own = player() ? player()->ClassId() : "";
  if (own.empty() || (own != removed && own != other)) return;
  const std::string them = own == removed ? other : removed;
  AddPoint(LogPointId::PlaceKill, own == removed ? "1" : "0",
           Place::GetPlaceName(own) + ";" + Place::GetPlaceName(them));
}
void LogSystem::OnRelation(Args& args) {
  if (IsPlayer(At(args, 0)))
    AddPoint(LogPointId::RelaMgr, Flag(At(args, 3)),
             At(args, 2).ToStr() + ";" + CheckRoleParam(At(args, 1).To<Role>().Get()));
}
void LogSystem::OnTeam(Args& args) {
  const std::string id = At(args, 0).ToStr();
  if (Role::KindOfId(id) == RoleKind::Pet) AddPoint(LogPointId::RelaTeam, Flag(At(args, 1)), id);
}
void LogSystem::OnBirth(Args& args) {
  if (auto child = At(args, 2).To<Role>())
    AddPoint(LogPointId::RelaBorn, "0",
             CheckRoleParam(At(args, 1).To<Role>().Get()) + ";" + CheckRoleParam(child.Get()));
}
void LogSystem::OnPractice(Args& args) { AddPoint(LogPointId::FightPrac, At(args, 0).ToStr()); }
void LogSystem::OnStoryVar(Args& args) {
  if (At(args, 0).View() == "main" && At(args, 1).ToStr() == "-1") AddPoint(LogPointId::EventMain, "0");
}
void LogSystem::OnStory(Args& args) {
  const std::string id = At(args, 0).ToStr();
  auto event = At(args, 3).To<GameEvent>();
  if (!event || !HasPointRow(id)) return;
  std::string key, value;
  if (event->Type() == GameEvent::Kind::Property) {
    if (At(args, 2).ToLong() < 1) return;
    value = At(args, 2).ToStr();
  } else if (event->Type() == GameEvent::Kind::Relation && C::FindRow("log_point", id)->Text("key").empty()) {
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
  if (!g->Over()) time += Clock::Delta();
}

void LogSystem::_UpdateRound() { roundEvents.clear(); }
void LogSystem::_Over(const std::string& reason) { MakeRecord(reason); }

void LogSystem::_Stop() {
  GameSystem::_Stop();
  time = 0;
  points.clear();
}

std::string LogSystem::Serialize(Ref<JsonObject> json) {
  auto to = json ? json : Make<JsonObject>();
  to->Set("time", time);
  to->Set("text", EventLog::Text());
  if (auto waiting = EventLog::Waiting(); waiting->Size()) to->Set("wait", waiting);
  if (!points.empty()) {
    auto rounds = Make<JsonObject>();
    for (auto& [round, list] : points) {
      auto entries = Make<JsonArray>();
      for (auto& point : list) {
        auto entry = Make<JsonObject>();
        point->Save(entry);
        entries->Add(entry);
      }
      rounds->Set(std::to_string(round), entries);
    }
    to->Set("pts", rounds);
  }
  return json ? "" : Json::Write(to);
}

void LogSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  auto from = json ? json : Json::ParseObject(text, "record, chronicle");
  if (!from) return;
  time = from->Float("time");
  EventLog::SetText(from->Text("text"));
  EventLog::SetWaiting(from->Array("wait"));
  if (auto rounds = from->Object("pts")) {
    for (auto [round, entries] : rounds->Each()) {
      std::vector<Ref<LogPoint>> list;
      if (auto array = entries.To<JsonArray>())
        for (const Value& entry : *array) {
          auto saved = entry.To<JsonObject>();
          if (!saved) continue;
          auto point = BaseObject::Create<LogPoint>(saved->Text("tid"));
          point->Load("", saved);
          list.push_back(point);
        }
      points[Value(round.View()).ToInt()] = std::move(list);
    }
  }
  GameSystem::Deserialize(text, from);
}
