/*
 * Lists the mods that ModSystem holds, and lets the player choose one, watch its state and move it
 * in the order. While the window is shown, events of ModSystem and of the rows lead to the
 * handlers here; attach puts them on and takes them off. The choice is not stored in the window:
 * selectedItem reads it from the rows, and Select is what changes it. Moving works on ModSystem's
 * own vector, after which the list is filled again from it.
 */
#include "UI/Mod/UIModMgr.h"

#include "Engine/Platform/Device.h"
#include "Engine/UI/Image.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "UI/Mod/UIModMgrItem.h"

MEMBERS(UIModMgr, UIWindow, list, btnUp, btnDown, goNav, goNone, textState, textNone, textFolder, imageProg, cmdUp,
        cmdDown)

namespace {
constexpr int kInstalled = 135, kNotInstalled = 136, kInstalling = 137, kRunning = 138, kWouldNotLoad = 139,
              kLoading = 140, kRestart = 29518, kWithoutScript = 29519;

ModSystem& Mods() { return *ModSystem::instance; }
}  // namespace

void UIModMgr::OnShow() {
  UIWindow::OnShow();
  PopIn();
  attach(true);
}

void UIModMgr::OnHide() {
  UIWindow::OnHide();
  attach(false);
  EncryptedPrefs::Save();
  // The flag is cleared as it is read, so closing the window a second time without another switch
  // does not ask again.
  if (std::exchange(wantsRestart_, false)) UIDialog::Ask(C::Text(kRestart), {nullptr, [] { Device::Restart(); }});
}

void UIModMgr::attach(bool on) {
  // One table serves both ways, so that what was put on is what is taken off. A new ModSystem
  // event belongs in here.
  const std::pair<const char*, GameCallback> handlers[] = {{ModSystem::eAdded, {this, &UIModMgr::refreshList}},
                                                           {ModSystem::eRemoved, {this, &UIModMgr::refreshList}},
                                                           {ModSystem::ePrepared, {this, &UIModMgr::onModPrepared}},
                                                           {ModSystem::eEnabled, {this, &UIModMgr::onModEnabled}}};
  // Nothing is heard while the window is hidden, so the list is filled anew each time it is shown.
  if (on) refreshList();
  for (auto& [event, handler] : handlers) on ? Mods().OnEvent(event, handler) : Mods().OffEvent(event, handler);
  const GameCallback select = {this, &UIModMgr::onItemSel};
  on ? Common::On(UIModMgrItem::UIModMgrItem_eSel, select) : Common::Off(UIModMgrItem::UIModMgrItem_eSel, select);
}

void UIModMgr::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  // No handler attached here reports progress, so the state of the chosen mod is read again on
  // each update.
  if (auto item = selectedItem()) showState(*item->mod);
}

void UIModMgr::refreshList() {
  auto item = selectedItem();
  // The choice lives in the rows, so it is carried across the update by its mod. If that mod has
  // left the list, no row matches in Select and nothing is chosen.
  const Ref<Mod> chosen = item ? item->mod : nullptr;
  list->UpdateData(Mods().mods);
  goNone->SetActive(Mods().mods.empty());
  textNone->SetTextFormat({ModSystem::Folder()});
  textFolder->SetTextFormat({ModSystem::Folder()});
  Select(chosen.Get());
}

// --- The chosen one

Found<UIModMgrItem> UIModMgr::selectedItem() {
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIModMgrItem>(i); item && item->sel()) return item;
  return nullptr;
}

void UIModMgr::Select(Mod* mod) {
  // Each row is set, not just the new one, so the former choice goes out by itself. Null clears
  // them all.
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIModMgrItem>(i)) item->SetSel(mod && item->mod == mod);
  refreshNav();
}

void UIModMgr::onItemSel(Args& args) {
  auto item = args.at(0).To<UIModMgrItem>();
  // Tapping the row that is already chosen takes the choice back.
  Select(item->sel() ? nullptr : item->mod.Get());
}

void UIModMgr::refreshNav() {
  auto item = selectedItem();
  goNav->SetActive(!!item);
  // The folder line stands in for the navigation while nothing is chosen. With no mods at all
  // goNone is shown instead.
  textFolder->Owner()->SetActive(!item && !Mods().mods.empty());
  if (!item) return;
  btnUp->SetInteractable(item->Index() > 0);
  btnDown->SetInteractable(item->Index() < list->ItemCount() - 1);
  showState(*item->mod);
}

void UIModMgr::showState(Mod& mod) {
  const auto handle = mod.prepareHandle;
  const bool running = mod.running(), well = handle && handle->IsSucceeded();
  // Later lines overrule earlier ones. An installed mod whose load has failed starts as 135 and
  // ends as 139; one that is loaded but whose script failed goes from 138 to 29519.
  int state = mod.loaded ? kRunning : mod.installed ? kInstalled : kNotInstalled;
  if (handle && mod.prepareType == ModPrepareType::Install)
    state = running ? kInstalling : well ? kInstalled : kNotInstalled;
  if (handle && mod.prepareType == ModPrepareType::Load) state = running ? kLoading : well ? kRunning : kWouldNotLoad;
  if (state == kRunning && mod.scriptFailed) state = kWithoutScript;
  textState->SetText(state);
  imageProg->Owner()->Parent()->SetActive(running);
  if (running) imageProg->SetFillAmount(handle->Progress());
}

void UIModMgr::Move(int by) {
  auto item = selectedItem();
  const int at = item ? item->Index() : -1, to = at + by;
  auto& mods = Mods().mods;
  // Without a choice, at is -1 and a step down would give 0, a valid place, so the item is tested
  // as well. With three mods, moving the last one down gives 3 and is refused.
  if (!item || to < 0 || to >= std::ssize(mods)) return;
  std::swap(mods[static_cast<size_t>(at)], mods[static_cast<size_t>(to)]);
  Mods().save();
  Mods().rebuildCaches();
  // The rows still hold their mods from before the swap, so refreshList finds the moved mod there
  // and it stays chosen.
  refreshList();
}

// --- What the mods do

void UIModMgr::onModPrepared(Ref<Mod> mod) {
  // Running OnInit again makes the row reread title, version and switch from the mod.
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIModMgrItem>(i); item && item->mod == mod) item->OnInit();
}

void UIModMgr::onModEnabled(Ref<Mod> mod) {
  // Added with or, so that a later mod that needs no restart does not wipe out an earlier one that
  // does.
  wantsRestart_ |= mod->needRestart();
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIModMgrItem>(i); item && item->mod == mod) item->SetEnabledMod(mod->enabled);
}
