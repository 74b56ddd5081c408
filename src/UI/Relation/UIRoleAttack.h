// The player throws something at a foe, or tries a special skill on them, outside of any fight.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Image;
class ListCtrl;
class TextCtrl;
class ButtonCtrl;
class UIThingSelItem;

class UIRoleAttack : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnAttack();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIRoleAttack>;
  void UpdateList();
  void OnItemSel(Ref<UIThingSelItem> item, bool selected);

  Weak<TextCtrl> textTitle, textName;
  Weak<Image> icon;
  Weak<ListCtrl> listThings;
  Weak<SceneObject> tip;
  Weak<ButtonCtrl> btnAttack;
  std::string roleId, roleKey;  // of the parameter: "id;key"
  Weak<UIThingSelItem> chosen;  // one at a time
};
