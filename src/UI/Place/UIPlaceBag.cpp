/*
 * Shows the things held by a place's role in a bag page, together with the player's merit there.
 * OnAwake gives the page its filter and order once; OnShowBefore then sets the role and the place
 * for each opening, ahead of the listing. OnShow closes the window again if no place was found.
 */
#include "UI/Place/UIPlaceBag.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/Stores.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Thing/UIBag.h"

MEMBERS(UIPlaceBag, UIWindow, page, textContri, textSure)

void UIPlaceBag::OnAwake() {
  UIWindow::OnAwake();
  page->SetSubConfig({});
  page->filterThing = [](Role::Things things) {
    std::erase_if(things, [](auto& thing) { return !Stores::IsOffered(*thing); });
    return things;
  };
  // Reads the place at each comparison, so the one function set here serves whichever place is
  // opened later. Without a place no thing comes before another.
  page->cmpThing = [this](Thing& a, Thing& b) { return place && Stores(*place).Compare(a, b); };
  handle(Event::MemberContri, {this, &UIPlaceBag::ShowMerit});
  handle("show_type", {this, &UIPlaceBag::ShowTip}, page.Get());
}

// The page lists the things as soon as it is there.
void UIPlaceBag::OnShowBefore() {
  UIWindow::OnShowBefore();
  page->role = RoleSystem::active->GetRole(windowParam);
  // An unknown role leaves this null, which OnShow and ShowMerit both check.
  place = page->role ? PlaceSystem::active->GetPlace(page->role.Get()) : nullptr;
}

void UIPlaceBag::OnShow() {
  UIWindow::OnShow();
  if (!place) return Hide();
  PopIn();
  ShowMerit();
}

void UIPlaceBag::ShowMerit() {
  auto member = place ? place->GetMember(GameUtil::PlayerId) : nullptr;
  // Someone who is no member sees no merit, yet the tip below is still brought up to date.
  textContri->Owner()->SetActive(member);
  if (member) textContri->SetTextFormat({member->Contri()});
  ShowTip();
}

// How soon a piece of fine gear surely turns out finer.
void UIPlaceBag::ShowTip() {
  // The type is a set of bits, so one shared with Equipment is enough. The page's "show_type"
  // event brings this up to date when the kind changes.
  textSure->Owner()->SetActive(page->CurrentType() & ThingType::Equipment);
  textSure->SetTextFormat({Stores::SureWithin()});
}
