/*
 * Fills a row with the seal, name and amount of a thing from its id alone, either from a
 * ThingGetEntry in the list data or through a direct call to Show.
 */
#include "UI/Thing/UIThingItemSimple.h"

#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingGetEntry.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIThingItemSimple, ListCtrlItem, icon, name, num)

void UIThingItemSimple::OnInit() {
  // Other data leaves the row untouched, and whoever owns it can fill it through Show.
  if (auto entry = data.To<ThingGetEntry>()) Show(entry->id, GameUtil::BigNumText(entry->Count()));
}

void UIThingItemSimple::Show(const std::string& tid, const std::string& number, const char* color) {
  icon->SetThingId(tid);
  icon->SetDown(0);
  name->SetTextRaw(Thing::GetShowName(tid));
  num->SetTextRaw(number);
  num->t().SetColor(Color::Named(color));
}
