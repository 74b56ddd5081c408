// Asks for one line of text, or "Not now". The callback reads what was typed from `input`.
//
//   UIDialogInput::ShowInput(title, "", name, {this, &EditNameButton::Rename}, 0);
#pragma once
#include "Engine/UI/InputField.h"
#include "Framework/System/UI/UIDialog.h"

class UIDialogInput : public UIDialog {
 public:
  static Found<UIDialogInput> ShowInput(const std::string& title = "", const std::string& description = "",
                                        const std::string& initText = "", GameCallback cb = {},
                                        int contentType = static_cast<int>(InputField::Content::Whole));
  static inline std::string input;

  void Desc(const std::string& text);
  void MustAnswer() { btnNegative->SetActive(false); }
  const std::string& InitText() const { return initText_; }
  void SetInitText(std::string text) { initText_ = std::move(text); }

  Weak<InputField> inputField;

  void OnShow() override;

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIDialogInput>;
  void OnEdited(std::string text) { input = std::move(text); }
  void OnEntered();  // which also says yes

  Weak<TextCtrl> textDesc;
  std::string initText_;
};
