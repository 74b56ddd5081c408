// The base of every window: a component on the root of a window template. UISystem makes it by name and runs its hooks
//
//   OnShowBefore -> (active, pages refresh) -> OnShow   ...   close effect -> (inactive) -> OnHide
//
// It is made once and shown again and again; `closeWhenHide` ends it after each showing.
#pragma once
#include "Framework/App/BaseScript.h"

class Animator;
class Canvas;

// The levels of windows. A higher one lies in front; what is shown without a level goes to Default.
enum class WindowLevel {
  Back1 = -5,
  Back2,
  Back3,
  Back4,
  Back5,
  Default,
  Front1,
  Front2,
  Front3,
  Front4,
  Front5,
  Framework,
  Debug,
  TopMost = 1000
};
using ContainerLevel = WindowLevel;

class UIWindow : public BaseScript {
 public:
  // Set in the template.
  bool closeWhenHide = false;           // ends after hiding, instead of waiting for the next showing
  std::string windowParam;              // of this showing
  std::string openEffect, closeEffect;  // states of its animator
  bool isTopWindow = false;             // covers the other windows of its level
  bool needBackground = false;          // a top window that shows the shared background behind it
  bool keepOnBack = false;              // Escape does not close it
  Weak<SceneObject> keysBegin;          // where the keys begin: at it or the first control in it, else at the first
  bool keysWait = false;  // for the first arrow or that object, so that no Enter answers what came by itself

  // Under which UISystem holds it.
  std::string Name;
  const std::string& Param() const { return windowParam; }

  void Show();
  void Hide();
  void Close();  // at once, without effect and without OnHide
  bool IsShowing() const;
  void MoveToFront();
  // "UIShop" hides this window and shows that one; "UIShop;0" keeps this one; "UIShop;1;1;a;b" shows it when it is
  // loaded, with the parameter "a;b". For buttons of templates.
  void ShowUI(std::string command);
  virtual void ShowHelp(int lesson);  // chapter × 100 + lesson

  int ShowLevel() const;  // of the container that it stands in
  ::Canvas* Canvas() const { return canvas_.Get(); }
  ::Canvas* AddCanvas();
  int SortingOrder() const;
  void SetSortingOrder(int order);
  // Invisible but active: how a top window covers the others.
  void Render(bool visible);

  void PopIn();  // grows into its place

  // Hooks; an override runs the one of its base first.
  virtual void OnShowBefore() {}
  virtual void OnShow() {}
  virtual void OnHide() {}
  virtual void OnRemove() {}
  virtual void OnCancel() { Hide(); }
  virtual void OnOK() {}
  // Plays an effect and calls back when it is over; at once when there is none.
  virtual void WindowEffect(bool open, GameCallback done);

 protected:
  void OnAwake() override;
  void OnDestroyed() override;

 private:
  friend class UISystem;
  Routine WaitEffect(std::string state, GameCallback done);

  Weak<::Canvas> canvas_;
  Weak<Animator> animator_;
  int turn_ = 0;  // counts showings and hidings: a later one ends what an earlier one still waits for
  bool holdsBackground_ = false;
};
