/*
 * Keeps one current floor and at most one set aside, and carries them through making, saving,
 * leaving and closing. ShowMap brings back the floor set aside if its id fits, or has a new one
 * generated, and Fill repeats that until a layout works out. OverMap then runs the callback that
 * ShowMap was given. Saved floors that cannot be read are gathered in `lost`, so that the random
 * people on them can still be removed.
 */
#include "Game/System/Map/MapSystem.h"

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Meetings.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapObject.h"

MEMBERS(MapSystem, GameSystem)

namespace {
void ShowWindow() { GameUtil::ShowWindow("UIMap"); }
}  // namespace

Ref<Map> MapSystem::NewMap() {
  auto map = Make<Map>();
  map->OnAwake();
  return map;
}

Ref<Map> MapSystem::Restore(const Ref<JsonObject>& saved) {
  auto map = NewMap();
  try {
    Record::Load(*map, "", saved);
    return map;
  } catch (const std::exception& e) {
    Log::Error("The saved floor {0} is given up: {1}.", {saved->Text("id"), e.what()});
    // Its people are not let go here, because Restore also runs while a record is being read;
    // LetLostGo does it later.
    lost.push_back(saved);
    return nullptr;
  }
}

// --- The way in

std::string MapSystem::WayIn(Place* place) {
  if (!GameUtil::Player()->IsAdult() || !Meetings::HasCome("UIMap")) return "";
  for (const std::string& level : place->GetLevels())
    if (auto row = C::FindRow("fight", level); row && C::IsSet(row->Text("map"))) return level;
  return "";
}

// --- Showing

Found<Map> MapSystem::ShowMap(const std::string& id, bool force, GameCallback over) {
  if (!GameUtil::Player()->IsAdult()) return nullptr;  // whoever sends them
  // Set before any floor is closed or made, and replaced by each call, even one that only shows
  // the current floor again.
  onOver = std::move(over);
  if (backMap && backMap->Text("id") == id) {
    if (currentMap) currentMap->Close();
    // backMap is emptied before the attempt, so a floor that fails is not tried again. currentMap
    // is then null and a new floor is made below.
    currentMap = Restore(std::exchange(backMap, nullptr));
    LetLostGo();
  }
  if (currentMap) {
    if (!force && currentMap->id == id) {
      ShowWindow();
      return currentMap.Get();
    }
    currentMap->Close();
  }
  // currentMap must be set before Fill, whose answer is ignored for any floor but the current one.
  currentMap = NewMap();
  constexpr int kAttempts = 50;
  Fill(currentMap, id, kAttempts);
  // If the answer came at once and no layout worked, the floor is closed by now and must not
  // count.
  if (currentMap && currentMap->id == id) RecordPractise(id);
  return currentMap.Get();
}

// Not every layout has room for all that must be there.
void MapSystem::Fill(const Ref<Map>& map, const std::string& id, int attempts) {
  // The map is held weakly, so waiting for an answer does not keep a closed floor alive. Starting
  // with 50, the attempts count down to 1, which makes 50 layouts at most.
  map->Generate(id, {this, [this, map = Weak<Map>(map), id, attempts](Args& args) {
                       // Its table may come when nobody waits for it any more.
                       if (!map || currentMap != map || !g || !g->Started) return;
                       if (args[0].ToInt() == 0) return ShowWindow();
                       if (attempts > 1) return Fill(map.Get(), id, attempts - 1);
                       Log::Error("No floor {0} could be made.", {id});
                       // Copied first, so that it can run after the floor is closed.
                       const GameCallback unmade = map->onUnmade;
                       CloseMap(map.Get());
                       if (unmade) unmade();
                       UITip::ShowTip(29000);
                     }});
}

void MapSystem::RecordPractise(const std::string& id) {
  const int reached = PathNumber(id);
  // Other floors have number 0 and end here, since practise is never below 0.
  if (reached <= practise) return;
  practise = reached;
  Common::Emit(Event::MapPrac, {practise});
}

