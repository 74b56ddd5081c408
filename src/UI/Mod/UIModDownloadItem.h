// One shared mod in "Find mods".
#pragma once
#include "Framework/System/Mod/ModSDK.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class ImageLoaderCtrl;
class TextCtrl;

class UIModDownloadItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& part) override;

 protected:
  virtual void toggleSel();

 private:
  friend struct MembersOf<UIModDownloadItem>;
  void refreshSel();

  // Null before OnInit and after OnReset, which is why refreshSel and OnReset test it. It is held
  // so that the listener comes off the same item it was put on.
  Ref<ModQueryItem> item;
  Weak<TextCtrl> textName, textDesc;
  Weak<ImageLoaderCtrl> imageIcon;
  Weak<SceneObject> goSel;
};
