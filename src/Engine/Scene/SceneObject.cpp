/*
 * Holds the tree of scene objects with their life, copies and rectangles. A change of place or
 * switch ends in Refresh, which first flips the live state of the whole subtree and only then runs
 * component hooks. Destroy merely queues; the main loop later calls EndNow. Rectangles are stored
 * as anchors, offsets and pivot against the parent, and everything in world terms is worked out on
 * demand by climbing the parents. What may alter a layout enters its object in one shared list,
 * which TakeStale hands over and empties.
 */
#include "Engine/Scene/SceneObject.h"

#include <unordered_map>

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/BoundEvent.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"

MEMBERS(SceneObject, Object, name, tag)

namespace {
// An object's stale_ is its index in here plus one, and 0 when it isn't listed, so entries must
// not shift while they are numbered.
std::vector<SceneObject*>& Stale() {  // with holes where one is gone
  static auto& stale = *new std::vector<SceneObject*>;
  return stale;
}

void RedrawIfLive(const SceneObject& o) {  // nobody sees what is switched off
  if (o.Active()) SceneObject::Redraw();
}
}  // namespace

Ref<SceneObject> SceneObject::New(std::string name, SceneObject* parent) {
  auto o = Make<SceneObject>();
  o->name = std::move(name);
  o->Attach(parent);
  o->Refresh();
  return o;
}

Ref<SceneObject> SceneObject::NewTemplate(std::string name, SceneObject* parent) {
  auto o = Make<SceneObject>();
  o->name = std::move(name);
  // Set before Attach, which reads it to keep templates out of the scene and out of the stale
  // list.
  o->template_ = true;
  if (parent) o->Attach(parent);
  return o;
}

// Others may still hold the children and components, so their plain pointers to this object are
// cleared.
SceneObject::~SceneObject() {
  if (stale_) Stale()[stale_ - 1] = nullptr;
  for (auto& child : children_) child.Held()->parent_ = nullptr;
  for (auto& c : components_) c.Held()->owner_ = nullptr;
}

std::string SceneObject::Path() const { return parent_ ? parent_->Path() + "/" + name : name; }

// --- The tree

std::vector<Ref<SceneObject>>& SceneObject::Siblings() const {
  return parent_ ? parent_->children_ : Scenes::RootList();
}

void SceneObject::Attach(SceneObject* parent, int index) {
  parent_ = parent;
  // True only for a root of the scene; a parent's child and a template have it false.
  inScene_ = !template_ && !parent;
  auto& siblings = Siblings();
  // An index past the end appends: 10 among three siblings becomes 3.
  siblings.insert(siblings.begin() + std::min<ptrdiff_t>(index, std::ssize(siblings)), Ref<SceneObject>(this));
  Relayout();
}

Ref<SceneObject> SceneObject::Detach() {
  // The list of siblings may hold the last reference, so this one keeps the object alive until the
  // caller has it.
  Ref<SceneObject> keep(this);
  if (parent_ || inScene_) std::erase_if(Siblings(), [&](auto& o) { return o.Get() == this; });
  // Told while parent_ still points there.
  if (parent_) parent_->Relayout();
  parent_ = nullptr;
  inScene_ = false;
  RedrawIfLive(*this);
  return keep;
}

void SceneObject::SetParent(SceneObject* parent) {
  // A null parent alone doesn't mean that nothing changes: a detached object has none either and
  // still has to become a root.
  if (parent == parent_ && (parent || inScene_)) return;
  // Checked before Detach, so a refusal leaves the tree as it was. IsBelow counts the object
  // itself, which also rules out being its own parent.
  if (parent && parent->IsBelow(this)) throw std::invalid_argument(Path() + " cannot stand below itself");
  Ref<SceneObject> keep = Detach();
  Attach(parent);
  // Detach leaves the live state alone, so a move between two places where the object lives runs
  // no switching hooks.
  Refresh();
}

int SceneObject::SiblingIndex() const {
  if (!parent_ && !inScene_) return 0;
  auto& siblings = Siblings();
  for (size_t i = 0; i < siblings.size(); ++i)
    if (siblings[i].Get() == this) return static_cast<int>(i);
  return 0;
}

