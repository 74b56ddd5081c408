// What belongs to the player and not to one life. The base keeps the best score of each mode.
#pragma once
#include "Framework/System/Base/SystemBase.h"

class BaseDataSystem : public SystemBase {
 public:
  static int64_t GetScore(const std::string& mode);
  static void SetScore(int64_t score, const std::string& mode);
};
