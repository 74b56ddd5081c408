/*
 * Resolves ids and templates to text and passes each result through Show, which writes to the text
 * component only when the text differs. An id stays in textId, a template in formatId_ with its
 * formatArgs_, and UpdateText builds the text again from these when the language changes; a raw
 * text leaves nothing to build from.
 */
#include "Framework/System/UI/Ctrl/TextCtrl.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ChangeMark.h"

MEMBERS(TextCtrl, BaseCtrl, textId, autoSetText, lineMaxChar, UpdateText, OpenLink)

TextAdapter& TextCtrl::t() {
  if (!t_.g) t_.g = Owner()->Get<Text>();
  return t_;
}

void TextCtrl::SetText(const std::string& id) {
  textId = id;
  formatId_.clear();
  formatArgs_.clear();
  Show(Common::WrapText(Common::GetText(id), lineMaxChar));
}

void TextCtrl::SetText(int id) { SetText(NumberText(id)); }

void TextCtrl::SetTextRaw(const std::string& text) {
  textId.clear();
  formatId_.clear();
  formatArgs_.clear();
  Show(Common::WrapText(text, lineMaxChar));
}

void TextCtrl::SetTextFormatId(const std::string& id, Args args) {
  formatId_ = id;
  formatArgs_ = std::move(args);
  Show(Common::FormatText(formatId_, formatArgs_));
}

void TextCtrl::SetTextFormatId(int id, Args args) { SetTextFormatId(NumberText(id), std::move(args)); }

void TextCtrl::UpdateText() {
  // The template goes first, because SetTextFormatId leaves textId as it was.
  if (!formatId_.empty())
    Show(Common::FormatText(formatId_, formatArgs_));
  else if (!textId.empty() && (autoSetText || textSet_))  // else it waits for its values
    SetText(std::string(textId));
}

void TextCtrl::Show(std::string text) {
  textSet_ = true;
  const double now = Clock::Unscaled();
  if (text == t().text()) return;
  // Not when it has only just come into sight, nor a clock that runs.
  const bool watched = On() && now - seenSince_ > 0.1 && now - changedAt_ > 0.5;
  // Moves on even without a mark, so a text that changes every 0.4 s stays below the 0.5 s and is
  // not marked again.
  changedAt_ = now;
  if (watched) ChangeMark::Show(t_.g.Get(), text);
  t_.SetText(std::move(text));
}

void TextCtrl::OpenLink(const std::string& link) { Common::Emit("text_link", {link, this}); }

void TextCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  seenSince_ = Clock::Unscaled();
}

void TextCtrl::OnStartHook() {
  BaseCtrl::OnStartHook();
  if (autoSetText && !textId.empty() && !textSet_) SetText(std::string(textId));
}

void TextCtrl::OnLangChange(Args&) { UpdateText(); }
