// Fights between players whose records are stored.
#pragma once
#include <string>

#include "Engine/Core/Callback.h"

class Role;

namespace GameUtil {
// `callback` takes one number.
void StartRecordFight(const std::string& recordA, const std::string& recordB, const std::string& nameB,
                      const std::string& iconB, GameCallback callback, int kind);
Ref<Role> MakeRecordRole(const std::string& record, const std::string& name, const std::string& icon);
}  // namespace GameUtil
