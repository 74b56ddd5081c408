/*
 * Keeps what the line knows of each talent, as level and progress in one number, and limits what
 * may be brought into a life from outside. A talent that is met goes through GotTalent, which
 * raises the level or passes on to GotTalentFail for progress; CanGetTalent reads both to decide
 * what a role receives. For things, CheckAddThings has to be asked before ImportThings, which adds
 * to the shared counts without looking at the limits.
 */
#include "Game/System/Inherit/InheritSystem.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"

namespace {
// A list of the table by talent level; the last one holds for what lies above.
template <class T>
T AtLevel(Constant list, int level) {
  const auto values = C::Numbers<T>(C::Global(list));
  return values.at(static_cast<size_t>(std::clamp(level, 0, static_cast<int>(values.size()) - 1)));
}
constexpr int kHighest = 4;  // that the line keeps
}  // namespace

// One number for both: 2.05 is level 2, halfway to the next.
float InheritSystem::SetTalent(const std::string& id, int level, float progress) {
  // Progress goes from 0 to 1 and fills only the first decimal, so even full progress at level 2
  // is 2.1 and still truncates to 2.
  return talents[id] = progress * 0.1f + static_cast<float>(level);
}

float InheritSystem::GetTalentValue(const std::string& id) { return talents.Get(id); }
int InheritSystem::GetTalentLevel(const std::string& id) { return Truncate(GetTalentValue(id)); }
float InheritSystem::GetTalentProg(const std::string& id) {
  // Rounded because 2.05 less 2, times 10, is not exactly 0.5 as a float.
  return GameUtil::Round3((GetTalentValue(id) - static_cast<float>(GetTalentLevel(id))) * 10);
}

void InheritSystem::GotTalent(const std::string& id, int level) {
  // A level above the highest is stored as 4 with no progress, even if 4 was known already.
  if (level > kHighest || GetTalentLevel(id) < level)
    SetTalent(id, std::min(level, kHighest), 0);
  else
    GotTalentFail(id, level);
}

void InheritSystem::GotTalentFail(const std::string& id, int level) {
  const int known = GetTalentLevel(id);
  // The level that was met sets the gain, the level already known sets how much is needed. The sum
  // stops at 1, which CanGetTalent takes as learned.
  const float step = AtLevel<float>(Constant::TalentProgressMet, std::min(level, kHighest)) /
                     AtLevel<float>(Constant::TalentProgressNeeded, known);
  SetTalent(id, known, std::min(1.f, GetTalentProg(id) + step));
}

bool InheritSystem::CanGetTalent(const std::string& id, int& level) {
  const int known = GetTalentLevel(id);
  const bool learned = GetTalentProg(id) >= 1;
  if (!learned && known < level) {
    if (known < 1 || !Common::Chance(AtLevel<float>(Constant::TalentStoredChances, known - 1), 1)) return false;
  }
  // The level comes in as the one wanted and goes out as the one received. With level 2 known and
  // 3 wanted, full progress gives 3; otherwise a chance decides between 2 and nothing, and on
  // nothing the level stays untouched.
  level = learned ? known + 1 : known;
  return true;
}

// --- Things from outside

int InheritSystem::ImportLimit(const std::string& id) {
  // Filled at the first question. The list is read last, so its entries replace the general limits
  // set before it.
  if (importLimits.Size() == 0) {
    importLimits[Counter::Money] = C::GlobalInt(Constant::ImportMoneyMost);
    for (const std::string good : {"3303", "3304"}) importLimits[good] = C::GlobalInt(Constant::ImportGoodsMost);
    const auto more = GameUtil::ParseCounts(C::Global(Constant::ImportLimits), '-');
    for (auto [thing, most] : more.Each()) importLimits[thing] = most;
  }
  const int* limit = importLimits.Find(id);
  return limit ? *limit : GameUtil::MaxValue;
}

int InheritSystem::CanAddThingNum(const std::string& id, int count) {
  return std::min(ImportLimit(id) - importedCounts.Get(id), count);
}

// Asks only whether one more of each thing still fits, not the whole count. The first that doesn't
// fit is named; an empty text means that all do.
std::string InheritSystem::CheckAddThings(const std::vector<Ref<ThingGetEntry>>& things) {
  for (auto& thing : things)
    if (CanAddThingNum(thing->id, thing->Count()) < 1)
      return C::Format(3566, {Thing::GetShowName(thing->id), GameUtil::BigNumText(ImportLimit(thing->id))});
  return "";
}

std::string InheritSystem::ImportThings(const std::vector<Ref<ThingGetEntry>>& things) {
  std::vector<std::string> given;
  for (auto& thing : things) {
    if (!GameUtil::Player()->AddThing(thing->id, thing->Count())) continue;
    importedCounts[thing->id] = GameUtil::AddClamp(importedCounts[thing->id], thing->Count());
    given.push_back(StringUtil::Counted(Thing::GetShowName(thing->id), thing->Count()));
  }
  return C::List(given);
}
