/*
 * Shows one member of a place under two tabs, which differ for the player and for others.
 * OnShowBefore follows the parameter from role to place to member, and a gap on the way leaves
 * member null, upon which OnShow hides the window.
 */
#include "UI/Place/UIPlaceRole.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPlaceRole, UIWindow, textTitle, icon, tab)

namespace {
// OnShow opens first and first + 1, so each pair has to stay side by side.
enum Tab { Post, Orders, OwnPost, OwnDuty };  // two for somebody whom the player leads, two for the player
}

bool UIPlaceRole::IsMe() const { return member && member->tid == GameUtil::PlayerId; }

// "role", or "role;1" for what they do.
void UIPlaceRole::OnShowBefore() {
  UIWindow::OnShowBefore();
  PopIn();
  const auto parts = Split(windowParam, ";");
  wanted = parts.size() > 1 ? ClassExtention::ToInt(parts[1]) : -1;
  auto role = RoleSystem::active->GetRole(parts[0]);
  auto place = role ? role->ClassPlace() : nullptr;
  member = place ? place->GetMember(role->tid) : nullptr;
  if (!role) return;
  textTitle->SetTextRaw(role->DisplayName());
  icon->SetSprite(role->IconSprite());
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
  const int first = IsMe() ? OwnPost : Post;
  // With wanted at 1 the player gets tabs 2 and 3 with 3 open, somebody else 0 and 1 with 1 open.
  tab->SetTabs({first, first + 1}, wanted < 0 ? tab->CurSel() : first + wanted);
}
