/*
 * Moves a ScrollView in whole pages. target_ is the normalised position of the wanted page, set by
 * SetCurPage or by Snap when the hand lets go; OnUpdateHook glides there and reports a changed
 * page. The page counts come from Measure at the end of a frame, so a page asked for earlier is
 * kept in asked_ and set again then. Pages count row by row from the top, while normalised y grows
 * upwards.
 */
#include "Framework/System/UI/Ctrl/PageCtrl.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Numbers.h"

MEMBERS(PageCtrl, BaseCtrl, scrollRect, initPageSize, moveSpeed, sensitivity, onPage, UpdateTotal)

namespace {
int Nearest(float x) { return static_cast<int>(RoundEven(x)); }
}  // namespace

void PageCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  if (!scrollRect) scrollRect = Owner()->Get<ScrollView>();
}

void PageCtrl::OnStartHook() {
  BaseCtrl::OnStartHook();
  Init();
}

void PageCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  dragging_ = false;
  if (enabled && inited_ && !measured_) UpdateTotal();  // hidden before the end of its first frame
}

void PageCtrl::Init() {
  // Runs once, from the start hook or from an earlier SetCurPage.
  if (std::exchange(inited_, true)) return;
  const Vec2 size = Owner()->Size();
  // -1 takes the size of the own object; 0 means no paging along that axis.
  pageSize_ = {initPageSize.x == -1 ? size.x : initPageSize.x, initPageSize.y == -1 ? size.y : initPageSize.y};
  if (pageSize_.y == 0) target_.y = 0;
  UpdateTotal();
}

void PageCtrl::UpdateTotal() {
  // Calls made while a measurement is running share its result.
  if (!measuring_ || !measuring_->Running()) measuring_ = StartRoutine(Measure(), "Measure");
}

Routine PageCtrl::Measure() {
  co_await EndOfFrame();  // the layout has done
  if (!scrollRect->content) co_return;
  const Vec2 size = scrollRect->content->Size();
  if (pageSize_.x > 0) pages_.x = size.x / pageSize_.x;
  if (pageSize_.y > 0) pages_.y = size.y / pageSize_.y;
  measured_ = true;
  // measured_ must be set by now, or SetCurPage would only store the page again. The exchange uses
  // up the request.
  if (int asked = std::exchange(asked_, -1); asked >= 0) SetCurPage(asked, askedToGlide_);
}

// Rounded, so content 1490 wide with pages of 500 gives 2.98 and counts as 3 pages.
int PageCtrl::TotalPageX() const { return Nearest(pages_.x); }
int PageCtrl::TotalPageY() const { return Nearest(pages_.y); }

int PageCtrl::CalcCurPage() {
  const int wide = TotalPageX(), high = TotalPageY();
  // Goes by the target, not by where the view stands, so onPage is raised when a glide begins.
  // With 3 columns, a target of 0.5 is column 1.
  const int column = pageSize_.x == 0 ? 0 : Nearest(target_.x * static_cast<float>(wide - 1));
  const int row = pageSize_.y == 0 ? 0 : high - 1 - Nearest(target_.y * static_cast<float>(high - 1));
  return column + row * wide;
}

void PageCtrl::SetCurPage(int page, bool animate) {
  Wake();
  Init();
  if (!measured_) {
    asked_ = page;
    askedToGlide_ = animate;
  }
  const int wide = TotalPageX(), high = TotalPageY();
  page = std::max(std::min(page, wide * high - 1), 0);
  // In a grid 3 wide and 2 high, page 4 is row 1, column 1, which gives the target (0.5, 0).
  const int row = wide > 0 ? page / wide : 0, column = wide > 0 ? page % wide : 0;
  auto part = [](int at, int count) { return count > 1 ? static_cast<float>(at) / static_cast<float>(count - 1) : 0; };
  target_ = {part(column, wide), part(high - row - 1, high)};
  pulling_ = true;
  if (!animate) scrollRect->SetNormalizedPosition(target_);
}

bool PageCtrl::Moving() const {
  const Vec2 at = scrollRect->NormalizedPosition(), hidden = scrollRect->Hidden();
  // An axis with nothing hidden cannot scroll and is ignored, else the pull towards the target
  // might never end.
  auto away = [](float from, float to, float more) { return more > 0 && std::abs(from - to) > 0.0001f; };
  return away(at.x, target_.x, hidden.x) || away(at.y, target_.y, hidden.y);
}

void PageCtrl::OnUpdateHook() {
  BaseCtrl::OnUpdateHook();
  if (!dragging_ && TotalPage() > 0) {
    // While the view moves by itself it is only followed; once it rests, the nearest page becomes
    // the target.
    if (!pulling_ && scrollRect->Moving()) {
      followed_ = true;
    } else {
      if (std::exchange(followed_, false)) Snap(scrollRect->NormalizedPosition());
      pulling_ = Moving();
      const Vec2 at = scrollRect->NormalizedPosition();
      // The share of the remaining way for this frame. The limit of 1 keeps a long frame from
      // overshooting.
      const float part = std::clamp(Clock::UnscaledDelta() * moveSpeed, 0.f, 1.f);
      if (pulling_) scrollRect->SetNormalizedPosition(at + (target_ - at) * part);
    }
  }
  const int page = CalcCurPage();
  if (std::exchange(lastPage_, page) != page) onPage.Invoke({page});
}

// --- The hand

void PageCtrl::Snap(Vec2 position) {
  auto step = [](float at, int count) {
    // With 3 pages, 0.6 becomes 1.2 steps, rounds to 1 and gives 0.5. The clamp brings positions
    // beyond the edge back to the last page.
    const auto steps = static_cast<float>(count - 1);
    return steps > 0 ? std::clamp(static_cast<float>(Nearest(at * steps)) / steps, 0.f, 1.f) : 0;
  };
  target_ = {pageSize_.x > 0 ? step(position.x, TotalPageX()) : 0,
             pageSize_.y > 0 ? step(position.y, TotalPageY()) : 0};
  pulling_ = true;
}

void PageCtrl::OnBeginDrag(PointerData&) {
  dragging_ = true;
  dragStart_ = scrollRect->NormalizedPosition();
}

void PageCtrl::OnEndDrag(PointerData&) {
  dragging_ = false;
  const Vec2 at = scrollRect->NormalizedPosition();
  // Sensitivity lengthens the drag: from 0 to 0.2 with a sensitivity of 2 counts as 0.6, which
  // reaches the middle one of 3 pages, where 0.2 alone would fall back to the first.
  Snap(sensitivity > 0 ? at + (at - dragStart_) * sensitivity : at);
}

uint32_t PageCtrl::HandledEvents() const {
  return Bit(PointerKind::BeginDrag) | Bit(PointerKind::EndDrag) | Bit(PointerKind::Scroll);
}

void PageCtrl::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (kind == PointerKind::BeginDrag) OnBeginDrag(data);
  if (kind == PointerKind::EndDrag) OnEndDrag(data);
  if (kind == PointerKind::Scroll && Enabled() && TotalPage() > 1) {  // a page for each step of the wheel
    // A scroll y of -1 goes one page on, and 1 goes one back.
    SetCurSel(CurSel() + (data.scroll.x - data.scroll.y > 0 ? 1 : -1));
    data.used = true;
  }
}

Found<SceneObject> PageCtrl::PageObject(int index) const {
  const auto& content = scrollRect->content;
  // The index counts the children of the content, whatever the measured number of pages.
  if (!content || index < 0 || index >= std::ssize(content->Children())) return nullptr;
  return content->Children()[static_cast<size_t>(index)].Get();
}
