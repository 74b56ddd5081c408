#include "UI/Login/UIRecord.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Common/GameUtil.h"

MEMBERS(UIRecord, UIWindow, list)

void UIRecord::OnShow() {
  UIWindow::OnShow();
  PopIn();
  std::vector<int> slots(kSlots);
  for (int i = 0; i < kSlots; ++i) slots[static_cast<size_t>(i)] = i;
  list->UpdateData(slots);
}
