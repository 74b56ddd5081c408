// Presents: the player picks things for somebody, and sees what they are worth and how much they will please.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Image;
class ListCtrl;
class Role;
class TextCtrl;
class Thing;
class ThingGetEntry;
class UIThingSelItem;

class UIRoleGive : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnGive();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIRoleGive>;
  using Gifts = std::vector<Ref<ThingGetEntry>>;

  void UpdateList();
  void ShowTotals();
  void Choose(UIThingSelItem& item);
  int Suggest(Thing& thing);
  Gifts GiftList(const Thing* except = nullptr);
  double PreviewFeel(const Thing* except = nullptr);
  std::vector<UIThingSelItem*> ItemsOf(const std::string& tid);
  void SetPicked(UIThingSelItem* item, bool picked);

  void OnItemSel(Args& args);
  void OnGiveThing(Args& args);
  void OnUniqueCount(const std::string& tid, int count);

  Weak<TextCtrl> textPower, textPrice, textFeel, textTitle;
  Weak<Image> icon;
  Weak<ListCtrl> listThings;
  Weak<SceneObject> tip;
  Ref<Role> receiver;
  std::vector<Weak<UIThingSelItem>> selected;  // in the order in which they were picked
};
