/*
 * Moves `target` by the drag events of its own object, with the object's raycasts off until the
 * drag is over. Release and being disabled both finish in End(), where `Dropped` decides whether
 * the target stays or returns to dragPos.
 */
#include "Framework/System/UI/Ctrl/DragCtrl.h"

#include "Engine/UI/Canvas.h"
#include "Framework/System/UI/Utility/EventTriggerListener.h"

MEMBERS(DragCtrl, BaseCtrl, target, onDrop)

void DragCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  if (!target) target = Owner();
  // BlocksRaycasts and SetBlocksRaycasts use this group without a check.
  Owner()->GetOrAdd<CanvasGroup>();
  auto* listener = EventTriggerListener::Get(Owner(), false);
  listener->onBeginDrag = {this, &DragCtrl::OnBeginDrag};
  listener->onDrag = {this, &DragCtrl::OnDrag};
  listener->onEndDrag = {this, &DragCtrl::OnEndDrag};
  listener->onDrop = {this, &DragCtrl::OnDrop};
}

void DragCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  if (!enabled && dragging_) End();  // hidden under the hand
}

bool DragCtrl::BlocksRaycasts() const { return Owner()->Get<CanvasGroup>()->BlocksRaycasts(); }
void DragCtrl::SetBlocksRaycasts(bool blocks) { Owner()->Get<CanvasGroup>()->SetBlocksRaycasts(blocks); }

void DragCtrl::OnBeginDrag(PointerData&) {
  log("OnBeginDrag");
  dragging_ = true;
  dragPos = target->WorldPosition();
  SetBlocksRaycasts(false);
  target->MoveToLast();
}

// Adding the delta keeps the target's distance from the pointer, wherever it was gripped.
void DragCtrl::OnDrag(PointerData& data) { target->SetWorldPosition(target->WorldPosition() + Vec3(data.delta)); }

void DragCtrl::OnDrop(PointerData& data) { onDrop.Invoke({data.dragged}); }

void DragCtrl::OnEndDrag(PointerData&) { End(); }

void DragCtrl::End() {
  dragging_ = false;
  // The exchange clears `Dropped`, so it holds for one drag and has to be set before this runs.
  if (!std::exchange(Dropped, false)) target->SetWorldPosition(dragPos);
  SetBlocksRaycasts(true);
}
