/*
 * Sets the event system's drag threshold once, on waking: 0.04375 inches at 100 dpi are 4.375
 * pixels, cut to 4.
 */
#include "Framework/System/UI/Utility/EventSystemAdapter.h"

#include "Engine/UI/EventSystem.h"
#include "Framework/System/UI/Utility/ScreenAdapt.h"

MEMBERS(EventSystemAdapter, BaseScript, inchDragThreshold)

void EventSystemAdapter::OnAwake() {
  BaseScript::OnAwake();
  EventSystem::SetDragThreshold(static_cast<int>(ScreenAdapt::InchToPixel(inchDragThreshold)));
}