void SceneObject::SetSiblingIndex(int index) {
  if (!parent_ && !inScene_) return;
  auto& siblings = Siblings();
  auto from = siblings.begin() + SiblingIndex();
  auto to = siblings.begin() + std::clamp<ptrdiff_t>(index, 0, std::ssize(siblings) - 1);
  // Moving B to 3 in A B C D gives A C D B; the other direction, D to 1, gives A D B C. The rest
  // keep their order.
  if (from < to) std::rotate(from, from + 1, to + 1);
  if (to < from) std::rotate(to, from, from + 1);
  if (from == to) return;
  Relayout();
}

SceneObject* SceneObject::Root() {
  SceneObject* o = this;
  while (o->parent_) o = o->parent_;
  return o;
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const {
  for (const SceneObject* o = this; o; o = o->parent_)
    if (o == ancestor) return true;
  return false;
}

// Takes one name per level, "a/b/c" being "a" here and "b/c" in that child. The first child of the
// name decides: if the rest isn't below it, a later one of the same name is not tried.
Found<SceneObject> SceneObject::Child(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (auto& child : children_)
    if (child && child->name == first)
      return slash == path.npos ? child.Get() : child->Child(path.substr(slash + 1)).Get();
  return nullptr;
}

// Goes depth first, so a match deep in the first child wins over the second child itself.
Found<SceneObject> SceneObject::Find(std::string_view descendant) const {
  for (auto& child : children_) {
    if (!child) continue;
    if (child->name == descendant) return child.Get();
    if (SceneObject* found = child->Find(descendant)) return found;
  }
  return nullptr;
}

bool SceneObject::Walk(const std::function<bool(SceneObject&)>& visit) {
  if (!visit(*this)) return false;
  // Copied, so that the visitor may move or remove children. One false ends the whole walk, not
  // just this branch.
  for (auto& child : std::vector<Ref<SceneObject>>(children_))
    if (child && !child->Walk(visit)) return false;
  return true;
}

// Walks the lists themselves, so `take` must not add or remove anything. Without `inactive`,
// children that are switched off are left out with all below them, but the object it starts from
// is not checked.
bool SceneObject::CollectBelow(const std::function<bool(Component*)>& take, bool inactive) {
  for (auto& c : components_)
    if (c && !take(c.Get())) return false;
  for (auto& child : children_)
    if (child && (inactive || child->active_) && !child->CollectBelow(take, inactive)) return false;
  return true;
}

// --- Life

void SceneObject::SetActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  Refresh();
  if (parent_) parent_->Relayout();
  Relayout();
}

void SceneObject::Refresh() {
  bool live = ShouldLive();
  // Nothing happens without a change, so this may be called after any step that could matter.
  if (live == live_) return;
  // The whole subtree first, so that hooks see it as it will be, and may move or reorder what still waits for its own.
  std::vector<Ref<SceneObject>> changed;
  SetLive(live, changed);
  Redraw();
  for (auto& o : changed)
    if (o) o->RunHooks();
}

// Goes down only where the state really changes: when a parent comes alive, a child that is
// switched off itself stays as it is, with all below it. Parents are listed before their children,
// which is also the order of the hooks.
void SceneObject::SetLive(bool live, std::vector<Ref<SceneObject>>& changed) {
  live_ = live;
  changed.push_back(this);
  for (auto& child : children_)
    if (child && child->ShouldLive() != child->live_) child->SetLive(!child->live_, changed);
}

void SceneObject::RunHooks() {
  for (size_t i = 0; i < components_.size(); ++i) {  // a hook may add more
    Ref<Component> c = components_[i];
    if (!c) continue;
    // Read afresh for each component, as a hook before it may have switched the object back. Wake
    // precedes Switch, which turns nothing on that isn't awake.
    if (live_) c->Wake();
    c->Switch();
    // Only the object's inactivity stops routines; disabling just the component lets them run on.
    if (!live_) c->StopRoutines();
  }
}

void SceneObject::Add(Ref<Component> component) {
  component->owner_ = this;
  components_.push_back(component);
  // In an object that isn't live the hooks wait until RunHooks comes by.
  if (live_) {
    component->Wake();
    component->Switch();
  }
  RedrawIfLive(*this);
}

// The object stays in the tree and keeps working until the main loop reaches its queue; the flag
// keeps it from being queued twice.
void SceneObject::Destroy() {
  if (ending_) return;
  ending_ = true;
  MainLoop::DestroyLater(this);
}

void SceneObject::DestroyChildren() {
  for (size_t i = children_.size(); i--;)
    if (children_[i]) children_[i]->Destroy();
}

