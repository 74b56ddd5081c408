/*
 * Shares one text bubble among its callers: Show fills it, moves it to the given parent, rebuilds
 * its layout and then places it by its new size. Hide only switches it off, so the next Show can
 * use it again.
 */
#include "Framework/System/UI/UIPopupTip.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Layout.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

MEMBERS(UIPopupTip, BaseScript, textCtrl)

namespace {
// Weak, as the bubble may go with the parent it was moved to; Instance then copies a new one.
Weak<UIPopupTip> shared;
}

UIPopupTip* UIPopupTip::Instance() {
  if (!shared)
    if (auto prefab = Templates::Load("Prefab/UIPopupTip")) shared = prefab->Copy()->Get<UIPopupTip>();
  return shared.Get();
}

UIPopupTip* UIPopupTip::Show(const std::string& text, SceneObject* parent, SceneObject* anchor) {
  UIPopupTip* tip = Instance();
  if (!tip) return nullptr;
  tip->Text(text);
  SceneObject* bubble = tip->Owner();
  bubble->SetActive(true);
  bubble->SetParent(parent);
  bubble->MoveToLast();
  LayoutGroup::RebuildNow(bubble);  // as large as the new text
  if (anchor || parent) tip->PlaceAbove(anchor ? *anchor : *parent);
  return tip;
}

void UIPopupTip::PlaceAbove(const SceneObject& element) {
  constexpr float kEdge = 10, kAway = 50;  // a finger needs its room
  const Rect of = element.WorldArea();
  const Vec2 screen = Screen::Size(), size = Owner()->Size();
  float x = of.Center().x, y = of.Top() + kAway;
  // On a screen 1000 wide, a bubble of 300 above an element centred at 100 would begin at -50; x
  // becomes 160 and its left edge 10.
  if (x - size.x / 2 < 0)
    x = size.x / 2 + kEdge;
  else if (x + size.x / 2 > screen.x)
    x = screen.x - size.x / 2 - kEdge;
  // Without room above it goes below the element.
  if (y + size.y > screen.y) y = std::max(kEdge, of.y - kAway - size.y);
  Owner()->SetWorldPosition({x, y, 0});
}

void UIPopupTip::Hide() {
  if (UIPopupTip* tip = Instance()) tip->Owner()->SetActive(false);
}

// A window that closes under the finger takes it along, and does not bring it back.
void UIPopupTip::OnEnabledChanged(bool enabled) {
  BaseScript::OnEnabledChanged(enabled);
  if (!enabled) Owner()->SetActive(false);
}

bool UIPopupTip::IsShowing() { return shared && shared->Owner()->ActiveSelf(); }

void UIPopupTip::Text(const std::string& text) { textCtrl->SetTextRaw(text); }
