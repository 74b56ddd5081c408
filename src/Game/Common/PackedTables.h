// Tables that are shipped enciphered.
#pragma once
#include <string>

#include "Engine/Core/Callback.h"

namespace GameUtil {
void LoadTable(const std::string& name, GameCallback callback);
// For editors of test versions: packs a table for this program.
void EncodeTable(const std::string& name, const std::string& json);
}  // namespace GameUtil
