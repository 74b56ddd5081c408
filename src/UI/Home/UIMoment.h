// A great moment of a life, which has the screen for itself: a seal, one sentence, what came of it, and "Go on".
#pragma once
#include "Framework/System/UI/UIDialog.h"

class Image;
class Sprite;

class UIMoment : public UIDialog {
 public:
  // The seal is a character, or that of somebody whose id is given; two of them stand side by side.
  void Tell(const std::string& seals, const std::string& sentence, const std::string& figures, GameCallback then);

 private:
  friend struct MembersOf<UIMoment>;
  Ref<Sprite> SealOf(const std::string& what) const;
  Weak<Image> seal, secondSeal;
  Weak<TextCtrl> textFigures;
  Color sealColor{0.647f, 0.216f, 0.173f, 1};
};
