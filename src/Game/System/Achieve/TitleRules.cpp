/*
 * Gives and takes titles and tells the player of it. RoleUpdateTitle first raises the rank as far
 * as power and conditions allow, then goes through the honours; the OnRole handlers show a tip and
 * write to the log. Both parts work on the lists by type that were filled from the table, and the
 * ranks depend on the order of their rows.
 */
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITipAchieve.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Event/EventLog.h"

namespace {
enum Kind { Rank = 0, Honour = 1 };
constexpr int kGained = 4627, kLost = 4676, kTitles = 4628;
}  // namespace

Found<Title> AchieveSystem::GetTitle(const std::string& id) { return titles.Get(id).Get(); }
const std::vector<Ref<Title>>& AchieveSystem::GetTitles(int type) { return titlesByType[type]; }

int AchieveSystem::GetTitlePowerId(int power) {
  int id = 0;
  for (auto& title : titlesByType[Rank]) {
    // Stops at the first rank that is too high, so the rows must stand in order of rising power.
    // With powers 0, 100 and 500, a power of 300 gives the id of the second.
    if (title->Power() > power) break;
    id = Value(title->Id()).ToInt();
  }
  return id;
}

Found<Title> AchieveSystem::GetTitlePower(int power) { return GetTitle(GetTitlePowerId(power)); }

// Ranks are climbed one by one and never lost; honours come and go as their rows say.
void AchieveSystem::RoleUpdateTitle(Role* role) {
  int rank = std::max(0, role->TitlePowerId());
  const int power = role->Power();
  const auto& ranks = titlesByType[Rank];
  while (rank < static_cast<int>(ranks.size())) {
    // The rank a role has is also the index of the next one: at rank 2, ranks[2] is the third row.
    // Stopping at the first that fails means that no rank is skipped, and starting from the
    // present rank means that it never falls.
    Title& next = *ranks[static_cast<size_t>(rank)];
    if (power < next.Power() || !next.CheckCond()) break;
    ++rank;
  }
  // Must be set before the honours are looked at, because CanHave compares the role's rank.
  role->SetTitlePowerId(rank);

  for (auto& title : titlesByType[Honour]) {
    const int id = Value(title->Id()).ToInt();
    const bool has = role->HasTitle(id);
    // An honour that is held goes only if AutoRemove is set and CanHave is false; one that is not
    // held comes only if AutoAdd is set and CanHave is true.
    if (!(has ? title->AutoRemove() : title->AutoAdd()) || title->CanHave(role) == has) continue;
    has ? role->RemoveTitle(id) : role->AddTitle(id);
  }
}

// A rank is told in its own words. The first one is nobody's achievement.
void AchieveSystem::OnRoleSetTitle(Ref<Role> role, int kind) {
  auto title = kind == 0 && role ? GetTitle(role->TitlePowerId()) : nullptr;
  if (!title || title->Power() < 1) return;
  UITipAchieve::ShowTip(C::Format(kGained, {title->Name()}));
  EventLog::Tell(EventLog::LogType::Good, title->GetEffectText(), C::Text(kTitles));
}

void AchieveSystem::OnRoleAddTitle(Ref<Role>, const std::string& id) {
  auto title = GetTitle(id);
  if (!title) return;
  const std::string line = C::Format(kGained, {title->GetDisplayName()});
  UITipAchieve::ShowTip(line);
  EventLog::Tell(EventLog::LogType::Good, line, C::Text(kTitles));
}

void AchieveSystem::OnRoleRmTitle(Ref<Role>, const std::string& id) {
  auto title = GetTitle(id);
  if (!title) return;
  const std::string line = C::Format(kLost, {title->GetDisplayName()});
  UITipAchieve::ShowTip(line);
  EventLog::Tell(EventLog::LogType::Bad, line, C::Text(kTitles));
}

namespace GameUtil {
float TitlePower(int power, bool withFactor) {
  // Goes by the power alone, without the conditions of the ranks, so it can be a higher rank than
  // a role of that power has. Without a title the worth is 1, and the layer below is 0.
  Title* title = AchieveSystem::active->GetTitlePower(power);
  return !title ? 1 : withFactor ? title->Mp() * title->Rela() : title->Mp();
}

int TitleLayer(int power) {
  Title* title = AchieveSystem::active->GetTitlePower(power);
  return title ? title->Layer() : 0;
}
}  // namespace GameUtil
