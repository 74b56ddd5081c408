// A line in the yearly accounts of a place: what its buildings of a kind cost, bring, and leave.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class ButtonCtrl;
class PlaceDataItem;
class TextCtrl;

class UIPlaceDataItem : public ListCtrlItem {
 public:
  void OnInit() override;
  bool ShowDesc() const;
  void ShowDesc(bool show);

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIPlaceDataItem>;
  void OnPropDown(size_t button);
  void OnPropUp() { ShowDesc(false); }

  Weak<TextCtrl> name, sub, add, get;
  std::vector<Weak<ButtonCtrl>> btnProp;  // held down, they explain the cost and the yield
  std::string desc;
};
