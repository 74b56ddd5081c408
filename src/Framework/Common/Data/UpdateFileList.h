// A list of files with their checksums, as it is kept in JSON.
#pragma once
#include "Framework/Common/Data/Serialization.h"

class UpdateFileInfo : public Object {
 public:
  std::string relaPath;  // below the root of the list
  std::string md5;
  int64_t size = 0;
};

class UpdateFileList : public SerializeJson {
 public:
  std::string label;
  OrderedMap<Ref<UpdateFileInfo>> dict;
};
