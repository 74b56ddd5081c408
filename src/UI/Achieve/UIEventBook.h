// The book of stories, a chapter each: what one has met of them, and what may be asked again.
#pragma once
#include "UI/Common/RewardItem.h"
#include "UI/Thing/UIThingBook.h"

class TabCtrl;

class UIEventBook : public UIThingBook {
 public:
  void OnShow() override;
  void Refresh() override {}  // its entries are no things
  void CmdType(int index);
  void ShowUses();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIEventBook>;
  Weak<ListCtrl> listType;  // of chapters
  Weak<TextCtrl> textHead;
  std::vector<int> chapters;

  void ShowChapters(int chosen);
};

class UIEventBookItem : public RewardItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;
};
