/*
 * Shows the standing of a place and a yearly account of its buildings, grouped by kind. Refresh
 * fills the whole page, while events renew only the part they touch: prestige goes to ShowLevel,
 * money to ShowMoney, and a building to RefreshList. The page only reads from the place and
 * changes nothing in it.
 */
#include "UI/Place/UIPagePlaceData.h"

#include "Engine/Core/Numbers.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceDataItem.h"
#include "Game/Entity/Role/Role.h"

MEMBERS(UIPagePlaceData, PlacePage, textName, textPrestige, textFame, textContri, textMoney, accounts, list,
        OnPopPrestige)

void UIPagePlaceData::OnAwake() {
  PlacePage::OnAwake();
  handle(Event::RoleSetThing, {this, &UIPagePlaceData::OnRoleSetThing});
  handleAbout([this] { return place.Get(); }, Event::PlacePrestige, {this, &UIPagePlaceData::ShowLevel});
}

void UIPagePlaceData::Refresh() {
  ShowLevel();
  textFame->SetTextFormat({place->Fame()});
  ShowMoney(place->PlaceRole()->Money());
  RefreshList();
}

void UIPagePlaceData::ShowLevel() {
  textName->SetTextRaw(ConfigRowUtil::GetName(place->LevelRow()));
  textPrestige->SetTextFormat({place->Prestige()});
  textContri->SetTextFormat({place->LevelContri()});
}

void UIPagePlaceData::ShowMoney(int money) { textMoney->SetTextFormat({GameUtil::BigNumText(money)}); }

// A line for each kind of building that the place owns, below their sum.
void UIPagePlaceData::RefreshList() {
  std::vector<Ref<PlaceDataItem>> lines;
  const auto owned = place->PlaceRole()->GetThings(ThingType::Building);
  // One pass for each kind keeps the lines in the order of the types, whatever the order of the
  // things. Kinds without a building get no line.
  for (int type = BuildingType::Min; type <= BuildingType::Max; ++type) {
    auto line = Make<PlaceDataItem>();
    line->type = type;
    for (auto& thing : owned)
      if (auto building = As<Building>(thing); building && building->Type() == type)
        line->buildings.push_back(building);
    if (!line->buildings.empty()) lines.push_back(line);
  }
  accounts->SetActive(!lines.empty());
  if (!lines.empty()) {
    auto total = Make<PlaceDataItem>();
    total->name = C::Text(4328);
    // Added up in 64 bits and limited only at the end: two lines of 1.5 billion would not fit into
    // an int.
    int64_t income = 0, cost = 0;
    for (auto& line : lines) {
      income += line->Income();
      cost += line->Cost();
    }
    total->income = ClampToInt(income);
    total->cost = ClampToInt(cost);
    // Put in front only after the adding, so the sum does not count itself.
    lines.insert(lines.begin(), total);
  }
  list->UpdateData(lines);
}

void UIPagePlaceData::OnPopPrestige() {
  if (place) UIPopupTrigger::desc = place->PrestigeText();
}

void UIPagePlaceData::OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing) {
  // The event can concern other roles too; only things of the role that stands for this place
  // matter, and only while the page is active.
  if (!place || !Owner()->Active() || !thing || !place->IsPlaceRole(owner.Get())) return;
  if (thing->tid == Counter::Money)
    ShowMoney(thing->count);
  else if (As<Building>(thing))
    RefreshList();
}
