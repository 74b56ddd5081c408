// What is filled into an English text may not agree with it: "1 coppers" becomes "1 copper", and "from The Weir"
// becomes "from the Weir". Chinese has neither.
#pragma once
#include <string>

std::string GoodEnglish(std::string text);
