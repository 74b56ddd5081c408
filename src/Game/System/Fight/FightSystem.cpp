/*
 * Carries the fight system through a session and its years. _Init reads the tables, Fields loads
 * and saves what changes in play, _Start drops people who aren't there, and _Stop empties it all
 * for the next life. Each year _UpdateRound calls off dead appointments and then runs the death
 * fights, the marriage contest and the refresh of levels. Events about roles, battles and
 * relations change the same state between years.
 */
#include "Game/System/Fight/FightSystem.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"

// OnPlayerRelation asks for CallOffFights by its name, so the name is listed here.
MEMBERS(FightSystem, GameSystem, CallOffFights)

namespace {
// Adding an id that is there already changes nothing, so a list holds it once.
void Mark(Ids& list, const std::string& id, bool on) {
  if (!on)
    std::erase(list, id);
  else if (!Contains(list, id))
    list.push_back(id);
}
}  // namespace

// --- Famous fighters, and whom the player has beaten

const Ids* FightSystem::GetRoleIds(int kind) {
  // Null for any kind but these two, so callers have to test for it.
  return kind == FightKind::Single ? &singleRoles : kind == FightKind::Group ? &groupRoles : nullptr;
}

void FightSystem::ReadFamous() {
  for (Ids* known : {&singleRoles, &groupRoles}) known->clear();
  for (auto& row : C::Rows("fight")) {
    const int kind = row->Int("type");
    if (kind == FightKind::Single || kind == FightKind::Group)
      (kind == FightKind::Single ? singleRoles : groupRoles).push_back(row->Text("role"));
  }
}

bool FightSystem::HasFighted(const std::string& id) { return Contains(hasFighted, id); }
void FightSystem::SetHasFighted(const std::string& id, bool value) { Mark(hasFighted, id, value); }
bool FightSystem::HasFightedRole(const std::string& id) { return Contains(hasFightedRole, id); }
void FightSystem::SetHasFightedRole(const std::string& id, bool value) { Mark(hasFightedRole, id, value); }

// --- The year

void FightSystem::_UpdateRound() {
  GameSystem::_UpdateRound();
  playerFightRound = 0;
  CallOffFights();
  UpdateDieFights();
  if (GameUtil::CurGame()->Over()) return;
  UpdateMarry();
  RefreshLevels();
  hasFightedRole.clear();
}

void FightSystem::OnRoleBattle(const std::string& a, const std::string& b) {
  playerFightRound += a == GameUtil::PlayerId || b == GameUtil::PlayerId;
}

// An arranged fight holds back effort until it is had, so one that won't be had is let go.
void FightSystem::CallOffFights() {
  auto me = player();
  if (!me || GameUtil::CurGame()->Over()) return;
  for (auto& appoint : me->GetFightAppointsExcept(0))
    if (const int why = appoint->fighted ? 0 : appoint->WhyOff()) CallOff(*appoint, why);
}

// If the opponent can't be found there is nobody to name, and the appointment goes without news.
void FightSystem::CallOff(FightAppoint& appoint, int why) {
  auto opponent = appoint.Opponent();
  if (opponent && !appoint.fighted) EventLog::News(C::Format(why, {opponent->DisplayName()}));
  player()->RemoveFightAppoint(appoint.tid, appoint.round);
}

// Once all has been said about it.
void FightSystem::OnPlayerRelation() {
  // One waiting call is enough for several changes of relation, as it looks through all
  // appointments anyway.
  if (!CallWaits("CallOffFights")) CallLater("CallOffFights", 0);
}

// Nobody waits for who is gone.
void FightSystem::OnRoleRemove(const std::string& gone, Ref<JsonObject> row) {
  if (row) OnSuitorGone(row->Text("id"));
  auto me = player();
  if (!me) return;
  for (auto& appoint : me->GetFightAppointsExcept(0))
    if (auto opponent = appoint->Opponent(); !opponent || opponent->id == gone)
      CallOff(*appoint, FightAppoint::NothingCameOfIt);
}

// --- The session

void FightSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::RoleRemove, {this, &FightSystem::OnRoleRemove});
  handle(Event::RoleBattle, {this, &FightSystem::OnRoleBattle});
  handle(Event::PlayerRelation, {this, &FightSystem::OnPlayerRelation});
}

void FightSystem::_Init() {
  GameSystem::_Init();
  Name = "fight";
  active = this;
  ReadFamous();
  ReadDeathFights();
}

// A record may speak of people who aren't there.
void FightSystem::_Start() {
  GameSystem::_Start();
  auto known = [](const std::string& id) { return id == GameUtil::PlayerId || Role::IsAdultId(id); };
  if (Marrying() && !known(marryRole)) EndContest();
  if (!known(marryWinRole)) marryWinRole = "";
  if (!known(marryChallRole)) marryChallRole = "";
}

// Everything that Fields saves is put back here. The lists read from the tables stay, as _Init
// fills them anew.
void FightSystem::_Stop() {
  GameSystem::_Stop();
  playerFightRound = curFight = curMarry = 0;
  EndContest();
  hasFighted.clear();
  hasFightedRole.clear();
  levelTimes.Clear();
  levelWins.clear();
}

void FightSystem::Fields(Record& r) {
  r("curFight", curFight);
  r("curMarry", curMarry);
  // The contest is written just while one is under way, but always looked for when reading.
  if (r.Reading() || Marrying()) {
    r("marryRole", marryRole);
    r("marryChallRole", marryChallRole);
    r("marryWinRole", marryWinRole);
    r("marryRemainRound", marryRemainRound);
    r("marryFighted", marryFighted, {});
  }
  r("hasFighted", hasFighted, {});
  r("hasFightedRole", hasFightedRole, {});
  r("win", levelWins, {});
  r("level", levelTimes);
  r("pfr", playerFightRound);
  // The first two are used as indices, where a negative number would become a huge one.
  if (r.Reading())
    for (int* count : {&curFight, &curMarry, &playerFightRound}) *count = std::max(0, *count);
}
