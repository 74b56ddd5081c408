// A thing and how much of it: a row of rewards, of loot, of whatever was granted. A tap on its seal explains it.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class TextCtrl;

class UIThingItemSimple : public ListCtrlItem {
 public:
  void OnInit() override;  // shows a ThingGetEntry
  void Show(const std::string& tid, const std::string& number, const char* color = "ink");

 private:
  friend struct MembersOf<UIThingItemSimple>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, num;
};
