/*
 * Decides at the start of a drag whether this view scrolls or something around it takes over.
 */
#include "Framework/System/UI/Utility/ScrollRectDispatch.h"

#include "Engine/UI/EventSystem.h"
#include "Framework/System/UI/Utility/EventTriggerListener.h"

MEMBERS(ScrollRectDispatch, ScrollView, dispatchDrag)

void ScrollRectDispatch::OnBeginDrag(PointerData& data) {
  const bool upright = std::abs(data.delta.y) >= std::abs(data.delta.x);
  // A movement of (3, -10) is upright and stays here if `vertical` is set; equal parts count as
  // upright too.
  if (!dispatchDrag || (upright ? vertical : horizontal)) return ScrollView::OnBeginDrag(data);
  data.dragged = EventTriggerListener::GetDragGameObjectExcept(data, Owner());
  if (data.dragged) EventSystem::Send(data.dragged.Get(), PointerKind::BeginDrag, data, true);
}
