// How many: of a thing to give, use, buy or build. The answer is announced as "give_thing" (key, count) and given to
// whoever asked.
#pragma once
#include "Framework/System/UI/UIDialog.h"

class Image;
class InputField;
class Thing;

class UIDialogGive : public UIDialog {
 public:
  // The parameter is the key of a thing of the player, or "KEY;ROLE"; with the role "0" the id of any thing. At most 0
  // means all that there is.
  static Found<UIDialogGive> ShowNum(const std::string& parameter, int most, const std::string& title,
                                     GameCallback callback);

  int Num() const { return num; }
  void SetNum(int value);  // kept within the bounds
  int MaxNum();
  void SetMaxNum(int value) { maxNum = value; }
  int MinNum() const { return minNum; }
  void SetMinNum(int value) { minNum = value; }
  void Icon(Ref<Sprite> sprite);
  void Name(const std::string& text);
  void Desc(const std::string& text);
  Weak<TextCtrl> textMoney;  // the line below: what there is, or what it costs

  void OnShow() override;

  // For the buttons of the template.
  void OnBtnAdd() { SetNum(num + stepNum); }
  void OnBtnSub() { SetNum(num - stepNum); }
  void OnBtnMax() { SetNum(MaxNum()); }
  void OnBtnMin() { SetNum(minNum); }

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIDialogGive>;
  void OnInputEnd(const std::string& text);
  void OnConfirm();

  Weak<Image> icon;
  Weak<InputField> input;
  Weak<TextCtrl> textName, textDesc;
  int stepNum = 1;

  Ref<Thing> thing;
  std::string tid;
  int num = 1, maxNum = 0, minNum = 1;
  GameCallback callback;
};
