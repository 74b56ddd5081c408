/*
 * Ties a canvas to one window level and reports itself and the windows already below it to
 * UISystem. Waking registers those windows, inactive ones too, and the start hook shows the active
 * ones that are not showing yet. While there are margins, windows live in padHolder_ instead of
 * directly below the object, so other methods go through container().
 */
#include "Framework/System/UI/UIContainer.h"

#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(UIContainer, BaseScript, pad, dontDestroy)

void UIContainer::OnAwake() {
  BaseScript::OnAwake();
  canvas_ = Owner()->GetOrAdd<::Canvas>();
  if (dontDestroy) Scenes::Keep(Owner());
  SetLevel(currentContainerLevel);
  auto ui = App::UI();
  ui->AddContainer(this, currentContainerLevel);
  for (UIWindow* window : Owner()->GetAllBelow<UIWindow>(true)) {
    ui->AddPrefab(window->Owner()->name, window->Owner());
    ui->RegisterWindow(window);
  }
  if (auto p = ui->padding()) setPadding(p->left, p->right, p->top, p->bottom);
}

void UIContainer::OnStartHook() {
  BaseScript::OnStartHook();
  auto ui = App::UI();
  for (UIWindow* window : Owner()->GetAllBelow<UIWindow>())
    if (window->HasOwner() && window->Owner()->Active() && !ui->IsShowing(window))
      ui->Show(window, window->windowParam);
}

void UIContainer::OnDestroyed() {
  BaseScript::OnDestroyed();
  if (auto ui = App::UI()) ui->RemoveContainer(this);
}

// Level 3 sorts at 3000, which leaves the orders up to 3999 to it.
int UIContainer::Level() const { return canvas_->SortingOrder() / levelSpan; }
void UIContainer::SetLevel(int level) { canvas_->SetSortingOrder(level * levelSpan); }

SceneObject* UIContainer::container() const { return padHolder_ ? padHolder_.Get() : Owner(); }

void UIContainer::setPadding(float left, float right, float top, float bottom) {
  if (!pad) return;
  const bool free = left != 0 || right != 0 || top != 0 || bottom != 0;
  // Read before padHolder_ is made, because container() changes its answer from then on.
  Ref<SceneObject> from = container();
  if (free && !padHolder_) padHolder_ = SceneObject::New("container", Owner());
  if (free) {
    padHolder_->SetAnchors({0, 0}, {1, 1});
    padHolder_->SetOffsets({left, bottom}, {-right, -top});
  }
  Ref<SceneObject> to = free ? padHolder_.Get() : Owner();
  if (from == to) return;
  for (SceneObject* child : ClassExtention::GetChildren(from.Get()))
    if (child != to.Get()) child->SetParent(to.Get());
  if (!free) {
    // By now the windows have moved out, so they do not go down with the holder.
    from->Destroy();
    padHolder_ = nullptr;
  }
}

void UIContainer::Clear() { container()->DestroyChildren(); }

void UIContainer::HideAll() {
  auto children = ClassExtention::GetChildren(container());
  for (size_t i = children.size(); i--;)
    if (UIWindow* window = children[i]->Get<UIWindow>()) window->Hide();
}
