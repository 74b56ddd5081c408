// English has another word for one of them: "1 coppers" becomes "1 copper". Chinese hasn't.
#pragma once
#include <string>

std::string WithSingulars(std::string text);
