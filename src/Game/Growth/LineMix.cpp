/*
 * Replaces open lines of a generated skill with random lines of another skill. PartsOf gathers the
 * lines that may come over and notes which line of the same property each must replace. Next
 * refuses what can't work and names the copy to be used up; Take draws the lines, pays and writes
 * them into the entry list that ThingSystem keeps for the skill's tid.
 */
#include "Game/Growth/LineMix.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
using Entries = ThingSystem::Entries;
constexpr int kTooPlain = 25224;

struct Part {
  Ref<PropEntry> entry;
  // Stays -1 for a property that the skill doesn't have yet; such a part goes to any line still
  // open.
  int row = -1;  // of the same property, whose place it takes
};

// What of the material may come over: a property that stands in a locked line already doesn't.
std::vector<Part> PartsOf(Skill& material, const Entries& own, const std::set<int>& locked) {
  std::vector<Part> parts;
  for (auto& entry : ThingSystem::EntriesOf(material.tid)) parts.push_back({entry});
  for (int row = 0; row < std::ssize(own); ++row) {
    const auto same = std::find_if(parts.begin(), parts.end(), [&](const Part& part) {
      return part.entry->prop == own[static_cast<size_t>(row)]->prop;
    });
    if (same == parts.end()) continue;
    if (locked.contains(row))
      parts.erase(same);
    else
      same->row = row;
  }
  return parts;
}

// A new entry, because the material's list keeps the old one; sharing it would tie the two skills
// together.
Ref<PropEntry> CopyOf(PropEntry& entry) {
  auto copy = Make<PropEntry>(entry.tid);
  copy->level = entry.level;
  copy->value = entry.value;
  return copy;
}
}  // namespace

LineMix::LineMix(Skill& skill) : skill_(&skill) {}

std::vector<Ref<Thing>> LineMix::Offers() const {
  // At most one grade below the skill, and never below 1: for a skill of grade 4, from 3 on.
  const int least = std::max(1, skill_->Quality() - 1);
  auto offers = skill_->owner->GetSkills(skill_->SkillType());
  std::erase_if(offers, [&](auto& offer) {
    // The skill itself and worn ones must keep a copy, so they need two to be offered.
    const bool needed = offer == skill_ || offer->eq;
    return offer->Quality() < least || offer->lk || (needed && offer->count < 2);
  });
  return offers;
}

Step LineMix::Next(Skill* material, const std::set<int>& locked) const {
  Step step;
  const Entries& own = ThingSystem::EntriesOf(skill_->tid);
  // The order matters: the material is known to exist before PartsOf reads it.
  if (!skill_->IsGeneratedId())
    step.refusal = C::Text(4250);
  else if (own.empty())
    step.refusal = C::Text(kTooPlain);
  else if (!material || material->count < 1)
    step.refusal = C::Text(4251);
  else if (locked.size() >= own.size())
    step.refusal = C::Text(4252);
  else if (PartsOf(*material, own, locked).empty())
    step.refusal = C::Text(4401);
  // Set in a refused step too, so the cost can be shown beside the reason.
  if (material) step.things[material->tid] = 1;
  return step;
}

bool LineMix::Take(Skill* material, const std::set<int>& locked) {
  const Step step = Next(material, locked);
  if (!step.refusal.empty()) return UITip::ShowTip(step.refusal), false;
  Role& owner = *skill_->owner;
  Entries& own = *ThingSystem::active->GetPropEntry(skill_->tid);
  std::vector<int> open;
  for (int row = 0; row < std::ssize(own); ++row)
    if (!locked.contains(row)) open.push_back(row);
  // Collected and drawn before Pay, which uses up a copy of the material.
  const auto parts = PartsOf(*material, own, locked);
  const auto drawn =
      Common::RandomIndices(static_cast<int>(parts.size()), static_cast<int>(std::min(parts.size(), open.size())));
  if (!step.Pay(owner)) return false;

  const int before = skill_->CalcBasePower();
  std::vector<Ref<PropEntry>> others;
  for (int i : drawn) {
    const Part& part = parts[static_cast<size_t>(i)];
    // Parts without a fixed line wait until the others have taken theirs; otherwise a new property
    // could land on a line that a later part must replace.
    if (part.row < 0) {
      others.push_back(CopyOf(*part.entry));
      continue;
    }
    own[static_cast<size_t>(part.row)] = CopyOf(*part.entry);
    std::erase(open, part.row);
  }
  // Never runs past open: no more parts were drawn than there were open lines, and each part
  // already placed took one away.
  for (size_t i = 0; i < others.size(); ++i) own[static_cast<size_t>(open[i])] = others[i];
  // The worn skill's lines count towards its owner's power.
  if (skill_->eq) owner.SetPowerDirty(true);
  UITip::ShowTip(C::Format(4253, {skill_->DisplayName(), StringUtil::SignedText(skill_->CalcBasePower() - before)}));
  return true;
}
