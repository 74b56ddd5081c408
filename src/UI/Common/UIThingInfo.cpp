#include "UI/Common/UIThingInfo.h"

#include "Framework/App/App.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/ThingFactory.h"

MEMBERS(UIThingInfo, UIWindow)

void UIThingInfo::ShowThing(const Ref<Thing>& thing) {
  const bool person = thing->type == ThingType::Role;
  const std::string window = person ? "UIProperty" : "UIThingInfo";
  if (!App::UI()->HasWindow(window)) {
    if (person)
      NotBuilt();
    else
      UIDialog::ShowDialog1(thing->GetDesc(), thing->DisplayName())->SetTouchHide(true);
    return;
  }
  if (!person) t = thing;
  App::UI()->Show(window, person ? thing->id : "");
}

void UIThingInfo::ShowThing(const std::string& tid) { ShowThing(ThingFactory::Create(tid)); }
