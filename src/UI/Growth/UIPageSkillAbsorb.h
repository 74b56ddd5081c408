// Taking other skills to pieces for the one that is shown: a tap chooses one, whole.
#pragma once
#include "Framework/System/UI/PageBase.h"
#include "Game/Growth/TakingIn.h"

class ListCtrl;
class TextCtrl;
class UIThingSelItem;

class UIPageSkillAbsorb : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnSelect();  // all that are in no use
  void OnBtnAbsorb();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageSkillAbsorb>;
  void Refresh();
  void ShowYield();
  void OnItemSel();
  std::vector<Ref<Skill>> Chosen() const;

  Weak<ListCtrl> listThings;
  Weak<TextCtrl> textGain, textCost;
  Weak<SceneObject> tip, strip, btnSelect, btnStar;
};
