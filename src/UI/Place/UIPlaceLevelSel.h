// Where members are sent to fight: the levels of the places that have any. Whoever opened it hears the answer as
// "place_level_sel"; the parameter is what is chosen now.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/BaseObject.h"

class Dropdown;
class ListCtrl;
class UIFightLevelSelItem;

class UIPlaceLevelSel : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnOK();
  const std::string& Chosen() const { return chosen; }
  void Choose(const std::string& level);  // once more lets it go

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlaceLevelSel>;
  void OnPlaceChanged();

  Weak<Dropdown> dropPlace;
  Weak<ListCtrl> list;
  std::vector<Ids> levels;  // by option
  std::string chosen;
};
