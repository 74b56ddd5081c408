// The big table: who sits at it, what they are paid, and taking on new people once a year.
#pragma once
#include "UI/Building/UIPageBuildBase.h"

class ListCtrl;
class PlaceMember;
class Role;
class TextCtrl;
class Toggle;
class UIThingSelItem;

class UIPageBuildCenter : public UIPageBuildBase {
 public:
  void Refresh() override;

 protected:
  std::string Head() override;
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageBuildCenter>;
  void ShowMembers();
  void ShowPay();
  void ShowFee();
  void OnRoleSelected(Ref<UIThingSelItem> item);
  void OnMember(Ref<PlaceMember> member);
  void OnBtnRecruit();
  void TakeOn();

  Weak<ListCtrl> listRoles;
  Weak<SceneObject> nobody;
  Weak<Toggle> togMoney, togReplace;
  Weak<TextCtrl> textState, textPay, textFee, textDinner;
};
