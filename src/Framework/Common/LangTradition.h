// Simplified Chinese texts in traditional characters.
#pragma once
#include <string>
#include <string_view>

namespace LangTradition {
void Init();  // reads the table of characters, once
std::string ToTraditional(std::string_view text);

// The same for the text of an id, kept from its first conversion on.
std::string Convert(std::string_view id, std::string_view simplified);
void Put(std::string_view id, std::string text);
void Forget();  // the texts have changed
}  // namespace LangTradition
