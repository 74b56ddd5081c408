// Plays the program without a display. Reads one command a line from standard input; Driver.h lists them.
//   drive [--data DIR] [--lang zh|en] [--seed N] [--scene NAME] [--allow "ERROR LINE"]
#include <iostream>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"

int main(int argc, char** argv) {
  Driver::Options options;
  for (int i = 1; i < argc; i += 2) {
    const std::string name = argv[i], value = i + 1 < argc ? argv[i + 1] : "";
    if (name == "--data" && !value.empty()) {
      options.data = value;
    } else if (name == "--lang" && (value == "zh" || value == "en")) {
      options.language = value;
    } else if (name == "--seed" && !value.empty()) {
      options.seed = Value(value).ToULong();
    } else if (name == "--scene" && !value.empty()) {
      options.scene = value;
    } else if (name == "--allow" && !value.empty()) {
      options.allowed.push_back(value);
    } else {
      std::cerr << "drive [--data DIR] [--lang zh|en] [--seed N] [--scene NAME] [--allow LINE] <COMMANDS\n";
      return 2;
    }
  }
  Log::Quiet(true);
  Assets::SetFolders({ASSETS, MADE_ASSETS, SCENE_ASSETS});
  std::string line = "start";
  int number = 0;
  try {
    Driver driver(options);
    for (; std::getline(std::cin, line); std::cout << std::flush) {
      ++number;
      std::cout << driver.Run(line);
    }
    return 0;
  } catch (const std::exception& e) {
    std::cout << "line " << number << ": " << line << ": " << e.what() << std::endl;
    return 1;
  }
}
