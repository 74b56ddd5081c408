// "My mods": the player's mods in their order, later ones over earlier ones. Each is switched on and off in its row;
// the chosen one can be moved, and says how far it is.
#pragma once
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/UIWindow.h"

class Box;
class ButtonCtrl;
class ListCtrl;
class TextCtrl;
class UIModMgrItem;

class UIModMgr : public UIWindow {
 public:
  UIModMgr() { UseFrames(kFrame); }
  void OnShow() override;
  void OnHide() override;

  // For the template.
  void cmdUp() { Move(-1); }
  void cmdDown() { Move(1); }

 protected:
  void OnUpdateHook() override;

 private:
  friend struct MembersOf<UIModMgr>;
  void attach(bool on);
  void refreshList();
  void refreshNav();
  void showState(Mod& mod);
  void Move(int by);
  Found<UIModMgrItem> selectedItem();
  void Select(Mod* mod);

  void onItemSel(Args& args);
  void onModPrepared(Ref<Mod> mod);
  void onModEnabled(Ref<Mod> mod);

  Weak<ListCtrl> list;
  Weak<ButtonCtrl> btnUp, btnDown;
  Weak<SceneObject> goNav, goNone;
  Weak<TextCtrl> textState, textNone, textFolder;
  Weak<Box> imageProg;
  bool wantsRestart_ = false;  // one that was switched here
};
