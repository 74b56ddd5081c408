// How strong somebody is: in the colour that says whether the player is stronger, or plain once it no longer matters.
#pragma once
#include <string>

class Role;

namespace PowerText {
std::string Of(Role& other);
std::string Plain(Role& other);
}  // namespace PowerText
