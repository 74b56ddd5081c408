// A thing on a shelf: what it does, what it costs, how many are left, and the button that buys one. What is bought in
// numbers asks how many.
#pragma once
#include "UI/Thing/UIThingItem.h"

class UIThingBuyItem : public UIThingItem {
 public:
  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& name) override;
  void ShowPrice();   // in red when it can't be paid
  void ShowEffect();  // anew when the player wears something else
  void Mark(bool on);

 private:
  friend struct MembersOf<UIThingBuyItem>;
  Weak<TextCtrl> textCount;
  Weak<SceneObject> sel;
};
