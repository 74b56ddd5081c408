/*
 * Picks the control that the keyboard's selection moves to and hands it to the EventSystem. Go
 * ranks controls by distance in a direction, and Step walks the list of all controls. Both ask
 * CanReach before they settle on one, and Choose scrolls it into sight and selects it. The state
 * between calls lies in the Keys of each canvas layer: Remember stores the last control and its
 * area there, Attend returns to that control, and Resumed starts from that area when the control
 * is gone.
 */
#include "Engine/UI/Navigation.h"

#include <ranges>

#include "Engine/Core/Clock.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/ScrollView.h"

namespace {
// A control without a free point still counts if its centre is outside its list's view and that
// view is in front at its own centre. If the centre is within the view, something covers the
// control, and it is out of reach.
bool CanReach(Selectable* control) {
  if (!control->byKeys || !control->On() || !control->Interactable()) return false;
  if (!control->face || !control->face->HasFace("selected")) return false;
  Vec2 point;
  if (EventSystem::FindPoint(control->Owner(), PointerKind::Down, point)) return true;
  auto view = control->Owner()->GetAbove<ScrollView>(false);
  if (!view || view->View().Contains(control->Owner()->WorldArea().Center())) return false;
  auto hits = Canvas::HitsAt(view->View().Center());
  return !hits.empty() && hits.front()->Owner()->IsBelow(view->Owner());
}

bool Choose(Selectable* control) {
  if (!control) return false;
  Ref<SceneObject> o = control->Owner();
  // From the innermost view outward: an inner view moves the control, and the next Reveal reads
  // its area anew. Selecting comes last, when the control stands where it will be seen.
  for (ScrollView* view = o->GetAbove<ScrollView>(false); view; view = view->Owner()->GetAbove<ScrollView>(false))
    view->Reveal(o.Get());
  EventSystem::Select(o.Get());
  return true;
}

Selectable* Reached(SceneObject* o) {
  Selectable* control = o && o->Active() ? o->Get<Selectable>().Get() : nullptr;
  return control && CanReach(control) ? control : nullptr;
}
// The selected control, unless something covers it by now.
Selectable* Current() { return Reached(EventSystem::Selected()); }

Canvas* LayerOf(SceneObject& o) {
  Canvas* layer = o.GetAbove<Canvas>();
  while (layer && !layer->IsLayer()) layer = layer->Owner()->GetAbove<Canvas>(false);
  return layer;
}

// The list that an object has scrolled out of.
ScrollView* HiddenIn(SceneObject& o) {
  ScrollView* view = o.GetAbove<ScrollView>(false);
  return view && !o.WorldArea().Overlaps(view->View()) ? view : nullptr;
}

Selectable* FirstIn(const SceneObject& part) {
  auto all = part.GetAllBelow<Selectable>();
  auto first = std::ranges::find_if(all, [](Selectable* c) { return !HiddenIn(*c->Owner()) && CanReach(c); });
  return first == all.end() ? nullptr : *first;
}
// Where there is nothing to press in what is to begin, the last button does, which closes a window.
Selectable* Beginning(Canvas& layer) {
  SceneObject* begin = layer.keys.begin.Get();
  if (!begin || !begin->Active()) return FirstIn(*layer.Owner());
  if (Selectable* first = FirstIn(*begin)) return first;
  auto all = layer.Owner()->GetAllBelow<Selectable>();
  auto last = std::ranges::find_if(all.rbegin(), all.rend(), CanReach);
  return last == all.rend() ? nullptr : *last;
}

// When nothing is selected: next to where the selection was in what lies in front, if that is gone, else at its
// beginning.
Selectable* Resumed() {
  auto layers = Canvas::Layers();
  for (Canvas* layer : std::views::reverse(layers)) {
    const Rect& was = layer->keys.area;
    // A width of 0 means that nothing was remembered in this layer. If its beginning offers
    // nothing either, the search below takes the controls unsorted, including those scrolled out
    // of sight.
    if (was.width == 0)
      if (Selectable* first = Beginning(*layer)) return first;
    auto all = layer->Owner()->GetAllBelow<Selectable>();
    auto away = [&](Selectable* control) { return (control->Owner()->WorldArea().Center() - was.Center()).Length(); };
    if (was.width > 0) std::ranges::stable_sort(all, {}, away);
    if (auto next = std::ranges::find_if(all, CanReach); next != all.end()) return *next;
  }
  return nullptr;
}

bool Holds(const Rect& outer, const Rect& inner) {
  constexpr float kSlack = 1;
  return outer.x <= inner.x + kSlack && outer.y <= inner.y + kSlack && outer.Right() >= inner.Right() - kSlack &&
         outer.Top() >= inner.Top() - kSlack;
}

// How far a control lies from another in a direction; the same row or column comes first. Below 0: it does not lie
// there.
float Distance(const Rect& from, const Rect& to, Vec2 direction) {
  Vec2 way = to.Center() - from.Center();
  float ahead = way.x * direction.x + way.y * direction.y;
  bool upright = direction.y != 0;
  // What lies in a card comes before the next card, and the card itself before what lies behind it.
  if (Holds(from, to) || Holds(to, from)) {
    const float aside = std::abs(upright ? way.x : way.y);
    // Scaled down so that nested areas win over neighbours: 30 ahead counts as 0.03. The way must
    // lead at least as far ahead as aside, so that one direction doesn't reach what lies mainly in
    // another.
    return ahead > 1 && ahead >= aside ? ahead * 1e-3f : -1;
  }
  float edge = upright ? (direction.y > 0 ? to.y - from.Top() : from.y - to.Top())
                       : (direction.x > 0 ? to.x - from.Right() : from.x - to.Right());
  // Neighbours may overlap by up to half the smaller extent and still count as lying ahead.
  if (ahead <= 1 || edge < -0.5f * (upright ? std::min(from.height, to.height) : std::min(from.width, to.width)))
    return -1;
  float aside = upright ? std::max({0.f, to.x - from.Right(), from.x - to.Right()})
                        : std::max({0.f, to.y - from.Top(), from.y - to.Top()});
  float offset = upright ? std::abs(way.x) : std::abs(way.y);
  // From a 100 x 40 control at (0, 0) to the right: one at (150, 0) costs its gap of 50. One at
  // (110, 60) is nearer with a gap of 10, but lies 20 outside the row, so it costs 10 + 6 + 10000
  // + 60 = 10076 and comes later.
  return std::max(edge, 0.f) + offset * 0.1f + (aside > 0 ? 1e4f + aside * 3 : 0);
}
}  // namespace

