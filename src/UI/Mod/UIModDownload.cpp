/*
 * Pages through the mods of the chosen type. Opening, turning a page and changing the tab all set
 * page first and then call query; its answer goes through onQuery to updateList, which fills the
 * list and sets the buttons.
 */
#include "UI/Mod/UIModDownload.h"

#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"

MEMBERS(UIModDownload, UIWindow, list, btnUp, btnDown, tabType, goNav, goSync, goNone, cmdUp, cmdDown, cmdType, cmdSync)

namespace {
constexpr int kSynced = 143, kNotSynced = 144, kReplaceAll = 145;

IModSDK* Service() { return ModSystem::instance->modSDK.Get(); }
}  // namespace

void UIModDownload::OnShow() {
  UIWindow::OnShow();
  PopIn();
  page = 0;
  query();
}

void UIModDownload::OnDestroyed() {
  UIWindow::OnDestroyed();
  if (list) list->Remove(-1);
}

void UIModDownload::query() {
  type = tabType->CurSel();
  goSync->SetActive(Service() && type == 0 && Service()->manualSync());
  ModSystem::instance->queryMod(
      type, page,
      [self = Weak<UIModDownload>(this), asked = std::pair(type, page)](int code, const Ref<ModQueryList>& found) {
        // What was asked before may come after.
        if (self && asked == std::pair(self->type, self->page)) self->onQuery(code, found);
      });
  // Runs before a later answer has come, so the buttons follow the new page at once while the
  // count still comes from the previous list.
  refreshNav();
}

void UIModDownload::onQuery(int code, const Ref<ModQueryList>& found) {
  // After a failure the previous list stays.
  if (code != 0) return;
  queryList = found;
  updateList();
}

void UIModDownload::updateList() {
  list->Remove(-1);
  if (queryList) list->UpdateData(queryList->items);
  goNone->SetActive(queryList && queryList->items.empty());
  refreshNav();
}

void UIModDownload::refreshNav() {
  const int size = Service() ? std::max(1, Service()->pageSize()) : 1;
  // Rounds up: 41 mods at 20 a page make 3 pages. Without a list there are 0, which also disables
  // btnDown.
  const int pages = queryList ? (queryList->total + size - 1) / size : 0;
  goNav->SetActive(pages > 1);
  btnUp->SetInteractable(page > 0);
  btnDown->SetInteractable(page < pages - 1);
}

// The range is not checked here or in cmdDown; refreshNav keeps page within it by disabling the
// buttons at both ends.
void UIModDownload::cmdUp() {
  --page;
  query();
}
void UIModDownload::cmdDown() {
  ++page;
  query();
}
void UIModDownload::cmdType(int index) {
  if (index == type) return;  // as it was opened
  page = 0;
  query();
}

void UIModDownload::cmdSync() {
  UIDialog::Ask({.text = C::Text(kReplaceAll), .forGood = true},
                {this, [] {
                   // The callback holds nothing of the window, so the tip can still come after it
                   // has closed.
                   ModSystem::instance->syncMod(
                       [](int code) { UITip::ShowTip(code == 0 ? C::Text(kSynced) : C::Format(kNotSynced, {code})); });
                 }});
}
