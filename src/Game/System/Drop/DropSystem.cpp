/*
 * Turns a drop id into what is won: the drop names sub-drops, each may first change into its
 * better one, and then one row of it is rolled for a thing and a count. _Init reads the tables
 * into two maps, and sub-drop ids that a drop names in vain are struck out there, not at each
 * roll. Rolls of whole drops advance the use counts, which last until _Stop and pass through
 * Fields. The previews read the same maps but leave the counts alone, so asking for one brings no
 * upgrade closer.
 */
#include "Game/System/Drop/DropSystem.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingGetEntry.h"

MEMBERS(DropSystem, GameSystem)

// --- The tables

// What names a row that was left out goes without it.
void DropSystem::LoadDropTables() {
  dropSubIds.Clear();
  subDrops.Clear();
  if (auto table = C::Table("drop_sub"))
    for (auto [id, value] : table->Each()) {
      auto row = value.To<JsonObject>();
      if (!row) continue;
      SubDrop sub{{}, row->Text("up_id"), row->Int("up_min"), row->Int("up_max")};
      if (!table->Has(sub.upgrade)) sub.upgrade.clear();
      for (auto& thing : C::Words(row->Get("things")))
        if (auto one = C::FindRow("drop_thing", thing)) sub.rows.push_back(one);
      subDrops[id] = std::move(sub);
    }
  // Sub-drops must be loaded before this pass, since it strikes out the ids that subDrops lacks.
  if (auto table = C::Table("drop"))
    for (auto [id, row] : table->Each()) {
      Ids& subs = dropSubIds[id] = C::Words(row["sids"]);
      std::erase_if(subs, [this](auto& sub) { return !subDrops.Has(sub); });
    }
}

const Rows* DropSystem::GetSubDropRows(const std::string& subId) {
  auto* sub = subDrops.Find(subId);
  return sub ? &sub->rows : nullptr;
}

// --- Upgrades

int DropSystem::AddSubDropCount(const std::string& subId) { return ++subDropCounts[subId]; }

// Only sub-drops with an upgrade are counted. With upMin 3 and upMax 5, uses 1 and 2 never
// upgrade, use 3 does if the draw from 3 to 5 gives 3, use 4 if it gives 3 or 4, and use 5 always.
std::string DropSystem::UpgradeSubDrop(const std::string& subId) {
  auto* sub = subDrops.Find(subId);
  if (!sub || sub->upgrade.empty()) return "";
  const int uses = AddSubDropCount(subId);
  if (uses < sub->upMax && uses < Common::Rand(sub->upMax - std::min(sub->upMin, sub->upMax) + 1, sub->upMin))
    return "";
  SetSubDropCount(subId, 0);
  // The better one counts a use of its own at once and may upgrade in turn; the last id reached is
  // returned.
  const std::string further = UpgradeSubDrop(sub->upgrade);
  return further.empty() ? sub->upgrade : further;
}

// --- Rolls

namespace {
// A lone row's weight is a chance out of 10000, so 2500 yields it a quarter of the time. Among
// several rows, weights only count against each other, and one of them is taken.
Found<JsonObject> PickRow(const Rows& rows) {
  constexpr int kCertain = 10000;
  if (rows.empty()) return nullptr;
  if (rows.size() == 1) return Common::Chance(rows[0]->Int("weight"), kCertain) ? rows[0].Get() : nullptr;
  std::vector<int> weights;
  for (auto& row : rows) weights.push_back(std::max(0, row->Int("weight")));
  return rows[static_cast<size_t>(Common::WeightedIndex(weights))].Get();
}
}  // namespace

// Null when the sub-drop is unknown, the lone row failed its chance, or the row's tid is "0",
// which stands for nothing. A max below min is raised to it: 3 and 0 give 3.
Ref<ThingGetEntry> DropSystem::DropSub(const std::string& subId, Entries* into) {
  auto* rows = GetSubDropRows(subId);
  auto row = rows ? PickRow(*rows) : nullptr;
  if (!row || row->Text("tid") == "0") return nullptr;
  const int least = row->Int("min"), most = std::max(least, row->Int("max"));
  auto entry = Make<ThingGetEntry>(row->Text("tid"), Common::Rand(most - least + 1, least));
  if (into) into->push_back(entry);
  return entry;
}

