/*
 * Shows one member of a place, with tab pages that differ for the player. OnShowBefore finds the
 * member from the role id, and the other methods work from that; without a member, OnShow hides
 * the window and OnTab and Refresh do nothing.
 */
#include "UI/System/Place/UIPlaceRole.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPlaceRole, UIWindow, textTitle, icon, pages, tab, btnNames, OnTab)

bool UIPlaceRole::IsMe() const { return member && member->tid == GameUtil::PlayerId; }

void UIPlaceRole::OnShowBefore() {
  UIWindow::OnShowBefore();
  PopIn();
  auto role = RoleSystem::active->GetRole(windowParam);
  auto place = role ? role->ClassPlace() : nullptr;
  member = place ? place->GetMember(role->tid) : nullptr;
  if (!role) return;
  textTitle->SetTextRaw(role->DisplayName());
  icon->SetSprite(role->IconSprite());
  btnNames.at(0)->SetText(3675);
  btnNames.at(1)->SetText(IsMe() ? 23030 : 3674);
  Refresh();
}

void UIPlaceRole::Refresh() {
  auto role = member ? member->Role() : nullptr;
  if (!role) return;
  icon->SetLevel(role->Lv());
  icon->SetStar(role->Star());
}

void UIPlaceRole::OnShow() {
  UIWindow::OnShow();
  if (!member) return Hide();  // who belongs nowhere has no post
  OnTab(tab->CurSel());
}

void UIPlaceRole::OnTab(int index) {
  if (!member) return;
  // The player's pages come after those for others, so tab 1 means page 1 for another member and
  // page 3 for the player.
  const int shown = index + (IsMe() ? 2 : 0);
  for (int i = 0; i < std::ssize(pages); ++i)
    if (auto& page = pages[static_cast<size_t>(i)]) page->SetActive(i == shown);
}
