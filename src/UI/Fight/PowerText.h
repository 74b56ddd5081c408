// How strong somebody is, in the colour that says whether the player is stronger.
#pragma once
#include <string>

class Role;

namespace PowerText {
std::string Of(Role& other);
}
