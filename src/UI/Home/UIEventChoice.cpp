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
  list->Remove(-1);
  constexpr int kButtonWidth = 25;  // what half the sheet holds
  const bool two = eventParam.size() == 2 && std::all_of(eventParam.begin(), eventParam.end(), [](auto& option) {
                     return Common::TextWidth(option) <= kButtonWidth;
                   });
  if (btnNegative) btnNegative->SetActive(two);
  if (btnPositive) btnPositive->SetActive(two);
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

void UIEventChoice::OnSelect(int index, Ref<SceneObject> item) { CmdChoose(index); }

void UIEventChoice::CmdChoose(int index) {
  Hide();
  list->Remove(-1);
  EventLog::currentChoice = index;
  Log::Info("CmdChoose:{0}", {index});
  GameCallback answer = cb;
  answer();
}
