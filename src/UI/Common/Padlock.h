// The drawn mark of what can be locked: shut and dark, or open and faint.
#pragma once
#include "Engine/UI/Graphic.h"

class Padlock : public Graphic {
 public:
  Padlock() { takesTaps_ = false; }
  void Shut(bool shut);
  void Draw(Painter& painter, const Rect& area) override;

 private:
  bool shut_ = false;
};
