/*
 * Draws the interface and finds what lies under a point, using one walk through the tree for both.
 * Canvases that are on stand in Shown; Layers picks those with a place of their own in the order
 * and sorts them. Visitor goes through one layer, parents before children, and carries place and
 * opacity down, while Drawer paints what it meets and Finger collects what is touched. Drawing
 * takes the lowest layer first; the searches start at the highest and read the hits of a layer
 * from the end.
 */
#include "Engine/UI/Canvas.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/UI/Selectable.h"

MEMBERS(Graphic, Component, color_, takesTaps_, letsScroll_)
MEMBERS(Canvas, Component, sortingOrder_, overrideSorting_)
MEMBERS(CanvasGroup, Component, alpha_, blocksRaycasts_, interactable_)
MEMBERS(Mask, Component)
MEMBERS(MeshEffect, Component)

namespace {
using Standing = SceneObject::Standing;

std::vector<Canvas*>& Shown() {
  static auto& shown = *new std::vector<Canvas*>;
  return shown;
}

// Parents come before what is in them. Otherwise the two branches below the nearest common
// ancestor decide: canvases deep inside its children 0 and 2 compare as 0 < 2. With no common
// ancestor the climb ends at the roots.
bool StandsBefore(const SceneObject* a, const SceneObject* b) {
  if (a->IsBelow(b)) return false;
  if (b->IsBelow(a)) return true;
  auto below = [](const SceneObject* o, const SceneObject* ancestor) {
    while (o->Parent() != ancestor) o = o->Parent();
    return o->SiblingIndex();
  };
  const SceneObject* common = a->Parent();
  while (common && !b->IsBelow(common)) common = common->Parent();
  return below(a, common) < below(b, common);
}

// Is led through a layer, back to front.
class Visitor {
 public:
  virtual ~Visitor() = default;
  virtual void See(Graphic& graphic, const Standing& at, float opacity) = 0;
  virtual bool Passes(const CanvasGroup& group) { return true; }  // false leaves out everything below
  virtual bool EnterMask(const Standing& at) = 0;                 // the same
  virtual void LeaveMask() {}
  virtual void Through(MeshEffect* effect) {}  // what it sees next; none: as it is

  void VisitLayer(Canvas& canvas) {
    SceneObject& o = *canvas.Owner();
    Standing parent;
    float opacity = 1;
    // Groups above still fade or block a layer with its own order, though masks above are not
    // asked.
    for (SceneObject* above = o.Parent(); above; above = above->Parent())
      if (!Below(*above, opacity)) return;
    if (o.Parent()) parent = {o.Parent()->Area(), o.Parent()->ToWorld()};
    Visit(o, parent, opacity, &canvas);
  }

 private:
  // The groups of an object; false when nothing of it can be seen.
  bool Below(const SceneObject& o, float& opacity) {
    for (auto& c : o.Components()) {
      if (!c || !c->IsVeil() || !c->On()) continue;
      auto* group = dynamic_cast<CanvasGroup*>(c.Get());
      // The opacities multiply: 0.5 within 0.5 leaves 0.25. At 0 the walk stops, so what cannot be
      // seen cannot be tapped either.
      if (group && (!Passes(*group) || (opacity *= group->Alpha()) <= 0)) return false;
    }
    return true;
  }

  void Visit(SceneObject& o, const Standing& parent, float opacity, const Canvas* layer) {
    bool masked = false, seen = false;
    MeshEffect* effect = nullptr;
    for (auto& c : o.Components()) {
      if (!c || !c->On()) continue;
      seen |= c->IsGraphic();
      if (!c->IsVeil()) continue;
      masked |= dynamic_cast<Mask*>(c.Get()) != nullptr;
      if (auto* found = dynamic_cast<MeshEffect*>(c.Get())) effect = found;
      // Such a canvas is in Layers by itself and would be visited twice; one without an order of
      // its own is walked as part of this layer.
      if (auto* canvas = dynamic_cast<Canvas*>(c.Get()); canvas && canvas != layer && canvas->OverridesSorting())
        return;
    }
    if (!Below(o, opacity)) return;
    const Standing here = o.Stand(parent);
    if (effect) Through(effect);
    // A second pass, so that the effect counts wherever it stands among the components.
    if (seen)
      for (auto& c : o.Components())
        if (c && c->IsGraphic() && c->On()) See(static_cast<Graphic&>(*c), here, opacity);
    if (effect) Through(nullptr);
    if (!masked || EnterMask(here)) {
      for (auto& child : o.Children())
        if (child && child->Active()) Visit(*child, here, opacity, layer);
    }
    // Also after EnterMask said false: Drawer has pushed its clip by then, and each push needs its
    // pop.
    if (masked) LeaveMask();
  }
};

class Drawer : public Visitor {
 public:
  explicit Drawer(Painter& painter) : painter_(painter) {}
  void See(Graphic& graphic, const Standing& at, float opacity) override {
    painter_.Place(at.place, opacity);
    Guarded([&] { graphic.Draw(painter_, at.area); }, [&] { return graphic.ToText() + ", drawing"; });
  }
  bool EnterMask(const Standing& at) override {
    // The clip area is in the object's own coordinates, so its place has to be set first.
    painter_.Place(at.place);
    painter_.PushClip(at.area);
    return at.area.width > 0 && at.area.height > 0;
  }
  void LeaveMask() override { painter_.PopClip(); }
  void Through(MeshEffect* effect) override {
    painter_.Rework(effect ? [effect](Mesh& mesh) { effect->ModifyMesh(mesh); } : std::function<void(Mesh&)>());
  }

