// The window that explains a thing: what it is, what it does, and the ways to get it, each of which leads there.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Thing.h"

class ListCtrl;
class TextCtrl;
class UIThingItem;

class UIThingInfo : public UIWindow {
 public:
  // Opens the window that suits the thing: people have one of their own.
  static void ShowThing(const Ref<Thing>& thing);
  static void ShowThing(const std::string& tid);
  static inline Ref<Thing> t;  // the one that is shown, or was last

  void OnShow() override;
  void OnBtnProperty();

 private:
  friend struct MembersOf<UIThingInfo>;

  Weak<UIThingItem> item;
  Weak<TextCtrl> textTitle, textWays, desc;
  Weak<ListCtrl> list;
  Weak<SceneObject> tip;  // while nobody knows a way
  Weak<SceneObject> btnProperty;
};

// One way to get it.
class UIThingInfoItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UIThingInfoItem>;
  Weak<TextCtrl> name, desc;
};
