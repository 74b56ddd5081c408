// A skill with a button that teaches one more level of it for money alone. For lists of teachers who sell that.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class Skill;
class TextCtrl;

class UISkillItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UISkillItem>;
  void Learn(Skill& skill);
  void ShowPrice(Skill& skill);

  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, money;
  Weak<SceneObject> btn, over;  // for sale, or at its highest level
};
