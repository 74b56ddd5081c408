// A building that stands: under its roof, with its level or how many there are.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class TextCtrl;

class UIThingBuildItem : public ListCtrlItem {
 public:
  void OnInit() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIThingBuildItem>;
  void UpdateName();

  Weak<IconCtrl> icon;
  Weak<TextCtrl> name;
};
