// Making up a skill of one's own: out of which, as what, under which name and seal; and what came of it.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Skill/Skill.h"

class Dropdown;
class IconCtrl;
class InputField;
class StepCtrl;
class TextCtrl;

class UISkillMake : public UIWindow {
 public:
  void CmdSelSkill();
  void CmdRandName();
  void CmdSelIcon();
  void CmdMake();
  void CmdDetail();
  void CmdDetailNew();
  void CmdDelete();
  void CmdDeleteSelf();
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UISkillMake>;
  void SetSource(Ref<Skill> skill);
  void ShowNew(Ref<Skill> skill);
  void ShowStep();
  void SetIcon(const std::string& name);
  void OnSkillRemoved(const std::string& id);
  static std::string About(Skill& skill);

  Weak<SceneObject> goSource, goNew, btnDelete, btnDeleteSelf;
  Weak<IconCtrl> icon, iconNew;
  Weak<TextCtrl> name, desc, descNew, textFail;
  Weak<InputField> nameNew;
  Weak<Dropdown> typeNew;
  Weak<StepCtrl> step;
  Ref<Skill> source, made;
  std::string iconName, drawnName, drawnIcon;
};
