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
  auto rows = C::Table("five_elements");
  if (!rows) return;
  for (auto [key, value] : rows->Each()) {
    auto row = value.To<JsonObject>();
    int element = row ? row->Int("id") : -1;
    if (element < FiveElementsType::Min || element > FiveElementsType::Max) continue;
    auto config = configs[element] = Make<FiveElementsConfig>();
    config->type = static_cast<FiveElementsType>(element);
    config->Init(row);
  }
}

Found<FiveElementsConfig> FiveElementsSystem::GetConfig(int element) {
  bool known = element >= FiveElementsType::Min && element <= FiveElementsType::Max;
  return known ? configs[element].Get() : nullptr;
}

Ref<Talent> FiveElementsSystem::CreateTalent(int element) {
  return As<Talent>(ThingFactory::Create(FiveElementsUtil::TalentId(element)));
}

Ref<Talent> FiveElementsSystem::RandomTalent() { return CreateTalent(Common::Rand(5)); }
