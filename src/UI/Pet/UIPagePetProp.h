// How far an animal has grown, what it is worth and does for its owner, and the next step: food for a level, or waking
// it to its next star.
#pragma once
#include "Framework/System/UI/PageBase.h"

class Figures;
class Pet;
class StepCtrl;
class TextCtrl;

class UIPagePetProp : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnUp();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPagePetProp>;
  Ref<Pet> Shown() const;
  void OnThing();
  void Refresh();
  void ShowHelp(Pet& pet);
  void ShowStep(Pet& pet);

  Weak<TextCtrl> textLv, textStar, textHelp;
  Weak<Figures> list, help;
  Weak<StepCtrl> step;
};
