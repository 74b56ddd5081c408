// The study: which skill of the place is worked out there, by whom, and what they may spend on it in a year.
#pragma once
#include "UI/Building/UIPageBuildBase.h"

class BuildCard;

class UIPageBuildStudy : public UIPageBuildBase {
 public:
  void Refresh() override;
  void ShowRoom() override;

  // For the buttons of the template.
  void OnBtnSelSkillAtk();
  void OnBtnSelRole();
  void OnBtnCalc();

 protected:
  std::string Head() override;
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageBuildStudy>;
  void ShowTarget();
  void Apply();

  Weak<BuildCard> cardSkill, cardRole;
  Weak<InputField> inputMoney, inputMind;
  std::string skill, teacher;  // chosen, and not yet settled
};