 private:
  Painter& painter_;
};

class Finger : public Visitor {
 public:
  explicit Finger(Vec2 point) : point_(point) {}
  void See(Graphic& graphic, const Standing& at, float) override {
    if (Touches(at) && graphic.TakesTaps()) hits.push_back(&graphic);
  }
  bool Passes(const CanvasGroup& group) override { return group.BlocksRaycasts(); }
  bool EnterMask(const Standing& at) override { return Touches(at); }

  std::vector<Graphic*> hits;

 private:
  bool Touches(const Standing& at) const {
    const Placement& p = at.place;
    // A zero determinant, as from a scale of 0, leaves no inverse and nothing to touch.
    return p.a * p.d != p.b * p.c && at.area.Contains(p.Inverse() * point_);
  }
  Vec2 point_;
};
}  // namespace

void Canvas::Created() { Owner()->FillScreen(); }

void Canvas::SwitchedOn(bool on) {
  if (on) {
    since_ = Clock::Unscaled();
    Shown().push_back(this);
  } else {
    // The list holds plain pointers, so a canvas has to leave it when it goes off.
    std::erase(Shown(), this);
  }
  SceneObject::Redraw();
}

bool Canvas::IsRoot() const { return !Owner()->GetAbove<Canvas>(false); }

int Canvas::SortingOrder() const {
  if (overrideSorting_) return sortingOrder_;
  Canvas* above = Owner()->GetAbove<Canvas>(false);
  return above ? above->SortingOrder() : sortingOrder_;
}

void Canvas::SetSortingOrder(int order) {
  // The same number is no reason to stop while the order is still inherited: 0 set below a canvas
  // of order 5 must take hold.
  if (overrideSorting_ && sortingOrder_ == order) return;
  overrideSorting_ = true;
  sortingOrder_ = order;
  SceneObject::Redraw();
}

void Canvas::SetOverrideSorting(bool own) {
  overrideSorting_ = own;
  SceneObject::Redraw();
}

std::vector<Canvas*> Canvas::Layers() {
  std::vector<Canvas*> layers;
  std::copy_if(Shown().begin(), Shown().end(), std::back_inserter(layers), [](Canvas* c) { return c->IsLayer(); });
  std::sort(layers.begin(), layers.end(), [](Canvas* a, Canvas* b) {
    const int x = a->SortingOrder(), y = b->SortingOrder();
    return x != y ? x < y : StandsBefore(a->Owner(), b->Owner());
  });
  return layers;
}

void Canvas::DrawAll(Painter& painter) {
  Drawer drawer(painter);
  for (Canvas* layer : Layers()) drawer.VisitLayer(*layer);
}

std::vector<Graphic*> Canvas::HitsAt(Vec2 point) {
  std::vector<Graphic*> hits;
  auto layers = Layers();
  for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
    Finger finger(point);
    finger.VisitLayer(**layer);
    // A layer is walked back to front, so its hits are turned round.
    hits.insert(hits.end(), finger.hits.rbegin(), finger.hits.rend());
  }
  return hits;
}

// Looks no deeper than it has to: this is asked in every frame.
Found<Graphic> Canvas::FrontAt(Vec2 point) {
  auto layers = Layers();
  for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
    Finger finger(point);
    finger.VisitLayer(**layer);
    if (!finger.hits.empty()) return finger.hits.back();
  }
  return nullptr;
}

Found<Graphic> Canvas::ScrolledAt(Vec2 point) {
  auto front = FrontAt(point);
  // The full search is made only when the front graphic passes scrolling on.
  if (!front || !front->LetsScroll()) return front;
  auto hits = HitsAt(point);
  auto scrolled = std::ranges::find_if_not(hits, &Graphic::LetsScroll);
  return scrolled == hits.end() ? nullptr : *scrolled;
}

void CanvasGroup::SetAlpha(float alpha) {
  if (alpha_ == alpha) return;
  alpha_ = alpha;
  SceneObject::Redraw();
}

void CanvasGroup::SetInteractable(bool interactable) {
  if (interactable_ == interactable) return;
  interactable_ = interactable;
  // May be set before the group is on an object; then no control has to follow.
  if (!HasOwner()) return;
  for (auto* control : Owner()->GetAllBelow<Selectable>()) control->Refresh();  // they look switched off
}
