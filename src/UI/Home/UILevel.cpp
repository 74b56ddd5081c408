/*
 * Shows the levels page by page and starts the one that is pressed. The buttons made ready in
 * OnAwake are used again for each page; LevelOf turns a button's index and the current page into a
 * level. ShowPage must therefore set the page before the numbers and stars are drawn.
 */
#include "UI/Home/UILevel.h"

#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Life/GameBase.h"

MEMBERS(UILevel, UIWindow, levelBtns, textPage, totalLevel, OnBtnPrev, OnBtnNext, OnBtnLevel)

void UILevel::OnAwake() {
  UIWindow::OnAwake();
  for (SceneObject* button : ClassExtention::GetChildren(levelBtns.Get())) levelButtons.push_back(button);
  // Rounds up: with 20 buttons, 40 levels give 39 / 20 + 1 = 2 pages and 41 give 3. The lower
  // bound of 1 prevents a division by zero when there are no buttons.
  pageCount = (totalLevel - 1) / std::max(1, PageSize()) + 1;
}

void UILevel::OnShow() {
  UIWindow::OnShow();
  ShowPage(std::max(page, 0));
}

// A score of 4 opens levels 1 to 5.
bool UILevel::IsReachable(int level) { return GameBase::GetScore("0") + 1 >= level; }

void UILevel::ShowPage(int index) {
  // Numbers change with the page alone, but stars may have been won since, so they are drawn each
  // time.
  if (std::exchange(page, index) != index) UpdatePageButtons();
  UpdateLevelStars();
}

// pageCount is added so that the remainder is not negative: from page 0 of 3, (0 - 1 + 3) % 3 = 2.
void UILevel::OnBtnPrev() { ShowPage((page - 1 + pageCount) % pageCount); }
void UILevel::OnBtnNext() { ShowPage((page + 1) % pageCount); }

void UILevel::UpdatePageButtons() {
  for (int i = 0; i < PageSize(); ++i) {
    SceneObject* button = levelButtons[static_cast<size_t>(i)].Get();
    button->SetActive(LevelOf(i) <= totalLevel);
    button->Child("Text")->Get<Text>()->SetText(std::to_string(LevelOf(i)));
  }
  textPage->SetText(std::to_string(page + 1));
}

// Three stars fill a button; one without any is full as well.
void UILevel::UpdateLevelStars() {
  constexpr float kStars = 3;
  for (int i = 0; i < PageSize(); ++i) {
    const int level = LevelOf(i);
    // Levels rise with the index, so the buttons after this one are past the end too.
    if (level > totalLevel) return;
    SceneObject* button = levelButtons[static_cast<size_t>(i)].Get();
    const bool reachable = IsReachable(level);
    button->Get<Button>()->SetInteractable(reachable);
    const int stars = reachable ? EncryptedPrefs::GetInt("star" + std::to_string(level)) : 0;
    button->Get<Box>()->SetFillAmount(stars > 0 ? static_cast<float>(stars) / kStars : 1);
  }
}

void UILevel::OnBtnLevel() {
  SceneObject* pressed = UISystem::CurrentSelectedObject();
  // The button's name is its index: "3" on page 1 of 20 buttons is level 24. With nothing selected
  // the level is 0 and is turned away below.
  const int level = pressed ? LevelOf(Value(pressed->name).ToInt()) : 0;
  if (level < 1 || !IsReachable(level)) return;
  if (level >= totalLevel) {
    UIDialog::ShowDialog1(1011, 1012, 0, {this, [] { SDKSystem::ShowComment(); }});
    return;
  }
  Hide();
  App::UI()->Show("UIGame", std::to_string(level) + ";0");
}
