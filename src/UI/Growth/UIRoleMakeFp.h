// Breath: what the player makes of it with a technique, and the passages that it opens. One slider says how much effort
// a step may take. Opens with the id of a technique, or for the one in use.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Skill/SkillFp.h"

class IconCtrl;
class Slider;
class TabCtrl;
class TextCtrl;

class UIRoleMakeFp : public UIWindow {
 public:
  static constexpr const char* eSpeed = "UIRoleMakeFp_eSpeed";  // () how much effort has changed

  Ref<SkillFp> Skill() const { return skill; }
  int64_t Effort() const;  // for one step

  void OnSlider(float value);
  void OnShowBefore() override;
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIRoleMakeFp>;
  void Refresh();
  void OnThing(Ref<Role> owner, Ref<Thing> thing);

  Weak<TextCtrl> textSkill, textMoney, textMind, textSpeed;
  Weak<IconCtrl> icon;
  Weak<Slider> slider;
  Ref<SkillFp> skill;
};
