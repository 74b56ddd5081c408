/*
 * Queues short messages and shows them one by one in pooled windows. The first call starts a chain
 * of timed pumps on the application. Each pump merges the equal texts at the front, orders the
 * next pump and shows the result, and the chain ends when a pump finds the queue empty. The text
 * reaches its window through the static `shown_`, which OnShow reads.
 */
#include "Framework/System/UI/UITip.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/PooledWindow.h"

MEMBERS(UITip, UIWindow, text, bg, lineCharCount)

std::vector<UITip::Entry>& UITip::Queue() {
  static auto& queue = *new std::vector<Entry>;
  return queue;
}

void UITip::ShowTip(int textId, WindowLevel level) { ShowTip(Common::GetText(textId), level); }

void UITip::ShowTip(const std::string& text, WindowLevel level) {
  if (!App::Instance()) return;  // rules at work without a window
  // The reference is weak: if the application went away in mid-chain it is empty again, and the
  // next tip clears what was left and starts a new chain.
  if (!pumping_) {
    pumping_ = App::Instance();
    Queue().clear();
    PumpAfter(0.02f);  // in two frames: equal ones come together, and what they wait for may open in the next
  }
  Queue().push_back({text, level});
}

// On the application's object, which stays when the scene changes. The pause has tips as well.
void UITip::PumpAfter(float seconds) {
  Tween(App::Instance()->Owner()).Unscaled().Wait(seconds).Then(GameCallback(App::Instance(), [] { PumpQueue(); }));
}

void UITip::PumpQueue() {
  auto& queue = Queue();
  if (queue.empty()) {
    pumping_ = nullptr;
    return;
  }
  // Nothing is taken out while it waits, so the tips keep their order.
  if (waitsFor && waitsFor->IsShowing()) return PumpAfter(kInterval);
  const Entry first = queue.front();
  // Only neighbours count as equal: A, A, B, A gives A twice, then B, then A. `first` is a copy
  // because the erase below removes its original; its level serves for the whole run.
  auto other = std::find_if(queue.begin(), queue.end(), [&](auto& entry) { return entry.text != first.text; });
  const auto count = other - queue.begin();
  queue.erase(queue.begin(), other);
  // Ordered even when the queue is empty now, so a tip that comes within the interval still keeps
  // its distance.
  PumpAfter(kInterval);
  _ShowTip(Common::Repeated(static_cast<int>(count), first.text), first.level);
}

void UITip::_ShowTip(const std::string& text, WindowLevel level) {
  shown_ = text;
  PooledWindow::Show("UITip", level);
}

void UITip::OnShow() {
  UIWindow::OnShow();
  text->SetText(lineCharCount > 0 ? Common::WrapText(shown_, lineCharCount) : shown_);
  const float room = text->Owner()->Size().x;
  Vec2 size = text->PreferredSize();
  // With room for 400 and a text of 900, the width becomes 400 and the height is measured again
  // for that width.
  if (size.x > room) size = {room, text->PreferredSize(room).y};
  bg->SetSize(size + Vec2{50, 50});
  Owner()->SetPosition({0, 0, 0});
  Tween(Owner()).Unscaled().MoveY(100, 1).Scale(1, 1).Then(this, &UITip::Recycle);
}

void UITip::Recycle() { PooledWindow::Recycle(this); }
