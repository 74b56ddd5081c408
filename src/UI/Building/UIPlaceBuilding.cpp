/*
 * Runs the window around a single building and hosts the page of its kind. OnShowBefore finds the
 * place and the building from windowParam and activates the page whose index is the building's
 * type; OnShow then draws the frame, or hides the window if there is no building. The page fills
 * the shared parts through Head, SetUpgrade and SetPositiveButton, and the positive button runs
 * the callback set last. Changes to the place's things come in through OnThing.
 */
#include "UI/Building/UIPlaceBuilding.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Place/PlaceSystem.h"
#include "UI/Building/UIPageBuildBase.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPlaceBuilding, UIWindow, icon, textTitle, desc, head, told, textPurse, textNegative, textBrings, textPositive,
        btnNegative, btnPositive, goUpOver, btnRemove, pages, OnBtnNegative, OnBtnPositive, OnBtnRemove)

void UIPlaceBuilding::OnAwake() {
  UIWindow::OnAwake();
  handle(Event::RoleSetThing, {this, &UIPlaceBuilding::OnThing});
  handle(Event::RoleRemoveThing, {this, &UIPlaceBuilding::OnThing});
  // The place is asked for through a function, as it is not yet known here and changes with what
  // the window is opened for.
  handleAbout([this] { return place.Get(); }, Event::PlaceRemove, {this, [this] { Hide(); }});
}

void UIPlaceBuilding::OnShowBefore() {
  UIWindow::OnShowBefore();
  const auto parts = Split(windowParam, ";");
  place = PlaceSystem::active->GetPlace(parts[0]);
  auto own = place ? place->PlaceRole() : nullptr;
  // Stays null if the key is missing, finds nothing, or finds a thing that is no building; OnShow
  // then closes the window.
  building = own && parts.size() > 1 ? dynamic_cast<Building*>(own->GetThing(parts[1]).Get()) : nullptr;
  const int type = building ? building->Type() : BuildingType::None;
  // Every page goes off first, even the one needed next, so that switching it on is a real change
  // when the same kind is opened twice. The building must be set by then, as the page reads it.
  for (int i = 0; i < std::ssize(pages); ++i)
    if (auto& page = pages[static_cast<size_t>(i)]) page->SetActive(false);
  // The type is checked against the list before it is used as an index; a kind without a page
  // leaves them all off.
  if (type >= 0 && type < std::ssize(pages) && pages[static_cast<size_t>(type)])
    pages[static_cast<size_t>(type)]->SetActive(true);  // and refreshes itself with the new building
}

void UIPlaceBuilding::OnShow() {
  UIWindow::OnShow();
  // Refresh and the button handlers use the building without a check and rely on this.
  if (!building) return Hide();
  PopIn();
  Refresh();
}

void UIPlaceBuilding::Refresh() {
  // A stack of 3 has " × 3" after its name, a single building nothing; likewise level 0 gets no
  // mark on the icon.
  const std::string times = building->count > 1 ? " × " + std::to_string(building->count) : "";
  textTitle->SetTextRaw(building->DisplayName() + times);
  icon->SetSprite(building->IconSprite());
  icon->SetDownString(building->Level() > 0 ? "+" + std::to_string(building->Level()) : "");
  desc->SetTextRaw(building->GetDesc());
  told->SetTextRaw(building->told);
  told->Owner()->SetActive(!building->told.empty());
  btnRemove->SetActive(building->Removable());
  ShowPurse();
}

void UIPlaceBuilding::ShowPurse() { textPurse->SetTextFormat({GameUtil::BigNumText(place->PlaceRole()->Money())}); }

// --- For its pages

void UIPlaceBuilding::Head(const std::string& text) { head->SetTextRaw(text); }

void UIPlaceBuilding::SetUpgrade(const std::string& brings) {
  const bool more = building->CanLevelUp();
  // At the highest level goUpOver takes the button's place, and the price and the text for a
  // further level are not needed.
  btnNegative->Owner()->SetActive(more);
  goUpOver->SetActive(!more);
  if (!more) return;
  textNegative->SetTextFormat({GameUtil::BigNumText(building->RaisePrice())});
  textBrings->SetTextRaw(brings);
}

void UIPlaceBuilding::SetPositiveButton(const std::string& label, GameCallback cb) {
  btnPositive->Owner()->SetActive(true);
  textPositive->SetTextRaw(label);
  onPositive = std::move(cb);
}

// --- Buttons

void UIPlaceBuilding::OnBtnPositive() {
  if (onPositive) onPositive();
}

void UIPlaceBuilding::OnBtnNegative() {
  if (const std::string no = building->RaiseRefusal(); !no.empty()) return UITip::ShowTip(no);
  building->Raise();
  App::Sound()->PlayEffect(9);
  Refresh();
  // Just the room is shown anew on the active page. A full Refresh would reload its fields and
  // lose what the player has entered but not applied.
  for (auto& page : pages)
    if (page && page->Active()) page->Get<UIPageBuildBase>()->ShowRoom();
}

void UIPlaceBuilding::OnBtnRemove() {
  if (const std::string no = place->RemoveRefusal(building.Get()); !no.empty()) return UITip::ShowTip(no);
  UIDialog::Ask({.text = C::Format(4069, {building->DisplayName()}), .forGood = true},
                {this, &UIPlaceBuilding::Remove});
}

void UIPlaceBuilding::Remove() {
  // The removal may already close the window by way of OnThing; the building is still held here,
  // so its name can be told.
  place->RemoveBuilding(building.Get());
  UITip::ShowTip(C::Format(4070, {building->DisplayName()}));
  Hide();
}

// --- Events

void UIPlaceBuilding::OnThing(Ref<Role> owner, Ref<Thing> thing) {
  // The events tell of any role's things, and also arrive while the window is closed, so those
  // that do not concern this place are dropped.
  if (!IsShowing() || !place || !thing || !place->IsPlaceRole(owner.Get())) return;
  if (thing->tid == Counter::Money) return ShowPurse();
  // Being named in an event does not mean being gone, since setting a thing is handled here too.
  // The key is looked up again, and the window closes if it finds nothing.
  if (thing == building && !owner->GetThing(building->id)) Hide();  // it is gone
}
