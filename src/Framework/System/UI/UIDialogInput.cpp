/*
 * Runs one shared window that asks for a line of text. ShowInput shows it and sets it up anew for
 * each caller; the end of an edit copies the text into the static `input`, and submitting presses
 * the neutral button. The caller's callback hangs on that button and takes the text from `input`.
 */
#include "Framework/System/UI/UIDialogInput.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(UIDialogInput, UIDialog, inputField, textDesc)

namespace {
constexpr int kNotNow = 2, kGoOn = 20640;
}

Found<UIDialogInput> UIDialogInput::ShowInput(const std::string& title, const std::string& description,
                                              const std::string& initText, GameCallback cb, int contentType) {
  auto* dialog = dynamic_cast<UIDialogInput*>(App::UI()->Show("UIDialogInput").Get());
  if (!dialog) return nullptr;
  dialog->Title(title);
  dialog->Desc(description);
  // Set at once, so that a callback reads the initial text when no edit has ended yet.
  dialog->initText_ = input = initText;
  dialog->inputField->contentType = static_cast<InputField::Content>(contentType);
  dialog->inputField->SetText(initText);
  dialog->inputField->SelectAll();
  // One window serves all, and the last caller may have changed it.
  dialog->inputField->characterLimit = 0;
  dialog->SetTouchHide(false)->SetHideCallback({});
  dialog->btnPositive->SetActive(false);
  dialog->SetNegativeButton(kNotNow, {});
  dialog->SetNeutralButton(kGoOn, std::move(cb));
  return dialog;
}

void UIDialogInput::Desc(const std::string& text) { Fill(textDesc, text); }

void UIDialogInput::OnStartHook() {
  UIDialog::OnStartHook();
  inputField->onEndEdit.Add(this, &UIDialogInput::OnEdited);
  inputField->onSubmit.Add(this, &UIDialogInput::OnEntered);
}

void UIDialogInput::OnShow() {
  UIDialog::OnShow();
  inputField->BeginEditing();
}

void UIDialogInput::OnEntered() {
  // Submitting does nothing while the button is inactive.
  if (btnNeutral->Active()) OnBtnNeutral();
}
