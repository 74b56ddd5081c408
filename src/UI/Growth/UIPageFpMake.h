// Making room for breath: warm and cool are gathered and settle together, in one press or each by itself; and what was
// spent is drawn in again.
#pragma once
#include "Framework/System/UI/PageBase.h"
#include "Game/Growth/Breath.h"

class Box;
class StepCtrl;
class TextCtrl;

class UIPageFpMake : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnPosAdd() { Gather(Breath::Warm); }
  void OnBtnNegAdd() { Gather(Breath::Cool); }
  void OnBtnMake();      // lets them settle
  void OnBtnMakeEasy();  // all of it
  void OnBtnFpAdd();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageFpMake>;
  Breath Now() const;
  int64_t Effort() const;
  void Refresh();
  void ShowSide(Breath::Side side, Box* amount, Text* number, SceneObject* button);
  static void ShowButton(SceneObject* button, const Step& step, int words);
  void Gather(Breath::Side side);
  void Take(const Step& step);

  Weak<Box> imageFp, imagePos, imageNeg;
  Weak<Text> textFp, textPos, textNeg;
  Weak<SceneObject> btnFpAdd, btnPosAdd, btnNegAdd, btnMake;
  Weak<TextCtrl> textFpLimit, textFpType;
  Weak<StepCtrl> step;
  bool beyond = false;  // the player has agreed to gather more than will settle
};
