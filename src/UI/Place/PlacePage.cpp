/*
 * Takes the place from the window at each activation, and calls Refresh only when there is one.
 */
#include "UI/Place/PlacePage.h"

#include "Game/Entity/Place/Place.h"
#include "UI/Place/UIPlaceMgr.h"

MEMBERS(PlacePage, PageBase)

void PlacePage::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UIPlaceMgr>();
  place = window ? window->Place() : nullptr;
  if (place) Refresh();
}