// The order matters: the switching-off hooks run first, then the end hooks of all components
// below, while the tree is still whole and nothing is marked as destroyed. Marking comes last,
// children before their parents.
void SceneObject::EndNow() {
  Ref<SceneObject> keep(this);
  ending_ = true;
  active_ = false;
  Refresh();
  Walk([](SceneObject& o) {
    for (size_t i = 0; i < o.components_.size(); ++i)
      if (Ref<Component> c = o.components_[i]) c->EndNow();
    return true;
  });
  Detach();
  std::function<void(SceneObject&)> mark = [&](SceneObject& o) {
    for (auto& child : o.children_)
      if (child) mark(*child);
    for (auto& c : o.components_)
      if (c) c->MarkDestroyed();
    o.MarkDestroyed();
  };
  mark(*this);
}

// --- Copies

namespace {
using Twins = std::unordered_map<const Object*, Object*>;

// The same value with everything that points into the original pointing into the copy.
Value Moved(const Value& v, const Twins& twins) {
  if (v.Type() != Value::Held) return v;
  if (auto list = v.To<JsonArray>()) {
    // A new list, so that the copy doesn't share the original's.
    auto moved = Make<JsonArray>();
    for (const Value& item : *list) moved->Add(Moved(item, twins));
    return moved;
  }
  auto it = twins.find(v.ToObject());
  // What points outside the original keeps pointing to the same object.
  return it == twins.end() ? v : Value(it->second);
}

void CopyFields(Component* from, Component* to, const Twins& twins) {
  // Climbs from the component's own class through its bases, so inherited fields are copied too.
  for (const Type* t = Type::Of(from); t; t = t->Base())
    for (const Member& m : t->OwnMembers())
      if (m.IsField() && !m.fixed) m.write(m.Where(to), Moved(m.read(m.Where(from)), twins));
}
}  // namespace

void SceneObject::Replace(Component* old, Ref<Component> with) {
  auto at = std::find(components_.begin(), components_.end(), old);
  if (at == components_.end()) throw std::invalid_argument("no component of " + Path());
  // Keeps the old component alive when its place in the list is overwritten, as it is still used
  // below.
  Ref<Component> keep(old);
  const Twins twins{{old, with.Get()}};
  with->owner_ = this;
  with->enabled_ = old->enabled_;
  CopyFields(old, with.Get(), twins);
  *at = with;
  old->owner_ = nullptr;
  // Starts at the root, since components anywhere in the tree may refer to the old one. Events are
  // included because their value form names the target objects.
  for (Component* c : Root()->GetAllBelow<Component>(true))
    for (const Type* t = Type::Of(c); t; t = t->Base())
      for (const Member& m : t->OwnMembers())
        if (m.IsField() && !m.fixed && (m.fits || *m.type == typeid(BoundEvent)))
          m.write(m.Where(c), Moved(m.read(m.Where(c)), twins));
}

Ref<SceneObject> SceneObject::Copy(SceneObject* parent) const {
  Ref<SceneObject> copy = Twin(false);
  copy->Attach(parent);
  // Hooks run only now, when all fields are set and the copy stands in its place.
  copy->Refresh();
  return copy;
}

Ref<SceneObject> SceneObject::CopyTemplate(SceneObject* parent) const {
  Ref<SceneObject> copy = Twin(true);
  if (parent) copy->Attach(parent);
  return copy;
}

// Works in two passes: first all objects and components are made and paired with their originals,
// then the fields are copied. A field in the first child may point to a component in the last,
// whose twin must exist by then.
Ref<SceneObject> SceneObject::Twin(bool asTemplate) const {
  Twins twins;
  std::vector<std::pair<Ref<Component>, Ref<Component>>> pairs;
  std::function<Ref<SceneObject>(const SceneObject&)> twin = [&](const SceneObject& from) {
    auto to = Make<SceneObject>();
    to->name = from.name;
    to->tag = from.tag;
    to->anchorMin_ = from.anchorMin_, to->anchorMax_ = from.anchorMax_;
    to->offsetMin_ = from.offsetMin_, to->offsetMax_ = from.offsetMax_;
    to->pivot_ = from.pivot_, to->scale_ = from.scale_;
    to->rotation_ = from.rotation_, to->depth_ = from.depth_;
    to->inLayout_ = from.inLayout_, to->ownSize_ = from.ownSize_;
    to->active_ = from.active_;
    to->template_ = asTemplate;
    twins[&from] = to.Get();
    for (auto& c : from.components_) {
      const Type* type = c ? Type::Of(c.Get()) : nullptr;
      auto made = type ? As<Component>(type->New()) : nullptr;
      if (!made) continue;  // added by code for the moment, such as a relay: whoever adds it adds it again
      made->owner_ = to.Get();
      made->enabled_ = c->enabled_;
      to->components_.push_back(made);
      twins[c.Get()] = made.Get();
      pairs.emplace_back(c, made);
    }
    for (auto& child : from.children_) {
      if (!child) continue;
      auto below = twin(*child);
      // Linked directly, without Attach, so no inner object is marked for layout; the caller
      // attaches the top one.
      below->parent_ = to.Get();
      to->children_.push_back(below);
    }
    return to;
  };
  Ref<SceneObject> copy = twin(*this);
  for (auto& [from, to] : pairs) {
    CopyFields(from.Get(), to.Get(), twins);
    to->CopiedFrom(*from);
  }
  return copy;
}

