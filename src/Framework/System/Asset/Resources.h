// What is built in, by its path below "Resources/" without an ending: templates, sheets of sprites, sounds, pictures
// and texts.
#pragma once
#include <string>

#include "Engine/Core/Routine.h"

class TextAsset : public Object {
 public:
  explicit TextAsset(std::string t) : text(std::move(t)) {}
  std::string ToText() const override { return text; }

  std::string text;
};

// Something that comes in the next frame.
class ResourceRequest : public Waitable {
 public:
  explicit ResourceRequest(std::string path);
  bool KeepWaiting() override { return !done; }

  bool done = false;
  Ref<Object> asset;

 private:
  Routine Load(std::string path);
};

namespace Resources {
Ref<Object> Load(const std::string& path);  // none when there is nothing of that name
// What the bytes of a file are, by the ending of its name.
Ref<Object> FromBytes(const std::string& fileName, std::string bytes);
}  // namespace Resources
