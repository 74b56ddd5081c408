// The pedlar's shop with its shelves, and what somebody else has for sale. The parameter is empty, a shelf,
// "SHELF;PERSON", or "SHELF;PERSON;THING" for a thing that stands first and is marked; people have no shelves.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/BaseObject.h"

class ListCtrl;
class Role;
class TabCtrl;
class TextCtrl;
class Thing;
class Toggle;
struct Purchase;

class UIShop : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnTab(int shelf);

  // The player buys so many and perhaps uses them, which is told in a few words.
  static void Buy(const Purchase& purchase, int count);
  static bool UsesAtOnce(Thing& thing);

  Purchase Offer(const std::string& tid);
  void AskHowMany(const std::string& tid);

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIShop>;
  void ShowShelf();
  void ShowMoney();
  void ShowRatio();
  void OnAutoUse(bool on);
  void OnPlayerThing(Ref<Role> owner, Ref<Thing> thing);
  void OnEquip();
  void OnShopThing(const std::string& tid, int stock);
  void Mark(const std::string& tid);
  // The cards that can be seen, with what each shows.
  template <class F>
  void EachCard(F act);

  Weak<TextCtrl> textTitle, textMoney;
  Weak<TextCtrl> textRatio;  // what somebody asks more than the pedlar
  Weak<ListCtrl> list;
  Weak<TabCtrl> tab;  // the pedlar's shelves
  Weak<Toggle> toggleAutoUse;
  Weak<SceneObject> tip;  // while there is nothing
  Weak<Role> seller;
  int shelf = 0;
  std::string wanted;  // the thing that somebody came for
};
