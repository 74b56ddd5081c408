// Much changes at once when something is bought or grows; it is enough to look when it is over. Runs the listed method
// "Refresh" once, after all that happens now, of whatever can be seen.
#pragma once
#include "Engine/Scene/SceneObject.h"

inline void RefreshSoon(Component& page) {
  if (page.Owner()->Active() && !page.CallWaits("Refresh")) page.CallLater("Refresh", 0);
}
