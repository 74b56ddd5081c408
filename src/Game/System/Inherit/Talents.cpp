#include "Game/System/Inherit/InheritSystem.h"

#include "Framework/Common/NotBuilt.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"

float InheritSystem::SetTalent(const std::string& id, int level, float progress) {
  NotBuilt();
  return {};
}

float InheritSystem::GetTalentValue(const std::string& id) {
  NotBuilt();
  return {};
}

int InheritSystem::GetTalentLevel(const std::string& id) {
  NotBuilt();
  return {};
}

float InheritSystem::GetTalentProg(const std::string& id) {
  NotBuilt();
  return {};
}

void InheritSystem::GotTalent(const std::string& id, int level) { NotBuilt(); }

void InheritSystem::GotTalentFail(const std::string& id, int level) { NotBuilt(); }

bool InheritSystem::CanGetTalent(const std::string& id, int& level) {
  NotBuilt();
  return {};
}

// --- Things from outside

int InheritSystem::ImportLimit(const std::string& id) {
  if (importLimits.Size() == 0) {
    importLimits[Counter::Money] = C::GlobalInt(Constant::ImportMoneyMost);
    for (const std::string good : {"3303", "3304"}) importLimits[good] = C::GlobalInt(Constant::ImportGoodsMost);
    const auto more = GameUtil::ParseCounts(C::Global(Constant::ImportLimits), '-');
    for (auto [thing, most] : more.Each()) importLimits[thing] = most;
  }
  const int* limit = importLimits.Find(id);
  return limit ? *limit : GameUtil::MaxValue;
}

int InheritSystem::CanAddThingNum(const std::string& id, int count) {
  return std::min(ImportLimit(id) - importedCounts.Get(id), count);
}

std::string InheritSystem::CheckAddThings(const std::vector<Ref<ThingGetEntry>>& things) {
  for (auto& thing : things)
    if (CanAddThingNum(thing->id, thing->Count()) < 1)
      return C::Format(3566, {Thing::GetShowName(thing->id), GameUtil::BigNumText(ImportLimit(thing->id))});
  return "";
}

std::string InheritSystem::ImportThings(const std::vector<Ref<ThingGetEntry>>& things) {
  std::vector<std::string> given;
  for (auto& thing : things) {
    if (!GameUtil::Player()->AddThing(thing->id, thing->Count())) continue;
    importedCounts[thing->id] = GameUtil::AddClamp(importedCounts[thing->id], thing->Count());
    given.push_back(Thing::GetShowName(thing->id) + " × " + std::to_string(thing->Count()));
  }
  return C::List(given);
}
