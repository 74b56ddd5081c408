/*
 * Shows a pet's lines with their locks, and the price of changing the open ones. Refresh builds
 * the lines anew; a "lock" event from the list runs ShowStep alone, since locks alter the price
 * and the count but not the lines. CmdRefresh lets PetGrowth make the change and then redraws. The
 * pet is asked from the window each time and not kept here.
 */
#include "UI/Pet/UIPagePetEntry.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Growth/PetGrowth.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/RefreshSoon.h"
#include "UI/Growth/LockLines.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UITeach.h"

MEMBERS(UIPagePetEntry, PageBase, list, step, CmdRefresh, Refresh)

namespace {
constexpr int kAnew = 25115;
}

void UIPagePetEntry::OnAwake() {
  PageBase::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &UIPagePetEntry::OnThing});
  handle("lock", {this, &UIPagePetEntry::ShowStep}, list.Get());
  handle("fixed", {this, &UIPagePetEntry::OnFixed}, list.Get());
}

void UIPagePetEntry::OnThing() { RefreshSoon(*this); }

void UIPagePetEntry::OnActivate() {
  PageBase::OnActivate();
  Refresh();
}

// Null without the window or when its pupil is no Pet; Refresh and ShowStep then leave the page as
// it is.
Ref<Pet> UIPagePetEntry::Shown() const {
  auto window = WindowAs<UITeach>();
  return window ? As<Pet>(window->Pupil()) : nullptr;
}

void UIPagePetEntry::Refresh() {
  Ref<Pet> pet = Shown();
  if (!pet) return;
  auto lines = LockLines::EntriesOf(*pet, Role::MaxStar());
  // Only the shown name is turned to the owner's side; line.prop stays as it was.
  for (auto& line : lines) line.name = BaseBattleObject::GetPropName(PetGrowth::ForItsOwner(line.prop));
  if (!lines.empty()) lines[0].fixed = true;
  list->Show(pet.Get(), lines, pet->Star() >= Role::MaxStar());
  // Comes after list->Show, because the price and the count are read from the list's locked and
  // open lines.
  ShowStep();
}

void UIPagePetEntry::ShowStep() {
  if (Ref<Pet> pet = Shown())
    step->Show(PetGrowth(*pet).NextTemper(list->LockedNumbers()), *GameUtil::Player(),
               C::Format(kAnew, {static_cast<int>(list->Open().size())}), "");
}

void UIPagePetEntry::OnFixed() { UITip::ShowTip(4569); }

void UIPagePetEntry::CmdRefresh() {
  if (PetGrowth(*Shown()).Refresh(list->LockedNumbers())) App::Sound()->PlayEffect(9);
  // Runs after a failed change too; only the sound depends on success.
  Refresh();
}
