// One shared mod, to subscribe to it or no longer.
#pragma once
#include "Framework/System/Mod/ModSDK.h"
#include "Framework/System/UI/UIWindow.h"

class ImageLoaderCtrl;
class TextCtrl;
class Toggle;

class UIMod : public UIWindow {
 public:
  static inline Ref<ModQueryItem> item;  // to be shown; set before the window

  void OnShow() override;
  void OnHide() override;
  void cmdSel();  // the toggle has changed

 private:
  friend struct MembersOf<UIMod>;
  void refreshSel();
  void AskForVideo();

  Weak<TextCtrl> textName, textDesc;
  Weak<ImageLoaderCtrl> imageIcon;
  Weak<Toggle> togSel;
};
