// The book of all things of a kind: which of them one has ever had, and which one has now. Other books derive from it.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/BaseObject.h"

class IconCtrl;
class ListCtrl;
class TextCtrl;
class Thing;

class UIThingBook : public UIWindow {
 public:
  // By kinds of things; `subType` is the tab that the bag has for it, and `id` the kind of weapon. -1 is for all.
  static void ShowThings(int types, int subType = -1, int id = -1);
  // These, in a window of that name; the usual one and its own title without.
  static void ShowThings(const Ids& ids, const std::string& title = "", const std::string& window = "");
  static Ids Find(int types, int subType, int id);
  // The book that is made for them, or "".
  static std::string GetThingTypeUI(int types, int subType);

  void SetThings(const Ids& ids);
  void Title(const std::string& text);
  virtual void Refresh();

  void OnShow() override;

 protected:
  friend struct MembersOf<UIThingBook>;
  Weak<TextCtrl> textTitle, textNum, textOwn;
  Weak<ListCtrl> list;
  Ids things;
};

// A thing of the book, fully grown. Its seal is pale until one has had it.
class UIThingBookItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 protected:
  friend struct MembersOf<UIThingBookItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name;
  Ref<Thing> thing;
};
