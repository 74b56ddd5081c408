// What the player uses by hand or buys to use. A changed figure is told by a tip that passes; whatever else comes of it
// is news, on one page.
#pragma once
#include <functional>
#include <string>

class Thing;

namespace UseThings {
// Runs `use`, which answers how many were used.
void Told(Thing& thing, const std::function<int()>& use);
}  // namespace UseThings
