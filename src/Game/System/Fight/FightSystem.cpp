#include "Game/System/Fight/FightSystem.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Fight/FightAppoint.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(FightSystem, GameSystem)

namespace {
void Mark(Ids& list, const std::string& id, bool on) {
  if (!on)
    std::erase(list, id);
  else if (!Contains(list, id))
    list.push_back(id);
}
}  // namespace

// --- Famous fighters, and whom the player has beaten

const Ids* FightSystem::GetRoleIds(int kind) {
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
  UpdateDieFights();
  if (GameUtil::CurGame()->Over()) return;
  UpdateMarry();
  RefreshLevels();
  hasFightedRole.clear();
}

void FightSystem::OnRoleBattle(Args& args) {
  if (args.size() > 1 && (args[0].ToStr() == GameUtil::PlayerId || args[1].ToStr() == GameUtil::PlayerId))
    ++playerFightRound;
}

// Nobody waits for who is gone.
void FightSystem::OnRoleRemove(Args& args) {
  if (auto row = args.size() > 1 ? args[1].To<JsonObject>() : nullptr) OnSuitorGone(row->Text("id"));
  auto me = args.empty() ? nullptr : player();
  if (!me) return;
  const std::string gone = args[0].ToStr();
  for (auto& appoint : me->GetFightAppointsExcept(0))
    if (auto opponent = appoint->Opponent(); !opponent || opponent->id == gone)
      me->RemoveFightAppoint(appoint->tid, appoint->round);
}

// --- The session

void FightSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::RoleRemove, {this, &FightSystem::OnRoleRemove});
  handle(Event::RoleBattle, {this, &FightSystem::OnRoleBattle});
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

void FightSystem::_Stop() {
  GameSystem::_Stop();
  playerFightRound = curFight = curMarry = 0;
  EndContest();
  hasFighted.clear();
  hasFightedRole.clear();
  levelTimes.Clear();
  levelWins.clear();
}

std::string FightSystem::Serialize(Ref<JsonObject> json) {
  auto target = json ? json : Make<JsonObject>();
  GameSystem::Serialize(target);
  auto list = [&](const ::Name& key, const Ids& ids) {
    if (!ids.empty()) target->Set(key, Make<JsonArray>(std::vector<Value>(ids.begin(), ids.end())));
  };
  target->Set("curFight", curFight);
  target->Set("curMarry", curMarry);
  if (Marrying()) {
    target->Set("marryRole", marryRole);
    target->Set("marryChallRole", marryChallRole);
    target->Set("marryWinRole", marryWinRole);
    target->Set("marryRemainRound", marryRemainRound);
    list("marryFighted", marryFighted);
  }
  list("hasFighted", hasFighted);
  list("hasFightedRole", hasFightedRole);
  list("win", levelWins);
  auto times = Make<JsonObject>();
  for (auto [id, left] : levelTimes.Each()) times->Set(id, left);
  target->Set("level", times);
  target->Set("pfr", playerFightRound);
  return json ? "" : Json::Write(target);
}

void FightSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  auto source = json ? json : Json::ParseObject(text);
  if (!source) return;
  auto list = [&](const ::Name& key, Ids& ids) {
    if (auto saved = source->Array(key))
      for (auto& id : *saved) ids.push_back(id.ToStr());
  };
  curFight = std::max(0, source->Int("curFight"));
  curMarry = std::max(0, source->Int("curMarry"));
  marryRole = source->Text("marryRole");
  marryChallRole = source->Text("marryChallRole");
  marryWinRole = source->Text("marryWinRole");
  marryRemainRound = source->Int("marryRemainRound");
  list("marryFighted", marryFighted);
  list("hasFighted", hasFighted);
  list("hasFightedRole", hasFightedRole);
  list("win", levelWins);
  if (auto times = source->Object("level"))
    for (auto [id, left] : times->Each()) levelTimes[id] = left.ToInt();
  playerFightRound = std::max(0, source->Int("pfr"));
  GameSystem::Deserialize("", source);
}
