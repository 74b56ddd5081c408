// One object of the scene: a name, a place in the tree, a rectangle, and components that make it something.
//
// Its rectangle hangs in that of its parent by two anchors (fractions of the parent) and two offsets from them, so an
// object of the world is simply one without size. Lengths are interface pixels, y grows upward.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Painter.h"
#include "Engine/Scene/Component.h"

class SceneObject final : public Object {
 public:
  // A new active object of the running scene, at the root or below a parent.
  static Ref<SceneObject> New(std::string name, SceneObject* parent = nullptr);

  std::string name;
  std::string tag;
  std::string ToText() const override { return Path(); }
  std::string Path() const;  // "UIContainer0/UIShop/list"

  // The tree. Order decides what is drawn first.
  Found<SceneObject> Parent() const { return parent_; }
  void SetParent(SceneObject* parent);  // its place in the parent stays what it was
  const std::vector<Ref<SceneObject>>& Children() const { return children_; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void MoveToLast() { SetSiblingIndex(kMaxIndex); }
  SceneObject* Root();
  bool IsBelow(const SceneObject* ancestor) const;  // itself counts
  // By name or path ("btn/name"): a direct child, or any descendant depth first.
  Found<SceneObject> Child(std::string_view path) const;
  Found<SceneObject> Find(std::string_view descendant) const;
  // Every descendant in hierarchy order, itself first, until `visit` says false.
  bool Walk(const std::function<bool(SceneObject&)>& visit);

  // Its own switch, and whether it is really active: it and all its ancestors.
  void SetActive(bool active);
  bool ActiveSelf() const { return active_; }
  bool Active() const { return live_; }

  // Components.
  template <class T>
  Found<T> Get() const {
    for (auto& c : components_)
      if (auto* t = dynamic_cast<T*>(c.Get())) return t;
    return nullptr;
  }
  template <class T>
  Found<T> GetAbove(bool self = true) const {
    for (const SceneObject* o = self ? this : parent_; o; o = o->parent_)
      if (T* t = o->Get<T>()) return t;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllBelow(bool inactive = false) const {  // in hierarchy order, its own first
    std::vector<T*> found;
    const_cast<SceneObject*>(this)->CollectBelow(
        [&](Component* c) {
          if (auto* t = dynamic_cast<T*>(c)) found.push_back(t);
          return true;
        },
        inactive);
    return found;
  }
  template <class T>
  Found<T> GetBelow(bool inactive = false) const {
    T* found = nullptr;
    const_cast<SceneObject*>(this)->CollectBelow([&](Component* c) { return !(found = dynamic_cast<T*>(c)); },
                                                 inactive);
    return found;
  }
  const std::vector<Ref<Component>>& Components() const { return components_; }
  // The creation hook has run when it returns, if the object is active.
  template <class T>
  T* Add() {
    auto c = Make<T>();
    Add(c);
    return c.Get();
  }
  void Add(Ref<Component> component);
  template <class T>
  T* GetOrAdd() {
    T* t = Get<T>();
    return t ? t : Add<T>();
  }

  // Puts one of a derived class in the place of a component: it takes over the fields and all references to it.
  void Replace(Component* old, Ref<Component> with);

  // A copy with everything below it; references that point inside point inside the copy. Its hooks run before this
  // returns. It has the components and fields that are listed with MEMBERS; what code adds to the original for itself,
  // it adds again to the copy.
  Ref<SceneObject> Copy(SceneObject* parent = nullptr) const;
  // At the end of the frame; from then on every reference reads as none.
  void Destroy();
  void DestroyChildren();
  // A template: an object outside every scene, whose hooks never run. What Copy makes of it is an ordinary object.
  bool IsTemplate() const { return template_; }
  static Ref<SceneObject> NewTemplate(std::string name, SceneObject* parent = nullptr);
  Ref<SceneObject> CopyTemplate(SceneObject* parent = nullptr) const;

  // The rectangle.
  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  Vec2 OffsetMin() const { return offsetMin_; }
  Vec2 OffsetMax() const { return offsetMax_; }
  Vec2 Pivot() const { return pivot_; }
  void SetAnchors(Vec2 min, Vec2 max);  // the offsets stay what they are
  void SetOffsets(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);  // the rectangle stays where it is
  Vec2 SizeDelta() const { return offsetMax_ - offsetMin_; }
  void SetSizeDelta(Vec2 delta);  // around the pivot
  Rect Area() const;              // relative to the pivot
  Vec2 Size() const { return Area().Size(); }
  void SetSize(Vec2 size);  // whatever the anchors
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }
  // From now on, while nothing above it does the same, it is the screen: as large, its lower left corner at the world's
  // origin.
  void FillScreen();

  // The pivot's place relative to the parent's pivot, scale and rotation in degrees, and the same in the world.
  Vec3 Position() const;
  void SetPosition(Vec3 position);
  Vec2 Scale() const { return scale_; }
  void SetScale(Vec2 scale);
  float Rotation() const { return rotation_; }
  void SetRotation(float degrees);
  Vec3 WorldPosition() const;
  void SetWorldPosition(Vec3 position);
  Placement ToParent() const;
  Placement ToWorld() const;  // for what an interface shows: the screen, from its lower left
  Rect WorldArea() const;     // the box around the rectangle in the world
  // Rectangle and place in the world for whoever walks down the tree and knows both of the parent.
  struct Standing {
    Rect area;
    Placement place;
  };
  Standing Stand(const Standing& parent) const;

  // Layouts. What changes its size, its order or its children asks by itself; contents that want another size ask here.
  void Relayout();
  // The objects that asked since the last time and are still there.
  static std::vector<SceneObject*> TakeStale();
  // Where the layout of the parent wants it, from the parent's upper left corner. Its own size is remembered, so that
  // what was stretched can shrink again.
  void PlaceInLayout(Vec2 upperLeft, Vec2 size);
  Vec2 OwnSize() const;  // as given by template or code; 0 along a stretched side

  // Something about it looks different now; the screen is drawn again.
  static void Redraw() { redraw_ = true; }
  static bool TakeRedraw() { return std::exchange(redraw_, false); }

  SceneObject() = default;
  ~SceneObject() override;

 private:
  friend class Component;
  friend class MainLoop;
  friend class Scenes;
  friend struct MembersOf<SceneObject>;
  static constexpr int kMaxIndex = 1 << 30;

  Rect ParentArea() const;
  Rect AreaIn(const Rect& parent) const;
  Vec2 PositionIn(const Rect& parent) const;
  bool IsScreen() const;
  bool CollectBelow(const std::function<bool(Component*)>& take, bool inactive);
  bool ShouldLive() const { return active_ && !template_ && (parent_ ? parent_->live_ : inScene_); }
  Ref<SceneObject> Twin(bool asTemplate) const;
  void Refresh();  // brings the subtree in line with the switches above it, with all hooks
  void SetLive(bool live, std::vector<Ref<SceneObject>>& changed);
  void RunHooks();  // of its own components
  void Attach(SceneObject* parent, int index = kMaxIndex);
  Ref<SceneObject> Detach();
  void EndNow();  // hooks, then gone for every reference
  std::vector<Ref<SceneObject>>& Siblings() const;

  SceneObject* parent_ = nullptr;
  std::vector<Ref<SceneObject>> children_;
  std::vector<Ref<Component>> components_;
  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, offsetMin_, offsetMax_, pivot_{0.5f, 0.5f};
  Vec2 scale_{1, 1};
  float rotation_ = 0, depth_ = 0;
  Vec2 ownSize_;        // while a layout places it
  uint32_t stale_ = 0;  // its place among those that wait for the layout pass, from 1
  bool active_ = true, live_ = false, template_ = false, inScene_ = false, ending_ = false;
  bool fillsScreen_ = false, inLayout_ = false;
  static inline bool redraw_ = true;
};
