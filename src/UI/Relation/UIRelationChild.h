// One's own child: its name, what it was born with, and whether it carries on. The parameter is the parent and the
// child.
#pragma once
#include "Framework/System/UI/UIDialog.h"

class Image;
class ListCtrl;
class Role;

class UIRelationChild : public UIDialog {
 public:
  void OnShow() override;
  void OnBtnSetName();
  void OnBtnInherit();
  void OnBtnGive();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIRelationChild>;
  void ShowName();
  void ShowInherit();
  void ShowThings();
  void ApplyName();

  std::string parentId, childId;
  Ref<Role> role;
  Weak<ListCtrl> list;  // of what it was born with and given
  Weak<Image> icon, imageInhert;
  Weak<TextCtrl> textHeir, textAge, tip;
};
