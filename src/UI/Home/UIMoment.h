// A great moment of a life, which has the screen for itself: a seal, one sentence, what came of it, and "Go on".
#pragma once
#include "Framework/System/UI/UIDialog.h"

class Image;

class UIMoment : public UIDialog {
 public:
  void Tell(const std::string& character, const std::string& sentence, const std::string& figures, GameCallback then);

 private:
  friend struct MembersOf<UIMoment>;
  Weak<Image> seal;
  Weak<TextCtrl> textFigures;
  Color sealColor{0.647f, 0.216f, 0.173f, 1};
};
