/*
 * Builds question and message windows with up to three buttons and runs the callback of the one
 * pressed. The Ask and ShowDialog variants meet in one ShowDialog, which creates the window, fills
 * in its texts and sets up the buttons that have a label. SetButton also decides which button
 * stands out and which one Enter presses. Button presses go through Answer, while leaving without
 * an answer goes through OnBtnHide, which alone runs onHide_.
 */
#include "Framework/System/UI/UIDialog.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(UIDialog, UIWindow, btnNegative, btnNeutral, btnPositive, textNegative, textNeutral, textPositive, textTitle,
        textContent, background, touchHide, hideImage, hideWhenCallback, OnBtnNegative, OnBtnNeutral, OnBtnPositive,
        OnBtnHide)

namespace {
std::string TextOf(int id) { return id > 0 ? Common::GetText(id) : ""; }
bool Offers(const Weak<SceneObject>& button) { return button && button->Active(); }
// A negative id means no button, 0 a button that keeps the template's label, and a positive id a
// button with that text.
UIDialog::Label LabelOf(int id) { return id < 0 ? UIDialog::Label() : TextOf(id); }
}  // namespace

// --- Opening

Found<UIDialog> UIDialog::CreateDialog(WindowLevel level) {
  auto ui = App::UI();
  // The running number gives each dialog a name of its own: UIDialog0, then UIDialog1.
  const std::string name = "UIDialog" + std::to_string(dialogCount_++);
  UIWindow* window = ui->Show("UIDialog", ui->GetContainer(level)->container(), name);
  if (window) window->closeWhenHide = true;
  // Null both when no window came and when the window is no UIDialog, so callers have to check.
  return dynamic_cast<UIDialog*>(window);
}

Found<UIDialog> UIDialog::Ask(const std::string& text, GameCallback then, GameCallback otherwise) {
  return Ask(Question{.text = text}, std::move(then), std::move(otherwise));
}
Found<UIDialog> UIDialog::Ask(const Question& question, GameCallback then, GameCallback otherwise) {
  UIDialog* dialog = ShowDialog(question.text, question.title, question.no, std::move(otherwise), {}, {}, question.yes,
                                std::move(then), question.level);
  // Comes after ShowDialog, which may have selected the positive button, so that Enter does not
  // confirm what cannot be undone.
  if (dialog && question.forGood) EventSystem::Select(dialog->btnNegative.Get());
  return dialog;
}

Found<UIDialog> UIDialog::ShowDialog(const std::string& content, const std::string& title, Label negative,
                                     GameCallback onNegative, Label neutral, GameCallback onNeutral, Label positive,
                                     GameCallback onPositive, WindowLevel level) {
  UIDialog* dialog = CreateDialog(level);
  if (!dialog) return nullptr;
  if (!title.empty()) dialog->Title(title);
  // The order matters: each button after the negative may take the selection, so the positive one,
  // set last, ends up with it.
  if (negative) dialog->SetNegativeButton(*negative, std::move(onNegative));
  if (neutral) dialog->SetNeutralButton(*neutral, std::move(onNeutral));
  if (positive) dialog->SetPositiveButton(*positive, std::move(onPositive));
  dialog->Content(content);
  return dialog;
}

Found<UIDialog> UIDialog::ShowDialog(int content, int title, int negative, GameCallback onNegative, int neutral,
                                     GameCallback onNeutral, int positive, GameCallback onPositive, WindowLevel level) {
  return ShowDialog(Common::GetText(content), TextOf(title), LabelOf(negative), std::move(onNegative), LabelOf(neutral),
                    std::move(onNeutral), LabelOf(positive), std::move(onPositive), level);
}

Found<UIDialog> UIDialog::ShowDialog1(int content, int title, int button, GameCallback cb, WindowLevel level) {
  return ShowDialog(content, title, -1, {}, button, std::move(cb), -1, {}, level);
}
Found<UIDialog> UIDialog::ShowDialog1(const std::string& content, const std::string& title, const std::string& button,
                                      GameCallback cb, WindowLevel level) {
  // The empty braces mean no button at all, whereas an empty string for the button still shows it
  // with the template's label.
  return ShowDialog(content, title, {}, {}, button, std::move(cb), {}, {}, level);
}
Found<UIDialog> UIDialog::ShowDialog2(int content, int title, int negative, GameCallback onNegative, int positive,
                                      GameCallback onPositive, WindowLevel level) {
  return ShowDialog(content, title, negative, std::move(onNegative), -1, {}, positive, std::move(onPositive), level);
}
Found<UIDialog> UIDialog::ShowDialog2(const std::string& content, const std::string& title, const std::string& negative,
                                      GameCallback onNegative, const std::string& positive, GameCallback onPositive,
                                      WindowLevel level) {
  return ShowDialog(content, title, negative, std::move(onNegative), {}, {}, positive, std::move(onPositive), level);
}

// --- What it shows

