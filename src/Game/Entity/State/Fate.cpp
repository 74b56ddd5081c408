/*
 * Gives the player properties that count only while the requirements are met. Init reads the
 * requirements, the first year adds the gifts, and UpdateOn then compares what is met with `eq`
 * and switches the state on or off. UpdateOn has to be called again when the team or the things in
 * use change.
 */
#include "Game/Entity/State/Fate.h"

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Role/RoleSystem.h"

void Fate::Init() {
  RoleState::Init();
  asks = Make<ThingRequirement>(tid);
}

void Fate::LiveYear(bool first) {
  if (!first) return;
  for (auto& gift : C::Entries(Column("param3"), ';', ' '))
    if (gift.Size() > 1) AddProp(gift.Text(0), Truncate(gift.Float(1) * 10));
  UpdateOn();
}

void Fate::UpdateOn() {
  if (!owner || !owner->IsPlayer) return;
  const bool on = asks->IsMet(owner.Get());
  // `eq` remembers the last answer, so only a real change is logged.
  if (on == eq) return;
  SetEquipped(on);
  if (GameUtil::CurGame() && GameUtil::CurGame()->round < 0) return;  // a life doesn't begin with its advantages
  EventLog::Log(on ? EventLog::LogType::Good : EventLog::LogType::Log,
                C::Format(4268, {DisplayName(), C::Text(on ? 4269 : 4270), on ? Thing::GetDesc() : ""}), C::Text(4264));
}

std::string Fate::Icon() {
  // The first thing asked for lends its icon, or else the first person.
  auto row = !asks->things.empty()  ? Thing::GetConfigData(asks->things[0])
             : !asks->roles.empty() ? Role::RoleConfig(asks->roles[0])
                                    : nullptr;
  return row ? row->Text("icon") : RoleState::Icon();
}

std::string Fate::Describe(size_t most) {
  std::vector<std::string> things, roles, bonuses;
  for (auto& id : asks->things) things.push_back(Thing::GetShowName(id));
  for (auto& id : asks->roles) {
    constexpr int kAtHome = 28436;
    const std::string name = Role::GetRoleName(id), home = RoleSystem::HomeName(Role::RoleConfig(id));
    // Homes are named only when the list isn't cut short.
    roles.push_back(most < asks->roles.size() || home.empty() ? name : C::Format(kAtHome, {name, home}));
  }
  // Drops the last two characters, so "def_p" is shown by the name of "def".
  for (auto [key, value] : props.Each()) bonuses.push_back(GetPropName(key.View().substr(0, key.View().size() - 2)));
  auto list = [&](std::vector<std::string>& names) {
    const bool cut = names.size() > most;
    if (cut) names.resize(most);
    return C::List(names) + (cut ? C::Text(4088) : "");
  };
  std::string text;
  if (!things.empty()) text += C::Format(4265, {list(things)});
  if (!roles.empty()) text += C::Format(4266, {list(roles)});
  return text + C::Format(4267, {list(bonuses), ""});
}
