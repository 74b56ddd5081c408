// A folder for one test, gone with its end.
#pragma once
#include <stdlib.h>

#include <filesystem>
#include <string>

struct TestFolder {
  std::string path = std::filesystem::temp_directory_path() / "two-waters-XXXXXX";
  TestFolder() {
    if (!mkdtemp(path.data())) throw std::runtime_error("no folder for a test");
  }
  TestFolder(const TestFolder&) = delete;
  ~TestFolder() { std::filesystem::remove_all(path); }
  std::string operator/(const std::string& name) const { return path + "/" + name; }
};
