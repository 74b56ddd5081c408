/*
 * Keeps a table of named whole numbers that starts from the fighting values of a data row. Init
 * copies those values into props, and from then on properties are read from props and not from the
 * row. Saving writes only what differs, and loading lays the saved numbers over a fresh copy of
 * the row. Power and GetVar read through the virtual GetInt and GetPropValue, so what a subclass
 * adds there reaches them as well.
 */
#include "Game/Entity/BaseBattleObject.h"

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"

// The hashes are compared first, which is cheap; the text then settles two keys that share a hash.
int BaseBattleObject::IndexOf(std::span<const Name> keys, const Name& key) {
  for (size_t i = 0; i < keys.size(); ++i)
    if (keys[i].hash == key.hash && keys[i].text == key.text) return static_cast<int>(i);
  return -1;
}

void BaseBattleObject::Init() {
  BaseObject::Init();
  LoadConfigProps();
}

// A column that is 0 or missing makes no entry, so GetProp answers with the caller's default for
// it.
void BaseBattleObject::LoadConfigProps() {
  auto row = ConfigRow();
  if (!row) return;
  for (const Name& key : BaseKeys)
    if (int value = row->Int(key)) props[key] = value;
}

// With 50 for "atk" in the row, a stored 50 is left out and a stored 60 is written. A stored 0 is
// written too, since it differs from 50; without it, loading would bring the 50 back.
void BaseBattleObject::Fields(Record& r) {
  BaseObject::Fields(r);
  OrderedMap<int> changed;  // what the row does not give
  if (auto row = r.Reading() ? nullptr : ConfigRow(); !r.Reading())
    for (auto [key, value] : props.Each())
      if (!row || !row->Has(key) || row->Long(key) != value) changed.At(key) = value;
  r("prop", changed, {});
  if (!r.Reading()) return;
  // The row comes first and the saved numbers after it. The other way round, the row would
  // overwrite what was changed.
  LoadConfigProps();
  for (auto [key, value] : changed.Each()) props.At(key) = value;
}

int BaseBattleObject::GetProp(const Name& key, int def) {
  const int* value = props.Find(key);
  return value ? *value : def;
}

void BaseBattleObject::SetProp(const Name& key, int value) {
  props[key] = value;
  needSave = true;
}

// The sum is made in 64 bits before it is capped, so large numbers cannot wrap around. It reads
// through GetPropValue and writes through SetProp, so overrides of either take part.
void BaseBattleObject::AddProp(const Name& key, int delta) {
  SetProp(key, GameUtil::CapToInt(static_cast<int64_t>(GetPropValue(key, 0)) + delta, true));
}

// The nine base keys come with everything that adds to them, other keys only with GetPropValue. A
// key that nobody has set reads as "0".
std::string BaseBattleObject::GetVar(const std::string& key) {
  if (key.empty() || key == "name") return DisplayName();
  if (key == "desc") return GetDesc();
  return std::to_string(Has(BaseKeys, key) ? GetInt(key) : GetPropValue(key, 0));
}

void BaseBattleObject::SetVar(const std::string& key, const std::string& value) { SetProp(key, Value(value).ToInt()); }

// Each weight is the global constant with the same name as the key. The sum stays a double until
// the end, so fractions of single weights are not lost one by one.
int BaseBattleObject::CalcPower() {
  double sum = 0;
  for (const Name& key : BaseKeys) sum += static_cast<double>(GetInt(key)) * C::Global(key);
  return GameUtil::CapToInt(TruncateLong(sum), true);
}

int BaseBattleObject::CalcBasePower() {
  float sum = 0;
  for (const Name& key : BaseKeys) sum += C::Global(key) * static_cast<float>(GetPropValue(key, 0));
  return Truncate(sum);
}

// Speed 0 gives 100 / 33, about 3.03. The upper limit of 125 is reached near 30000 and gives 0.8,
// so more speed changes nothing.
float BaseBattleObject::IntervalOfSpeed(int asp) {
  float speed = static_cast<float>(asp) * 0.0030666669f + 33;
  return 100 / std::clamp(speed, 33.0f, 125.0f);
}

