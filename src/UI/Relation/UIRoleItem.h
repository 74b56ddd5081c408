// A person in a list: seal, name, what they are, how strong, and a button to have to do with them.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class Role;
class TextCtrl;

class UIRoleItem : public ListCtrlItem {
 public:
  enum class ShowType { ThisPlace, OtherPlace };  // whether the player is with them this year
  static inline ShowType showType = ShowType::ThisPlace;

  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& name) override;

 protected:
  friend struct MembersOf<UIRoleItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, num, btnText;
  Weak<SceneObject> fighted, btn;
  Ref<Role> role;  // of the row in `data`, unless a subclass has set it
};
