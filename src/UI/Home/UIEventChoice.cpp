/*
 * Lays out the question held in eventParam and reports which answer was taken. OnShow takes over
 * the callback and offers the options as two buttons or as list entries. Buttons and list both end
 * in CmdChoose, which hides the window, stores the index in EventLog::currentChoice and then calls
 * back.
 */
#include "UI/Home/UIEventChoice.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/System/Event/EventLog.h"

MEMBERS(UIEventChoice, UIDialog, list, OnSelect)

void UIEventChoice::OnShow() {
  UIDialog::OnShow();
  SetTouchHide(false);
  answered_ = std::exchange(cb, {});
  list->Remove(-1);
  // Two options become buttons if both fit half the sheet: at a width of 600, (600 - 60) / 2 = 270
  // leaves room for a TextWidth of 30.
  const bool two =
      eventParam.size() == 2 && std::ranges::all_of(eventParam, [this](auto& option) {
        constexpr float kEdges = 60, kLetter = 9;
        return static_cast<float>(Common::TextWidth(option)) * kLetter <= (background->Size().x - kEdges) / 2;
      });
  for (auto& button : {btnNegative, btnPositive}) button->SetActive(two);
  btnNegative->Parent()->SetActive(two);  // an empty row takes room as well
  list->Owner()->SetActive(!two);
  if (two) {
    SetNegativeButton(eventParam[0], nullptr);
    SetPositiveButton(eventParam[1], nullptr);
    return;
  }
  for (const std::string& option : eventParam)
    if (auto item = list->Add())
      if (SceneObject* text = item->Find("Text")) text->Get<TextCtrl>()->SetTextRaw(option);
}

void UIEventChoice::OnBtnHide() {
  if (touchHide) UIDialog::OnBtnHide();
}

void UIEventChoice::OnSelect(int index, Ref<SceneObject> item) { CmdChoose(index); }

void UIEventChoice::CmdChoose(int index) {
  Hide();
  list->Remove(-1);
  EventLog::currentChoice = index;
  Log::Info("CmdChoose:{0}", {index});
  // Called through a copy, since the callback may show this window again, and OnShow would then
  // replace answered_ while it runs.
  const GameCallback answered = answered_;
  answered({index});
}
