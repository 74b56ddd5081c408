/*
 * Shifts a content object behind a viewport and keeps a bar in step with it. Drags, glides, Reveal
 * and the bar all end in MoveContent, which holds the limits. Wheel steps and a released finger
 * only set way_, the distance still to go, and haste_. LateFrame then spends that distance,
 * measures the finger's speed during a drag, corrects the place after a change of size, and
 * reports a new position. The bar closes the circle: ShowBar sets its handle, and dragging the
 * handle sets the normalized position.
 */
#include "Engine/UI/ScrollView.h"

#include "Engine/Core/Clock.h"
#include "Engine/UI/EventSystem.h"

MEMBERS(ScrollView, Component, content, viewport, bar, horizontal, vertical, onValueChanged, StopMovement)
MEMBERS(ScrollBar, Selectable, view, upright)

namespace {
constexpr float kWheelStep = 90;         // interface pixels for one step of the wheel
constexpr float kQuick = 16, kSlow = 4;  // haste of wheel and keys, and of a finger's momentum
constexpr float kFastest = 4000;
}  // namespace

SceneObject* ScrollView::Viewport() const { return viewport ? viewport.Get() : Owner(); }

Rect ScrollView::View() const { return Viewport()->WorldArea(); }

float ScrollView::Above() const { return content ? std::max(0.f, ContentArea().Top() - Viewport()->Area().Top()) : 0; }

