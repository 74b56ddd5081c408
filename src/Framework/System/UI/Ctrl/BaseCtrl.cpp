/*
 * Makes controls listen for a change of language, finds their window and helps elements to a size
 * in layouts.
 */
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

#include "Engine/UI/Layout.h"
#include "Framework/System/UI/UIWindow.h"

MEMBERS(BaseCtrl, BaseScript)

void BaseCtrl::OnAwake() {
  BaseScript::OnAwake();
  handle("common.change.lang", {this, &BaseCtrl::OnLangChange});
}

Found<UIWindow> BaseCtrl::Window() const {
  // Searched again only while none is known or the old one is gone.
  if (!window_) window_ = Owner()->GetAbove<UIWindow>();
  return window_.Get();
}

LayoutElement* BaseCtrl::AddLayoutElement(SceneObject* element) {
  if (LayoutElement* made = element->Get<LayoutElement>()) return made;
  // Read before the anchors move: with stretched anchors the size depends on the parent, and it
  // has to be set again once they meet in the centre.
  const Vec2 size = element->Size();
  element->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  element->SetSize(size);
  auto* made = element->Add<LayoutElement>();
  made->preferredWidth = size.x;
  made->preferredHeight = size.y;
  element->Relayout();
  return made;
}

ContentSizeFitter* BaseCtrl::FitContentSize(SceneObject* element) {
  if (ContentSizeFitter* made = element->Get<ContentSizeFitter>()) return made;
  auto* made = element->Add<ContentSizeFitter>();
  made->width = made->height = true;
  element->Relayout();
  return made;
}
