// Shows one of several options, and all of them in a list while the player chooses.
#pragma once
#include "Engine/UI/Selectable.h"

class Image;

class Dropdown : public Selectable {
 public:
  struct Option {
    std::string text;
    Ref<Sprite> image;
  };
  void ClearOptions();  // leaves the value, which reads as no option until one is set
  void AddOptions(const std::vector<std::string>& texts);
  void AddOption(std::string text, Ref<Sprite> image = nullptr);
  const std::vector<Option>& Options() const { return options_; }
  int GetValue() const { return value_; }
  void SetValue(int value);     // raises the event at once when it differs
  std::string Caption() const;  // of the chosen option; empty when there is none
  BoundEvent onValueChanged;    // (int)

  void Show();  // opens the list, as a tap does
  void Hide();
  bool IsOpen() const { return !!opened_; }
  void Choose(int option);  // as a tap on it does

  Weak<Text> caption;      // shows the choice
  Weak<Image> image;       // and its image, if it has one
  Weak<SceneObject> list;  // copied when it opens, above everything; holds a scroll view
  // Copied for every option into that view: with a text, and an object "image" and "mark" if wanted.
  Weak<SceneObject> item;

  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void SwitchedOn(bool on) override;
  void ShowState() override;

 private:
  friend struct MembersOf<Dropdown>;
  void Fill(SceneObject& copiedList);
  void Place(SceneObject& copiedList, SceneObject& cover);
  std::vector<Option> options_;
  int value_ = 0;
  Weak<SceneObject> opened_;
};

// In templates an option is its text, or [text, image].
template <>
struct Convert<Dropdown::Option> {
  static Value From(const Dropdown::Option& o);
  static bool To(const Value& v, Dropdown::Option& to);
};
