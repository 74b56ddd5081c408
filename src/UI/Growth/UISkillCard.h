// A skill of the player's on the page of skills: how far it is, what the next level takes, and what it would bring.
#pragma once
#include "UI/Thing/UIThingItem.h"

class Box;

class UISkillCard : public UIThingItem {
 public:
  void OnInit() override;

 private:
  friend struct MembersOf<UISkillCard>;
  Weak<TextCtrl> textCost, textGain, textLevel;
  Weak<Box> prog;  // of all its levels
};
