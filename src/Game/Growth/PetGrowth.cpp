/*
 * Each way an animal grows has two methods: one works out a Step with its price, gain and refusal,
 * the other pays that Step from the player's things and only then changes the animal. Power is
 * read before the change, so the tip can tell the difference. Refresh relies on the checks in
 * NextTemper, whose refusal stops it before it touches the lines.
 */
#include "Game/Growth/PetGrowth.h"

#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Growth/RoleGains.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
const std::string kFood = "3421", kStraw = "3422";
constexpr int kNoOtherTemper = 25680, kTempersFrom = 25681;

Role& Owner() { return *GameUtil::Player(); }
}  // namespace

Step PetGrowth::NextLevel() const {
  Step step;
  // The limit of roles ends it here without a price; the animal's own maximum only refuses, so
  // price and gains are still filled in.
  if (pet_->Lv() >= Role::LvLimit()) return step.refusal = C::Text(2023), step;
  if (pet_->Lv() >= pet_->MaxLv()) step.refusal = C::Text(4562);
  step.things[kFood] = pet_->LevelUpCost();
  AddRoleGains(step, *pet_, pet_->Lv() + 1, pet_->Star());
  return step;
}

bool PetGrowth::Feed() {
  if (!NextLevel().Pay(Owner())) return false;
  const int before = pet_->Power();
  pet_->SetLv(pet_->Lv() + 1);
  UITip::ShowTip(C::Format(3079, {pet_->Power() - before}));
  return true;
}

// Without its row nobody knows what the next star takes: then there is none.
Step PetGrowth::NextStar() const {
  Step step;
  auto next = pet_->Star() < Role::MaxStar() ? C::Table("pet_star", std::to_string(pet_->Star() + 1)) : nullptr;
  if (!next) return step.refusal = C::Text(3611), step;
  if (pet_->Lv() < pet_->MaxLv()) step.refusal = C::Format(4561, {pet_->MaxLv()});
  step.things[next->Text("wake_id")] = std::max(1, next->Int("wake_num"));
  AddRoleGains(step, *pet_, pet_->Lv(), pet_->Star() + 1);
  return step;
}

bool PetGrowth::Wake() {
  if (!NextStar().Pay(Owner())) return false;
  const int before = pet_->Power();
  pet_->SetStar(pet_->Star() + 1);
  Owner().SetPowerDirty(true);  // another line may be in force
  UITip::ShowTip(C::Format(4563, {GameUtil::StarText(pet_->Star()), pet_->Power() - before, pet_->DisplayName()}));
  return true;
}

Step PetGrowth::NextTemper(const std::set<int>& kept) const {
  Step step;
  auto* entries = ThingSystem::active->GetPropEntry(pet_->tid);
  if (pet_->Star() < Role::MaxStar())
    step.refusal = C::Format(kTempersFrom, {GameUtil::StarText(Role::MaxStar())});
  else if (!entries || entries->empty() || !ThingSystem::active->GetThingPropEntryPool(pet_->tid))
    step.refusal = C::Text(kNoOtherTemper);
  const int locked = static_cast<int>(kept.size()) + !kept.contains(0);
  step.things[kStraw] = std::max(1, locked * C::GlobalInt(Constant::PetLockPrice));
  return step;
}

bool PetGrowth::Refresh(const std::set<int>& kept) {
  if (!NextTemper(kept).Pay(Owner())) return false;
  const int before = Owner().Power();
  auto& things = *ThingSystem::active;
  // A missing list or pool is a refusal in NextTemper, so after Pay both can be dereferenced.
  auto& entries = *things.GetPropEntry(pet_->tid);
  std::vector<size_t> open;
  Ids keptProps;
  for (size_t i = 0; i < entries.size(); ++i) {
    if (i > 0 && !kept.contains(static_cast<int>(i))) {
      open.push_back(i);
      continue;
    }
    entries[i]->Upgrade();
    keptProps.push_back(entries[i]->prop);
  }
  // The props of kept lines are taken out of the pool, so no drawn line doubles one of them.
  PropEntryPool others(things.GetThingPropEntryPool(pet_->tid)->Filter(
      [&](const PropEntryConf& entry) { return !Contains(keptProps, entry.prop); }));
  const auto drawn = open.empty()
                         ? ThingSystem::Entries()
                         : things.MakePropEntry(others.GetIds(), static_cast<int>(open.size()), others.Weights());
  // Fewer may be drawn than there are open places; the places left over keep their old lines.
  for (size_t i = 0; i < std::min(open.size(), drawn.size()); ++i) {
    if (drawn[i]->level > 1) drawn[i]->SetLevel(1);
    entries[open[i]] = drawn[i];
  }
  pet_->SetNeedSave(true);
  pet_->SetPowerDirty(true);
  Owner().SetPowerDirty(true);
  UITip::ShowTip(C::Format(4570, {pet_->DisplayName(), StringUtil::SignedText(Owner().Power() - before)}));
  return true;
}
