/*
 * Keeps the roles of a life in one table by key and fills it on demand: a request looks up the
 * row, builds the role, files it, initialises it and then tells the listeners. Removal by id is
 * queued and worked off at the end of the frame, while removal by pointer takes effect at once.
 * Writing a record picks the roles that need it. Reading one forgets the current life first, then
 * puts back rows, roles and waiting removals in that order.
 */
#include "Game/System/Role/RoleSystem.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Game/Common/Events.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RoleFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

MEMBERS(RoleSystem, GameSystem)

void RoleSystem::_Init() {
  GameSystem::_Init();
  Name = "role";
  BuildNamePools();
  active = this;
}

void RoleSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::RoleSetThing, {this, &RoleSystem::OnRoleSetThing});
}

// The result has a tid and a row but no key and no place in the table. GetRole and LoadRoles each
// add these in their own way.
Ref<Role> RoleSystem::MakeRole(const std::string& tid, const Ref<JsonObject>& row) {
  // A random person is one whatever its row says of its place.
  auto role = IsRoleRandom(tid) ? Make<Role>() : RoleFactory::Create(tid);
  role->tid = tid;
  role->SetConfigRow(row);
  return role.Get();
}

void RoleSystem::SetAsPlayer(Role* role) {
  SetPlayer(role);
  role->IsPlayer = true;
}

Found<Role> RoleSystem::GetRole(const std::string& id) {
  if (auto* role = roles.Find(id)) return role->Get();
  // Roles already made are still found while stopping; only the making of new ones ends here, as
  // it does for negative ids.
  if (stopping || Value(id).ToInt() < 0) return nullptr;
  auto row = GetRoleData(id);
  if (!row) return nullptr;

  auto role = MakeRole(id, row);
  role->AssignKey();
  if (g && g->Over()) {  // the next life must not find it
    strays.push_back(role);
  } else {
    // Filed before Init, so that whoever asks for this id during Init or RoleInit gets this role
    // and not a second one.
    roles[role->id] = role;
    if (g && id == GameUtil::PlayerId) SetAsPlayer(role.Get());
  }
  role->Init();
  Common::Emit(Event::RoleInit, {role});
  return role.Get();
}

Found<Role> RoleSystem::GetRoleCreated(const std::string& id) { return roles.Get(id).Get(); }

Found<Role> RoleSystem::GetRoleTid(const std::string& tid) {
  // A key may differ from the tid, so a hit counts only if the tid agrees. The loop then looks for
  // a role filed under another key.
  if (auto* role = roles.Find(tid); role && (*role)->tid == tid) return role->Get();
  for (auto [id, role] : roles.Each())
    if (role->tid == tid) return role.Get();
  return GetRole(tid);
}

void RoleSystem::AddRole(Role* role) { roles[role->id] = role; }

// A frame is its own frame and lives outside the table of roles, and no RoleInit is sent for it.
Found<Role> RoleSystem::GetRoleFrame(const std::string& tid) {
  if (auto* frame = frames.Find(tid)) return frame->Get();
  auto row = GetRoleData(tid);
  if (!row) return nullptr;
  auto frame = Make<Role>();
  frame->tid = frame->id = tid;
  frame->SetConfigRow(row);
  frame->SetRoleFrame(frame.Get());
  frames[tid] = frame;
  frame->Init();
  return frame.Get();
}

// Removal.

void RoleSystem::RemoveRole(const std::string& id) {
  if (IsRoleRemoving(id)) return;
  removing.push_back(id);
  // One routine serves the whole queue, so a new one starts only when none is running.
  if (!removeRoutine || !removeRoutine->Running()) removeRoutine = StartRoutine(RemoveRoleRoutine());
}

// Takes the role out of the table and does no more: teams, rows and the gone list stay as they
// are, and no RoleRemove is sent.
void RoleSystem::RemoveRole(Role* role) { roles.Remove(role->id); }

void RoleSystem::RemoveRoleTid(const std::string& tid) {
  bool made = false;
  // RemoveRole only queues an id, so the table does not change under this loop.
  for (auto [id, role] : roles.Each())
    if (role->tid == tid) {
      made = true;
      RemoveRole(id.Str());
    }
  if (!made && randomRows.Has(tid)) RemoveRole(tid);  // whom nobody ever met leaves as well
}

bool RoleSystem::IsRoleRemoving(const std::string& id) { return Contains(removing, id); }

Routine RoleSystem::RemoveRoleRoutine() {
  co_await EndOfFrame();
  for (size_t i = 0; i < removing.size(); ++i) {  // a listener may ask for more
    // A copy, since a listener that queues another id may move the vector's storage.
    std::string id = removing[i];
    Guarded([&] { _RemoveRole(id); }, "removal of role " + id);
  }
  // Emptied only after the loop, so an id already worked off still counts as being removed. With A
  // and B queued, a listener that asks for C gets it done in this same pass, while asking for A
  // again does nothing.
  removing.clear();
}

void RoleSystem::_RemoveRole(const std::string& id) {
  for (auto [key, leader] : roles.Each())
    if (std::erase(leader->Team(), id)) {
      leader->RemoveSeat(id);
      leader->SetPowerDirty(true);  // a pet that is gone helps no longer
    }
  auto role = GetRoleCreated(id);
  auto row = role ? role->ConfigRow() : GetRoleData(id);
  // Sent while role and row can still be looked up; the listeners come before everything below.
  Common::Emit(Event::RoleRemove, {id, row});
  if (row) {
    std::string tid = row->Text("id");
    if (randomRows.Remove(tid))
      oldFrames.push_back(tid);
    else
      gone.insert(tid);
    // The sorted list may still hold the removed row, so it has to be gathered again.
    byPower.clear();
  }
  roles.Remove(id);
}

