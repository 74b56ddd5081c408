// One line of text, or several. Typing works through the system's input method. Editing begins by a press or when the
// keyboard gets here, and ends on enter, escape and loss of focus, before the click that took the focus.
#pragma once
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Selectable.h"

class InputField : public Selectable {
 public:
  InputField() : Selectable(kFrame) {}
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);  // raises no event
  enum class Content { Standard = 0, Whole = 2, Decimal = 3, Password = 7 };
  Content contentType = Content::Standard;
  int characterLimit = 0;  // in UTF-16 units, like all stored limits; 0 for none
  bool multiLine = false;
  BoundEvent onValueChanged, onEndEdit;  // (text)
  BoundEvent onSubmit;                   // (text) after onEndEdit, when it was Enter
  Weak<SceneObject> placeholder;         // shown while it is empty; the label shows the text

  static Found<InputField> Edited();  // the one that takes the keys now
  bool Editing() const { return editing_; }
  void BeginEditing();
  void EndEditing(bool keep = true);  // or takes back what was typed
  void Type(std::string_view text);   // as if typed
  void Compose(std::string_view text);
  // False for a key that means nothing here: Tab, or up and down in a single line.
  bool Key(EventSystem::Key key, bool control = false, bool shift = false, char letter = 0);
  std::string SelectedText() const;
  void SelectAll();

  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void Created() override;
  void SwitchedOn(bool on) override;
  void Frame() override;
  std::string Variant() const override { return editing_ ? "on" : ""; }

 private:
  friend struct MembersOf<InputField>;
  class Marks;  // draws selection and caret below the letters
  void Start();
  void Change(size_t from, size_t to, std::string_view with);
  void MoveCaret(size_t to, bool select);
  void Erase(int direction, bool word);
  void Copy(bool cut);
  bool Fits(std::string_view text) const;
  size_t Beside(size_t at, int direction, bool word = false) const;
  size_t LineAway(int direction) const;
  size_t ByteUnder(Vec2 screenPoint) const;
  size_t InLabel(size_t at) const;  // the same place in what the label shows
  void Show();
  void KeepCaretInSight();

  std::string text_, before_, composing_;
  size_t caret_ = 0, anchor_ = 0;  // bytes; what lies between them is selected
  double blinkFrom_ = 0;
  Vec2 shownIn_;  // the window that the text was last moved in
  bool editing_ = false, caretShown_ = false;
};
