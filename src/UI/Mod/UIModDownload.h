// "Find mods": what others have shared, page by page.
#pragma once
#include "Framework/System/Mod/ModSDK.h"
#include "Framework/System/UI/UIWindow.h"

class ButtonCtrl;
class ListCtrl;
class TabCtrl;

class UIModDownload : public UIWindow {
 public:
  void OnShow() override;

  // For the template.
  void cmdUp();
  void cmdDown();
  void cmdType(int index);
  void cmdSync();

 protected:
  void OnDestroyed() override;

 private:
  friend struct MembersOf<UIModDownload>;
  void query();
  void onQuery(int code, const Ref<ModQueryList>& found);
  void updateList();
  void refreshNav();

  Weak<ListCtrl> list;
  Weak<ButtonCtrl> btnUp, btnDown;
  Weak<TabCtrl> tabType;
  Weak<SceneObject> goNav, goSync, goNone;
  int type = 0, page = 0;  // that were asked for last
  Ref<ModQueryList> queryList;
};
