// Names that players type, or that come from elsewhere.
#pragma once
#include <string>

class BaseObject;
class InputField;

namespace GameUtil {
bool IsPlainName(const std::string& name);
std::string CleanName(const std::string& name);  // another one for a name that is refused

std::string TypedName(const std::string& text);  // cut to what has room; empty, with a tip, when it won't do
void CheckNameInput(InputField* field, const std::string& text);
bool CheckInputNotEmpty(InputField* field);
// A name for somebody or something new: what it is called now is marked, so that typing replaces it.
void AskName(BaseObject* named, const std::string& question);
}  // namespace GameUtil