// --- The rectangle

Rect SceneObject::ParentArea() const { return parent_ ? parent_->Area() : Rect(); }

// The rectangle in the object's own coordinates, with the pivot at the origin. In a parent 400
// wide, anchors 0 to 1 with offsets 10 and -10 give a width of -20 + 400 = 380; with a pivot of
// 0.5 it reaches from -190 to 190.
Rect SceneObject::AreaIn(const Rect& parent) const {
  Vec2 size = IsScreen() ? Screen::Size() : offsetMax_ - offsetMin_ + parent.Size() * (anchorMax_ - anchorMin_);
  return {-size.x * pivot_.x, -size.y * pivot_.y, size.x, size.y};
}

// Where the pivot lies in the parent's coordinates. If that parent reaches from -200 to 200, the
// edges are at -190 and 190 and the pivot of 0.5 at 0.
Vec2 SceneObject::PositionIn(const Rect& parent) const {
  if (IsScreen()) return Screen::Size() * pivot_;
  Vec2 low = parent.Min() + parent.Size() * anchorMin_ + offsetMin_,
       high = parent.Min() + parent.Size() * anchorMax_ + offsetMax_;
  return low + (high - low) * pivot_;
}

void SceneObject::FillScreen() {
  fillsScreen_ = true;
  Relayout();
}

// Only the topmost of nested screen fillers counts; one below another is laid out like any other
// object.
bool SceneObject::IsScreen() const {
  if (!fillsScreen_) return false;
  for (const SceneObject* o = parent_; o; o = o->parent_)
    if (o->fillsScreen_) return false;
  return true;
}

// With equal anchors the parent's size is multiplied by zero, so the climb to it can be spared.
Rect SceneObject::Area() const { return AreaIn(anchorMin_ != anchorMax_ ? ParentArea() : Rect()); }
Vec3 SceneObject::Position() const { return {PositionIn(ParentArea()), depth_}; }

SceneObject::Standing SceneObject::Stand(const Standing& parent) const {
  return {AreaIn(parent.area), parent.place * Placement::At(PositionIn(parent.area), rotation_, scale_)};
}

void SceneObject::SetPosition(Vec3 position) {
  Vec2 by = Vec2(position) - Vec2(Position());
  depth_ = position.z;
  if (by == Vec2()) return;
  // Both corners move alike, so the size stays and a redraw is enough.
  offsetMin_ = offsetMin_ + by;
  offsetMax_ = offsetMax_ + by;
  RedrawIfLive(*this);
}

void SceneObject::SetAnchors(Vec2 min, Vec2 max) {
  if (min == anchorMin_ && max == anchorMax_) return;
  anchorMin_ = min;
  anchorMax_ = max;
  // Anchors set by hand end the layout's hold, and OwnSize reads the offsets again.
  inLayout_ = false;
  Relayout();
}

void SceneObject::SetOffsets(Vec2 min, Vec2 max) {
  if (min == offsetMin_ && max == offsetMax_) return;
  const Vec2 was = SizeDelta();
  offsetMin_ = min;
  offsetMax_ = max;
  RedrawIfLive(*this);
  const Vec2 now = SizeDelta();
  if (now == was) return;
  // Only the axis that changed is noted, so the other keeps its own size even where a layout has
  // stretched it.
  if (now.x != was.x) ownSize_.x = now.x;
  if (now.y != was.y) ownSize_.y = now.y;
  Relayout();
}

