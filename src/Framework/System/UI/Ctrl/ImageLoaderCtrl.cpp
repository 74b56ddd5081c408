/*
 * Fetches a picture by its address and hands it to an Image as a sprite. SetUrl and
 * OnEnabledChanged both lead to Load, which replaces the running "LoadImage" routine, and
 * loadedUrl_ holds the address last begun.
 */
#include "Framework/System/UI/Ctrl/ImageLoaderCtrl.h"

#include <filesystem>

#include "Engine/Platform/WebRequest.h"
#include "Engine/UI/Image.h"
#include "Framework/Common/File/FileUtility.h"

MEMBERS(ImageLoaderCtrl, BaseCtrl, image)

namespace {
// Addresses come from the people who share mods, so they reach the web and our own folders only.
bool MayLoad(const std::string& url) {
  if (FileUtility::IsUrl(url)) return url.starts_with("https://") || url.starts_with("http://");
  auto full = [](const std::string& path) {
    std::error_code none;
    return std::filesystem::weakly_canonical(path, none).string();
  };
  // Resolved before comparing, so that "root/../x" is judged by where it really leads.
  const std::string file = full(url);
  for (const std::string& root : {FileUtility::PersistentDir(), FileUtility::StreamDir(), FileUtility::TempDir()})
    if (file.starts_with(full(root + ".") + "/")) return true;
  return false;
}
}  // namespace

void ImageLoaderCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  if (!image) image = Owner()->Get<Image>();
}

void ImageLoaderCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  if (enabled && url_ != loadedUrl_) Load();
}

void ImageLoaderCtrl::SetUrl(const std::string& url) {
  if (std::exchange(url_, url) != url) Load();
}

void ImageLoaderCtrl::Load() {
  // loadedUrl_ stays as it was here, so OnEnabledChanged sees the difference later and loads then.
  if (url_.empty() || !Owner()->Active()) return;
  StopRoutine("LoadImage");
  loadedUrl_ = url_;
  StartRoutine(LoadImage(url_), "LoadImage");
}

Routine ImageLoaderCtrl::LoadImage(std::string address) {
  Ref<Texture> picture;
  if (MayLoad(address)) {
    auto request = WebRequest::Get(FileUtility::IsUrl(address) ? address : FileUtility::ToFileUrl(address));
    co_await request;
    if (request->Error().empty()) picture = Texture::FromBytes(request->Body());
  }
  // A refused address, a failed request and an unreadable picture all end with the sprite cleared.
  image->SetSprite(picture ? Make<PictureSprite>(picture) : nullptr);
}
