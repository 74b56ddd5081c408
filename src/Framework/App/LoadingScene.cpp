#include "Framework/App/LoadingScene.h"

MEMBERS(LoadingScene, Component)

void LoadingScene::SetLoadingParam(const std::string& scene) {
  target_ = scene;
  done_ = false;
}

Routine LoadingScene::WaitLoading() {
  while (!done_) co_await NextFrame();
}

void LoadingScene::Begun() {
  load_ = Scenes::LoadLater(target_);
  load_->allowed = false;
}

void LoadingScene::FixedFrame() {
  if (!load_ || load_->progress < 0.9f) return;  // held back it stops there
  load_->allowed = true;
  done_ = true;
}
