/*
 * Lets the player pick a level by way of its place and sends the choice out as an event. OnShow
 * gathers names and levels in step, so the dropdown's index finds the levels that OnPlaceChanged
 * lists. Choose keeps the picked id in the window while places are switched, and OnBtnOK closes
 * the window and emits it.
 */
#include "UI/Place/UIPlaceLevelSel.h"

#include "Engine/UI/Dropdown.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "UI/Place/UIFightLevelSelItem.h"

MEMBERS(UIPlaceLevelSel, UIWindow, dropPlace, list, OnBtnOK)

void UIPlaceLevelSel::OnAwake() {
  UIWindow::OnAwake();
  dropPlace->onValueChanged.Add(this, &UIPlaceLevelSel::OnPlaceChanged);
}

// The place of the level that is chosen, else one's own, comes first to mind.
void UIPlaceLevelSel::OnShow() {
  UIWindow::OnShow();
  PopIn();
  chosen = windowParam;
  levels.clear();
  std::vector<std::string> names;
  int at = 0;
  const std::string home = GameUtil::Player()->ClassId();
  for (auto& row : PlaceSystem::active->AllData()) {
    Ids ids = Place::ParseLevels(row);
    std::erase_if(ids, [](auto& id) { return FightSystem::GetLevelRoles(id).empty(); });  // nobody to send people to
    // Skipped before either list grows, so a place without usable levels can't shift the indexes.
    if (ids.empty()) continue;
    // The size before the name is added is the index it will get: with two names listed, this
    // place becomes 2. If nothing matches, the first place stays selected.
    if (chosen.empty() ? row->Text("id") == home : Contains(ids, chosen)) at = static_cast<int>(names.size());
    names.push_back(ConfigRowUtil::GetName(row));
    levels.push_back(std::move(ids));
  }
  dropPlace->ClearOptions();
  dropPlace->AddOptions(names);
  dropPlace->SetValue(at);
  // Fills the list directly, even if the index is the same as at the last opening.
  OnPlaceChanged();
}

void UIPlaceLevelSel::OnPlaceChanged() {
  // A negative value turns into a huge one here, so the single check below also catches -1 and
  // gives an empty list.
  const auto at = static_cast<size_t>(dropPlace->GetValue());
  list->UpdateData(at < levels.size() ? levels[at] : Ids());
}

void UIPlaceLevelSel::Choose(const std::string& level) {
  // Choosing the same level twice clears the choice. The rows are told afterwards, so that they
  // show the new state.
  chosen = level == chosen ? "" : level;
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIFightLevelSelItem>(i)) item->ShowChosen();
}

void UIPlaceLevelSel::OnBtnOK() {
  Hide();
  // An empty id is sent as well, and means that no level is chosen.
  Common::Emit(Event::PlaceLevelSel, {chosen});
}
