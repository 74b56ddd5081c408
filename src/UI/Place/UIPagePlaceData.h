// How a place stands: its level, its name in the country, its money, and what its buildings cost and bring in a year.
#pragma once
#include "Framework/System/UI/PageBase.h"

class ListCtrl;
class Place;
class Role;
class TextCtrl;
class Thing;

class UIPagePlaceData : public PageBase {
 public:
  void OnActivate() override;
  void OnPopPrestige();  // what the prestige is made of, for the bubble

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPagePlaceData>;
  void Refresh();
  void ShowLevel();
  void ShowMoney(int money);
  void RefreshList();
  void OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing);

  Weak<TextCtrl> textName, textPrestige, textFame, textContri, textMoney;
  Weak<SceneObject> accounts;  // the list with its heading: nothing of it is there without buildings
  Weak<ListCtrl> list;
  Ref<Place> place;
};
