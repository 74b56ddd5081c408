// What is told in passing.
#pragma once
#include <string>

namespace GameUtil {
void TipNotEnough();
void TipLackThing();
void TipBadName();
void TipEmptyInput();
void TipNoSubmitRight();
void LogWarn(const std::string& text);
}  // namespace GameUtil
