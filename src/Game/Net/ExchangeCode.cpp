/*
 * Asks the player for an exchange code and requests what it is worth. The text is read from
 * UIDialogInput::input when the button is pressed, not when the dialog opens; an empty one gets a
 * tip and no request.
 */
#include "Game/Net/ExchangeCode.h"

#include "Engine/UI/InputField.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"

void ExchangeCode::Ask() {
  constexpr int kTitle = 3177, kExchange = 3178, kNothingTyped = 3179;
  auto send = [] {
    const std::string code = UIDialogInput::input;
    code.empty() ? UITip::ShowTip(kNothingTyped) : GameUtil::RequestExchange(code);
  };
  auto dialog = UIDialogInput::ShowInput(C::Text(kTitle), "", "", {}, static_cast<int>(InputField::Content::Standard));
  if (dialog) dialog->SetNeutralButton(kExchange, {nullptr, send});
}
