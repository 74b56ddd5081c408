// What people have reached in their lives, in ten ways. A tap on somebody shows that life.
#pragma once
#include "UI/Net/UIBoard.h"

class UIRankNet : public UIBoard {
 public:
  UIRankNet();
};
