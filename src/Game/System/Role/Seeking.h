// Who has a thing, and asking where somebody is, for a fee.
#pragma once
#include <string>

#include "Game/Entity/BaseObject.h"

class Role;

namespace GameUtil {
inline const std::string SeekThingId = "3414";

Rows FindRolesWithThing(const std::string& thingId, int order);
Rows FindRolesWithThing(const Ids& anyOf, int order);

enum class SeekResult { OK, UseMax, RoleFail };
std::string SeekBlockText(const std::string& roleId);
SeekResult SeekRole(Role* payer, const std::string& roleId, bool quiet);
void SeekFirstRole(const Ids& roleIds);
void AskSeekName(const std::string& roleId, const std::string& title);
void BringRole(const std::string& roleId, const std::string& title, const std::string& name);
}  // namespace GameUtil
