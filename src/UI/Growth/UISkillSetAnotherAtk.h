// A trick that strikes a second time: with which skill, and with which weapon. What is chosen holds at once.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Skill/SkillSpecial.h"

class IconCtrl;
class TextCtrl;

class UISkillSetAnotherAtk : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnSelSkillAtk();
  void OnBtnSelWeapon();

 private:
  friend struct MembersOf<UISkillSetAnotherAtk>;
  void Refresh();
  static void ShowSlot(Thing* thing, IconCtrl& icon, TextCtrl& name);

  Weak<TextCtrl> textPower, name1, name2;
  Weak<IconCtrl> icon1, icon2;
  Ref<SkillSpecial> skill;
};
