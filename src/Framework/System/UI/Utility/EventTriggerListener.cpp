/*
 * Hands each event on its object to the callback set for that kind. The start of a possible drag
 * goes another way: if it is to be passed on, a new target is looked up under the pointer, stored
 * in the event data and told of it.
 */
#include "Framework/System/UI/Utility/EventTriggerListener.h"

#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"

EventTriggerListener* EventTriggerListener::Get(SceneObject* object, bool dispatchDrag) {
  auto* listener = object->GetOrAdd<EventTriggerListener>();
  listener->dispatchDrag = dispatchDrag;
  return listener;
}

Found<SceneObject> EventTriggerListener::GetDragGameObject(PointerData& data) {
  // A getter that is set decides alone, even when it returns null.
  return onGetDrag ? onGetDrag(data) : GetDragGameObjectExcept(data, Owner()).Get();
}

Found<SceneObject> EventTriggerListener::GetDragGameObjectExcept(const PointerData& data, SceneObject* except) {
  bool met = false;
  // Hits before the first one inside `except` are skipped. After it, only objects that contain
  // `except` may follow: with a label, its button, a cell and a list, the cell takes no drags
  // itself and is passed over, and the list is returned. A stranger in between ends the search.
  for (Graphic* hit : Canvas::HitsAt(data.position)) {
    SceneObject* o = hit->Owner();
    if (o->IsBelow(except)) {
      met = true;
    } else if (met) {
      if (!except->IsBelow(o)) return nullptr;
      if (EventSystem::HandlerOf(o, PointerKind::Drag) == o) return o;
    }
  }
  return nullptr;
}

// All bits up to and including Cancel, the last kind in the table of OnPointerEvent: (1 << 17) - 1
// when Cancel is 16.
uint32_t EventTriggerListener::HandledEvents() const { return (Bit(PointerKind::Cancel) << 1) - 1; }

void EventTriggerListener::OnInitializePotentialDrag(PointerData& data) {
  if (!(onInitializePotentialDrag ? onInitializePotentialDrag(data) : dispatchDrag)) return;
  data.dragged = GetDragGameObject(data);
  // It may have nothing to move, or stand in something else itself.
  if (data.dragged) EventSystem::Send(data.dragged.Get(), PointerKind::InitDrag, data, true);
}

void EventTriggerListener::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (kind == PointerKind::InitDrag) return OnInitializePotentialDrag(data);
  // The order must follow PointerKind, whose value is the index. The null stands in the place of
  // InitDrag, which has returned above.
  const PointerCallback* callbacks[] = {
      &onPointerEnter, &onPointerExit, &onPointerDown, &onPointerUp, &onPointerClick, nullptr,
      &onBeginDrag,    &onDrag,        &onEndDrag,     &onDrop,      &onSroll,        &onUpdateSelected,
      &onSelect,       &onDeselect,    &onMove,        &onSubmit,    &onCancel};  // by kind
  const PointerCallback& cb = *callbacks[static_cast<int>(kind)];
  if (cb) cb(data);
}
