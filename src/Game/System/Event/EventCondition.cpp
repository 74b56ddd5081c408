#include "Game/System/Event/EventCondition.h"

#include "Framework/Common/NotBuilt.h"

EventCondition::EventCondition(const std::string& text) { NotBuilt(); }

bool EventCondition::Check() {
  NotBuilt();
  return {};
}

int EventCondition::Value() {
  NotBuilt();
  return {};
}

int64_t EventCondition::Eval(const std::string& text) {
  NotBuilt();
  return {};
}

EventConditions::EventConditions(const std::string& text) { NotBuilt(); }

bool EventConditions::Check() {
  NotBuilt();
  return {};
}
