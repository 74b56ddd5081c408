// Asks somebody to be more to the player than they are, with presents if that helps, or breaks it off.
#pragma once
#include "UI/Relation/UIRoleGive.h"

class ButtonCtrl;
class Dropdown;

class UIRelationMgr : public UIRoleGive {
 public:
  // Of RoleFeel, in the order in which they are offered. The parameter of the window is a role and one of these places.
  static const std::array<int, 3> kindOptions;

  void OnShow() override;
  void OnBtnCreate();
  void OnBtnBreak();

 protected:
  void OnAwake() override;
  void ShowTotals() override;
  int Suggest(Thing& thing) override;
  int Most(Thing& thing) override;
  std::string GainText(const Gifts& gifts) override;

 private:
  friend struct MembersOf<UIRelationMgr>;
  int Kind() const;
  void ShowKind();
  std::string WhyNot(int kind);  // nobody can ask for that, or ""
  std::string WhatItBrings(int kind, bool held);
  void Break();

  Weak<TextCtrl> textAdd, textChance;
  Weak<Dropdown> dropRelationType;
  Weak<ButtonCtrl> btnLeft, btnRight;
  std::vector<int> offered;  // love only between adults
};
