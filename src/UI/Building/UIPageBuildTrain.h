// The yard: which skill of the place is trained there, with what weapon, by how many people and for how much money.
#pragma once
#include "UI/Building/UIPageBuildBase.h"

class BuildCard;
class Toggle;

class UIPageBuildTrain : public UIPageBuildBase {
 public:
  void Refresh() override;

  // For the buttons of the template.
  void OnBtnSelSkillAtk();
  void OnBtnSelWp();
  void OnBtnFree();
  void OnBtnCalc();

 protected:
  std::string Head() override;
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageBuildTrain>;
  void ShowTarget();
  void BoundPeople();
  void OnBtnApply();
  void Save();

  Weak<BuildCard> cardSkill, cardWeapon;
  Weak<Toggle> togSkill, togWeapon;  // whether people carry it
  Weak<InputField> inputMoney, inputPeople;
  std::string skill, weapon;  // chosen, and not yet settled
};
