// The launch window: its texts lead to pages of the web.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UILaunch : public UIWindow {
 public:
  void OpenLink(const std::string& link);
};
