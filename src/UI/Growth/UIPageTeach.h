// What somebody can be taught: for each kind of skills what they do now, and what the player could show them instead.
#pragma once
#include <optional>

#include "Framework/System/UI/PageBase.h"
#include "Game/Growth/Teaching.h"

class MaterialList;
class StepCtrl;
class TabCtrl;
class TextCtrl;

class UIPageTeach : public PageBase {
 public:
  void OnActivate() override;
  void OnKind(int index);
  void CmdLearn();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageTeach>;
  void OnThing();
  void Refresh();
  void ShowStep();
  void Teach();

  Weak<TabCtrl> kinds;
  Weak<MaterialList> listThings;
  Weak<TextCtrl> textCostExp;
  Weak<SceneObject> tip;
  Weak<StepCtrl> step;
  std::optional<Teaching> teaching;
  int kind = SkillKind::Atk;
};
