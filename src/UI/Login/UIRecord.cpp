#include "UI/Login/UIRecord.h"

#include <numeric>

#include "Engine/Platform/Preferences.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Inherit/Family.h"

MEMBERS(UIRecord, UIWindow, list)

void UIRecord::OnShow() {
  UIWindow::OnShow();
  PopIn();
  Preferences::Refresh();  // another running copy of the program may have lived on
  Refresh();
}

void UIRecord::Refresh() {
  std::vector<int> slots(GameSmall::kSlots);
  std::iota(slots.begin(), slots.end(), 0);
  for (int slot : GameSmall::LivesPutAside()) slots.push_back(slot);
  list->UpdateData(slots);
  const auto life = std::ranges::find_if(slots, [](int slot) {
    return GameSmall::getRecordInfo(slot) || (slot < GameSmall::kSlots && Family::Of(slot).child);
  });
  keysBegin = list->Get(life == slots.end() ? 0 : static_cast<int>(life - slots.begin()))->Find("ok");
}
