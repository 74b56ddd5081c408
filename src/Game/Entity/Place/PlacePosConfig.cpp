#include "Game/Entity/Place/PlacePosConfig.h"

#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"

PlacePosConfig::PlacePosConfig(const std::string& id) { Load(C::Table("place_pos", id)); }

void PlacePosConfig::Load(const Ref<JsonObject>& row) {
  if (!row) return;
  star = row->Int("star");
  contri = row->Int("contri");
  power = row->Int("power");
  fame = row->Int("fame");
  money = row->Int("money");
  can = ParseRights(row->Text("can"));
  can_new = ParseRights(row->Text("can_new"));
}

int PlacePosConfig::ParseRights(const std::string& text) {
  int rights = 0;
  for (auto& token : C::Words(text))
    rights |= token == "p" ? PlacePosRight::PlaceForbidden : token == "m" ? PlacePosRight::Manage : PlacePosRight::None;
  return rights;
}

bool PlacePosConfig::CanTake(PlaceMember* member) {
  auto role = member->Role();
  return role && role->Star() >= star && member->Contri() >= contri && role->Power() >= power && role->Fame() >= fame;
}

std::string PlacePosConfig::GetNeedText() {
  std::vector<std::string> parts;
  if (star > 0) parts.push_back(GameUtil::StarText(star));
  for (auto [key, value] : {std::pair{"contri", contri}, {"power", power}, {"fame", fame}})
    if (value > 0) parts.push_back(BaseBattleObject::GetPropName(key) + " " + GameUtil::BigNumText(value));
  return parts.empty() ? C::Text(3834) : C::List(parts);
}
