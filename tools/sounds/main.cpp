// Writes the music and the effects of the game into a folder: sounds OUTPUT_FOLDER

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>
#include <thread>
#include <vector>

#include "Sounds.h"

int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs("usage: sounds OUTPUT_FOLDER\n", stderr);
    return 2;
  }
  const std::filesystem::path folder = arguments[1];
  std::error_code error;
  std::filesystem::create_directories(folder, error);

  // The longest come first, so that no thread is left alone with one.
  std::vector<Sound> sounds = Music();
  for (const auto& more : {Jingles(), Effects()}) sounds.insert(sounds.end(), more.begin(), more.end());

  std::atomic<size_t> next = 0;
  std::atomic<bool> failed = false;
  const auto work = [&] {
    for (size_t i; (i = next++) < sounds.size();) {
      try {
        sounds[i].make().Write(folder / (std::string(sounds[i].name) + ".wav"));
      } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s: %s\n", sounds[i].name, failure.what());
        failed = true;
      }
    }
  };
  std::vector<std::jthread> threads;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) threads.emplace_back(work);
  threads.clear();
  return failed ? 1 : 0;
}
