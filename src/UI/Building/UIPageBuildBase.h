// The page of one kind of building. It shows what the building is set to; what the player changes there is a draft
// until the window's button is pressed.
#pragma once
#include "Framework/System/UI/PageBase.h"
#include "Game/Entity/Place/Building.h"

class InputField;
class UIPlaceBuilding;

class UIPageBuildBase : public PageBase {
 public:
  int upDesc = 0;  // set in the template: what so much room is good for, a text with one number

  void OnActivate() override;
  virtual void Refresh();
  virtual void ShowRoom();  // all that building on changes: how much there is, and what one more level brings

 protected:
  friend struct MembersOf<UIPageBuildBase>;
  virtual std::string Head() = 0;               // how much room there is
  static constexpr int kMostMoney = 100000000;  // that a building may be given for a year

  UIPlaceBuilding& TheWindow();
  Place& ThePlace();
  template <class T>
  T& The() {
    return dynamic_cast<T&>(TheBuilding());
  }
  // Whole numbers in a field, kept within bounds.
  static int Number(InputField& field);
  static int Bound(InputField& field, int most);

 private:
  Building& TheBuilding();
};
