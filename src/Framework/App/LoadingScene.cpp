/*
 * Loads the target scene in the background and holds it back until the bar has been set to full.
 */
#include "Framework/App/LoadingScene.h"

MEMBERS(LoadingScene, Component, progressbar)

void LoadingScene::SetLoadingParam(const std::string& scene) {
  target_ = scene;
  // Otherwise WaitLoading would return at once on the result of an earlier change.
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
  // So 0.45 shows as 0.45, but 0.9 as 1.
  const float progress = !load_ ? 0 : load_->progress >= 0.9f ? 1 : load_->progress;  // held back it stops at 0.9
  if (progressbar) progressbar->SetFillAmount(progress);
  if (progress < 1) return;
  load_->allowed = true;
  done_ = true;
}
