/*
 * Renames by replacing the text behind a text id, not by touching the object. setObject has to
 * come first: it stores the id and the callback that the dialog's confirmation uses later.
 */
#include "UI/Common/EditNameButton.h"

#include "Engine/UI/InputField.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Names.h"
#include "Game/Entity/BaseObject.h"

MEMBERS(EditNameButton, BaseScript, max, cmdEditName)

void EditNameButton::setObject(BaseObject* object, GameCallback callback) {
  key = object->Column("name").ToStr();
  cb = std::move(callback);
  Owner()->SetActive(needEdit());
}

// What was founded or made in this life has no text: its name stands in its own row.
bool EditNameButton::needEdit() const { return key != "0" && Common::HasTextId(key); }

void EditNameButton::cmdEditName() {
  const std::string own = Common::GetText(key, Common::CurrentLanguage(), false);
  UIDialogInput::ShowInput(C::Text(4756), own, C::Text(key), {this, &EditNameButton::OnConfirm},
                           static_cast<int>(InputField::Content::Standard));
}

void EditNameButton::OnConfirm() {
  const std::string typed = UIDialogInput::input, name = typed.empty() ? "" : GameUtil::TypedName(typed, max);
  // Nothing typed goes on as an empty name and takes the replacement away. Something typed of
  // which TypedName leaves nothing ends here, or it would wipe the name by accident.
  if (name.empty() && !typed.empty()) return;
  Common::Replaces().SetReplace(key, name, true);
  UITip::ShowTip(3688);
  // The text is read again, so that after an emptied name the caller gets the restored one and not
  // "".
  cb({C::Text(key)});
}
