#include "Game/Common/ModUtil.h"

#include "Framework/Common/NotBuilt.h"

int ModUtil::IdNumber(std::string_view id) {
  NotBuilt();
  return {};
}
