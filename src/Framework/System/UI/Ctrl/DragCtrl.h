// An object that can be dragged, and on which others can be dropped. It flies back when it is let go, unless whoever
// heard the drop has set `Dropped`:
//
//   void UIFormation::OnDrop(SceneObject* dragged);      "onDrop" of the control that it was dropped on
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class DragCtrl : public BaseCtrl {
 public:
  Weak<SceneObject> target;  // what moves; its own object when the template names none
  Vec3 dragPos;              // where that stood when the drag began, in the world
  bool Dropped = false;      // it stays where it is now
  BoundEvent onDrop;         // (dragged object)

  // Off while it is dragged, so that the pointer meets what lies below.
  bool BlocksRaycasts() const;
  void SetBlocksRaycasts(bool blocks);

  void OnBeginDrag(PointerData& data);
  void OnDrag(PointerData& data);
  void OnEndDrag(PointerData& data);
  void OnDrop(PointerData& data);

 protected:
  void OnAwake() override;
  void OnEnabledChanged(bool enabled) override;

 private:
  void End();
  bool dragging_ = false;
};
