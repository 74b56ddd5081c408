/*
 * Shows a building as an icon with a name, which OnInit fills in and UpdateName writes again when
 * the building's level changes.
 */
#include "UI/Place/UIThingBuildItem.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Building.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIThingBuildItem, ListCtrlItem, icon, name)

void UIThingBuildItem::OnAwake() {
  ListCtrlItem::OnAwake();
  handleAbout([this] { return data.ToObject(); }, Event::ThingLv, {this, &UIThingBuildItem::UpdateName});
}

void UIThingBuildItem::OnInit() {
  ListCtrlItem::OnInit();
  auto building = data.To<Building>();
  if (!building) return;
  icon->SetSprite(building->IconSprite());
  UpdateName();
}

void UIThingBuildItem::UpdateName() {
  auto building = data.To<Building>();
  const int level = building->Level(), count = building->count;
  name->SetTextRaw(building->DisplayName());
  // A number goes before a level: three at level 2 show "×3", a single one at level 2 "+2", a
  // single one at level 0 nothing.
  icon->SetDownString(count > 1 ? "×" + std::to_string(count) : level > 0 ? "+" + std::to_string(level) : "");
}