// All upgrades come before the first roll.
void DropSystem::Drop(const std::string& dropId, Entries& into) {
  into.clear();
  auto* subs = GetSubDropIds(dropId);
  if (!subs) return;
  // A copy, so that upgrades replace ids for this roll only and the loaded table stays as it was.
  Ids rolled = *subs;
  for (auto& id : rolled)
    if (std::string better = UpgradeSubDrop(id); !better.empty()) id = better;
  for (auto& id : rolled) {
    auto entry = DropSub(id);
    if (!entry) continue;
    // Sub-drops that yield the same thing share one entry, with their counts added.
    auto known = std::find_if(into.begin(), into.end(), [&](auto& one) { return one->id == entry->id; });
    if (known == into.end())
      into.push_back(entry);
    else
      (*known)->SetCount(GameUtil::AddClamp((*known)->Count(), entry->Count()));
  }
}

namespace {
// `merge` makes one count of the present one and that which comes.
template <class Merge>
void AddTo(DropSystem::Things& things, const std::string& id, int count, Merge merge) {
  auto known = std::find_if(things.begin(), things.end(), [&](auto& thing) { return thing->tid == id; });
  if (known != things.end()) return (*known)->SetCount(merge((*known)->count, count));
  Ref<Thing> thing = ThingFactory::Create(id);
  if (!thing) return;
  thing->SetCount(count);
  things.push_back(thing);
}
}  // namespace

// Rolls into a list of its own, because the other overload clears what it is given, while the
// things here must be kept.
void DropSystem::Drop(const std::string& dropId, Things& into) {
  Entries entries;
  Drop(dropId, entries);
  for (auto& entry : entries) AddTo(into, entry->id, entry->Count(), GameUtil::AddClamp);
}

// --- What could come

Ids DropSystem::GetPreviewSubDropIds(const std::string& dropId) {
  // Looks one upgrade ahead: if a becomes b and b becomes c, a drop of a alone gives a and b.
  auto* subs = GetSubDropIds(dropId);
  if (!subs) return {};
  Ids all = *subs;
  for (auto& id : *subs)
    if (auto* sub = subDrops.Find(id); sub && !sub->upgrade.empty() && !Contains(all, sub->upgrade))
      all.push_back(sub->upgrade);
  return all;
}

// The usual count of each.
DropSystem::Entries DropSystem::GetDropThingItems(const std::string& dropId) {
  Entries entries;
  for (auto& id : GetPreviewSubDropIds(dropId))
    for (auto& row : *GetSubDropRows(id)) {
      const std::string thing = row->Text("tid");
      if (thing == "0") continue;
      const int least = row->Int("min"), most = row->Int("max");
      // The middle of the range, so 1 to 3 gives 2; a max below 1 means that min alone counts.
      const int usual = most < 1 ? least : Truncate(RoundEven(static_cast<float>(least + most) * 0.5f));
      auto known = std::find_if(entries.begin(), entries.end(), [&](auto& one) { return one->id == thing; });
      if (known == entries.end())
        entries.push_back(Make<ThingGetEntry>(thing, usual));
      else
        (*known)->SetCount(std::max((*known)->Count(), usual));
    }
  return entries;
}

DropSystem::Things DropSystem::GetDropThings(const std::string& dropId) {
  Things things;
  for (auto& entry : GetDropThingItems(dropId))
    AddTo(things, entry->id, entry->Count(), [](int a, int b) { return std::max(a, b); });
  return things;
}

// --- The session

void DropSystem::_Init() {
  GameSystem::_Init();
  Name = "drop";
  active = this;
  LoadDropTables();
}

void DropSystem::_Stop() {
  GameSystem::_Stop();
  subDropCounts.Clear();
}

// Only the counts are recorded; the tables are read anew by _Init.
void DropSystem::Fields(Record& r) { r("dropCount", subDropCounts, {}); }

namespace GameUtil {
// Gives CopiesWon or one less: a setting of 3 gives 2 or 3.
float PlayGainFactor() { return static_cast<float>(Common::Rand(2, C::GlobalInt(Constant::CopiesWon) - 1)); }
}  // namespace GameUtil
