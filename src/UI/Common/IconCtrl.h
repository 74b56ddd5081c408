// The square icon of a thing or a person: its seal, a number at the bottom (level or count) in the colour of its
// quality, its stars at the top, and perhaps a word beside it. Goes on the object of the image.
#pragma once
#include "Framework/App/BaseScript.h"

class Role;
class Sprite;
class TextCtrl;
class Thing;

class IconCtrl : public BaseScript {
 public:
  // Set in the template. Only `left` may be missing.
  Weak<TextCtrl> up, down, left;
  bool opensWork = false;  // a tap opens what the player does with the thing, instead of explaining it

  Ref<Sprite> sprite() const;
  void SetSprite(Ref<Sprite> sprite);

  // Shows a thing by its row, and explains it when it is tapped.
  const std::string& ThingId() const { return tid_; }
  void SetThingId(const std::string& id);
  void SetThing(const Ref<Thing>& thing);  // one that somebody has
  // Shows a person with portrait, level and stars.
  void SetRole(Ref<Role> role);
  void UpdateRole();

  // Its parts. A number of 0 is not shown.
  void SetDown(int number);
  void SetLevel(int level) { SetDown(level); }
  void SetUp(int number);
  void SetStar(int star);
  void SetDownString(const std::string& text);
  void SetLeft(const std::string& text);
  void SetQuality(int grade);

  void OnClick();

 protected:
  void OnAwake() override;

 private:
  std::string tid_;
  Ref<Thing> thing_;
  Ref<Role> role_;
};
