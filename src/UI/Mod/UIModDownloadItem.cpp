/*
 * Fills a row of the mod search from its query item and keeps the subscribed mark current by
 * listening to the item's onChanged list. OnInit adds that listener and OnReset takes it out
 * again, so the two must stay paired.
 */
#include "UI/Mod/UIModDownloadItem.h"

#include "Framework/System/UI/Ctrl/ImageLoaderCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/GameWindows.h"
#include "UI/Mod/UIMod.h"

MEMBERS(UIModDownloadItem, ListCtrlItem, textName, textDesc, imageIcon, goSel)

void UIModDownloadItem::OnInit() {
  item = data.To<ModQueryItem>();
  textName->SetTextRaw(item->title);
  textDesc->SetTextRaw(item->desc);
  imageIcon->SetUrl(item->image);
  refreshSel();
  item->onChanged.push_back({this, &UIModDownloadItem::refreshSel});
}

void UIModDownloadItem::OnReset() {
  // Found by equality, so this callback must name the same object and method as the one that
  // OnInit pushed.
  if (item) std::erase(item->onChanged, GameCallback(this, &UIModDownloadItem::refreshSel));
  item = nullptr;
}

void UIModDownloadItem::refreshSel() {
  if (item) goSel->SetActive(item->subscribed());
}

void UIModDownloadItem::OnSelect(const std::string& part) {
  if (part == "bg") toggleSel();
}

void UIModDownloadItem::toggleSel() {
  // Set before the window opens, since ShowWindow is given nothing but a name.
  UIMod::item = item;
  GameUtil::ShowWindow("UIMod");
}
