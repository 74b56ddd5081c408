// The text component that a text control works with.
#pragma once
#include "Engine/UI/Text.h"

class TextAdapter {
 public:
  const std::string& text() const { return g->GetText(); }
  void SetText(std::string text) { g->SetText(std::move(text)); }
  Color color() const { return g->GetColor(); }
  void SetColor(Color color) { g->SetColor(color); }

  Weak<Text> g;
};
