// What presents count at one's own place, where they bring merit instead of feeling.
#pragma once
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"

inline double GiftMerit(int coppers) {
  return static_cast<double>(coppers) / GameUtil::AtLeastOne(C::GlobalInt(Constant::CoppersPerMerit));
}
