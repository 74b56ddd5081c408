// The root of an interface, or a part of one with an order of its own. What has the higher order is drawn later and
// tapped first; with equal orders the later one in the tree.
#pragma once
#include "Engine/UI/Graphic.h"

class Canvas : public Component {
 public:
  Canvas() : Component(kVeil) {}
  int SortingOrder() const;         // the own one, or that of the nearest canvas above
  void SetSortingOrder(int order);  // takes the order into its own hands
  bool OverridesSorting() const { return overrideSorting_; }
  void SetOverrideSorting(bool own);
  bool IsRoot() const;  // no canvas above: it is as large as the screen
  // Has a place of its own in the order. The masks above do not cut it off then: a list that opens inside a scroll
  // view.
  bool IsLayer() const { return overrideSorting_ || IsRoot(); }
  double Since() const { return since_; }  // it is on, in unscaled time

  // Those with a place of their own in the order, lowest first.
  static std::vector<Canvas*> Layers();

  // Where the keyboard's selection stands in this layer, kept by Navigation. What has just opened says where it begins:
  // at an object or the first control in it, else at the first of the layer. When it waits, then at nothing until the
  // player moves it or that object comes into sight.
  struct Keys {
    Weak<SceneObject> begin;
    bool wait = false;
    int64_t opened = 0;    // in which frame, until they have begun
    Weak<SceneObject> at;  // last
    Rect area;             // of that, for when it is gone
  } keys;

  // Draws every canvas of the scene, lowest order first.
  static void DrawAll(Painter& painter);
  // The graphics that take taps under a point of the screen, front to back. What a mask cuts off or a group lets
  // through is not among them.
  static std::vector<Graphic*> HitsAt(Vec2 point);
  static Found<Graphic> FrontAt(Vec2 point);     // the first of them
  static Found<Graphic> ScrolledAt(Vec2 point);  // the first that keeps the wheel and drags for itself

 protected:
  void Created() override;
  void SwitchedOn(bool on) override;

 private:
  friend struct MembersOf<Canvas>;
  int sortingOrder_ = 0;
  bool overrideSorting_ = false;
  double since_ = 0;
};

// Fades a part of the interface and everything below it, or lets the pointer through it. Invisible is not inactive:
// hooks, updates and routines go on; but what is invisible takes no taps.
class CanvasGroup : public Component {
 public:
  CanvasGroup() : Component(kVeil) {}
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha);
  bool BlocksRaycasts() const { return blocksRaycasts_; }
  void SetBlocksRaycasts(bool blocks) { blocksRaycasts_ = blocks; }
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool interactable);

 private:
  friend struct MembersOf<CanvasGroup>;
  float alpha_ = 1;
  bool blocksRaycasts_ = true, interactable_ = true;
};

// Cuts off what lies below it in the tree and outside its rectangle, for eyes and fingers.
class Mask : public Component {
 public:
  Mask() : Component(kVeil) {}
};

// Changes the triangles that the graphics of its object are drawn with.
class MeshEffect : public Component {
 public:
  virtual void ModifyMesh(Mesh& mesh) = 0;

 protected:
  MeshEffect() : Component(kVeil) {}
};
