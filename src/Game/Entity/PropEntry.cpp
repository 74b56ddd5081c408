#include "Game/Entity/PropEntry.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"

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
  int low = fromCurrent ? value : bound(level - 1), high = bound(level);
  value = low < high ? Common::Rand(high - low + 1, low) : low;
  return value >= high;
}

bool PropEntry::Upgrade() {
  if (level >= MaxLevel || !RollValue(true)) return false;
  if (++level == MaxLevel) RollValue(false);
  return true;
}

std::string PropEntry::Save(Ref<JsonObject> json) {
  auto target = json ? json : Make<JsonObject>();
  target->Set("tid", tid);
  target->Set("v", value);
  target->Set("lv", level);
  return json ? "" : Json::Write(target);
}

void PropEntry::Load(const std::string& text, Ref<JsonObject> json) {
  auto source = json ? json : Json::ParseObject(text);
  if (!source) return;
  Use(source->Text("tid"));
  value = source->Int("v");
  level = std::min(source->Int("lv"), MaxLevel);
  if (level < 1) level = Common::Rand(MaxLevel - 1, 1);
  if (value == 0) RollValue(false);
}

PropEntryPool::PropEntryPool(const std::string& ids) {
  for (auto& id : Split(ids, ";"))
    if (auto row = id.empty() ? nullptr : C::Table("prop_entry", id))
      members.push_back({id, row->Int("weight"), row->Text("prop")});
}

const Ids& PropEntryPool::GetIds() {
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
