/*
 * Rolls and raises the value of a property from its row in table "prop_entry", and gathers such
 * rows into weighted pools. The level picks the band for RollValue(), Upgrade() climbs from band
 * to band, and loading fills in a level or value that was absent.
 */
#include "Game/Entity/PropEntry.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Record.h"

PropEntry::PropEntry(const std::string& tid) {
  if (!tid.empty()) Use(tid);
}

void PropEntry::Use(const std::string& id) {
  tid = id;
  config = C::Table("prop_entry", id);
  prop = config ? config->Text("prop") : "";
}

void PropEntry::SetLevel(int n) {
  level = n;
  RollValue(false);
}

bool PropEntry::RollValue(bool fromCurrent) {
  float min = config ? config->Float("min") : 0, step = ((config ? config->Float("max") : 0) - min) / 5;
  auto bound = [&](int n) { return Truncate(RoundEven(step * static_cast<float>(n) + min)); };
  // With min 10 and max 60 a band is 10 wide: level 1 rolls 10 to 20, both ends included, and
  // level 2 rolls 20 to 30. Rolled from the current value, it can't fall.
  int low = fromCurrent ? value : bound(level - 1), high = bound(level);
  value = low < high ? Common::Rand(high - low + 1, low) : low;
  return value >= high;
}

bool PropEntry::Upgrade() {
  // The level rises only when the roll reaches the top of its band; otherwise the answer is false,
  // though the value may have grown.
  if (level >= MaxLevel || !RollValue(true)) return false;
  if (++level == MaxLevel) RollValue(false);
  return true;
}

void PropEntry::Fields(Record& r) {
  r("tid", tid);
  r("v", value);
  r("lv", level);
  if (!r.Reading()) return;
  Use(std::string(tid));
  level = std::min(level, MaxLevel);
  if (level < 1) level = Common::Rand(MaxLevel - 1, 1);
  // Zero counts as not rolled yet.
  if (value == 0) RollValue(false);
}

std::string PropEntry::Save(Ref<JsonObject> json) { return Record::Save(*this, json); }
void PropEntry::Load(const std::string& text, Ref<JsonObject> json) { Record::Load(*this, text, json); }

PropEntryPool::PropEntryPool(const std::string& ids) {
  for (auto& id : C::Words(ids))
    if (auto row = C::Table("prop_entry", id)) members.push_back({id, row->Int("weight"), row->Text("prop")});
}

const Ids& PropEntryPool::GetIds() {
  // Filled in the order of members, as Weights() is, so that an index fits both; later changes to
  // members don't show.
  if (ids_.empty())
    for (auto& member : members) ids_.push_back(member.tid);
  return ids_;
}

const std::vector<int>& PropEntryPool::Weights() {
  if (weights_.empty())
    for (auto& member : members) weights_.push_back(member.weight);
  return weights_;
}

std::vector<PropEntryConf> PropEntryPool::Filter(const std::function<bool(const PropEntryConf&)>& accepts) {
  std::vector<PropEntryConf> accepted;
  std::copy_if(members.begin(), members.end(), std::back_inserter(accepted), accepts);
  return accepted;
}
