#include "Game/System/Achieve/Title.h"

#include "Framework/Common/NotBuilt.h"

Title::Title(Ref<JsonObject> row) { NotBuilt(); }

std::string Title::Name() {
  NotBuilt();
  return {};
}

std::string Title::GetDisplayName() {
  NotBuilt();
  return {};
}

std::string Title::GetCondText() {
  NotBuilt();
  return {};
}

std::string Title::GetEffectText() {
  NotBuilt();
  return {};
}

bool Title::CheckCond() {
  NotBuilt();
  return {};
}

bool Title::CanHave(Role* role) {
  NotBuilt();
  return {};
}
