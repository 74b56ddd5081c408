// One mod in "My mods".
#pragma once
#include "Framework/System/Mod/Mod.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class TextCtrl;
class Toggle;

class UIModMgrItem : public ListCtrlItem {
 public:
  // UIModMgr listens to this while it is shown and answers by calling SetSel on the rows.
  static constexpr const char* UIModMgrItem_eSel = "UIModMgrItem_eSel";  // (item): it was tapped

  void OnInit() override;
  void OnSelect(const std::string& part) override;
  void cmdEnable();  // the toggle has changed

  // The choice has no field of its own: it is whether goSel is active. Hiding goSel for another
  // reason would undo the choice for UIModMgr too.
  bool sel() const { return goSel->ActiveSelf(); }
  void SetSel(bool on) { goSel->SetActive(on); }
  void SetEnabledMod(bool on);

  Ref<Mod> mod;

 protected:
  virtual void toggleSel();

 private:
  friend struct MembersOf<UIModMgrItem>;
  Weak<TextCtrl> textName, textVersion;
  Weak<SceneObject> goSel;
  Weak<Toggle> togEn;
};
