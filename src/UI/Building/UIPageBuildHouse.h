// The houses: who lives there, what they are paid, and how many more the word of mouth brings.
#pragma once
#include "UI/Building/UIPageBuildBase.h"

class InputField;
class TextCtrl;

class UIPageBuildHouse : public UIPageBuildBase {
 public:
  void Refresh() override;
  void ShowRoom() override;
  void OnBtnCalc();  // as much as fills all beds

 protected:
  std::string Head() override;
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageBuildHouse>;
  void ShowPay();
  void ShowComing();
  void OnBtnApply();
  float Rate();  // that is typed, in coppers a head

  Weak<InputField> inputPay, inputAd;
  Weak<TextCtrl> textPay, textAddNum, textAddMax;
};
