// Error lines that a test provokes on purpose.
#pragma once
#include <string>
#include <vector>

namespace Expected {
// An error line holding this text may come, any number of times; Seen tells whether it did.
void Error(std::string part);
bool Seen(const std::string& part);

void Watch();
void Reset();
std::vector<std::string> Unexpected();
}  // namespace Expected
