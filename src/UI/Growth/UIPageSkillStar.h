// Raising a skill by a star: the copies of skills that may be given for it, and the strip that says what comes of it.
// Nothing is chosen at first; a tap puts one in or takes it out.
#pragma once
#include <optional>

#include "Framework/System/UI/PageBase.h"
#include "Game/Growth/StarRaise.h"

class MaterialList;
class StepCtrl;
class TextCtrl;

class UIPageSkillStar : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnSelect();  // what is enough
  void OnBtnStar();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageSkillStar>;
  void Refresh();
  void ShowStep();

  Weak<TextCtrl> textStar, textCostExp;
  Weak<TextCtrl> textLearn;  // what a master saves
  Weak<MaterialList> listThings;
  Weak<SceneObject> hint, tip, btnSelect;
  Weak<StepCtrl> step;
  std::optional<StarRaise> raise;
};
