// The story before the first year, told letter by letter. Then the life begins.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Image;
class TextCtrl;

class UIStory : public UIWindow {
 public:
  UIStory() { UseFrames(kFrame); }
  Weak<TextCtrl> textStory;
  float storyInterval = 0.05f;
  Weak<SceneObject> btnSkip, sound;
  Weak<Image> imageAge;  // a channel's own mark, which the words replace
  Weak<TextCtrl> textAge18;

  void OnShow() override;
  void OnHide() override;
  void OnUpdateHook() override;
  void OnCancel() override { ShowEnd(); }
  void ShowEnd();
  void OnBtnAgeTip();
  void StartStory();
  void NextLetter();
  void TellAll();  // for who reads faster

 private:
  std::string story;
  size_t shown = 0;  // in UTF-16 units
  bool ended = false;
};

// How the game is played, in a few sentences, once.
class UIGuide : public UIWindow {
 public:
  void OnHide() override;
};
