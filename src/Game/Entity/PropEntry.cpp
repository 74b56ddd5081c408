#include "Game/Entity/PropEntry.h"

#include "Framework/Common/NotBuilt.h"

PropEntry::PropEntry(const std::string& tid) { NotBuilt(); }

void PropEntry::SetLevel(int level) { NotBuilt(); }

bool PropEntry::RollValue(bool fromCurrent) {
  NotBuilt();
  return {};
}

bool PropEntry::Upgrade() {
  NotBuilt();
  return {};
}

std::string PropEntry::Save(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void PropEntry::Load(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }

PropEntryPool::PropEntryPool(const std::string& ids) { NotBuilt(); }

const Ids& PropEntryPool::GetIds() {
  NotBuilt();
  static Ids none;
  return none;
}

const std::vector<int>& PropEntryPool::Weights() {
  NotBuilt();
  static std::vector<int> none;
  return none;
}

std::vector<PropEntryConf> PropEntryPool::Filter(const std::function<bool(const PropEntryConf&)>& accepts) {
  NotBuilt();
  return {};
}
