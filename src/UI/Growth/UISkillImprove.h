// A skill at its top level: how well each of its properties turned out can still be rolled anew. Part of the page of
// levels.
#pragma once
#include "Framework/System/UI/PageBase.h"

class LockLines;
class Skill;
class StepCtrl;
class TextCtrl;

class UISkillImprove : public PageBase {
 public:
  void OnActivate() override;
  void OnTogPot(bool on);  // how well they turned out, instead of what they are worth
  void OnBtnImprove();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UISkillImprove>;
  void Refresh();
  void ShowPrice();

  Weak<LockLines> lines;
  Weak<TextCtrl> textFail, textWakeMoney;
  Weak<StepCtrl> step;
  bool showsPots = false;
};
