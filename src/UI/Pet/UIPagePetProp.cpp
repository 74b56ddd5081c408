/*
 * Shows how far a pet has come and takes it one step further. MustWake chooses between waking and
 * feeding, and both ShowStep and OnBtnUp ask it, so the button does what its label says. Refresh
 * reads everything anew from the pet; it runs when the page is activated, after each press, and by
 * way of RefreshSoon when a thing of the player's changes.
 */
#include "UI/Pet/UIPagePetProp.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Growth/PetGrowth.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/Figures.h"
#include "UI/Common/RefreshSoon.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UITeach.h"

MEMBERS(UIPagePetProp, PageBase, textLv, textStar, textHelp, list, help, step, OnBtnUp, Refresh)

namespace {
constexpr int kPower = 25009, kFeed = 25687, kWake = 25688, kNextLevel = 25689, kNextStar = 25690, kHelps = 25691,
              kHelpsFrom = 25692, kTop = 25693;

// At the highest level of its star an animal has to wake before it grows on.
bool MustWake(Pet& pet) { return pet.Lv() >= pet.MaxLv() && pet.Star() < Role::MaxStar(); }
}  // namespace

Ref<Pet> UIPagePetProp::Shown() const {
  auto window = WindowAs<UITeach>();
  return window ? As<Pet>(window->Pupil()) : nullptr;
}

void UIPagePetProp::OnAwake() {
  PageBase::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &UIPagePetProp::OnThing});
}

void UIPagePetProp::OnThing() { RefreshSoon(*this); }

void UIPagePetProp::OnActivate() {
  PageBase::OnActivate();
  Refresh();
}

void UIPagePetProp::Refresh() {
  Ref<Pet> pet = Shown();
  if (!pet) return;
  // The limit shown is Role::LvLimit(), while MustWake goes by the pet's own MaxLv().
  textLv->SetTextFormat({pet->Lv(), Role::LvLimit()});
  textStar->SetTextFormat({pet->Star(), Role::MaxStar()});
  std::vector<Figures::Figure> figures;
  for (const Name& key : BaseBattleObject::BaseKeys)
    figures.push_back({std::string(key.text), BaseBattleObject::FormatPropValue(key.text, pet->GetInt(key))});
  list->Show(figures);
  ShowHelp(*pet);
  ShowStep(*pet);
}

// The lines that are in force, for its owner alone.
void UIPagePetProp::ShowHelp(Pet& pet) {
  const auto& entries = ThingSystem::EntriesOf(pet.tid);
  std::vector<Figures::Figure> helps;
  const int inForce = pet.ActiveEntryCount();
  // A negative inForce sets no limit. With 5 entries and 2 in force, only indexes 0 and 1 are
  // listed. std::cmp_less compares the unsigned index with the signed count by value.
  for (size_t i = 0; i < entries.size() && (inForce < 0 || std::cmp_less(i, inForce)); ++i)
    helps.push_back({PetGrowth::ForItsOwner(entries[i]->prop),
                     BaseBattleObject::FormatPropValue(entries[i]->prop, entries[i]->Value())});
  // With nothing in force, kHelpsFrom takes the place of the usual heading.
  textHelp->SetText(helps.empty() ? kHelpsFrom : kHelps);
  help->Show(helps);
}

void UIPagePetProp::ShowStep(Pet& pet) {
  const PetGrowth growth(pet);
  const bool wakes = MustWake(pet);
  Step next = wakes ? growth.NextStar() : growth.NextLevel();
  // Neither step is left for a pet at the top star and its highest level. The refusal set here
  // replaces whatever NextLevel gave, and also keeps the text below from promising another level.
  if (!wakes && pet.Lv() >= pet.MaxLv()) next.refusal = C::Text(kTop);
  step->button->Owner()->Find("label")->Get<TextCtrl>()->SetText(wakes ? kWake : kFeed);
  // Any refusal leaves the last text empty. Otherwise it names the goal: waking from star 2 speaks
  // of star 3, feeding at level 14 of level 15.
  step->Show(next, *GameUtil::Player(), C::Format(kPower, {GameUtil::BigNumText(next.power)}),
             !next.refusal.empty() ? ""
             : wakes               ? C::Format(kNextStar, {GameUtil::StarText(pet.Star() + 1)})
                                   : C::Format(kNextLevel, {pet.Lv() + 1}));
}

void UIPagePetProp::OnBtnUp() {
  Ref<Pet> pet = Shown();
  PetGrowth growth(*pet);
  // Decided anew from the pet as it is now, not from what was drawn. Below the top star, level 20
  // of 20 wakes and level 19 feeds.
  if (MustWake(*pet) ? growth.Wake() : growth.Feed()) App::Sound()->PlayEffect(9);
  Refresh();
}
