/*
 * Shows one role whom the player teaches, and serves as a base for windows with their own Fits and
 * Refresh. OnShowBefore finds the pupil by the first part of windowParam and drops one that Fits
 * refuses, whereupon OnShow hides the window. Changes of the pupil go through RefreshSoon.
 */
#include "UI/Growth/UITeach.h"

#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Teaching.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/RefreshSoon.h"

MEMBERS(UITeach, UIWindow, textTitle, textPower, icon, Refresh)

void UITeach::OnAwake() {
  UIWindow::OnAwake();
  const auto shown = [this] { return pupil.Get(); };
  for (auto* event : {Event::RoleSetPower, Event::RoleSetLv, Event::RoleSetStar, Event::ThingName})
    handleAbout(shown, event, {this, &UITeach::OnChange});
  handle(Event::PlayerRelation, {this, &UITeach::OnLeave});
  handle(Event::RoleRemove, {this, &UITeach::OnLeave});
}

void UITeach::OnShowBefore() {
  UIWindow::OnShowBefore();
  pupil = RoleSystem::active ? RoleSystem::active->GetRole(Split(windowParam, ";")[0]) : nullptr;
  if (pupil && !Fits(*pupil)) pupil = nullptr;
  if (pupil) Refresh();
}

void UITeach::OnShow() {
  UIWindow::OnShow();
  if (!pupil) return Hide();  // nobody whom one can teach
  PopIn();
}

bool UITeach::Fits(Role& role) const { return !role.IsPet() && Teaching::MayLearn(role); }

void UITeach::OnChange() { RefreshSoon(*this); }

void UITeach::OnLeave() {
  // Relations and removals are heard of for any role, so the pupil is put to the test again each
  // time.
  if (IsShowing() && pupil && !Fits(*pupil)) Hide();
}

// Needs a pupil; OnShowBefore calls it only after one has passed Fits.
void UITeach::Refresh() {
  textTitle->SetTextRaw(pupil->DisplayName());
  textTitle->t().SetColor(GameUtil::TableColor(pupil->Element()));
  textPower->SetTextFormat({GameUtil::BigNumText(pupil->Power())});
  icon->SetRole(pupil);
}
