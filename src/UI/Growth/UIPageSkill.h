// The player's skills, by kind: what each next level takes and brings, and how much effort this year still has.
#pragma once
#include "Framework/System/UI/PageBase.h"
#include "Game/Entity/Skill/Skill.h"

class ListCtrl;
class TabCtrl;
class TextCtrl;

class UIPageSkill : public PageBase {
 public:
  void OnActivate() override;
  void OnTab(int index);     // a kind
  void OnTabSub(int index);  // a kind of weapon
  void OnBtn();              // work on breath
  void OnBtnSkillList();
  void OnBtnSkillMake();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageSkill>;
  using Skills = std::vector<Ref<Skill>>;
  void Refresh();
  void ShowEffort();
  void OnThing(Ref<Role> owner, Ref<Thing> thing);
  Skills Mine(int ofKind, int weapon) const;  // the best first; -1: of all weapons
  static bool Before(Skill& a, Skill& b);

  Weak<ListCtrl> list;
  Weak<TabCtrl> kinds, tab;
  Weak<SceneObject> tip, btn, btnMake;
  Weak<TextCtrl> textKind, textEffort, textMoney, textKnown;
  int kind = SkillKind::Atk, subTab = 0;
};
