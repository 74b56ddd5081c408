/*
 * Lists a folder's files at once, so that the total is known from the start, then reads them in a
 * background task whose result Take hands over once Ready says so.
 */
#include "Framework/System/Mod/ModFiles.h"

#include "Framework/Common/Loom.h"
#include "Framework/System/Asset/AssetSystem.h"

std::shared_ptr<ModFiles> ModFiles::Read(const std::string& folder) {
  auto files = std::make_shared<ModFiles>();
  files->paths_ = FileUtility::GetFiles(folder, true);
  // The task holds its own reference, so the caller may drop the files before it ends.
  Loom::RunAsync([files] { files->ReadAll(); });
  return files;
}

void ModFiles::ReadAll() {
  try {
    for (const std::string& path : paths_) {
      File file{path, FileUtility::ReadBytes(path), nullptr};
      if (AssetSystem::getAssetType(path) == AssetType::Texture)
        file.picture = Texture::Decode(std::exchange(file.bytes, {}));
      files_.push_back(std::move(file));
      ++done_;
    }
  } catch (...) {
    error_ = std::current_exception();
  }
  // Set last, also after an error, so a waiting caller never hangs and sees files_ and error_
  // complete.
  ready_ = true;
}

std::vector<ModFiles::File> ModFiles::Take() {
  if (error_) std::rethrow_exception(error_);
  return std::move(files_);
}
