// A scroll view that keeps only the drags along its own direction and hands the others to what can be dragged around
// it: an upright list on a page that is swiped sideways.
#pragma once
#include "Engine/UI/ScrollView.h"

class ScrollRectDispatch : public ScrollView {
 public:
  bool dispatchDrag = true;
  void OnBeginDrag(PointerData& data) override;
};
