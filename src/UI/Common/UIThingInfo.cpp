#include "UI/Common/UIThingInfo.h"

#include "Framework/App/App.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/ThingFactory.h"

MEMBERS(UIThingInfo, UIWindow)

void UIThingInfo::ShowThing(const Ref<Thing>& thing) {
  const bool person = thing->type == ThingType::Role;
  const std::string window = person ? "UIProperty" : "UIThingInfo";
  if (!App::UI()->HasWindow(window)) {
    NotBuilt();
    return;
  }
  if (!person) t = thing;
  App::UI()->Show(window, person ? thing->id : "");
}

void UIThingInfo::ShowThing(const std::string& tid) { ShowThing(ThingFactory::Create(tid)); }
