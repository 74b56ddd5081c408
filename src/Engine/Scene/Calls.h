// Delayed calls of methods by name, in game time.
#pragma once
#include "Engine/Scene/Component.h"

namespace Calls {
void Add(Component* c, std::string_view method, double seconds, double period);
void Cancel(const Component* c, std::string_view method);
void CancelBelow(const SceneObject& o);  // all calls of its components and of those below it
bool Waits(const Component* c, std::string_view method);
void RunDue();
double NextDue();  // seconds until a single call is due; what repeats does not count
void Clear();
}  // namespace Calls
