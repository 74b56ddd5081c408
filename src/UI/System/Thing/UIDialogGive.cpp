/*
 * Asks for a count of some thing and reports the answer as an event and to a callback. OnShow
 * clears the earlier question and finds the thing from the window parameter; ShowNum then sets
 * title, limit and callback. The buttons and typed text change the number through SetNum, which
 * keeps it in bounds and rewrites the input.
 */
#include "UI/System/Thing/UIDialogGive.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/InputField.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIDialogGive, UIDialog, icon, input, textMoney, textName, textDesc, stepNum, OnBtnAdd, OnBtnSub, OnBtnMax,
        OnBtnMin)

Found<UIDialogGive> UIDialogGive::ShowNum(const std::string& parameter, int most, const std::string& title,
                                          GameCallback callback) {
  auto* dialog = dynamic_cast<UIDialogGive*>(GameUtil::ShowWindow("UIDialogGive", parameter).Get());
  if (!dialog) return nullptr;
  if (!title.empty()) dialog->Title(title);
  // The limit comes before the number, because SetNum clamps against it.
  dialog->SetMaxNum(most);
  dialog->SetNum(1);
  dialog->callback = std::move(callback);
  return dialog;
}

void UIDialogGive::OnAwake() {
  UIDialog::OnAwake();
  input->onEndEdit.Add(this, &UIDialogGive::OnInputEnd);
}

// Whoever opens it says the rest afterwards; nothing of an earlier question stays.
void UIDialogGive::OnShow() {
  UIDialog::OnShow();
  callback = nullptr;
  maxNum = 0;
  minNum = 1;
  thing = nullptr;
  Title(C::Text(3727));
  SetNegativeButton("", {});
  SetPositiveButton("", {this, &UIDialogGive::OnConfirm});

  const auto pieces = Split(windowParam, ";");
  tid = pieces[0];
  const std::string roleId = pieces.size() > 1 ? pieces[1] : GameUtil::PlayerId;
  if (roleId != "0") {
    auto role = RoleSystem::active->GetRole(roleId);
    thing = role ? role->GetThing(tid) : nullptr;
    textMoney->SetTextFormat({thing ? thing->count : 0});
  } else {
    if (!tid.empty()) thing = ThingFactory::Create(tid);
    textMoney->SetTextFormat({0});
  }
  if (thing) {
    Icon(thing->IconSprite());
    Name(thing->DisplayName());
    Desc(thing->GetDesc());
  }
  SetNum(1);
}

void UIDialogGive::Icon(Ref<Sprite> sprite) { icon->SetSprite(std::move(sprite)); }
void UIDialogGive::Name(const std::string& text) { textName->SetTextRaw(text); }
void UIDialogGive::Desc(const std::string& text) { textDesc->SetTextRaw(text); }

// A maxNum of 0 means none was set: then the thing's count is the limit, or 0 without a thing.
int UIDialogGive::MaxNum() { return maxNum != 0 ? maxNum : thing ? thing->count : 0; }

void UIDialogGive::SetNum(int value) {
  // Within 1 to 5, 9 becomes 5 and 0 becomes 1. The minimum wins over a smaller maximum, so with
  // nothing left num is still 1 and OnConfirm has to refuse.
  num = value < minNum ? minNum : std::max(minNum, std::min(value, MaxNum()));
  input->SetText(std::to_string(num));
}

void UIDialogGive::OnInputEnd(const std::string& text) {
  auto typed = ParseWhole(text);
  // Text that does not parse as a whole number brings the last number back.
  SetNum(typed ? ClampToInt(*typed) : num);
}

void UIDialogGive::OnConfirm() {
  const int count = std::min(num, MaxNum());
  if (count < minNum) return;
  // Copied first, because a listener to the event may show this dialog again, and OnShow clears
  // callback.
  const GameCallback tell = callback;
  Common::Emit(Event::GiveThing, {tid, count});
  if (tell) tell({count});
}
