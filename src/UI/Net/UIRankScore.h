// The scores of whole lives: of all time, of now, and of the time before. They are entered by the server itself.
#pragma once
#include "UI/Net/UIBoard.h"

class UIRankScore : public UIBoard {
 public:
  UIRankScore()
      : UIBoard({{".score.all", 4416, nullptr, nullptr, false}, {".score", 4416}, {".score.old", 4416}}, 100) {}
  std::vector<Color> colors;  // of the first three
};
