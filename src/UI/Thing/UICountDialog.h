// The strip at the foot of a window that asks how many of a thing. While the number changes it shows what so many cost
// and bring; whoever asks gives it the terms:
//
//   dialog->SetTerms(26010, [price](int count) { return Terms{.step = {.money = count * price}, .brings = …}; });
#pragma once
#include "Framework/System/UI/UIDialog.h"
#include "Game/Growth/Step.h"

class Image;
class InputField;
class Role;
class StepCtrl;
class Thing;

class UICountDialog : public UIDialog {
 public:
  struct Terms {                // of so many
    Step step = {};             // what they take
    std::string brings, about;  // the largest words, and a quiet line below
  };

  int Num() const { return num; }
  void SetNum(int value);  // kept within the bounds
  virtual int MaxNum() = 0;
  int MinNum() const { return minNum; }
  void SetMinNum(int value) { minNum = value; }
  // The button says "Buy 5": `verb` is a text that is filled with the number.
  void SetTerms(int verb, std::function<Terms(int count)> terms);

  void ShowThing(Thing& thing);
  void Icon(Ref<Sprite> sprite);
  void Name(const std::string& text);
  void Desc(const std::string& text);
  Weak<TextCtrl> textMoney;  // below the question: what there is already

  void OnShow() override;

  // For the buttons of the template. Beside the strip is "Not now".
  void OnBtnHide() override { OnBtnNegative(); }
  void OnBtnAdd() { SetNum(num + stepNum); }
  void OnBtnSub() { SetNum(num - stepNum); }
  void OnBtnMax() { SetNum(MaxNum()); }

 protected:
  friend struct MembersOf<UICountDialog>;
  void OnAwake() override;
  virtual void OnConfirm() = 0;
  int stepNum = 1;
  int num = 1, minNum = 1;

 private:
  void OnInputEnd(const std::string& text);
  void ShowTerms();

  Weak<Image> icon;
  Weak<InputField> input;
  Weak<TextCtrl> textName, textDesc, textMax;
  Weak<StepCtrl> step;
  int verb = 0;
  std::function<Terms(int)> terms;
};
