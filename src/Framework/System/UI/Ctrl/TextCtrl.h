// Shows a text by its id, a literal one, or a template filled with values, and shows it anew when the language changes.
//
//   textMoney->SetTextFormat({role->Money()});        fills the text of its own id, which the template gives
//   textTitle->SetText(2054);
//   textName->SetTextRaw(role->DisplayName());
//   textName->t().SetColor(Color::Named("lime"));
//
// A number that changes while the player looks on is marked for a moment.
#pragma once
#include "Framework/System/UI/Ctrl/BaseCtrl.h"
#include "Framework/System/UI/Ctrl/TextAdapter.h"

class TextCtrl : public BaseCtrl {
 public:
  // Set in the template.
  std::string textId;
  bool autoSetText = true;  // shows `textId` at the start, unless code has shown something by then
  int lineMaxChar = 0;      // breaks lines after so many visible letters; 0: where the room ends

  void SetText(const std::string& id);
  void SetText(int id);
  void SetTextRaw(const std::string& text);
  void SetTextFormatId(const std::string& id, Args args);
  void SetTextFormatId(int id, Args args);
  void SetTextFormat(Args args) { SetTextFormatId(textId, std::move(args)); }
  // The same in the language of now.
  void UpdateText();

  // For listeners of templates: the player tapped a link.
  void OpenLink(const std::string& link);

  TextAdapter& t();

 protected:
  void OnEnabledChanged(bool enabled) override;
  void OnStartHook() override;
  void OnLangChange(Args& args) override;

 private:
  void Show(std::string text);

  TextAdapter t_;
  std::string formatId_;
  Args formatArgs_;
  bool textSet_ = false;
  double seenSince_ = 0, changedAt_ = -1;
};
