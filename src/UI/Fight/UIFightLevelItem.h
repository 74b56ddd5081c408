// A fight level on its card: who waits there, how often one may come, and on the button what it takes.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class Role;
class TextCtrl;

class UIFightLevelItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& child) override;

 protected:
  friend struct MembersOf<UIFightLevelItem>;
  void OnAwake() override;
  std::string Level() const { return data.ToStr(); }

  Weak<SceneObject> btn;

 private:
  Ref<Role> Opponent() const;  // none on a floor
  void ShowState();
  void OnEffort(Ref<Object>, Ref<Role> who);
  void Go();

  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, num, btnText;
};
