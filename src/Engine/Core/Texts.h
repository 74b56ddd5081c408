// The rules for texts that the whole game shares. Texts are UTF-8; a cut never falls inside a character.
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Value.h"

// The arguments of an event, a callback or a text with placeholders. All handlers of one emission share one list.
using Args = std::vector<Value>;

struct FormatError : std::runtime_error {
  using runtime_error::runtime_error;
};

// Fills placeholders: {0}, {1:f2} (decimals), {0:n0} (thousands), {0:0.##}, {0,5} and {0,-5} (width), doubled braces.
// More arguments than placeholders are fine; a placeholder without its argument is a FormatError.
std::string Format(std::string_view format, const Args& args);
// The same for log lines, which must never fail: what does not fit stays as it is.
std::string FormatLine(std::string_view format, const Args& args);

// Reads one character and moves `at` behind it. A damaged byte counts as one character (U+FFFD).
char32_t NextChar(std::string_view text, size_t& at);
void AppendChar(std::string& text, char32_t c);
// Where the first damaged character begins; the length of the text when there is none.
size_t ValidLength(std::string_view text);

// Counted by character.
size_t CharCount(std::string_view text);
std::string_view CutChars(std::string_view text, size_t start, size_t count = std::string_view::npos);
// Counted in UTF-16 units, as stored limits and texts that grow letter by letter are. A character of two units that
// does not fit whole is left out.
size_t Utf16Length(std::string_view text);
std::string_view CutUtf16(std::string_view text, size_t start, size_t count = std::string_view::npos);

std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(std::string_view separator, const std::vector<std::string>& texts);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string_view Trimmed(std::string_view text);
std::string Lower(std::string_view text);  // letters a to z only
std::string Hex(std::string_view bytes);   // two digits a byte, a to f small
// Without <tags> and with line breaks as blanks: what a person reads.
std::string PlainText(std::string_view richText);
