// Shows a picture from the web, or from a file of the program's own folders. Loads while it can be seen, each address
// once; a later address overtakes an earlier one.
#pragma once
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class Image;

class ImageLoaderCtrl : public BaseCtrl {
 public:
  // Set in the template; the one on its own object when none is given.
  Weak<Image> image;

  const std::string& url() const { return url_; }
  void SetUrl(const std::string& url);  // an empty one leaves the picture

 protected:
  void OnAwake() override;
  void OnEnabledChanged(bool enabled) override;

 private:
  void Load();
  Routine LoadImage(std::string address);

  std::string url_, loadedUrl_;
};
