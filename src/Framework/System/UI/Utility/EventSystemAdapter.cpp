#include "Framework/System/UI/Utility/EventSystemAdapter.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/UI/EventSystem.h"

MEMBERS(EventSystemAdapter, BaseScript, inchDragThreshold)

void EventSystemAdapter::OnAwake() {
  BaseScript::OnAwake();
  EventSystem::SetDragThreshold(static_cast<int>(Screen::Dpi() * inchDragThreshold));
}
