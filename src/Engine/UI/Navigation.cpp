#include "Engine/UI/Navigation.h"

#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/ScrollView.h"

namespace {
bool CanReach(Selectable* control) {
  if (!control->byKeys || !control->On() || !control->Interactable()) return false;
  Vec2 point;
  if (EventSystem::FindPoint(control->Owner(), PointerKind::Down, point)) return true;
  auto view = control->Owner()->GetAbove<ScrollView>(false);
  if (!view || control->Owner()->WorldArea().Overlaps(view->View())) return false;
  auto hits = Canvas::HitsAt(view->View().Center());
  return !hits.empty() && hits.front()->Owner()->IsBelow(view->Owner());
}

bool Choose(Selectable* control) {
  Ref<SceneObject> o = control->Owner();
  for (ScrollView* view = o->GetAbove<ScrollView>(false); view; view = view->Owner()->GetAbove<ScrollView>(false))
    view->Reveal(o.Get());
  EventSystem::Select(o.Get());
  return true;
}

// The selected control, unless something covers it by now.
Selectable* Current() {
  SceneObject* selected = EventSystem::Selected();
  Selectable* control = selected ? selected->Get<Selectable>().Get() : nullptr;
  return control && CanReach(control) ? control : nullptr;
}

// How far a control lies from another in a direction; the same row or column comes first. Below 0: it does not lie
// there.
float Distance(const Rect& from, const Rect& to, Vec2 direction) {
  Vec2 way = to.Center() - from.Center();
  float ahead = way.x * direction.x + way.y * direction.y;
  bool upright = direction.y != 0;
  float edge = upright ? (direction.y > 0 ? to.y - from.Top() : from.y - to.Top())
                       : (direction.x > 0 ? to.x - from.Right() : from.x - to.Right());
  if (ahead <= 1 || edge < -0.5f * (upright ? std::min(from.height, to.height) : std::min(from.width, to.width)))
    return -1;
  float aside = upright ? std::max({0.f, to.x - from.Right(), from.x - to.Right()})
                        : std::max({0.f, to.y - from.Top(), from.y - to.Top()});
  float offset = upright ? std::abs(way.x) : std::abs(way.y);
  return std::max(edge, 0.f) + offset * 0.1f + (aside > 0 ? 1e4f + aside * 3 : 0);
}
}  // namespace

bool Navigation::Go(Vec2 direction) {
  Selectable* current = Current();
  if (!current) return Step(false);
  Rect from = current->Owner()->WorldArea();
  std::vector<std::pair<float, Selectable*>> others;
  for (Selectable* other : Scenes::All<Selectable>()) {
    float distance = other == current ? -1 : Distance(from, other->Owner()->WorldArea(), direction);
    if (distance >= 0) others.emplace_back(distance, other);
  }
  std::stable_sort(others.begin(), others.end(), [](auto& a, auto& b) { return a.first < b.first; });
  auto next = std::find_if(others.begin(), others.end(), [](auto& other) { return CanReach(other.second); });
  return next != others.end() && Choose(next->second);
}

bool Navigation::Step(bool backward) {
  auto all = Scenes::All<Selectable>();
  if (backward) std::reverse(all.begin(), all.end());
  if (auto at = std::find(all.begin(), all.end(), Current()); at != all.end())
    std::rotate(all.begin(), at + 1, all.end());
  auto next = std::find_if(all.begin(), all.end(), CanReach);
  return next != all.end() && Choose(*next);
}

Found<ScrollView> Navigation::ScrollViewForKeys() {
  auto moving = [](SceneObject* o) {
    ScrollView* view = o ? o->GetAbove<ScrollView>().Get() : nullptr;
    while (view && view->Hidden() == Vec2()) view = view->Owner()->GetAbove<ScrollView>(false);
    return view;
  };
  if (Selectable* current = Current())
    if (ScrollView* view = moving(current->Owner())) return view;
  for (ScrollView* view : Scenes::All<ScrollView>()) {
    if (view->Hidden() == Vec2()) continue;
    auto front = Canvas::ScrolledAt(view->View().Center());
    if (front && front->Owner()->IsBelow(view->Owner())) return view;
  }
  return nullptr;
}
