// The files of a mod, read beside the game. Pictures, which take longest, are decoded there as well.
//
//   auto files = ModFiles::Read(folder);
//   while (!files->Ready()) co_await NextFrame();
//   for (auto& file : files->Take()) ...
#pragma once
#include <atomic>

#include "Engine/Graphics/Texture.h"

class ModFiles {
 public:
  struct File {
    std::string path, bytes;
    std::unique_ptr<Texture> picture;  // instead of the bytes; none when it is damaged
  };
  static std::shared_ptr<ModFiles> Read(const std::string& folder);

  size_t Total() const { return paths_.size(); }
  size_t Done() const { return done_; }
  bool Ready() const { return ready_; }
  std::vector<File> Take();  // throws what went wrong with a file

 private:
  void ReadAll();

  std::vector<std::string> paths_;
  std::vector<File> files_;
  std::exception_ptr error_;
  std::atomic<size_t> done_ = 0;
  std::atomic<bool> ready_ = false;  // nothing above changes any more
};
