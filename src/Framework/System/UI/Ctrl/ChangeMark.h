// A breath of colour behind a number that has just changed.
#pragma once
#include "Engine/UI/Text.h"

class ChangeMark : public Graphic {
 public:
  // Marks what differs between the text that a component shows and the one that it will show in a moment. Nothing when
  // more than numbers differ: then it is another text, not another value.
  static void Show(Text* text, const std::string& next);

  ChangeMark() { takesTaps_ = false; }
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha);
  void Draw(Painter& painter, const Rect& area) override;

 private:
  Weak<Text> text_;
  size_t from_ = 0, to_ = 0;  // bytes of the plain text
  float alpha_ = 0;
};
