// The scene between two scenes: it loads the next one in the background and lets it take over.
#pragma once
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Image.h"

class LoadingScene : public Component {
 public:
  LoadingScene() : Component(kFixedFrame) {}
  // The scene that the next "loading" leads to.
  static void SetLoadingParam(const std::string& scene);
  // Until that scene may take over.
  static Routine WaitLoading();

  Weak<Box> progressbar;

 protected:
  void Begun() override;
  void FixedFrame() override;

 private:
  Ref<SceneLoad> load_;
  static inline std::string target_;
  static inline bool done_ = false;
};
