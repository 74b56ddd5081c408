/*
 * Turns a path below "Resources/", or the bytes of a file, into an object. A path is tried as a
 * template, then as a sheet of sprites, then as a file with each listed ending in turn, and the
 * first hit wins. The ending then decides in FromBytes what the bytes become.
 */
#include "Framework/System/Asset/Resources.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Templates.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Texture/SpriteAtlas.h"

ResourceRequest::ResourceRequest(std::string path) { RunningRoutine::Start(this, Load(std::move(path)), "loading"); }

Routine ResourceRequest::Load(std::string path) {
  co_await NextFrame();
  // Set before the load, with no wait between the two, so the wait also ends when the load throws.
  done = true;
  asset = Resources::Load(path);
}

Ref<Object> Resources::Load(const std::string& path) {
  if (Templates::Exists(path)) return Templates::Load(path);
  if (auto atlas = SpriteAtlas::Load(path)) return atlas;
  for (const char* ending : {".wav", ".ogg", ".mp3", ".png", ".jpg", ".txt"})
    if (auto bytes = Assets::Read("Resources/" + path + ending)) return FromBytes(path + ending, std::move(*bytes));
  return nullptr;
}

Ref<Object> Resources::FromBytes(const std::string& fileName, std::string bytes) {
  // A name without a dot gives npos, which min cuts to the size: the ending is empty and the bytes
  // become text.
  std::string ending = Lower(fileName.substr(std::min(fileName.rfind('.'), fileName.size())));
  if (ending == ".json") return Templates::Parse(bytes, fileName);
  if (ending == ".png" || ending == ".jpg") return Texture::FromBytes(bytes);
  if (ending == ".wav" || ending == ".ogg" || ending == ".mp3") return AudioClip::FromBytes(std::move(bytes));
  return Make<TextAsset>(FileUtility::DecodeText(std::move(bytes)));
}
