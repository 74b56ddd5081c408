// The strip at the foot of a sheet that sells one step of getting better: what it takes, what it brings, and the
// button. Show it again whenever the step has changed; it never computes one.
#pragma once
#include "Framework/App/BaseScript.h"

class ButtonCtrl;
class ListCtrl;
class Role;
class TextCtrl;
struct Step;

class StepCtrl : public BaseScript {
 public:
  Weak<ListCtrl> costs;
  Weak<TextCtrl> gain, note, chance;
  Weak<ButtonCtrl> button;
  Weak<SceneObject> arrow;

  // `brings` in the largest words, `about` below it. Why it can't be taken, or what is missing, stands in its place.
  // For want of a star of one's own the button leads there.
  void Show(const Step& step, Role& payer, const std::string& brings, const std::string& about);

 private:
  void ShowCosts(const Step& step, Role& payer);
};
