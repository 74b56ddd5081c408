// Where the program writes. No folder ends in "/". What it is shipped with is found through Assets.
#pragma once
#include <string>

namespace Folders {
// Without a folder, the user's usual places; a given one holds everything, the cache as well.
void Open(const std::string& data = "");

const std::string& Data();   // what lasts
const std::string& Cache();  // what may vanish between two runs
}  // namespace Folders
