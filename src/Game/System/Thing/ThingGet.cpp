/*
 * Runs the finders for one life. GetInfos asks each to Check a thing and keeps those that found a
 * source and are open; Forget drops the whole set when the game stops.
 */
#include "Game/System/Thing/ThingGet.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/System/Thing/ThingSources.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
constexpr size_t kNamed = 3;
}  // namespace

bool ThingGetInfo::Check(const std::string& thingId) {
  // The last answer stands until another thing is asked about or Repeats declines.
  if (thingId != tid || !Repeats(thingId)) {
    tid = thingId;
    ids.clear();
    Search(thingId);
  }
  return !ids.empty();
}

bool ThingGetInfo::Add(const std::string& id) {
  ids.push_back(id);
  // The id that reaches the limit is still kept: with a limit of 3 the third call stores it and
  // returns false.
  return ids.size() < most;
}

std::string ThingGetInfo::GetTitle() { return C::Text(title); }

std::string ThingGetInfo::GetDesc() {
  std::vector<std::string> names;
  for (size_t i = 0; i < std::min(ids.size(), std::max(most, kNamed)) && i < ids.size(); ++i)
    if (std::string name = GetSourceName(ids[i]); !name.empty()) names.push_back(std::move(name));
  return C::List(names);
}

ThingGet& ThingGet::Instance() {
  if (!instance) {
    instance = Make<ThingGet>();
    instance->Init();
  }
  return *instance;
}

void ThingGet::Init() {
  infos = ThingSources::All();
  for (auto& info : infos) info->Init();
  Common::On(Event::GameStop, {this, &ThingGet::Forget});
}

void ThingGet::Forget() {
  // Unsubscribing comes first, because giving up the instance may destroy this object.
  Common::Off(Event::GameStop, {this, &ThingGet::Forget});
  instance = nullptr;
}

const std::vector<Ref<ThingGetInfo>>& ThingGet::GetInfos(const std::string& thingId) {
  result.clear();
  if (!ThingSystem::active || !ThingSystem::active->Knows(thingId)) return result;
  const ThingSources::Together together;
  for (auto& info : infos)
    if (info->Check(thingId) && info->IsOpen()) result.push_back(info);
  return result;
}

Found<ThingGetInfo> ThingGet::GetInfo(ThingGetType type) {
  for (auto& info : infos)
    if (info->type == type) return info.Get();
  return nullptr;
}
