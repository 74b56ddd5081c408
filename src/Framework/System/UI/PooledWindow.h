// Small windows of which several may show at once, such as tips: each comes from a pool and goes back there.
#pragma once
#include "Framework/System/UI/UIWindow.h"

namespace PooledWindow {
void Show(const std::string& name, WindowLevel level);  // nothing without a template of that name
void Recycle(UIWindow* window);
}  // namespace PooledWindow
