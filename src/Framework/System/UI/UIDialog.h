// A message or a question: a title, a text, and up to three buttons. Whatever asks the player derives from it.
//
//   UIDialog::Ask(C::Text(4154), {this, &UIShop::Sell});                        with the usual words on its buttons
//   UIDialog::Ask({.text = price, .title = name, .yes = C::Text(2060)}, {this, &UIShop::Sell});
//   UIDialog::ShowDialog1(story)->SetTouchHide(true);
//
// One that these calls open is made for the occasion and ends when it hides; those with a template of their own stay.
#pragma once
#include <optional>

#include "Framework/System/UI/UIWindow.h"

class Graphic;
class TextCtrl;

class UIDialog : public UIWindow {
 public:
  struct Question {
    std::string text, title = "", yes = "", no = "";
    bool forGood = false;  // a yes can't be taken back: Enter says no until the player has moved to the other button
    WindowLevel level = WindowLevel::Default;
  };
  // `then` runs after "yes", `otherwise` after "no".
  static Found<UIDialog> Ask(const std::string& text, GameCallback then, GameCallback otherwise = {});
  static Found<UIDialog> Ask(const Question& question, GameCallback then, GameCallback otherwise = {});

  // What scripts call. Each text has its id or is given as it stands. Buttons: 0 or "" shows one with its usual word,
  // -1 or none leaves it as the template has it.
  static Found<UIDialog> ShowDialog1(int content, int title = -1, int button = 0, GameCallback cb = {},
                                     WindowLevel level = WindowLevel::Default);
  static Found<UIDialog> ShowDialog1(const std::string& content, const std::string& title = "",
                                     const std::string& button = "", GameCallback cb = {},
                                     WindowLevel level = WindowLevel::Default);
  static Found<UIDialog> ShowDialog2(int content, int title = -1, int negative = 0, GameCallback onNegative = {},
                                     int positive = 0, GameCallback onPositive = {},
                                     WindowLevel level = WindowLevel::Default);
  static Found<UIDialog> ShowDialog2(const std::string& content, const std::string& title = "",
                                     const std::string& negative = "", GameCallback onNegative = {},
                                     const std::string& positive = "", GameCallback onPositive = {},
                                     WindowLevel level = WindowLevel::Default);
  static Found<UIDialog> ShowDialog(int content, int title = -1, int negative = -1, GameCallback onNegative = {},
                                    int neutral = -1, GameCallback onNeutral = {}, int positive = -1,
                                    GameCallback onPositive = {}, WindowLevel level = WindowLevel::Default);
  using Label = std::optional<std::string>;
  static Found<UIDialog> ShowDialog(const std::string& content, const std::string& title = "", Label negative = {},
                                    GameCallback onNegative = {}, Label neutral = {}, GameCallback onNeutral = {},
                                    Label positive = {}, GameCallback onPositive = {},
                                    WindowLevel level = WindowLevel::Default);
  // An empty one, to be filled by the caller.
  static Found<UIDialog> CreateDialog(WindowLevel level = WindowLevel::Default);

  void Title(const std::string& text);
  void Content(const std::string& text);  // the panel grows with it
  UIDialog* SetNegativeButton(const std::string& label, GameCallback cb);
  UIDialog* SetNegativeButton(int label, GameCallback cb);
  UIDialog* SetNeutralButton(const std::string& label, GameCallback cb);
  UIDialog* SetNeutralButton(int label, GameCallback cb);
  UIDialog* SetPositiveButton(const std::string& label, GameCallback cb);
  UIDialog* SetPositiveButton(int label, GameCallback cb);

  // A touch beside the panel closes the dialog.
  UIDialog* SetTouchHide(bool hide);
  UIDialog* SetHideCallback(GameCallback cb);  // after such a touch
  void TouchHide(bool hide) { touchHide = hide; }
  UIDialog* SetBackgroundSize(float width, float height);
  float PanelHeight();  // as it is filled now

  bool hideWhenCallback = true;  // a button hides the dialog, then calls back
  bool touchHide = false;

  // What the buttons of the template call.
  virtual void OnBtnNegative();
  virtual void OnBtnNeutral();
  virtual void OnBtnPositive();
  virtual void OnBtnHide();  // beside the panel

  void OnShow() override;
  // Escape is a touch beside the panel, or else the button that refuses.
  void OnCancel() override;

 protected:
  friend struct MembersOf<UIDialog>;
  Weak<SceneObject> btnNegative, btnNeutral, btnPositive;
  Weak<TextCtrl> textNegative, textNeutral, textPositive, textTitle, textContent;
  Weak<SceneObject> background;
  Weak<Graphic> hideImage;
  static void Fill(const Weak<TextCtrl>& where, const std::string& text);

 private:
  UIDialog* SetButton(SceneObject* button, TextCtrl* text, const std::string& label);
  void Answer(const GameCallback& cb);

  GameCallback onNegative_, onNeutral_, onPositive_, onHide_;
  static inline int dialogCount_ = 0;
};