namespace {
// The name of a property: a text id.
int NameTextOf(std::string_view key) {
  // Made on first use and never destroyed, so it can still be read while the program shuts down.
  // Several keys may share one text, as "hp" and "health" do.
  static const auto& ids = *new std::unordered_map<std::string_view, int>{
      {"initPower", 2070}, {"p", 2070},          {"power", 2070},
      {"age", 2071},       {"life", 2072},       {"hp", 2073},
      {"health", 2073},    {"money", 3055},      {"hit", 3373},
      {"evd", 3374},       {"blk", 3375},        {"asp", 3376},
      {"atk", 3377},       {"def", 3378},        {"crit", 3379},
      {"critdef", 3380},   {"fp", 3381},         {"fpuse", 3447},
      {"fpmax", 3448},     {"fpatk", 3449},      {"fpout", 3450},
      {"air", 3451},       {"fpmake", 3452},     {"sp", 3456},
      {"iq", 3485},        {"good", 3495},       {"fpn", 3497},
      {"fpp", 3498},       {"another", 3514},    {"dmg_back", 3517},
      {"dmg_sub", 3518},   {"dmg_add", 3519},    {"fplimit", 3520},
      {"fpmax_add", 3521}, {"fp_heal", 3522},    {"fpmax_add_limit", 3529},
      {"pt_hit", 3612},    {"pt_sub_def", 3613}, {"use_ratio", 3614},
      {"hw_hit", 3615},    {"lv", 3623},         {"trigger_chance", 3614},
      {"star", 3653},      {"quality", 3654},    {"fame", 3829},
      {"iq_fo", 3859},     {"iq_dao", 3860},     {"v", 3930},
      {"eff0", 3960},      {"eff1", 3961},       {"soul", 4192},
      {"drain", 4527},     {"drain_m", 4528},    {"eff_atk", 4538},
      {"eff_buf", 4539},   {"eff_debuf", 4540},  {"crit_times", 4546},
      {"atk_fp", 4547},    {"r_mind", 4565},     {"r_fp", 4566},
      {"r_contri", 4672},  {"r_m", 4673},        {"r_feel", 4674},
      {"contri", 45009},   {"exp", 47002},       {"pot", 47003},
      {"mind", 47005},
  };
  auto found = ids.find(key);
  return found == ids.end() ? 0 : found->second;
}
}  // namespace

// The whole key is tried first, then its prefix and endings are taken off one at a time. "p_atk_t"
// becomes text 4564, then text 4216, then the name of "atk". A key that nothing fits is shown as
// it is, behind text 4173.
std::string BaseBattleObject::GetPropName(std::string_view key) {
  if (int id = NameTextOf(key)) return C::Text(id);
  if (key.starts_with("p_")) return C::Text(4564) + GetPropName(key.substr(2));
  if (key.ends_with("_p")) return GetPropName(key.substr(0, key.size() - 2));
  if (key.ends_with("_t")) return C::Text(4216) + GetPropName(key.substr(0, key.size() - 2));
  // One of several kinds, by its number: "use_fp1".
  for (auto [begin, text] : {std::pair<std::string_view, int>{"skill_lv", 4548}, {"use_cd", 4551}, {"use_fp", 4553}})
    if (key.starts_with(begin)) return C::Text(text + Value(key.substr(key.size() - 1)).ToInt());
  return C::Text(4173) + std::string(key);
}

bool BaseBattleObject::IsPerMilleProp(std::string_view key) {
  while (key.starts_with("p_")) key.remove_prefix(2);
  return key.ends_with("_p") || key.ends_with("_t") || Has(PerMilleKeys, key);
}

bool BaseBattleObject::IsPercentProp(std::string_view key) { return Has(PercentKeys, key); }

// A stored 125 is 12.5 per cent for "atk_p", which is in thousandths, but 125 per cent for
// "drain", which is in hundredths.
std::string BaseBattleObject::FormatPropValue(std::string_view key, int value) {
  if (IsPerMilleProp(key)) return StringUtil::PercentText(static_cast<float>(value) / 1000, 1, false);
  if (IsPercentProp(key)) return StringUtil::PercentText(static_cast<float>(value) / 100, 1, false);
  return GameUtil::BigNumText(value, 1, false);
}
