/*
 * Carries out steps, encounters and the way out. TryStep decides by the kind of cell whether a
 * step is allowed, and hands back in `after` what must wait until the move is done. A role in the
 * way leads through MeetRole to Fight, and SkipRole passes one by for a price. The stairs and the
 * loss of the last enemy both lead to TryExit, which checks the floor's rule before Finish moves
 * on to the next floor, loops or closes.
 */
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/DamageCalc.h"
#include "Game/System/Drop/DropSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapObject.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

using GameUtil::Player;

// --- Steps

bool Map::TryStep(MapObject* mover, MapCell to, GameCallback& after) {
  // A refused step must not leave an earlier callback behind.
  after = nullptr;
  switch (GetCellType(to.x, to.y)) {
    case CellType::None: return true;
    case CellType::Block: return false;
    case CellType::Role: MeetRole(ObjectAt(to.x, to.y)); return false;
    case CellType::Prev: after = {this, [] { Common::Emit(Event::MapTriggerDown); }}; return true;
    case CellType::Next:
      after = {this, [this, mover = Weak<MapObject>(mover)] { EnterStairs(mover.Get()); }};
      return true;
    case CellType::Thing:
    case CellType::Event: break;
  }
  Ref<MapObject> object = ObjectAt(to.x, to.y);
  bool enters = false;
  GameCallback then;
  // OnHit settles whether the cell may be entered, what runs afterwards and, by its result,
  // whether the object goes. One that goes without being entered is removed at once, and the mover
  // stays put.
  const bool goes = object->OnHit(mover, enters, then);
  if (enters)
    after = {this, [this, then, goes, key = object->id] {
               if (then) then();
               if (goes) RemoveObject(key);
             }};
  else if (goes)
    RemoveObject(object->id);
  return enters;
}

int Map::StepPrice(const Name& column) {
  return ClampToInt(int64_t{config->Int(column)} * MapSystem::active->LoopPowerRatio());
}
int Map::StepSp() { return StepPrice("step_sp"); }
int Map::StepMind() { return StepPrice("step_mind"); }
void Map::Pay(int64_t mind, int sp) {
  // SpendTeamMind is given what remains, not what is spent. Stamina stops at 0: with 3 left and a
  // price of 5, 3 are taken.
  Player()->SpendTeamMind(Player()->TeamMind() - mind);
  Player()->SetSp(Player()->Sp() - std::min(sp, Player()->Sp()));
}

// --- Whoever stands in the way

void Map::MeetRole(MapObject* object) {
  Ref<Role> role = object ? RoleSystem::active->GetRole(object->Uid()) : nullptr;
  // The price is worked out again in Fight, so the one at that moment counts.
  if (role) GameUtil::MeetOnTheWay(role, FightPrice(*object), {object, [this, object] { Fight(object); }});
}

int64_t Map::FightPrice(MapObject& object) {
  return object.d->Int("no_mind") == 1 ? 0 : RoleSystem::active->GetRole(object.Uid())->Power();
}

void Map::Fight(MapObject* object) {
  const int64_t price = FightPrice(*object), mind = Player()->TeamMind();
  // Equal is not enough: a price of 500 takes 501. A free fight can be had with nothing.
  if (price > 0 && mind <= price)
    return GameUtil::ConfirmStayRound(C::Format(29041, {GameUtil::BigNumText(price), GameUtil::BigNumText(mind)}));
  auto giveBack = [price](Args& result) {  // when there was no fight
    // Added to the present sum instead of going back to `mind`, so that other changes since then
    // stay.
    if (result.at(0).ToInt() == BattleSystem::Undecided) Player()->SpendTeamMind(Player()->TeamMind() + price);
  };
  BattleSystem::Enter([&] {
    Player()->SpendTeamMind(mind - price);
    Player()->Fight(object->Uid(), {nullptr, giveBack}, BattleType::Map, 2006, 2008, 2007);
  });
}

