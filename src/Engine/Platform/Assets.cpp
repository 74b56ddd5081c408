/*
 * Looks up shipped files in an ordered list of folders. Find goes through the list until one holds
 * the path, and Read builds on Find, so both obey the same order. List walks the folders and
 * merges the results. SetFolders has to come first, for with an empty list nothing is found.
 */
#include "Engine/Platform/Assets.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {
std::vector<std::string>& Folders() {
  static auto& folders = *new std::vector<std::string>;
  return folders;
}
}  // namespace

void Assets::SetFolders(std::vector<std::string> folders) { Folders() = std::move(folders); }

const std::string& Assets::Folder() {
  static const std::string none;
  return Folders().empty() ? none : Folders().front();
}

std::string Assets::Find(std::string_view path) {
  fs::path relative = fs::path(path).lexically_normal();
  // Normalising has folded "a/../../b" to "../b", so the first part alone tells whether a path
  // climbs out.
  if (path.empty() || relative.is_absolute() || relative.begin()->string() == "..") return {};
  for (const std::string& folder : Folders()) {
    std::error_code error;
    fs::path full = fs::path(folder) / relative;
    if (fs::is_regular_file(full, error)) return full.string();
  }
  return {};
}

std::optional<std::string> Assets::Read(std::string_view path) {
  std::string full = Find(path);
  if (full.empty()) return std::nullopt;
  std::string bytes(fs::file_size(full), 0);
  std::ifstream file(full, std::ios::binary);
  // An empty file reads as empty text, not as none.
  if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) return std::nullopt;
  return bytes;
}

std::vector<std::string> Assets::List(std::string_view folder, std::string_view extension) {
  std::vector<std::string> out;
  for (const std::string& root : Folders()) {
    std::error_code error;
    for (fs::recursive_directory_iterator it(fs::path(root) / folder, error), end; !error && it != end;
         it.increment(error))
      if (it->path().extension() == extension) out.push_back(fs::relative(it->path(), root).generic_string());
  }
  std::sort(out.begin(), out.end());
  // A file in two folders is listed once; unique drops only neighbours, hence the sorting.
  out.erase(std::unique(out.begin(), out.end()), out.end());
  return out;
}
