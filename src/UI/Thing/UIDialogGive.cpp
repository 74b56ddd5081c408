/*
 * Lets the player pick a number of one thing and reports it as Event::GiveThing and to the
 * opener's callback. OnShow looks the thing up and wipes the limit and callback of the last
 * showing, so ShowNum has to set its own after the window is shown.
 */
#include "UI/Thing/UIDialogGive.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIDialogGive, UICountDialog)

Found<UIDialogGive> UIDialogGive::ShowNum(const std::string& parameter, int most, const std::string& title,
                                          GameCallback callback) {
  auto* dialog = dynamic_cast<UIDialogGive*>(GameUtil::ShowWindow("UIDialogGive", parameter).Get());
  if (!dialog) return nullptr;
  if (!title.empty()) dialog->Title(title);
  dialog->SetMaxNum(most);
  dialog->SetNum(1);
  dialog->callback = std::move(callback);
  return dialog;
}

void UIDialogGive::OnShow() {
  UICountDialog::OnShow();
  callback = nullptr;
  maxNum = 0;
  thing = nullptr;
  const auto pieces = Split(windowParam, ";");
  tid = pieces[0];
  const std::string roleId = pieces.size() > 1 ? pieces[1] : GameUtil::PlayerId;
  if (roleId != "0") {
    auto role = RoleSystem::active->GetRole(roleId);
    thing = role ? role->GetThing(tid) : nullptr;
  } else if (!tid.empty()) {
    thing = ThingFactory::Sample(tid);
  }
  // A sample has no owner and shows 0 here, whatever its own count.
  textMoney->SetTextFormat({thing && thing->owner ? thing->count : 0});
  if (thing) ShowThing(*thing);
  SetNum(1);
}

// A limit that was set wins over the stock: with a limit of 5 and 3 in hand this gives 5. Without
// a limit the count decides, and without a thing it is 0.
int UIDialogGive::MaxNum() { return maxNum != 0 ? maxNum : thing ? thing->count : 0; }

void UIDialogGive::OnConfirm() {
  const int count = std::min(num, MaxNum());
  if (count < minNum) return;
  // Copied first, because a listener to the event may open this window again, and OnShow clears
  // the callback.
  const GameCallback tell = callback;
  Common::Emit(Event::GiveThing, {tid, count});
  if (tell) tell({count});
}
