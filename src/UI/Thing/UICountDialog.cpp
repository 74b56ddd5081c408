/*
 * Keeps a chosen number within its bounds and shows what so many cost and bring. The buttons and
 * the typed text all go through SetNum, which writes the number back and calls ShowTerms. The
 * opener calls SetTerms after OnShow, since OnShow clears the terms; a derived class supplies
 * MaxNum and OnConfirm.
 */
#include "UI/Thing/UICountDialog.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/InputField.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Growth/StepCtrl.h"

MEMBERS(UICountDialog, UIDialog, icon, input, textMoney, textName, textDesc, textMax, step, stepNum, OnBtnAdd, OnBtnSub,
        OnBtnMax)

namespace {
constexpr int kYes = 3, kHowMany = 3816, kAll = 26003;
}

void UICountDialog::OnAwake() {
  UIDialog::OnAwake();
  input->onEndEdit.Add(this, &UICountDialog::OnInputEnd);
}

// Whoever opens it says the rest afterwards; nothing of an earlier question stays.
void UICountDialog::OnShow() {
  UIDialog::OnShow();
  minNum = 1;
  verb = kYes;
  terms = nullptr;
  Title(C::Text(kHowMany));
  SetNegativeButton("", {});
  SetPositiveButton(kYes, {this, &UICountDialog::OnConfirm});
}

void UICountDialog::ShowThing(Thing& thing) {
  Icon(thing.IconSprite());
  Name(thing.DisplayName());
  Desc(thing.GetDesc());
}
void UICountDialog::Icon(Ref<Sprite> sprite) { icon->SetSprite(std::move(sprite)); }
void UICountDialog::Name(const std::string& text) { textName->SetTextRaw(text); }
void UICountDialog::Desc(const std::string& text) { textDesc->SetTextRaw(text); }

void UICountDialog::SetNum(int value) {
  // The lower bound wins when the two conflict: with a minimum of 1 and a maximum of 0 the number
  // is 1.
  num = std::max(minNum, std::min(value, MaxNum()));
  input->SetText(std::to_string(num));
  ShowTerms();
}

void UICountDialog::OnInputEnd(const std::string& text) {
  auto typed = ParseWhole(text);
  // Text that is no whole number brings back the last number; a huge one is cut to an int first
  // and then to the bounds.
  SetNum(typed ? ClampToInt(*typed) : num);
}

void UICountDialog::SetTerms(int verbId, std::function<Terms(int)> ofSoMany) {
  verb = verbId;
  terms = std::move(ofSoMany);
  ShowTerms();
}

void UICountDialog::ShowTerms() {
  // Without terms an empty set is shown, which clears what an earlier question left in the strip.
  const Terms now = terms ? terms(num) : Terms();
  step->Show(now.step, *GameUtil::Player(), now.brings, now.about);
  textMax->SetTextRaw(C::Format(kAll, {GameUtil::BigNumText(MaxNum())}));
  textPositive->SetTextRaw(C::Format(verb, {GameUtil::BigNumText(num)}));
}
