// Relays everything that pointer, wheel and keyboard do on its object. A drag that begins here goes to whatever can be
// dragged around the object, such as the list that it stands in, unless the owner of the listener wants it.
#pragma once
#include "Engine/Scene/SceneObject.h"
#include "Framework/System/UI/Utility/PointerCallback.h"

class EventTriggerListener : public Component {
 public:
  // The listener of an object, added when it has none.
  static EventTriggerListener* Get(SceneObject* object, bool dispatchDrag);

  bool dispatchDrag = true;
  PointerCallback onPointerDown, onPointerEnter, onPointerExit, onPointerUp, onPointerClick, onSroll;
  PointerPredicate onInitializePotentialDrag;  // decides in place of `dispatchDrag`
  DragTargetGetter onGetDrag;                  // who gets a drag that is passed on
  PointerCallback onBeginDrag, onDrag, onEndDrag, onDrop;
  AxisEventCallback onMove;
  BaseEventCallback onSubmit, onCancel, onSelect, onUpdateSelected, onDeselect;

  virtual Found<SceneObject> GetDragGameObject(PointerData& data);
  // The nearest object around `except` that takes drags; none when something else lies between them under the pointer.
  static Found<SceneObject> GetDragGameObjectExcept(const PointerData& data, SceneObject* except);

  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 private:
  void OnInitializePotentialDrag(PointerData& data);
};