void Map::OnFightResult(int winner, Role* role) {
  if (winner != 0 || !role) return;
  Ref<Role> beaten = role;
  if (auto object = FindObjectByUid(role->id)) {
    RemoveObject(object->id);
  } else if (unmade) {
    // A floor not shown since it was read has no objects yet, so the beaten one is struck from its
    // record by tid.
    for (auto [key, value] : unmade->Each())
      if (auto figure = value.To<JsonObject>(); figure && figure->Text("tid") == beaten->tid) {
        unmade->Remove(key);
        // The list has just changed, so the loop must not go on.
        break;
      }
  }
  if (RoleSystem::IsRoleRandom(beaten->tid)) RoleSystem::active->RemoveRole(beaten->tid);
}

namespace {
// The cell just as far behind `over`: from (3, 5) over (4, 5) leads to (5, 5).
MapCell Beyond(MapCell from, MapCell over) { return {2 * over.x - from.x, 2 * over.y - from.y}; }
}  // namespace

bool Map::CanSkipRole(Role* role) {
  auto object = role && player && !Closed ? FindObjectByUid(role->id) : nullptr;
  if (!object || object == player.Get()) return false;
  const int dx = object->pos.x - player->pos.x, dy = object->pos.y - player->pos.y;
  // One straight step away: a diagonal gives 2, the same cell 0.
  if (dx * dx + dy * dy != 1) return false;
  const MapCell beyond = Beyond(player->pos, object->pos);
  const CellType type = GetCellType(beyond.x, beyond.y);
  return type != CellType::Block && type != CellType::Role;
}

// A power of 9 costs 4; half of 3 would be 1, so there the least price of 2 holds.
int64_t Map::SkipPrice(Role& role) { return std::max(2, role.Power() / 2); }

void Map::SkipRole(Role* role) {
  auto object = role && player ? FindObjectByUid(role->id) : nullptr;
  if (!object || player->Moving()) return;
  const int64_t cost = SkipPrice(*role), mind = Player()->TeamMind();
  const Args args{GameUtil::BigNumText(cost), role->DisplayName()};
  if (mind < cost) return UITip::ShowTip(C::Format(4366, args));
  // Paid before the roll, so a failed try costs as much. Unlike in Fight, having exactly the price
  // is enough.
  Player()->SpendTeamMind(mind - cost);
  const bool watches = role->CanAct();
  if (watches && !DamageCalc::RollByRatio(role, Player().Get()))
    return EventLog::Bad(C::Format(4367, args), C::Text(4365));
  EventLog::Good(C::Format(watches ? 4370 : 4369, args), C::Text(4365));
  const MapCell to = Beyond(player->pos, object->pos);
  GameCallback after;
  // The landing is a step like any other: it can set off a thing or the stairs, and it can be
  // refused.
  if (TryStep(player.Get(), to, after)) player->MoveTo(to.x, to.y, after);
}

// --- The way out

int Map::KeyNeed() { return config->Int("key_need"); }
int Map::KeysHeld() { return Player()->CountOf(KeyThingId); }

void Map::EnterStairs(MapObject* mover) {
  if (!mover || mover->tid != GameUtil::PlayerId) return;
  const int need = KeyNeed();
  if (need > 0 && KeysHeld() < need) return UITip::ShowTip(C::Format(3536, {need}));
  // Without a need for keys TryExit gives no tip, so it comes from here; otherwise TryExit tells
  // how many enemies are left.
  if (!TryExit("key", need > 0) && need <= 0) UITip::ShowTip(3537);
}

bool Map::CheckExit(ExitRule rule) {
  // With a need of 0 this holds without a key, so KeyOrKill is then met at once.
  const bool key = KeysHeld() >= KeyNeed();
  switch (rule) {
    case ExitRule::Key: return key;
    case ExitRule::Kill: return EnemyCount() == 0;
    case ExitRule::KeyOrKill: return key || EnemyCount() == 0;
    case ExitRule::KeyAndKill: return key && EnemyCount() == 0;
    default: return false;
  }
}

