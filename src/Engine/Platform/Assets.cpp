#include "Engine/Platform/Assets.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

namespace {
std::vector<std::string>& Folders() {
  static auto& folders = *new std::vector<std::string>;
  return folders;
}
}  // namespace

void Assets::SetFolders(std::vector<std::string> folders) { Folders() = std::move(folders); }

std::string Assets::Find(std::string_view path) {
  fs::path relative = fs::path(path).lexically_normal();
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
  std::ifstream file(full, std::ios::binary);
  if (full.empty() || !file) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(file), {});
}

std::vector<std::string> Assets::List(std::string_view folder, std::string_view extension) {
  std::vector<std::string> out;
  for (const std::string& root : Folders()) {
    std::error_code error;
    for (fs::recursive_directory_iterator it(fs::path(root) / folder, error), end; !error && it != end; it.increment(error))
      if (it->path().extension() == extension) out.push_back(fs::relative(it->path(), root).generic_string());
  }
  std::sort(out.begin(), out.end());
  out.erase(std::unique(out.begin(), out.end()), out.end());
  return out;
}