void UIDialog::Title(const std::string& text) { Fill(textTitle, text); }
void UIDialog::Content(const std::string& text) { Fill(textContent, text); }

// The panel's layout gives the text its height; an empty one takes no room.
void UIDialog::Fill(const Weak<TextCtrl>& where, const std::string& text) {
  where->SetTextRaw(text);
  where->Owner()->SetActive(!text.empty());
}

UIDialog* UIDialog::SetButton(SceneObject* button, TextCtrl* text, const std::string& label) {
  button->SetActive(true);
  if (!label.empty()) text->SetTextRaw(label);
  // One button is the one to press: the positive, unless the template says otherwise, else the neutral.
  if (btnNeutral && btnPositive) {
    auto positive = btnPositive->Get<Box>();
    // Worked out anew for each button set. While the positive one is inactive the neutral becomes
    // "primary"; once a positive one of that style is active, the neutral falls back to "button".
    const std::string look =
        btnPositive->ActiveSelf() && positive && positive->Style() == "primary" ? "button" : "primary";
    if (auto box = btnNeutral->Get<Box>()) box->SetStyle(look);
    if (auto letters = textNeutral->Owner()->Get<Text>()) letters->SetStyle(look);
  }
  // Enter presses it, unless the player is typing.
  if (button != btnNegative.Get() && !keysWait && !keysBegin && !InputField::Edited()) EventSystem::Select(button);
  return this;
}
UIDialog* UIDialog::SetNegativeButton(const std::string& label, GameCallback cb) {
  onNegative_ = std::move(cb);
  return SetButton(btnNegative.Get(), textNegative.Get(), label);
}
UIDialog* UIDialog::SetNeutralButton(const std::string& label, GameCallback cb) {
  onNeutral_ = std::move(cb);
  return SetButton(btnNeutral.Get(), textNeutral.Get(), label);
}
UIDialog* UIDialog::SetPositiveButton(const std::string& label, GameCallback cb) {
  onPositive_ = std::move(cb);
  return SetButton(btnPositive.Get(), textPositive.Get(), label);
}
UIDialog* UIDialog::SetNegativeButton(int label, GameCallback cb) {
  return SetNegativeButton(TextOf(label), std::move(cb));
}
UIDialog* UIDialog::SetNeutralButton(int label, GameCallback cb) {
  return SetNeutralButton(TextOf(label), std::move(cb));
}
UIDialog* UIDialog::SetPositiveButton(int label, GameCallback cb) {
  return SetPositiveButton(TextOf(label), std::move(cb));
}

UIDialog* UIDialog::SetTouchHide(bool hide) {
  touchHide = hide;
  return this;
}

UIDialog* UIDialog::SetHideCallback(GameCallback cb) {
  onHide_ = std::move(cb);
  return this;
}

UIDialog* UIDialog::SetBackgroundSize(float width, float height) {
  background->SetSize({width, height});
  return this;
}

float UIDialog::PanelHeight() {
  // Texts set just before have not reached the size yet, so the layout is done at once.
  LayoutGroup::RebuildNow(background.Get());
  return background->Size().y;
}

void UIDialog::OnShow() {
  UIWindow::OnShow();
  // A text without an id and without letters would only take up room. Fill switches it on again
  // when it gets some.
  for (auto& text : {textTitle, textContent})
    if (text && text->textId.empty() && text->t().text().empty()) text->Owner()->SetActive(false);
  PopIn();
}

// --- What the player does

void UIDialog::Answer(const GameCallback& cb) {
  // The parameter refers to a member such as onPositive_, which Hide can take away with the
  // dialog. After Hide only the copy is used, so the callback may open or refill a dialog.
  const GameCallback answer = cb;  // the dialog may be gone, or filled anew, when it runs
  if (hideWhenCallback) Hide();
  if (answer) answer();
}
void UIDialog::OnBtnNegative() { Answer(onNegative_); }
void UIDialog::OnBtnNeutral() { Answer(onNeutral_); }
void UIDialog::OnBtnPositive() { Answer(onPositive_); }

// One without any button can always be left.
void UIDialog::OnBtnHide() {
  if (!touchHide && (Offers(btnNegative) || Offers(btnNeutral) || Offers(btnPositive))) return;
  // Copied for the same reason as in Answer; it runs after the window is hidden.
  const GameCallback hidden = onHide_;
  Hide();
  if (hidden) hidden();
}

void UIDialog::OnCancel() {
  // Cancelling means the negative button if there is one, else the neutral if it stands without a
  // positive. With only a positive button, or neutral and positive together, OnBtnHide does
  // nothing, so the player has to choose. With touchHide set, the dialog is left without any
  // answer.
  if (!touchHide && Offers(btnNegative)) return OnBtnNegative();
  if (!touchHide && Offers(btnNeutral) && !Offers(btnPositive)) return OnBtnNeutral();
  OnBtnHide();
}