// Goes through one placement only, from content to parent, so the result is in the viewport's
// lengths only if the content is its direct child.
Rect ScrollView::ContentArea() const {
  Placement p = content->ToParent();
  Rect a = content->Area();
  Vec2 low = p * a.Min(), high = p * a.Max();
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vec2 ScrollView::Hidden() const {
  if (!content) return {};
  Vec2 more = ContentArea().Size() - Viewport()->Size();
  // Up to half a unit too much counts as fitting, so content of 300.4 in a view of 300 doesn't
  // scroll.
  return {horizontal && more.x > 0.5f ? more.x : 0, vertical && more.y > 0.5f ? more.y : 0};
}

Vec2 ScrollView::NormalizedPosition() const {
  Vec2 hidden = Hidden();
  if (hidden == Vec2()) return {};
  // With y upward, content of 500 in a view of 200 hides 300. At the top of the list all 300 lie
  // below the view, which gives 1; at its bottom the cut is 0.
  Vec2 cut = Viewport()->Area().Min() - ContentArea().Min();
  return {hidden.x > 0 ? std::clamp(cut.x / hidden.x, 0.f, 1.f) : 0,
          hidden.y > 0 ? std::clamp(cut.y / hidden.y, 0.f, 1.f) : 0};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  StopMovement();
  if (!content) return;
  Vec2 cut = Viewport()->Area().Min() - ContentArea().Min();
  MoveContent(cut - Hidden() * position);
}

void ScrollView::StopMovement() { way_ = speed_ = {}; }
bool ScrollView::Moving() const { return dragging_ || way_ != Vec2(); }

void ScrollView::Glide(Vec2 distance) {
  // What is left of a finger's momentum is dropped, while further wheel steps add up to one longer
  // glide.
  if (haste_ != kQuick) way_ = {};
  way_ = way_ - distance;
  haste_ = kQuick;
}

void ScrollView::Reveal(const Rect& area) {
  const Rect view = View();
  Vec2 by;  // of the content on the screen
  // An area larger than the view is aligned by its left edge, and below by its top, so that its
  // beginning can be seen.
  if (area.x < view.x || area.width > view.width)
    by.x = view.x - area.x;
  else if (area.Right() > view.Right())
    by.x = view.Right() - area.Right();
  if (area.Top() > view.Top() || area.height > view.height)
    by.y = view.Top() - area.Top();
  else if (area.y < view.y)
    by.y = view.y - area.y;
  if (by == Vec2()) return;
  // A glide still under way would carry the area out of sight again.
  StopMovement();
  Placement toView = Viewport()->ToWorld().Inverse();
  // Subtracting the transformed origin takes out the shift of the placement and leaves a mere
  // length.
  MoveContent(toView * by - toView * Vec2());
}

// The content keeps covering the view. What is smaller stands where its pivot says: a list at the top, a centred strip
// in the middle.
void ScrollView::MoveContent(Vec2 by) {
  Rect view = Viewport()->Area(), now = ContentArea();
  Vec2 hidden = Hidden(), rest = view.Min() + (view.Size() - now.Size()) * content->Pivot() - now.Min();
  by.x = hidden.x > 0 ? std::clamp(by.x, view.Right() - now.Right(), view.x - now.x) : horizontal ? rest.x : 0;
  by.y = hidden.y > 0 ? std::clamp(by.y, view.Top() - now.Top(), view.y - now.y) : vertical ? rest.y : 0;
  if (std::abs(by.x) < 0.001f && std::abs(by.y) < 0.001f) return;
  content->SetPosition(content->Position() + Vec3(by));
}

void ScrollView::Created() {
  if (!bar) return;
  auto* scrollBar = bar->GetOrAdd<ScrollBar>();
  scrollBar->view = this;
  scrollBar->upright = vertical;
  scrollBar->byKeys = false;  // the page keys move it
}

void ScrollView::SwitchedOn(bool on) {
  dragging_ = false;
  StopMovement();
}

void ScrollView::ShowBar() {
  if (!bar) return;
  Vec2 hidden = Hidden(), whole = ContentArea().Size(), at = NormalizedPosition();
  // A view that scrolls both ways shows its upright position on the bar.
  float more = vertical ? hidden.y : hidden.x, size = vertical ? whole.y : whole.x, from = vertical ? at.y : at.x;
  bar->SetActive(more > 0);
  if (more <= 0) return;
  // For content of 500 with 300 hidden, the handle covers 1 - 300 / 500 = 0.4 of the bar, and at
  // the top it stands from 0.6 to 1.
  float shown = std::max(1 - more / size, 0.08f);  // a handle can always be grasped
  bar->GetOrAdd<ScrollBar>()->Show(from * (1 - shown), from * (1 - shown) + shown);
}

void ScrollView::LateFrame() {
  // At rest nothing is done until the content's offsets or the view's size differ from the last
  // frame. Moves by SetNormalizedPosition or Reveal are noticed this way too.
  if (!content || (!Moving() && rests_ == Stands())) return;
  float seconds = Clock::UnscaledDelta();
  Vec2 now = content->Position();
  if (dragging_ && seconds > 0) {
    // Smooths the finger's speed: at 60 frames a second a new measurement counts for a fifth, and
    // from a twelfth of a second on it counts in full.
    speed_ = speed_ + ((now - last_) * (1 / seconds) - speed_) * std::min(seconds * 12, 1.f);
  } else if (way_ != Vec2()) {
    // The share depends on the time passed, so the glide takes as long at any frame rate. It would
    // never quite arrive, hence the last unit is done in one step.
    Vec2 step = way_ * (1 - std::exp(-haste_ * seconds));
    if (way_.Length() < 1) step = way_;
    way_ = way_ - step;
    MoveContent(step);
    if (Vec2(content->Position()) == now) way_ = {};  // the end
  }
  if (!dragging_) MoveContent({});  // content or view may have another size now
  last_ = content->Position();
  rests_ = Stands();
  ShowBar();
  if (Vec2 at = NormalizedPosition(); at != told_) {
    told_ = at;
    onValueChanged.Invoke({at.x, at.y});
  }
}

uint32_t ScrollView::HandledEvents() const {
  return Bit(PointerKind::InitDrag) | Bit(PointerKind::BeginDrag) | Bit(PointerKind::Drag) | Bit(PointerKind::EndDrag) |
         Bit(PointerKind::Scroll);
}

void ScrollView::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (kind == PointerKind::BeginDrag) OnBeginDrag(data);
  if (kind == PointerKind::Drag) OnDrag(data);
  if (kind == PointerKind::EndDrag) OnEndDrag(data);
  if (kind == PointerKind::InitDrag) {
    StopMovement();
    if (Hidden() != Vec2()) return;
    // Nothing to move here: a slip of the hand shall not cost a click, and a view around this one may scroll.
    data.dragged = EventSystem::HandlerOf(Owner()->Parent(), PointerKind::Drag);
    if (data.dragged) EventSystem::Send(data.dragged.Get(), PointerKind::InitDrag, data, true);
  }
  if (kind == PointerKind::Scroll) {
    Vec2 hidden = Hidden(), steps = data.scroll;
    if (hidden.y == 0 && steps.x == 0) steps = {-steps.y, 0};  // an ordinary wheel moves a strip sideways
    // Leaves the event unused if no axis can follow. At the end of a list it still counts as used,
    // because Hidden doesn't depend on the position.
    if ((steps.x == 0 || hidden.x == 0) && (steps.y == 0 || hidden.y == 0)) return;
    Glide(steps * kWheelStep);
    data.used = true;
  }
}

