#include "UI/Launch/UILaunch.h"

#include "Engine/Platform/Device.h"

MEMBERS(UILaunch, UIWindow, OpenLink)

void UILaunch::OpenLink(const std::string& link) {
  if (link.find("://") != link.npos) Device::OpenAddress(link);
}
