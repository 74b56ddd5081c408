// The window that explains a thing: what it is and where it can be got.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Thing.h"

class UIThingInfo : public UIWindow {
 public:
  // Opens the window that suits the thing: people have one of their own.
  static void ShowThing(const Ref<Thing>& thing);
  static void ShowThing(const std::string& tid);
  static inline Ref<Thing> t;  // the one that is shown, or was last
};
