// Texts by key that lie in one file, packed like the data tables.
#pragma once
#include "Engine/Core/Routine.h"
#include "Framework/Common/Data/CacheBase.h"

class FileCache : public CacheBase<std::string> {
 public:
  std::string CacheDir;
  // What the file in the folder holds replaces what is here; nothing happens without one.
  Routine Load();
};
