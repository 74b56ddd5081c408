// Presents: the player picks things for somebody, and sees what they are worth and how much they will please.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ButtonCtrl;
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
  friend struct MembersOf<UIRoleGive>;
  using Gifts = std::vector<Ref<ThingGetEntry>>;

  void OnStartHook() override;
  virtual void ShowTotals();          // what the picked things come to
  virtual int Suggest(Thing& thing);  // how many of it
  virtual int Most(Thing& thing);
  virtual std::string GainText(const Gifts& gifts);
  Gifts GiftList(const Thing* except = nullptr);

  Weak<TextCtrl> textPower, textFeel;
  Weak<ListCtrl> listThings;
  Ref<Role> receiver;  // the first part of the parameter

 private:
  void UpdateList();
  void Choose(UIThingSelItem& item);
  bool ForMerit();
  double Gain(const Gifts& gifts);
  int Room();
  std::vector<UIThingSelItem*> ItemsOf(const std::string& tid);
  void SetPicked(UIThingSelItem* item, bool picked);

  void OnItemSel(Ref<UIThingSelItem> item, bool picked);
  void OnGiveThing(const std::string& key, int count);
  void OnUniqueCount(const std::string& tid, int count);

  Weak<TextCtrl> textPrice, textTitle;
  Weak<Image> icon;
  Weak<ButtonCtrl> btnGive;
  Weak<SceneObject> tip;
  std::vector<Weak<UIThingSelItem>> selected;  // in the order in which they were picked
};