bool Navigation::Attend() {
  SceneObject* selected = EventSystem::Selected();
  const auto layers = Canvas::Layers();
  for (Canvas* layer : std::views::reverse(layers)) {
    Canvas::Keys& keys = layer->keys;
    const bool inside = selected && selected->IsBelow(layer->Owner());
    // The selection is in this layer and nothing newly opened lies before it, so layers further
    // back are not asked.
    if (!keys.opened && inside) break;
    if (!keys.opened) continue;
    if (keys.wait && !(keys.begin && keys.begin->Active())) {
      // While the awaited beginning is there but inactive, the layer stays marked as opened and is
      // asked again in the next call. Once it is gone, the waiting ends.
      if (!keys.begin) keys.opened = 0;
      if (!inside) EventSystem::Select(nullptr);
      return false;
    }
    if (inside && !keys.wait && Current()) {  // the window has chosen itself
      keys.opened = 0;
      break;
    }
    // Opened in frame 100, a layer gets its selection in frame 102 at the earliest.
    if (Clock::Frame() < keys.opened + 2) return false;  // nothing stands in its place yet
    Selectable* first = Beginning(*layer);
    // The mark stays, so a later call tries again, while the layers behind get their turn now.
    if (!first) continue;  // nothing to press, or not yet
    keys.opened = 0;
    return Choose(first);
  }
  if (Selectable* current = Current()) {
    Remember(*current->Owner());
    return false;
  }
  // The selection is lost or covered: the frontmost layer whose remembered control can be reached
  // gets it back.
  for (Canvas* layer : std::views::reverse(layers))
    if (Selectable* last = Reached(layer->keys.at.Get())) {
      EventSystem::Select(last->Owner());
      return true;
    }
  return false;
}

void Navigation::Remember(SceneObject& selected) {
  Canvas* layer = LayerOf(selected);
  if (!layer) return;
  layer->keys.at = &selected;
  layer->keys.area = selected.WorldArea();
}

bool Navigation::Go(Vec2 direction) {
  Selectable* current = Current();
  if (!current) return Choose(Resumed());
  Rect from = current->Owner()->WorldArea();
  if (ScrollView* view = HiddenIn(*current->Owner())) {  // the page has been turned since
    for (Selectable* other : view->Owner()->GetAllBelow<Selectable>())
      if (!HiddenIn(*other->Owner()) && CanReach(other)) return Choose(other);
    // Nothing in the view can take the selection, so the search goes on from the view's edges
    // instead of from a place out of sight.
    from = view->View();
  }
  std::vector<std::pair<float, Selectable*>> others;
  for (Selectable* other : Scenes::All<Selectable>()) {
    if (other == current) continue;
    Rect to = other->Owner()->WorldArea();
    auto view = other->Owner()->GetAbove<ScrollView>(false);
    // From outside, only the visible part of a list's control counts, and one scrolled out
    // entirely drops out with an empty area. Within the same list the full area stays, so the
    // selection can move on past the edge.
    if (view && !current->Owner()->IsBelow(view->Owner())) to = to.Intersect(view->View());  // one enters it in sight
    const float distance = to.width > 0 && to.height > 0 ? Distance(from, to, direction) : -1;
    if (distance >= 0) others.emplace_back(distance, other);
  }
  std::stable_sort(others.begin(), others.end(), [](auto& a, auto& b) { return a.first < b.first; });
  // Sorted first and tested after, so that the hit tests of CanReach run only up to the first
  // control that passes.
  auto next = std::find_if(others.begin(), others.end(), [](auto& other) { return CanReach(other.second); });
  return next != others.end() && Choose(next->second);
}

bool Navigation::Step(bool backward) {
  Selectable* current = Current();
  if (!current) return Choose(Resumed());
  auto all = Scenes::All<Selectable>();
  if (backward) std::reverse(all.begin(), all.end());
  // Puts the current control last: from B in A B C D the order becomes C D A B. The search thus
  // wraps around, and comes back to B only when no other will do.
  std::rotate(all.begin(), std::ranges::find(all, current) + 1, all.end());
  auto next = std::ranges::find_if(all, [current](Selectable* other) {
    if (!CanReach(other)) return false;
    ScrollView* view = HiddenIn(*other->Owner());  // a page that is read stays where it is, unlike a list
    // A control hidden in another view is taken only if that view also shows one that can be
    // reached.
    return !view || current->Owner()->IsBelow(view->Owner()) || FirstIn(*view->Owner());
  });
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
    // The view must also be in front at its centre, so a list under an open window is passed over.
    if (front && front->Owner()->IsBelow(view->Owner())) return view;
  }
  return nullptr;
}
