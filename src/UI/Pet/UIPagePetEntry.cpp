#include "UI/Pet/UIPagePetEntry.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Growth/PetGrowth.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Growth/LockLines.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Pet/UITeach.h"

MEMBERS(UIPagePetEntry, PageBase, list, step, CmdRefresh, Refresh)

namespace {
constexpr int kFrom = 25168, kAnew = 25115;
}

void UIPagePetEntry::OnAwake() {
  PageBase::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &UIPagePetEntry::OnThing});
  handle("lock", {this, &UIPagePetEntry::ShowStep}, list.Get());
  handle("fixed", {this, &UIPagePetEntry::OnFixed}, list.Get());
}

void UIPagePetEntry::OnThing() {
  if (Owner()->Active() && !CallWaits("Refresh")) CallLater("Refresh", 0);
}

void UIPagePetEntry::OnActivate() {
  PageBase::OnActivate();
  Refresh();
}

Ref<Pet> UIPagePetEntry::Shown() const {
  auto window = WindowAs<UITeach>();
  return window ? As<Pet>(window->Pupil()) : nullptr;
}

void UIPagePetEntry::Refresh() {
  Ref<Pet> pet = Shown();
  if (!pet) return;
  const auto& entries = ThingSystem::EntriesOf(pet->tid);
  const int inForce = pet->ActiveEntryCount();
  std::vector<LockLines::Line> lines;
  for (int i = 0; i < std::ssize(entries); ++i) {
    PropEntry& entry = *entries[static_cast<size_t>(i)];
    const int star = std::min(2 * (i + 1), Role::MaxStar());
    lines.push_back(
        {.key = std::to_string(i),
         .name = BaseBattleObject::GetPropName(PetGrowth::ForItsOwner(entry.prop)),
         .value = BaseBattleObject::FormatPropValue(entry.prop, entry.Value()) + " " + GameUtil::GradeChar(entry.level),
         .grade = entry.level,
         .prop = entry.prop,
         .from = inForce < 0 || i < inForce ? "" : C::Format(kFrom, {star}),
         .fixed = i == 0});
  }
  list->Show(pet.Get(), lines, pet->Star() >= Role::MaxStar());
  ShowStep();
}

std::set<int> UIPagePetEntry::Kept() const {
  std::set<int> kept;
  for (auto& key : list->Locked()) kept.insert(Value(key).ToInt());
  return kept;
}

void UIPagePetEntry::ShowStep() {
  if (Ref<Pet> pet = Shown())
    step->Show(PetGrowth(*pet).NextTemper(Kept()), *GameUtil::Player(),
               C::Format(kAnew, {static_cast<int>(list->Open().size())}), "");
}

void UIPagePetEntry::OnFixed() { UITip::ShowTip(4569); }

void UIPagePetEntry::CmdRefresh() {
  if (PetGrowth(*Shown()).Refresh(Kept())) App::Sound()->PlayEffect(9);
  Refresh();
}