void SceneObject::SetPivot(Vec2 pivot) {
  pivot_ = pivot;
  RedrawIfLive(*this);
}

// Shares the growth out by the pivot, which thus stays in place: from 100 to 140 with a pivot of
// 0.25, the lower edge moves by -10 and the upper by 30.
void SceneObject::SetSizeDelta(Vec2 delta) {
  Vec2 more = delta - SizeDelta();
  SetOffsets(offsetMin_ - more * pivot_, offsetMax_ + more * (Vec2{1, 1} - pivot_));
}

// Works with stretched anchors as well: 380 wide in a parent of 400 is a delta of -20, and a
// wanted 300 makes it -20 + 300 - 380 = -100.
void SceneObject::SetSize(Vec2 size) { SetSizeDelta(SizeDelta() + size - Size()); }

void SceneObject::SetScale(Vec2 scale) {
  if (scale_ == scale) return;
  scale_ = scale;
  RedrawIfLive(*this);
}

void SceneObject::SetRotation(float degrees) {
  if (rotation_ == degrees) return;
  rotation_ = degrees;
  RedrawIfLive(*this);
}

void SceneObject::Relayout() {
  RedrawIfLive(*this);
  if (stale_ || template_) return;
  Stale().push_back(this);
  // Taken after the entry is added, hence the index plus one.
  stale_ = static_cast<uint32_t>(Stale().size());
}

// The shared list is emptied and the numbers reset, so what is marked from now on goes into the
// next round. The destructor no longer clears entries of the returned list; its objects must
// outlive its use.
std::vector<SceneObject*> SceneObject::TakeStale() {
  std::vector<SceneObject*> taken = std::exchange(Stale(), {});
  std::erase(taken, nullptr);
  for (SceneObject* o : taken) o->stale_ = 0;
  return taken;
}

Vec2 SceneObject::OwnSize() const {
  if (inLayout_) return ownSize_;
  // An axis stretched between two anchors has no size of its own and counts as 0.
  return {anchorMin_.x == anchorMax_.x ? SizeDelta().x : 0, anchorMin_.y == anchorMax_.y ? SizeDelta().y : 0};
}

// The object's own size is saved before the layout first overwrites the offsets. As y points up,
// an upper left of (10, -20) and a size of (100, 30) give the corners (10, -50) and (110, -20),
// measured from the parent's upper left.
void SceneObject::PlaceInLayout(Vec2 upperLeft, Vec2 size) {
  if (!inLayout_) ownSize_ = OwnSize();
  inLayout_ = true;
  const Vec2 low{upperLeft.x, upperLeft.y - size.y}, high{upperLeft.x + size.x, upperLeft.y};
  if (low == offsetMin_ && high == offsetMax_ && anchorMin_ == Vec2{0, 1} && anchorMax_ == Vec2{0, 1}) return;
  anchorMin_ = anchorMax_ = {0, 1};
  offsetMin_ = low;
  offsetMax_ = high;
  // Only a redraw: Relayout would mark the object again for the layout that has just placed it.
  RedrawIfLive(*this);
}

Placement SceneObject::ToParent() const { return Placement::At(Position(), rotation_, scale_); }
Placement SceneObject::ToWorld() const { return parent_ ? parent_->ToWorld() * ToParent() : ToParent(); }

Vec3 SceneObject::WorldPosition() const {
  float depth = depth_;
  // Depths simply add up; scale and rotation don't touch them.
  for (const SceneObject* o = parent_; o; o = o->parent_) depth += o->depth_;
  return {ToWorld() * Vec2(), depth};
}

void SceneObject::SetWorldPosition(Vec3 position) {
  // The depth that the parents contribute: if they add 3, a wanted depth of 5 leaves 2 for this
  // object.
  float above = WorldPosition().z - depth_;
  Vec2 local = parent_ ? parent_->ToWorld().Inverse() * Vec2(position) : Vec2(position);
  SetPosition({local, position.z - above});
}

// The upright box around all four corners, since a turned rectangle may have its extremes at any
// of them: a square of 100 turned by 45 degrees gives about 141 by 141.
Rect SceneObject::WorldArea() const {
  Placement p = ToWorld();
  Rect a = Area();
  Vec2 low{1e30f, 1e30f}, high{-1e30f, -1e30f};
  for (Vec2 corner : {a.Min(), a.Max(), Vec2{a.x, a.Top()}, Vec2{a.Right(), a.y}}) {
    Vec2 at = p * corner;
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}
