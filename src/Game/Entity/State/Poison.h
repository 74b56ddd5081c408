// Gnaws at its role every year, and kills it when its years are over.
#pragma once
#include "Game/Entity/State/YearlyState.h"

class Poison : public YearlyState {
 public:
  static bool IsPoisonId(const std::string& id);
  Ids CureItems();  // the things that help against it

 protected:
  void LiveYear(bool first) override;
  void OnEnd() override;
};
