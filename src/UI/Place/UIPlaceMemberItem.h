// A member of a place in the list of "UIPlace": its post and merit, or where it is sent to fight.
#pragma once
#include "UI/Relation/UIRoleItem.h"

class ButtonCtrl;
class PlaceMember;

class UIPlaceMemberItem : public UIRoleItem {
 public:
  const Ref<PlaceMember>& Member() const { return member; }
  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& name) override;
  void UpdateType();
  void UpdateDesc();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlaceMemberItem>;
  std::string FightText();

  Weak<ButtonCtrl> btnBg;
  Ref<PlaceMember> member;
};
