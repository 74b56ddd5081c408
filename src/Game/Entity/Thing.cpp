/*
 * Holds the state that things share, such as count, grade and being worn, and answers questions
 * about an id without needing an object. Setters mark needSave when a field leaves its usual
 * value, and announce names, icons and wearing as events. A property is built in steps: the stored
 * value, then the entries that the grade unlocks, then the thing's own rate. The static half reads
 * table and type from the number in the id, and the object half finds its row through it.
 */
#include "Game/Entity/Thing.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Texts.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/Record.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

void Thing::Init() {
  BaseBattleObject::Init();
  // Kinds that are worn start taken off; the others keep eq true and act from the start.
  if (IsEquipKind()) eq = false;
}

void Thing::Fields(Record& r) {
  BaseBattleObject::Fields(r);
  r("id", id, tid);
  // When reading, the fallback is the type that the thing already has, so a record that lacks the
  // field does not turn it into Special.
  r("type", type, r.Reading() ? type : ThingType::Special);
  r("count", count, 1);
  // The fallback must agree with what Init sets.
  r("eq", eq, !IsEquipKind());
  r("canEq", canEq, true);
  r("lk", lk, false);
  r("param1", param1, "");
  r("param2", param2, "");
  r("name", customName, "");
  r("icon", customIcon, "");
  r("qua", quality, -1);
  r("inher", inherit, false);
  // Reading fills the fields without their setters, so the mark that SetCount and SetInherit would
  // have made is made here.
  if (r.Reading() && (count != 1 || inherit)) needSave = true;
}

Ref<JsonObject> Thing::ConfigRow() {
  // Looked up at first use and then kept, so tid has to be set before anything asks for a column.
  // A row that was not found is looked for again at the next call.
  if (!config) config = GetConfigData(tid);
  return config;
}

std::string Thing::DisplayName() { return customName.empty() ? BaseBattleObject::DisplayName() : customName; }
std::string Thing::Icon() { return customIcon.empty() ? BaseBattleObject::Icon() : customIcon; }

void Thing::SetCustomName(const std::string& name) {
  if (name == customName) return;
  customName = name;
  if (!name.empty()) needSave = true;
  Common::Emit(Event::ThingName, {this});
}

void Thing::SetIcon(const std::string& icon) {
  if (icon == customIcon) return;
  customIcon = icon;
  if (!icon.empty()) needSave = true;
  Common::Emit(Event::ThingIcon, {this});
}

void Thing::SetOwner(Role* role) {
  // The owner must be in place before the hook: a RoleState lives its first year in there and may
  // even end.
  owner = role;
  OnOwnerSet();
}

void Thing::SetCount(int n) {
  if (n == count) return;
  count = n;
  // 1 is the usual count and needs no mark of its own; going back to it does not clear an earlier
  // mark.
  if (n != 1) needSave = true;
}

void Thing::SetInherit(bool value) {
  if (value == inherit) return;
  inherit = value;
  if (value) needSave = true;
}

void Thing::SetEquipped(bool value) {
  if (value == eq) return;
  // Must come before eq is set, or this thing would be found among the worn ones and taken off
  // again.
  if (value) UnequipSameKind();
  eq = value;
  needSave = true;
  Common::Emit(Event::Equip, {this});
  if (owner) owner->SetPowerDirty(true);
}

Ref<Thing> Thing::UnequipSameKind() {
  Ref<Thing> last;
  if (!owner) return last;
  for (auto& worn : owner->GetThings(type)) {
    if (!worn->eq || worn->Param0() != Param0()) continue;
    // Written directly and not through SetEquipped, so the owner's power is not marked here;
    // SetEquipped does that once at its end.
    worn->eq = false;
    worn->needSave = true;
    Common::Emit(Event::Equip, {worn});
    last = worn;
  }
  return last;
}

int Thing::Quality() { return quality != -1 ? quality : Column("level").ToInt(); }

void Thing::SetQuality(int value) {
  // Compared with the effective grade: when the row says 3 and none was given, setting 3 leaves
  // quality at -1, and the thing goes on following its row.
  if (value == Quality()) return;
  Change(quality, value);
  if (owner && eq) owner->SetPowerDirty(true);
}

int Thing::BasePrice() { return tid == Counter::Money ? 1 : GetPrice(ConfigRow()); }

int Thing::GetPrice(const Ref<JsonObject>& row) {
  if (!row) return 0;
  // Money is worth 1 whatever priceRate says.
  if (row->Text("id") == Counter::Money) return 1;
  // Fractions are dropped: a price of 15 at a rate of 0.5 gives 7. Until priceRate is set it is 0,
  // and so are these prices.
  return Truncate(static_cast<float>(row->Int("price")) * priceRate);
}

int Thing::GetPropValue(const Name& key, int def) { return ApplyPropRate(key, GetEntryProp(key, def)); }

int Thing::GetEntryProp(const Name& key, int def) {
  int value = GetProp(key, def);
  int counts = ActiveEntryCount();
  // 0 and anything below -1 mean no entries, while -1 means the whole list and must pass.
  if (counts == 0 || counts < -1 || Quality() < 1 || !ThingSystem::active) return value;
  auto* entries = ThingSystem::active->GetPropEntry(tid);
  if (!entries) return value;
  // A count of 3 with 5 entries takes the first 3, so the order of the list decides which ones
  // act; a count beyond the list is cut to its size.
  size_t n = counts == -1 ? entries->size() : std::min<size_t>(counts, entries->size());
  for (size_t i = 0; i < n; ++i)
    if ((*entries)[i]->prop == key.text) value += (*entries)[i]->Value();
  return value;
}

