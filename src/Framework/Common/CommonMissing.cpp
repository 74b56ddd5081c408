// Stands in until Common has these itself; the linker then takes the real ones.
#include "Engine/Core/Dice.h"
#include "Framework/Common/Common.h"

#define FOR_NOW __attribute__((weak))
namespace Common {
FOR_NOW int Rand(int n, int offset) { return offset + Dice::Rules().Below(n); }
FOR_NOW std::string GetText(int id) { return std::to_string(id); }
FOR_NOW std::string GetText(std::string_view id) { return std::string(id); }
FOR_NOW std::string GetText(std::string_view id, int language, bool replace) { return std::string(id); }
FOR_NOW bool HasTextId(std::string_view id) { return false; }
FOR_NOW int CurrentLanguage() { return Language::English; }
FOR_NOW bool IsDigits(std::string_view text) { return text.find_first_not_of("0123456789") == text.npos; }
FOR_NOW std::string ColorToHex(const Color& color) { return "FFFFFF"; }
}  // namespace Common