bool Map::TryExit(const std::string& reason, bool tip) {
  Log::Info("map over:{0}", {reason});
  const auto rule = static_cast<ExitRule>(config->Int("over_type"));
  if (rule == ExitRule::Key && reason == "kill") return false;  // where a key leads on, nobody is sent on from a fight
  if (!CheckExit(rule)) {
    if (tip && reason == "key" && CheckExit(ExitRule::Key)) UITip::ShowTip(C::Format(4398, {EnemyCount()}));
    return false;
  }
  const int keys = KeysHeld();
  // What is held goes, not just what is needed: with 5 keys and a need of 3, 5 are taken. This
  // comes before Finish, which may already show the next floor.
  if (rule != ExitRule::Kill && keys > 0) Player()->RemoveThing(KeyThingId, keys);
  Finish();
  return true;
}

Map::WayBack Map::PlanWayBack() {
  WayBack way{.stairs = player->pos};
  // A miss leaves the player's own cell, so the distance and both prices are 0.
  if (!FindTile(Dungeon::DownStairs, way.stairs)) Log::Warning("why cant i find tile down stairs?");
  const float distance =
      std::hypot(static_cast<float>(player->pos.x - way.stairs.x), static_cast<float>(player->pos.y - way.stairs.y));
  // Measured in a straight line: 3 across and 4 down make 5, so at 10 a step this is 50, not 70.
  // Fractions are cut off.
  way.mind = Truncate(distance * static_cast<float>(StepMind()));
  way.sp = Truncate(distance * static_cast<float>(StepSp()));
  return way;
}

void Map::GoBack(const WayBack& way) {
  player->StopMove();
  // Whoever is short of effort pays no stamina either.
  if (Player()->TeamMind() >= way.mind) Pay(way.mind, way.sp);
  player->SetPos(way.stairs.x, way.stairs.y);
}

void Map::Finish() {
  // Closing this floor or showing another may let go of this one, while TellFinish still needs its
  // `config`.
  Ref<Map> keep(this);
  auto& system = *MapSystem::active;
  SDKSystem::Stat(StatKind::FinishLevel, {"map_practise" + id});
  system.OverMap(this);

  const std::string name = system.FloorName(id), next = config->Text("next"), again = config->Text("loop");
  const bool looped = !C::IsSet(next) && C::IsSet(again);
  if (C::IsSet(next)) {
    system.ShowMap(next, false);
  } else if (!looped) {
    system.CloseMap(this);
  } else {
    ++system.Loop;
    // Multiplied in 64 bits: 2000000 times 2000 is beyond an int, and ClampToInt then brings it
    // back into range.
    system.SetLoopPower(ClampToInt(int64_t{system.LoopPower()} * config->Int("loop_power")));
    for (auto& key : C::Entries(C::Global(Constant::DungeonKeys), '=')) {
      const std::string thing = key.Text(0);
      if (key.Size() == 1)
        ThingSystem::active->AddUseMax(thing, Thing::UseMaxOf(thing));
      else
        ThingSystem::active->SetUseThing(thing, 0);
    }
    system.ShowMap(again, false);
  }
  TellFinish(name, looped);
}

// What one comes out with.
void Map::TellFinish(const std::string& name, bool looped) {
  DropSystem::Things loot;
  std::string found;
  if (const std::string drop = config->Text("drop_id"); C::IsSet(drop)) {
    DropSystem::active->Drop(drop, loot);
    std::vector<std::string> names;
    for (auto& thing : loot) names.push_back(StringUtil::Counted(thing->DisplayName(), thing->count));
    if (!names.empty()) found = C::Format(4085, {C::List(names)});
  }
  OnOnePage("the end of a floor", [&] {
    EventLog::Good(C::Format(3538, {name, found}), C::Text(3531));
    for (auto& thing : loot) Player()->AddThing(thing->tid, thing->count);
    // Finish has already counted up, so this is the number of the round that begins.
    if (looped) EventLog::Good(C::Format(4484, {MapSystem::active->Loop}), C::Text(4132));
  });
}
