// One of the player's skills, and all that can be done with it: practise, raise its star, its lines, take others in,
// and what it does in a fight. Opens with the skill's id, and after a ";" that of a master who shows it.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Skill/Skill.h"

class ButtonCtrl;
class IconCtrl;
class TabCtrl;
class TextCtrl;

class UISkillUp : public UIWindow {
 public:
  enum Tab { Level, Star, Lines, TakeIn, Fight };

  Ref<::Skill> Skill() const { return skill; }
  Ref<Role> Master() const { return master; }  // perhaps none

  void OnTab(int index);
  void CmdDeleteSelf();
  void CmdEditName();  // of a skill that the player made up
  void OnShowBefore() override;
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UISkillUp>;
  void ShowKind();
  void Refresh();
  void ShowName();
  void OnThing(Ref<Role> owner, Ref<Thing> thing);
  std::vector<int> TabsOf(::Skill& skill) const;
  static Tab NextStep(::Skill& skill);

  Weak<TextCtrl> textTitle, textQuality, text5e, textMoney, textMind;
  Weak<IconCtrl> icon;
  Weak<TabCtrl> tab;
  Weak<ButtonCtrl> btnDeleteSelf;
  Weak<SceneObject> goInheritable, editName;
  Ref<::Skill> skill;
  Ref<Role> master;
};
