// Names that players type, or that come from elsewhere.
#pragma once
#include <string>

class BaseObject;
class InputField;

namespace GameUtil {
bool IsPlainName(const std::string& name);
std::string CleanName(const std::string& name);  // another one for a name that is refused

// Cut to what has room, as wide as so many Latin letters or half as many Chinese ones; empty, with a tip, when it won't
// do.
std::string TypedName(const std::string& text, int widest = 18);
constexpr int kWidestOfSkills = 36;
void CheckNameInput(InputField* field, const std::string& text);  // of the player's own name
bool CheckInputNotEmpty(InputField* field);
// A name for somebody or something new: what it is called now is marked, so that typing replaces it.
void AskName(BaseObject* named, const std::string& question, int widest = 18);
}  // namespace GameUtil