int Thing::ApplyPropRate(const Name& key, int value) {
  if (!value) return 0;
  // The rate of each of the fight keys.
  static constexpr std::array<Name, 18> rates{"atk_t",     "def_t",   "hit_t", "evd_t",    "blk_t",   "crit_t",
                                              "critdef_t", "asp_t",   "iq_t",  "fpuse_t",  "fpmax_t", "fplimit_t",
                                              "fpatk_t",   "fpout_t", "air_t", "fpmake_t", "iq_fo_t", "iq_dao_t"};
  // The position in FightKeys picks the rate, so both lists must keep the same order. The rate is
  // read with GetEntryProp and is not scaled itself.
  int at = IndexOf(FightKeys, key);
  int rate = at < 0 ? 0 : GetEntryProp(rates[at]);
  // The rate is a gain in thousandths: 200 turns 50 into 50 * 1200 / 1000 = 60. A rate of 0 or
  // less changes nothing.
  return rate > 0 ? ClampToInt(static_cast<int64_t>(value) * (rate + 1000) / 1000) : value;
}

int Thing::UseMax() { return ThingSystem::active ? ThingSystem::active->GetUseMax(tid) : UseMaxOf(tid); }

Ref<JsonObject> Thing::GetConfigData(const std::string& id) {
  std::string table = TableOfId(id);
  if (table == "thing" && ThingSystem::active) return ThingSystem::active->GetData(id);
  if (table == "role" && RoleSystem::active) return RoleSystem::active->GetRoleData(id);
  if (table == "place" && PlaceSystem::active) return PlaceSystem::active->GetPlaceData(id);
  return C::FindRow(table, id);  // before a life begins
}

std::string Thing::TableOfId(const std::string& id) {
  int n = ModUtil::IdNumber(id);
  // Below 500 lie places, above 90000 roles, and things in between; both 500 and 90000 still
  // belong to the things.
  return n > 90000 ? "role" : n < 500 ? "place" : "thing";
}

bool Thing::IsKnown(const std::string& id) {
  const std::string table = TableOfId(id);
  // Asks the tables directly, so a row that only a running system holds does not count. Places are
  // refused even if they have a row.
  return table != "place" && C::FindRow(table, id);
}

std::string Thing::KnownOf(const std::string& things) {
  auto all = Split(things, ";");
  std::erase_if(all, [](const std::string& entry) {
    // Serves as the number of characters to skip: "+3001-2" gives 1, and the 4 characters up to
    // '-' are "3001". Without a '-' the rest of the entry is the id.
    const size_t id = entry.starts_with('+');  // to be put on
    return !IsKnown(entry.substr(id, entry.find('-') - id));
  });
  return Join(";", all);
}

// Up to 9999 the first digit gives the bit: 3001 comes down to 3, and 1 << 2 is Item. From 10000
// to 90000 the row must say it, and a missing row gives None.
ThingType Thing::GetTypeOfId(const std::string& id) {
  int n = ModUtil::IdNumber(id);
  if (n > 90000) return ThingType::Role;
  if (n > 9999) {
    auto row = GetConfigData(id);
    return static_cast<ThingType>(row ? row->Int("type") : 0);
  }
  // The first digit says it. Without one it is no kind at all.
  while (n > 9) n /= 10;
  // No ThingType has the value kMinInt, so comparisons with a real type fail.
  return n > 0 ? static_cast<ThingType>(1 << (n - 1)) : static_cast<ThingType>(kMinInt);
}

bool Thing::IsGeneratedIdOf(const std::string& id) { return ModUtil::IdNumber(id) > 9999; }

bool Thing::IsUniqueOf(const std::string& id) {
  // Roles count as unique without a look at their row.
  if (GetTypeOfId(id) == ThingType::Role) return true;
  auto row = GetConfigData(id);
  return row && row->Int("unique") == 1;
}

bool Thing::IsKindFive(const std::string& id) {
  if (GetTypeOfId(id) == ThingType::Role) return false;
  auto row = GetConfigData(id);
  return row && row->Int("type") == 5;
}

std::string Thing::GetShowName(const std::string& id) { return ConfigRowUtil::GetName(GetConfigData(id)); }

int Thing::UseMaxOf(const std::string& id) {
  auto row = GetConfigData(id);
  return row ? row->Int("use_max") : 0;
}

namespace GameUtil {
int CompareThings(Thing* a, Thing* b) {
  auto order = [](int64_t x, int64_t y) { return x < y ? -1 : x > y; };
  if (a->type != b->type) {
    // The types differ here, so at most one of the two is Special; it goes first, and the rest
    // follow by rising type.
    if (a->type == ThingType::Special) return -1;
    return b->type == ThingType::Special ? 1 : order(a->type, b->type);
  }
  if (int kind = order(a->Param0(), b->Param0())) return kind;
  // The sides are swapped from here on, so that the greater power, then the greater "power" of the
  // row, then the higher price comes first. Equal in everything gives 0.
  if (int power = order(b->Power(), a->Power())) return power;
  if (int rank = order(b->Column("power").ToInt(), a->Column("power").ToInt())) return rank;
  return order(b->Price(), a->Price());
}
}  // namespace GameUtil
