// The files that the program is shipped with, by path below the asset folders ("Config/lang.json"). What the build
// makes lies in a folder of its own and is found the same way.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Assets {
void SetFolders(std::vector<std::string> folders);  // the first that has a file gives it
const std::string& Folder();                        // that first one
// Empty when there is no such file; paths never leave the folders.
std::string Find(std::string_view path);
std::optional<std::string> Read(std::string_view path);
std::vector<std::string> List(std::string_view folder, std::string_view extension);  // sorted paths, with subfolders
}  // namespace Assets
