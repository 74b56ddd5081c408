// Metal, water, wood, fire, earth: what each gives, and who is born with which.
#pragma once
#include <array>

#include "Game/Life/GameSystem.h"

class FiveElementsConfig;
class Talent;

class FiveElementsSystem : public GameSystem {
 public:
  static inline Weak<FiveElementsSystem> active;

  Found<FiveElementsConfig> GetConfig(int element);
  Ref<Talent> CreateTalent(int element);
  Ref<Talent> RandomTalent();

  void _Init() override;

 protected:
  std::array<Ref<FiveElementsConfig>, 5> configs;
};
