// Where the program keeps its things. No folder ends in "/".
#pragma once
#include <string>
#include <string_view>

namespace Folders {
// `assets` come with the source, `made` are those that the build makes. An empty `data` means the user's usual place; a
// given one holds everything that the program writes, its cache as well.
void Open(std::string assets, std::string made, std::string data = "");

const std::string& Assets();
const std::string& Data();   // what lasts
const std::string& Cache();  // what may vanish between two runs

// For a path below Assets that is not there, the same path among the made ones when that exists. Any other stays as it
// is.
std::string Found(std::string path);
}  // namespace Folders
