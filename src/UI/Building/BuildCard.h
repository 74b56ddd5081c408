// What a building is set to, on a card that is tapped to choose another: a skill, a weapon, a teacher. Dashed, with a
// hint, while nothing is chosen.
#pragma once
#include "Framework/App/BaseScript.h"

class Box;
class Image;
class TextCtrl;
class Thing;

class BuildCard : public BaseScript {
 public:
  void Show(Thing& thing, const std::string& about, float progress = -1);  // below 0: without a bar
  void ShowNone(const std::string& title, const std::string& hint);

 private:
  friend struct MembersOf<BuildCard>;
  Weak<SceneObject> card, slot, bar, chosen, none;
  Weak<Image> icon;
  Weak<Box> fill;
  Weak<TextCtrl> name, about, title, hint;
};
