// The lines of a skill: small gains beside what it is for, which come into force star by star. Lines of a skill that
// the player made up can be exchanged for those of another.
#pragma once
#include "Framework/System/UI/PageBase.h"
#include "Game/Entity/Skill/Skill.h"

class IconCtrl;
class LockLines;
class StepCtrl;
class TextCtrl;

class UIPageSkillEntry : public PageBase {
 public:
  void OnActivate() override;
  void CmdSelSkill();
  void CmdCombine();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageSkillEntry>;
  Ref<Skill> Shown() const;
  void Refresh();
  void ShowLines();
  void ShowMaterial();
  void ShowStep();
  std::string Instead(const std::string& prop) const;

  Weak<LockLines> lines;
  Weak<SceneObject> goCombine, made;  // in their stead for skills that nobody made up
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, num, desc;
  Weak<StepCtrl> step;
  Ref<Skill> material;
};
