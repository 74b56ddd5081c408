// The book of talents: which ones the family has met, and how well it knows them.
#pragma once
#include "UI/Thing/UIThingBook.h"

class Box;

class UITalentBook : public UIThingBook {};

class UITalentBookItem : public UIThingBookItem {
 public:
  void OnInit() override;

 private:
  friend struct MembersOf<UITalentBookItem>;
  Weak<Box> prog;                                                                     // toward the next level
  std::vector<Color> progColors{{0.54f, 0.43f, 0.18f, 1}, {0.25f, 0.44f, 0.29f, 1}};  // on the way, and there
};
