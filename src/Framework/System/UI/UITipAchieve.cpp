/*
 * Shows each message at once in a pooled window that takes the first free line below the upper
 * edge. OnShow fits the background, takes the line and slides the content in; the end of the slide
 * gives back the line and then the window. Text passes through the static `shown_`, and `lines_`
 * is shared by all that are showing.
 */
#include "Framework/System/UI/UITipAchieve.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/PooledWindow.h"

MEMBERS(UITipAchieve, UIWindow, text, bg, t)

void UITipAchieve::ShowTip(int textId, WindowLevel level) { ShowTip(Common::GetText(textId), level); }

void UITipAchieve::ShowTip(const std::string& text, WindowLevel level) {
  if (!App::Instance()) return;  // rules at work without a window
  shown_ = text;
  PooledWindow::Show("UITipAchieve", level);
}

// Some go with their scene, and leave their line to others.
size_t UITipAchieve::TakeLine() {
  size_t line = 0;
  while (line < lines_.size() && lines_[line]) ++line;
  if (line == lines_.size()) lines_.emplace_back();
  lines_[line] = this;
  return line;
}

void UITipAchieve::OnShow() {
  constexpr float kAbove = 120, kGap = 8;
  UIWindow::OnShow();
  text->SetText(shown_);
  const float room = text->Owner()->Size().x;
  Vec2 size = text->PreferredSize();
  if (size.x > room) size = {room, text->PreferredSize(room).y};
  bg->SetSize(size + Vec2{50, 26});
  line_ = TakeLine();
  const float place = -static_cast<float>(line_) * (bg->Size().y + kGap);
  t->SetPosition({0, place + kAbove, 0});
  Tween::Kill(t.Get());
  Tween(t.Get())
      .Unscaled()
      .MoveY(place, 0.5)
      .Wait(1 + 0.4 * static_cast<double>(line_))  // whoever stands lower is read later
      .MoveY(place + kAbove, 0.3)
      .Then(this, &UITipAchieve::Recycle);
}

void UITipAchieve::Recycle() {
  // First the line, then the window: once recycled, it may be shown again and take another line.
  lines_[line_] = nullptr;
  PooledWindow::Recycle(this);
}
