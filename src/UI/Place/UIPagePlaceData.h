// How a place stands: its level, its name in the country, its money, and what its buildings cost and bring in a year.
#pragma once
#include "UI/Place/PlacePage.h"

class ListCtrl;
class Role;
class TextCtrl;
class Thing;

class UIPagePlaceData : public PlacePage {
 public:
  void OnPopPrestige();  // what the prestige is made of, for the bubble

 protected:
  void OnAwake() override;
  void Refresh() override;

 private:
  friend struct MembersOf<UIPagePlaceData>;
  void ShowLevel();
  void ShowMoney(int money);
  void RefreshList();
  void OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing);

  Weak<TextCtrl> textName, textPrestige, textFame, textContri, textMoney;
  Weak<SceneObject> accounts;  // the list with its heading: nothing of it is there without buildings
  Weak<ListCtrl> list;
};