void MapSystem::CloseMap(Map* map) {
  // currentMap may hold the last reference, and it is cleared while the map is still in use.
  Ref<Map> keep(map);
  if (map) {
    map->Close();
    if (currentMap == map) currentMap = nullptr;
  }
  App::UI()->Hide("UIMap");
}

void MapSystem::OverMap(Map* map) {
  if (!map->param.empty()) FightSystem::active->OnLevelWin(map->param);
  // Taken out before it runs: it happens once, and may itself call ShowMap with a new callback
  // without losing that one.
  if (auto over = std::exchange(onOver, nullptr)) over();
}

void MapSystem::OnFightResult(int winner, Role* role) {
  if (currentMap) currentMap->OnFightResult(winner, role);
}

std::string MapSystem::CurrentMapId() { return currentMap ? currentMap->id : ""; }

int MapSystem::PathNumber(const std::string& floor) {
  // In loop 2 floor "3" is path 3 + 2 * 10 = 23.
  for (int path = 1; path <= pracMax; ++path)
    if (floor == std::to_string(path)) return path + Loop * pracMax;
  return 0;
}

std::string MapSystem::FloorName(const std::string& floor) {
  const int path = PathNumber(floor);
  return path > pracMax ? C::Format(4483, {path}) : ConfigRowUtil::GetName(C::FindRow("map", floor));
}

bool MapSystem::MapShowing() { return currentMap && currentMap->visible; }

// --- For later

void MapSystem::BackupMap(Map* map) {
  if (!map) return;
  Ref<Map> keep(map);
  backMap = Make<JsonObject>();
  // Saved before Release, while the floor still has its contents. A map that is not the current
  // one is only saved, not released.
  Record::Save(*map, backMap);
  if (currentMap != map) return;
  map->Release();
  currentMap = nullptr;
}

void MapSystem::ClearBackupMap() {
  if (!backMap) return;
  LetGo(backMap->Object("objects"));
  backMap = Make<JsonObject>();
}

void MapSystem::LetLostGo() {
  for (auto& saved : std::exchange(lost, {})) LetGo(saved->Object("objects"));
}

void MapSystem::LetGo(const Ref<JsonObject>& figures) {
  if (!figures) return;
  for (auto [key, value] : figures->Each()) {
    auto one = value.To<JsonObject>();
    auto row = one ? C::FindRow("map_obj", one->Text("templateType")) : nullptr;
    // OnRemove here is the static form: no figure exists, only its saved entry, and only random
    // people are taken out.
    if (row && row->Text("obj") == "role") MapRole::OnRemove(one);
  }
}

// --- The life

void MapSystem::_Init() {
  GameSystem::_Init();
  Name = "map";
  active = this;
}

void MapSystem::_Start() {
  GameSystem::_Start();
  // Floors that failed while the record was read give up their people now.
  LetLostGo();
  if (MapShowing()) ShowWindow();
}

void MapSystem::_Over(const std::string& reason) {
  GameSystem::_Over(reason);
  App::UI()->Hide("UIMap");
}

void MapSystem::_Stop() {
  GameSystem::_Stop();
  // currentMap is already null while Close runs, so whatever asks for the current floor meanwhile
  // finds none.
  if (auto map = std::exchange(currentMap, nullptr)) map->Close();
  App::UI()->Hide("UIMap");
  if (backMap) backMap = Make<JsonObject>();
  Loop = loopPower = practise = 0;
  onOver = nullptr;
}

void MapSystem::Fields(Record& r) {
  Ref<JsonObject> map;
  // A floor whose layout is not ready yet is left out of the record.
  if (!r.Reading() && currentMap && currentMap->Ready()) Record::Save(*currentMap, map = Make<JsonObject>());
  r("map", map, nullptr);
  r("back", backMap, nullptr);
  r("loop", Loop, 0);
  r("prac", practise, 0);
  r("lp", loopPower, 0);
  if (r.Reading() && map) currentMap = Restore(map);
}
