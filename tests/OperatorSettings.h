// The program as an operator ships it: with an App.json of their own, laid in front of ours.
//
//   LaySettings(folder, {{"NetSystem", R"({"host": "127.0.0.1"})"}});
#pragma once
#include <filesystem>
#include <fstream>
#include <map>

#include "AssetFolders.h"
#include "Engine/Core/Texts.h"
#include "Engine/Platform/Assets.h"
#include "tests/TestFolder.h"

// By system, which has no settings as shipped.
inline void LaySettings(const TestFolder& folder, const std::map<std::string, std::string>& settings) {
  std::filesystem::create_directories(folder / "Resources");
  std::ifstream shipped(ASSETS "/Resources/App.json");
  std::string text(std::istreambuf_iterator<char>(shipped), {});
  for (auto& [system, fields] : settings)
    text = Replace(text, "\"" + system + "\": {}", "\"" + system + "\": " + fields);
  std::ofstream(folder / "Resources/App.json") << text;
  Assets::SetFolders({folder.path, ASSETS, MADE_ASSETS});
}
