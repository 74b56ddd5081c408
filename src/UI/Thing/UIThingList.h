// Things that are granted, with a sentence about them: the reward of a task, what a purchase brings.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;
class ThingGetEntry;

class UIThingList : public UIWindow {
 public:
  // What is empty stays as it was shown last.
  static void ShowThings(const std::vector<Ref<ThingGetEntry>>& things, const std::string& about,
                         const std::string& title);
  void Things(const std::vector<Ref<ThingGetEntry>>& things);
  void Desc(const std::string& text);
  void Title(const std::string& text);

  void OnShow() override;

 private:
  friend struct MembersOf<UIThingList>;
  Weak<TextCtrl> textTitle, textName;
  Weak<ListCtrl> listThings;
};
