// What the next star of one's own asks for: what is met has a tick, and a tap on what isn't tells what helps.
#pragma once
#include "Framework/App/BaseScript.h"

class Role;
class RoleStarStep;

class StarConditions : public BaseScript {
 public:
  void Show(Role& role, const RoleStarStep& star);
  void OnLevel();
  void OnSkill();
  void OnPower();

 private:
  friend struct MembersOf<StarConditions>;
  Weak<SceneObject> level, skill, power;
  Weak<Role> role;
};
