// The levels of a game that is played level by level, a page of them at a time. One can go one further than ever
// before.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Text;

class UILevel : public UIWindow {
 public:
  // Set in the template.
  Weak<SceneObject> levelBtns;  // the buttons of one page, "0", "1" and so on, each with a "Text" and a "star"
  Weak<::Text> textPage;
  int totalLevel = 0;

  int PageSize() const { return static_cast<int>(levelButtons.size()); }
  int PageCount() const { return pageCount; }
  int Page() const { return page; }
  void ShowPage(int index);
  void OnBtnPrev();
  void OnBtnNext();
  void OnBtnLevel();

 protected:
  void OnAwake() override;
  void OnShow() override;

 private:
  void UpdatePageButtons();
  void UpdateLevelStars();
  int LevelOf(int button) const { return page * PageSize() + button + 1; }
  static bool IsReachable(int level);

  std::vector<Weak<SceneObject>> levelButtons;
  int page = -1, pageCount = 0;
};
