/*
 * Shows the mod in item and keeps the toggle in step with its subscription. The toggle calls
 * cmdSel, which subscribes, unsubscribes or first offers a video; refreshSel sets the toggle back
 * to what item reports.
 */
#include "UI/Mod/UIMod.h"

#include "Engine/UI/Toggle.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/ImageLoaderCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"

MEMBERS(UIMod, UIWindow, textName, textDesc, imageIcon, togSel, cmdSel)

namespace {
constexpr int kWatchFirst = 147;
}

void UIMod::OnShow() {
  UIWindow::OnShow();
  PopIn();
  if (!item) return;
  textName->SetTextRaw(item->title);
  textDesc->SetTextRaw(item->desc);
  imageIcon->SetUrl(item->image);
  refreshSel();
  item->onChanged.push_back({this, &UIMod::refreshSel});
}

void UIMod::OnHide() {
  UIWindow::OnHide();
  // Finds the entry that OnShow added by comparing object and method, so both places must name the
  // same pair.
  if (item) std::erase(item->onChanged, GameCallback(this, &UIMod::refreshSel));
}

void UIMod::refreshSel() {
  if (item && togSel->IsOn() != item->subscribed()) togSel->SetIsOn(item->subscribed());
}

void UIMod::cmdSel() {
  // Equal states mean that refreshSel has set the toggle, not the player, so there is nothing to
  // do.
  if (!item || togSel->IsOn() == item->subscribed()) return;
  if (!togSel->IsOn())
    item->unsubscribe();
  else if (SDKSystem::IsAdsReady(AdsType::Video))
    AskForVideo();
  else
    item->subscribe();
}

void UIMod::AskForVideo() {
  const GameCallback no = {this, &UIMod::refreshSel};
  const GameCallback yes = {this, [this] {
                              SDKSystem::showAdCallback(AdsType::Video, {this, [this](bool watched) {
                                                                           watched ? item->subscribe() : refreshSel();
                                                                         }});
                            }};
  // Refusing and closing both put the toggle back, since nothing has been subscribed yet.
  UIDialog::ShowDialog2(kWatchFirst, -1, 0, no, 0, yes)->SetTouchHide(true)->SetHideCallback(no);
}
