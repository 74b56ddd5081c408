// An animal's temper: the lines that it lends its owner, those that are still to come, and at the top star a way to
// change them. The first one stays.
#pragma once
#include "Framework/System/UI/PageBase.h"

class LockLines;
class Pet;
class StepCtrl;

class UIPagePetEntry : public PageBase {
 public:
  void OnActivate() override;
  void CmdRefresh();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPagePetEntry>;
  Ref<Pet> Shown() const;
  void OnThing();
  void Refresh();
  void ShowStep();
  void OnFixed();

  Weak<LockLines> list;
  Weak<StepCtrl> step;
};
