// What a place's shop trades in at its level. Of a good that it looks for: what that is made of; of one that it sells:
// what can be made of it for this shop. Each with what lies in the stores.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Thing.h"

class ListCtrl;
class PlaceShop;
class TextCtrl;
class UIThingSelItem;

class UIPlaceShopHelp : public UIWindow {
 public:
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlaceShopHelp>;
  void OnGoodSel(Ref<UIThingSelItem> item, bool selected);
  void OnMatSel(Ref<UIThingSelItem> item);
  void ShowMaterials(int good);
  bool IsRelated(const std::string& thing);
  OrderedMap<int> MadeOf(const std::string& thing);
  OrderedMap<int> MadeFrom(const std::string& thing);

  Weak<ListCtrl> listItem, listMat;
  Weak<TextCtrl> textItemType;
  Ref<PlaceShop> shop;
  Rows goods;
};
