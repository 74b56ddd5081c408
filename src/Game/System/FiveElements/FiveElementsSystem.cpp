/*
 * Keeps one config per element, filled from the five_elements rows in _Init, and makes the talent
 * that goes with a given or a random element.
 */
#include "Game/System/FiveElements/FiveElementsSystem.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"

MEMBERS(FiveElementsSystem, GameSystem)

void FiveElementsSystem::_Init() {
  GameSystem::_Init();
  Name = "5e";
  active = this;

  configs = {};
  for (auto& row : C::Rows("five_elements")) {
    int element = row->Int("id");
    // The id becomes an index into an array of five, so a row outside 0 to 4 is passed over.
    if (element < FiveElementsType::Min || element > FiveElementsType::Max) continue;
    auto config = configs[element] = Make<FiveElementsConfig>();
    config->type = static_cast<FiveElementsType>(element);
    config->Init(row);
  }
}

Found<FiveElementsConfig> FiveElementsSystem::GetConfig(int element) {
  bool known = element >= FiveElementsType::Min && element <= FiveElementsType::Max;
  // An element in range that had no row gives null as well.
  return known ? configs[element].Get() : nullptr;
}

Ref<Talent> FiveElementsSystem::CreateTalent(int element) {
  return As<Talent>(ThingFactory::Create(FiveElementsUtil::TalentId(element)));
}

Ref<Talent> FiveElementsSystem::RandomTalent() { return CreateTalent(Common::Rand(5)); }
