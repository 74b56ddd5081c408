// What one kind of things shows in the entry of a list (UIThingItem), and what its button does. A face keeps nothing:
// one serves all things of its kind. A new kind gets a class in ThingFace.cpp, and its place in Of.
#pragma once
#include <string>

class IconCtrl;
class TextCtrl;
class Thing;
class UIThingItem;

class ThingFace {
 public:
  static const ThingFace& Of(const Thing& thing);
  virtual ~ThingFace() = default;

  // What it does, in a few words and the same ones everywhere; "" for what only says it in its sentence.
  virtual std::string Effect(Thing& thing, int count = 1) const { return ""; }

  // What a weapon has to be for a skill to be used with it; "" for anything else.
  static std::string WeaponKind(Thing& thing);

  // In the books of all that there is: paler while it was never had.
  static void ShowFound(IconCtrl& icon, TextCtrl& name, bool found);

  // What so many of them bring: their effect, or else they themselves.
  static std::string Promise(Thing& thing, int count);

  virtual void ShowMine(UIThingItem& item, Thing& thing) const {}    // the player's own
  virtual void ShowOthers(UIThingItem& item, Thing& thing) const {}  // anybody else's, or nobody's
  virtual void Use(Thing& thing) const {}                            // the button of the player's own
  virtual void Learn(Thing& thing) const {}                          // the button of somebody else's
};
