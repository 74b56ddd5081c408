/*
 * Holds what a post demands and permits, tests a member against it and puts it into words. Load
 * fills the fields, CanTake compares four of them, and both texts are built from Standing and
 * Price. These two keep what a member must have apart from what a rise uses up.
 */
#include "Game/Entity/Place/PlacePosConfig.h"

#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"

PlacePosConfig::PlacePosConfig(const std::string& id) { Load(C::Table("place_pos", id)); }

void PlacePosConfig::Load(const Ref<JsonObject>& row) {
  // Without a row the fields stay 0, and the post asks for nothing.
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
  // The words add up as bits: "p" and "m" together give 1 | 2 = 3. Any other word adds nothing.
  for (auto& token : C::Words(text))
    rights |= token == "p" ? PlacePosRight::PlaceForbidden : token == "m" ? PlacePosRight::Manage : PlacePosRight::None;
  return rights;
}

bool PlacePosConfig::CanTake(PlaceMember* member) {
  auto role = member->Role();
  // A member without a role is refused even when all demands are 0. Meeting a demand exactly is
  // enough.
  return role && role->Star() >= star && member->Contri() >= contri && role->Power() >= power && role->Fame() >= fame;
}

namespace {
using Parts = std::vector<std::string>;

void AddAmount(Parts& parts, const char* key, int value) {
  // A demand of 0 is left out of the text.
  if (value > 0) parts.push_back(BaseBattleObject::GetPropName(key) + " " + GameUtil::BigNumText(value));
}

std::string ListOrNothing(const Parts& parts) { return parts.empty() ? C::Text(3834) : C::List(parts); }
}  // namespace

Parts PlacePosConfig::Standing() {
  Parts parts;
  if (star > 0) parts.push_back(GameUtil::StarText(star));
  AddAmount(parts, "power", power);
  return parts;
}

Parts PlacePosConfig::Price() {
  Parts parts;
  AddAmount(parts, "contri", contri);
  AddAmount(parts, "fame", fame);
  return parts;
}

std::string PlacePosConfig::GetNeedText() {
  constexpr int kUsesUp = 23500;
  const Parts needs = Standing(), price = Price();
  // The sentence that joins both needs two lists. With one empty the other stands alone, and with
  // both empty a text for "nothing" appears.
  if (needs.empty() || price.empty()) return ListOrNothing(needs.empty() ? price : needs);
  return C::Format(kUsesUp, {C::List(needs), C::List(price)});
}

std::string PlacePosConfig::GetAppointText() {
  Parts needs = Standing();
  for (auto& part : Price()) needs.push_back(part);
  return ListOrNothing(needs);
}
