// A fight level that members can be sent to: who waits there, and what a fight takes. A tap chooses it.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class TextCtrl;

class UIFightLevelSelItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& child) override;
  void ShowChosen();

 private:
  friend struct MembersOf<UIFightLevelSelItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, num;
  Weak<SceneObject> btn, on;
};
