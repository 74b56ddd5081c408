/*
 * Builds roles from stored records and lets them fight each other. A record is checked, stripped
 * of ids that the game doesn't know, and loaded into a copy of the player's role under an id of
 * its own. StartRecordFight makes one role or two, hands them to the battle, and takes them out of
 * the RoleSystem again when the battle ends or can't begin.
 */
#include "Game/System/Battle/StoredFights.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Names.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Role/RoleSystem.h"

using namespace GameUtil;

namespace {
// What comes from other players may neither run scripts nor pass for something else.
void CheckRecord(const Value& value, int depth = 0) {
  // Throws at the first bad value, however deep it lies; StartRecordFight catches that and shows a
  // tip.
  if (depth > 16 || value.View().starts_with(StringUtil::scriptMark))
    throw std::runtime_error("not the record of a role");
  if (auto object = value.To<JsonObject>())
    for (auto [key, member] : object->Each()) CheckRecord(member, depth + 1);
  if (auto array = value.To<JsonArray>())
    for (const Value& item : *array) CheckRecord(item, depth + 1);
}

void LeaveOutUnknown(const JsonObject& record) {
  if (auto things = record.Object("things"))
    for (auto [key, thing] : things->Each())
      if (!Thing::IsKnown(thing["tid"].ToStr())) things->Remove(key);
  if (auto team = record.Array("team"))
    std::erase_if(team->items, [](const Value& id) { return !Thing::IsKnown(id.ToStr()); });
}
}  // namespace

Ref<Role> GameUtil::MakeRecordRole(const std::string& record, const std::string& name, const std::string& icon) {
  // Measured before parsing, so a text of more than 1,048,576 bytes isn't parsed at all.
  constexpr size_t longest = 1 << 20;
  auto json = record.size() > longest ? nullptr : Serialization::Received(record, "the record of a role");
  if (!json) throw std::runtime_error("not the record of a role");
  CheckRecord(json);
  LeaveOutUnknown(*json);

  // Name and icon are the caller's, whatever the record says.
  auto dress = [&](Ref<JsonObject> row) {
    row->Set("name", CleanName(name));
    row->Set("icon", icon);
    if (json->Has("age")) row->Set("age", json->Int("age"));  // who is of age there may fight here
  };
  Ref<Role> role = RoleSystem::active->CopyRole(Role::RoleConfig(PlayerId), {nullptr, dress});
  std::string id = role->id;
  // The ids in the record give way to that of the copy, before and after loading, since the
  // RoleSystem knows the role by it.
  json->Set("tid", id);
  json->Set("id", id);
  role->Load("", json);
  role->tid = role->id = id;
  role->SetHp(role->HpMax());
  role->SetSp(role->HpMax());

  if (role->Team().empty()) role->Seats().Clear();
  // A copy, because the loop changes the seats of the role. Where the record says PlayerId, the
  // copy takes the seat under its new id; whoever isn't in the team loses theirs.
  SeatMap seats = role->Seats();
  for (auto& [seat, member] : seats) {
    if (member != PlayerId && role->InTeam(member)) continue;
    role->RemoveSeat(member);
    if (member == PlayerId) role->SetSeat(id, seat);
  }
  return role;
}

void GameUtil::StartRecordFight(const std::string& recordA, const std::string& recordB, const std::string& nameB,
                                const std::string& iconB, ResultCallback callback, int kind) {
  // Shared, because the battle ends long after this function has returned. Emptying the list makes
  // a second leave() harmless.
  auto roles = std::make_shared<std::vector<Ref<Role>>>();
  auto leave = [roles] {
    for (auto& role : std::exchange(*roles, {}))
      if (role->id != PlayerId) RoleSystem::active->RemoveRole(role->id);
  };
  auto begin = [&] {
    GameSmall& game = *CurGame();
    // An empty recordA stands for the current player's own record of this kind.
    std::string own = recordA.empty() ? game.GetPlayerRec(static_cast<GameSmall::PlayerRecKind>(kind)) : recordA;
    if (!own.empty()) roles->push_back(MakeRecordRole(own, game.PlayerName(), game.PlayerIcon()));
    if (!recordB.empty()) roles->push_back(MakeRecordRole(recordB, nameB, iconB));
    auto over = [leave, callback](Args& args) {
      leave();
      callback(args);
    };
    BattleSystem::active->StartBattle({nullptr, over},
                                      Make<BattleInfo>(BattleInfo::Params{{"type", BattleType::NetPvp}}, *roles));
  };
  try {
    BattleSystem::Enter(begin);
  } catch (...) {
    Log::Warning("no fight between stored players: {0}", {Log::MessageOf(std::current_exception())});
    leave();
    UITip::ShowTip(3904);
  }
}
