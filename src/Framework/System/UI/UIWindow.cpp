/*
 * Gives windows their common behaviour and leaves the bookkeeping of what is showing, and in which
 * order, to UISystem. A window reports its end there when it is destroyed. Effects are animator
 * states watched by a routine, which calls back when the state is over. Commands from templates
 * are split here into hiding this window and showing another.
 */
#include "Framework/System/UI/UIWindow.h"

#include "Engine/Scene/Animator.h"
#include "Engine/Scene/Tween.h"
#include "Engine/UI/Canvas.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(UIWindow, BaseScript, closeWhenHide, windowParam, openEffect, closeEffect, isTopWindow, needBackground,
        keepOnBack, keysBegin, keysWait, Show, Hide, MoveToFront, Close, ShowUI, ShowHelp, OnCancel, OnOK)

void UIWindow::OnAwake() {
  BaseScript::OnAwake();
  Name = Owner()->name;
  if (auto ui = App::UI(); ui && ui->WindowWithCanvas()) AddCanvas();
  animator_ = Owner()->Get<Animator>();
}

void UIWindow::OnDestroyed() {
  BaseScript::OnDestroyed();
  // There may be no UI any more; OnRemove runs all the same.
  if (auto ui = App::UI()) ui->RemoveWindow(this);
  OnRemove();
}

Canvas* UIWindow::AddCanvas() {
  if (!canvas_) {
    canvas_ = Owner()->GetOrAdd<::Canvas>();
    canvas_->SetOverrideSorting(true);
  }
  return canvas_.Get();
}

int UIWindow::SortingOrder() const { return canvas_ ? canvas_->SortingOrder() : 0; }
// Setting an order adds the canvas that it needs, while reading one without a canvas just gives 0.
void UIWindow::SetSortingOrder(int order) { AddCanvas()->SetSortingOrder(order); }

int UIWindow::ShowLevel() const {
  auto container = Owner()->GetAbove<UIContainer>(false);
  // 0 is WindowLevel::Default.
  return container ? container->Level() : 0;
}

void UIWindow::Show() { App::UI()->Show(this); }
void UIWindow::Hide() { App::UI()->Hide(this); }
bool UIWindow::IsShowing() const { return App::UI()->IsShowing(this); }

void UIWindow::Close() {
  // Destroying the owner may drop the last other reference, and `this` is still used afterwards.
  Ref<UIWindow> keep(this);
  Owner()->Destroy();
  App::UI()->RemoveWindow(this);
}

void UIWindow::MoveToFront() {
  Owner()->MoveToLast();
  App::UI()->UpdateOrder();
}

void UIWindow::Render(bool visible) {
  // Hiding needs a group and adds one; without a group the window is visible already, so showing
  // adds none.
  CanvasGroup* group = visible ? Owner()->Get<CanvasGroup>().Get() : Owner()->GetOrAdd<CanvasGroup>();
  if (group) group->SetAlpha(visible ? 1 : 0);
}

void UIWindow::WindowEffect(bool open, GameCallback done) {
  const std::string& state = open ? openEffect : closeEffect;
  // A new effect ends the wait for the one before, whose callback then does not run. This comes
  // before the early return, so that a window without the new state cannot be called back late by
  // the old one.
  StopRoutine("effect");
  if (state.empty() || !animator_ || !animator_->HasState(state)) {
    if (done) done();
    return;
  }
  animator_->Play(state);
  StartRoutine(WaitEffect(state, std::move(done)), "effect");
}

// The state is taken by value, since the routine outlives the call that started it. The wait also
// ends when the animator is gone or has moved to another state, so the callback is not held up for
// ever.
Routine UIWindow::WaitEffect(std::string state, GameCallback done) {
  while (animator_ && animator_->State() == state && animator_->NormalizedTime() < 1) co_await NextFrame();
  if (done) done();
}

void UIWindow::ShowUI(std::string command) {
  // OnCancel may end this window while the method is still at work.
  Ref<UIWindow> keep(this);
  std::vector<std::string> fields = Split(command, ";");
  if (fields.size() < 2 || fields[1] != "0") OnCancel();
  auto ui = App::UI();
  if (fields.size() < 3) {
    ui->Show(fields[0]);
    return;
  }
  // Counts the three fields and their separators, because the parameter may hold semicolons
  // itself: "UIShop;1;1;a;b" gives 6 + 1 + 1 + 3 = 11, and "a;b" starts there.
  size_t start = fields[0].size() + fields[1].size() + fields[2].size() + 3;
  std::string param = command.size() > start ? command.substr(start) : "";
  if (fields[2] == "1")
    ui->ShowAsync(fields[0], param);
  else
    ui->Show(fields[0], param);
}

void UIWindow::ShowHelp(int lesson) { App::UI()->Show("UIHelp", std::to_string(lesson)); }

void UIWindow::PopIn() {
  SceneObject* background = ClassExtention::FindChild(Owner(), "bg");
  SceneObject* target = background ? background : Owner();
  // Otherwise the old tween would go on scaling against the new one.
  Tween::Kill(target);  // shown again while it still grows
  target->SetScale({0.8f, 0.8f});
  Tween(target).Unscaled().Scale(1, 0.25);
}
