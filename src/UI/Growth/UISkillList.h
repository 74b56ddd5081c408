// All skills of the country, the strongest first. Those that the player doesn't know stand there pale.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UIWindow.h"

class IconCtrl;
class ListCtrl;
class TextCtrl;

class UISkillList : public UIWindow {
 public:
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UISkillList>;
  Weak<ListCtrl> list;
  Weak<TextCtrl> textGet;
  int all = 0;
};

// One of them: a row of table "thing".
class UISkillListItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnUpdate() override;

 private:
  friend struct MembersOf<UISkillListItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name;
};
