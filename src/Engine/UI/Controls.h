// What a player presses, switches, moves and types into. All work with mouse, finger and keyboard.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Graphic.h"

// Base of all controls: can be selected, shows its states, and can be switched off without stopping taps on its neighbours.
class Selectable : public Component {
 public:
  bool Interactable() const;  // its own switch and that of the groups above
  void SetInteractable(bool interactable);
  enum class State { Normal, Hovered, Pressed, Selected, Disabled };
  State Now() const { return state_; }

  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void SwitchedOn(bool on) override;
  virtual void ShowState() {}

  friend struct MembersOf<Selectable>;
  bool interactable_ = true;
  State state_ = State::Normal;
};

class Button : public Selectable {
 public:
  BoundEvent onClick;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
};

class ToggleGroup;
class Toggle : public Selectable {
 public:
  bool IsOn() const { return isOn_; }
  void SetIsOn(bool on);  // raises the event as a tap does, on a real change only
  void SetSilently(bool on);
  BoundEvent onValueChanged;  // (bool)
  Weak<ToggleGroup> group;    // one on switches the others off
  Weak<SceneObject> mark;     // shown while it is on
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void SwitchedOn(bool on) override;

 private:
  friend struct MembersOf<Toggle>;
  void Show();
  bool isOn_ = false;
};

class ToggleGroup : public Component {
 public:
  bool allowSwitchOff = false;
  std::vector<Toggle*> Members() const;
  void Changed(Toggle* toggle);
};

class Slider : public Selectable {
 public:
  float Value01() const;
  float GetValue() const { return value_; }
  void SetValue(float value);  // raises the event when it really changes
  float minValue = 0, maxValue = 1;
  bool wholeNumbers = false;
  BoundEvent onValueChanged;  // (float)
  Weak<SceneObject> fill, handle;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void SwitchedOn(bool on) override;

 private:
  friend struct MembersOf<Slider>;
  void Show();
  float value_ = 0;
};

class Sprite;
class Dropdown : public Selectable {
 public:
  struct Option {
    std::string text;
    Ref<Sprite> image;
  };
  void ClearOptions();  // leaves the value, which reads as no option until one is set
  void AddOptions(const std::vector<std::string>& texts);
  void AddOption(std::string text, Ref<Sprite> image = nullptr);
  void SetImage(int option, Ref<Sprite> image);
  const std::vector<Option>& Options() const { return options_; }
  int GetValue() const { return value_; }
  void SetValue(int value);  // raises the event at once when it differs
  std::string Caption() const;
  void Show();  // opens the list, as a tap does
  void Hide();
  BoundEvent onValueChanged;  // (int)
  Weak<Component> caption;    // the text that shows the choice
  Weak<SceneObject> item;     // copied for every option, in a list that opens above everything
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  void Choose(int option);

 protected:
  void SwitchedOn(bool on) override;

 private:
  friend struct MembersOf<Dropdown>;
  void Refresh();
  std::vector<Option> options_;
  int value_ = 0;
  Ref<SceneObject> list_;
};

// One line of text, or several. Typing works through the system's input method. Editing ends on enter, escape and loss of
// focus, before the click that took the focus.
class InputField : public Selectable {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);  // raises no event
  enum class Content { Standard = 0, Whole = 2, Decimal = 3, Password = 7 };
  Content contentType = Content::Standard;
  int characterLimit = 0;
  bool multiLine = false;
  BoundEvent onValueChanged, onEndEdit;  // (text)
  Weak<Component> label;                 // the text component that shows it
  Weak<SceneObject> placeholder;         // shown while it is empty
  bool Editing() const { return editing_; }
  void BeginEditing();
  void EndEditing(bool keep = true);
  void Type(std::string_view text);  // as if typed
  void Key(int key, bool control, bool shift);
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void SwitchedOn(bool on) override;

 private:
  friend struct MembersOf<InputField>;
  void Show();
  std::string text_, before_, composing_;
  size_t caret_ = 0, anchor_ = 0;
  bool editing_ = false;
};

// A window onto something larger. Moves by finger, wheel, keyboard and its bars, with a little momentum.
class ScrollView : public Component {
 public:
  ScrollView() : Component(kLateFrame) {}
  Weak<SceneObject> content, viewport;  // the viewport is the object itself when none is given
  Weak<SceneObject> bar;                // shows how far; hidden when everything fits
  bool horizontal = false, vertical = true;
  // 0 to 1; x from the left, y from the bottom.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void StopMovement();
  BoundEvent onValueChanged;  // (x, y)
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  // For subclasses that keep some drags and hand on others.
  virtual void OnBeginDrag(PointerData& data);
  virtual void OnDrag(PointerData& data);
  virtual void OnEndDrag(PointerData& data);

 protected:
  void LateFrame() override;

 private:
  Vec2 speed_;
  bool dragging_ = false;
};