void RoleSystem::OnRoleSetThing(Ref<Role> owner, Ref<Role> held) {
  if (!owner || !held) return;
  // A role that is held as a thing stays in the table while its count is at least 1.
  if (held->count < 1)
    RemoveRole(held.Get());
  else
    AddRole(held.Get());
}

// Years.

void RoleSystem::_UpdateRound() {
  GameSystem::_UpdateRound();
  // The list is emptied as it is taken. A frame stays if its tid has a random row again.
  for (auto& tid : std::exchange(oldFrames, {}))
    if (!randomRows.Has(tid)) frames.Remove(tid);

  std::vector<SharedText> ids;  // who comes during the year waits for the next one
  ids.reserve(roles.Size());
  for (auto [id, role] : roles.Each()) ids.push_back(id);
  auto pass = [&](void (Role::*step)()) {
    for (auto& id : ids)
      if (Ref<Role> role = roles.Get(id))
        Guarded([&] { (role.Get()->*step)(); }, [&] { return "the year of role " + id.Str(); });
  };
  pass(&Role::PreRoundUpdate);
  // Starts when everybody in the list has had the first step, so no role sees another that is only
  // half way there.
  pass(&Role::PostRoundUpdate);
}

void RoleSystem::ResetFought() {
  for (auto [id, role] : roles.Each()) role->SetFought(false);
}

// The record.

void RoleSystem::SetRoleNeedSave(const std::string& tid) { needSaveTids.insert(tid); }

bool RoleSystem::RoleNeedSave(Role* role) {
  const int n = ModUtil::IdNumber(role->tid);
  // Nobody could make a role again whose key is not its id.
  return (n > randomRoleStartId && n < 100000) || role->id != role->tid || needSaveTids.contains(role->tid) ||
         role->NeedSave();
}

void RoleSystem::Fields(Record& r) {
  if (r.Reading()) Forget();
  auto records = r.Reading() ? OrderedMap<Ref<JsonObject>>() : ChangedRoles();
  Rows rows = RandomRoleData();
  // Read into a copy: ids put straight into the queue would count as being removed already, and
  // RemoveRole would start no routine for them.
  Ids leaving = removing;
  r.Needs("roles", records);
  r.Needs("rolesRandom", rows);
  r("monsterMaxPower", monsterMaxPower);
  r("randomRoleId", randomRoleId);
  r("remove", leaving, {});
  r("gone", gone, {});
  if (!r.Reading()) return;
  // Rows come before roles, because LoadRoles skips a record whose row it cannot find.
  for (auto& row : rows) AddRandomRow(row);
  try {
    LoadRoles(records);
  } catch (...) {
    Forget();  // a new life begins instead
    throw;
  }
  for (auto [id, role] : roles.Each()) role->MarkTeamLeader();
  for (auto& id : leaving) RemoveRole(id);
}

OrderedMap<Ref<JsonObject>> RoleSystem::ChangedRoles() {
  OrderedMap<Ref<JsonObject>> records;
  for (auto [id, role] : roles.Each())
    if (RoleNeedSave(role.Get())) role->Save(records.At(id) = Make<JsonObject>());
  // The marks hold for one record; a role marked by tid must be marked again for the next.
  needSaveTids.clear();
  return records;
}

void RoleSystem::LoadRoles(const OrderedMap<Ref<JsonObject>>& records) {
  // All of them first: a record may name another role, which must be the one that is loaded and not a fresh one.
  for (auto [id, record] : records.Each()) {
    const bool player = id.View() == GameUtil::PlayerId;
    if (player) record->Set("tid", id);
    std::string tid = record->Text("tid");
    auto row = GetRoleData(tid);
    if (!row) continue;
    auto role = MakeRole(tid, row);
    role->id = id.Str();
    role->BaseObject::Init();  // its row is not applied: the record says what it is
    if (player && g) SetAsPlayer(role.Get());
    roles.At(id) = role;
  }
  for (auto [id, role] : roles.Each()) {
    auto* record = records.Find(id);
    if (record) role->Load("", *record);  // else made because somebody's record names it
  }
}

void RoleSystem::_Stop() {
  GameSystem::_Stop();
  // Set before the roles are disposed of, so that none of them can have a new role made while the
  // table is being walked.
  stopping = true;
  Guarded(
      [&] {
        for (auto [id, role] : roles.Each()) role->OnDispose();
      },
      "the end of all roles");
  Forget();
  stopping = false;
}

// Name pools and icons stay, since they do not belong to a life.
void RoleSystem::Forget() {
  roles.Clear();
  frames.Clear();
  strays.clear();
  randomRows.Clear();
  byPower.clear();
  gone.clear();
  needSaveTids.clear();
  removing.clear();
  oldFrames.clear();
  randomRoleId = 0;
  monsterMaxPower = -1;
}

std::string RoleSystem::Dump() {
  int random = 0;
  for (auto [id, role] : roles.Each()) random += IsRoleRandom(role->tid);
  StringUtil::StringArray lines;
  for (auto [name, n] : {std::pair<const char*, size_t>{"randData", randomRows.Size()},
                         {"randRole", random},
                         {"roles", roles.Size()},
                         {"randId", randomRoleId}})
    lines.Add(name, std::to_string(n), "=");
  return lines.Join("\n");
}