void ScrollView::OnBeginDrag(PointerData& data) {
  StopMovement();
  dragging_ = true;
  // Measured in the viewport, which stays put while the content moves under the finger.
  dragPoint_ = Viewport()->ToWorld().Inverse() * data.position;
  if (content) last_ = content->Position();
}

void ScrollView::OnDrag(PointerData& data) {
  if (!dragging_ || !content) return;
  Vec2 point = Viewport()->ToWorld().Inverse() * data.position;
  // The point moves on even where the content is stopped at its end, so turning back moves the
  // content at once.
  MoveContent(point - std::exchange(dragPoint_, point));
}

void ScrollView::OnEndDrag(PointerData& data) {
  if (!std::exchange(dragging_, false)) return;
  float length = speed_.Length();
  if (length > kFastest) speed_ = speed_ * (kFastest / length);
  // A glide starts at haste times distance, so a quarter of the speed as distance carries on at
  // the finger's pace: 800 a second leaves 200 to go, and 4 x 200 is 800 again.
  way_ = length > 30 ? speed_ * (1 / kSlow) : Vec2();
  haste_ = kSlow;
}

// --- The bar

SceneObject* ScrollBar::Handle() const {
  return Owner()->Children().empty() ? nullptr : Owner()->Children().front().Get();
}

void ScrollBar::Show(float from, float to) {
  SceneObject* handle = Handle();
  if (!handle) return;
  Vec2 low = upright ? Vec2{0, from} : Vec2{from, 0}, high = upright ? Vec2{1, to} : Vec2{to, 1};
  if (handle->AnchorMin() != low || handle->AnchorMax() != high) handle->SetAnchors(low, high);
}

uint32_t ScrollBar::HandledEvents() const { return Selectable::HandledEvents() | Bit(PointerKind::Drag); }

void ScrollBar::OnPointerEvent(PointerKind kind, PointerData& data) {
  Selectable::OnPointerEvent(kind, data);
  SceneObject* handle = Handle();
  if (!view || !handle || (kind != PointerKind::Down && kind != PointerKind::Drag)) return;
  Vec2 point = Owner()->ToWorld().Inverse() * data.position - Owner()->Area().Min(), size = Owner()->Size();
  float at = upright ? point.y / size.y : point.x / size.x;
  float low = upright ? handle->AnchorMin().y : handle->AnchorMin().x,
        high = upright ? handle->AnchorMax().y : handle->AnchorMax().x;
  // A press beside the handle brings its middle there. With the handle from 0.6 to 1, a press at
  // 0.7 keeps a grip of -0.1 and moves nothing; one at 0.3 leads to (0.3 - 0.2) / 0.6, about 0.17.
  if (kind == PointerKind::Down) grip_ = at >= low && at < high ? at - (low + high) / 2 : 0;
  // A handle that fills the bar has no way to go, and the division below would be by zero.
  if (high - low >= 1) return;
  float to = std::clamp((at - grip_ - (high - low) / 2) / (1 - (high - low)), 0.f, 1.f);
  Vec2 now = view->NormalizedPosition();
  view->SetNormalizedPosition(upright ? Vec2{now.x, to} : Vec2{to, now.y});
}
