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
  constexpr int kUsesUp = 23500;
  auto amount = [](const char* key, int value) {
    return BaseBattleObject::GetPropName(key) + " " + GameUtil::BigNumText(value);
  };
  std::vector<std::string> needs, price;
  if (star > 0) needs.push_back(GameUtil::StarText(star));
  if (power > 0) needs.push_back(amount("power", power));
  if (contri > 0) price.push_back(amount("contri", contri));
  if (fame > 0) price.push_back(amount("fame", fame));
  if (needs.empty()) needs = std::exchange(price, {});
  const std::string text = needs.empty() ? C::Text(3834) : C::List(needs);
  return price.empty() ? text : C::Format(kUsesUp, {text, C::List(price)});
}
