// A thing in the stores of a place: who may take it, and for how much merit.
#pragma once
#include "UI/Thing/UIThingItem.h"

class UIPlaceThingBuyItem : public UIThingItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& child) override;

 private:
  void AskHowMany();
};
