/*
 * Takes the member from the window anew at each activation, and calls Refresh only if that member
 * has a place.
 */
#include "UI/Place/MemberPage.h"

#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "UI/Place/UIPlaceRole.h"

MEMBERS(MemberPage, PageBase)

void MemberPage::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UIPlaceRole>();
  member = window ? window->PlaceMember() : nullptr;
  if (member && member->place) Refresh();
}
