/*
 * Decides which property entries a thing has, and keeps them so that every later question gets the
 * same list. GetPropEntry looks in the cache and otherwise rolls, either from a row of
 * "prop_entry_data" or, for skills, from the pool of their kind. Pools are made at first use and
 * kept by name.
 */
#include "Engine/Core/Dice.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

ThingSystem::Entries* ThingSystem::GetPropEntry(const std::string& tid) {
  // A null list is stored too, so a thing that cannot have entries is not examined again. While
  // the role system is stopping, nothing is rolled or stored.
  if (auto* known = entries.Find(tid)) return known->get();
  if (RoleSystem::active && RoleSystem::active->Stopping()) return nullptr;
  auto rolled = CanHaveEntries(tid) ? std::make_shared<Entries>(RollEntries(tid)) : nullptr;
  return (entries[tid] = rolled).get();
}

const ThingSystem::Entries& ThingSystem::EntriesOf(const std::string& tid) {
  // Never deleted, so the reference stays valid even while the program shuts down.
  static const auto& none = *new Entries();
  auto* entries = active ? active->GetPropEntry(tid) : nullptr;
  return entries ? *entries : none;
}

bool ThingSystem::CanHaveEntries(const std::string& tid) {
  if (C::FindRow("prop_entry_data", tid)) return true;
  if (Thing::GetTypeOfId(tid) != ThingType::Skill) return false;
  auto row = Thing::GetConfigData(tid);
  return row && row->Int("param0") <= SkillKind::Fly;
}

// Needs a thing that CanHaveEntries accepts, since the config row is used without a check.
ThingSystem::Entries ThingSystem::RollEntries(const std::string& tid) {
  auto defined = C::FindRow("prop_entry_data", tid);
  bool sameInAllLives = defined && defined->Text("var") != "1";
  // The seed comes from the life and the thing's id, so the order in which things are asked about
  // does not matter. A defined row whose "var" is not 1 uses 0 instead of the life's seed.
  BorrowedDice dice(Dice::Mix(g && !sameInAllLives ? g->seed : 0, "entries of " + tid));
  if (defined) return DefinedEntries(defined);
  auto row = Thing::GetConfigData(tid);
  return MakePropEntry(row->Int("param0"), row->Int("level"));
}

ThingSystem::Entries ThingSystem::DefinedEntries(const Ref<JsonObject>& row) {
  Entries made;
  for (const char* column : {"e1", "e2", "e3", "e4", "e5", "e6"}) {
    const auto entry = C::Fields(row->Get(std::string_view(column)), ';');
    // The first empty column ends the fixed entries: with e1, e2 and e4 filled, e4 is not read.
    if (!entry.Has(0)) break;
    made.push_back(Make<PropEntry>());
    made.back()->Load("", Make<JsonObject>({{"tid", entry.Text(0)}, {"lv", entry.Int(1)}, {"v", entry.Int(2)}}));
  }
  // The pool fills up to "n": with n 4 and two fixed entries, two are drawn. Enough fixed ones
  // leave the pool untouched.
  int missing = row->Int("n") - static_cast<int>(made.size());
  auto pool = missing > 0 ? GetPropEntryPool(row->Text("pool")) : nullptr;
  if (!pool) return made;
  for (auto& entry : MakePropEntry(pool->GetIds(), missing, pool->Weights())) {
    // A level of -1 keeps the one rolled by MakePropEntry.
    if (int level = row->Int("lv"); level != -1) entry->SetLevel(level);
    made.push_back(entry);
  }
  return made;
}

ThingSystem::Entries ThingSystem::MakePropEntry(const Ids& ids, int n, std::vector<int> weights) {
  Entries made;
  for (int i : Common::DrawIndices(static_cast<int>(ids.size()), n, &weights)) {
    made.push_back(Make<PropEntry>(ids[i]));
    made.back()->SetLevel(Common::Rand(PropEntry::MaxLevel - 1, 1));
  }
  return made;
}

ThingSystem::Entries ThingSystem::MakePropEntry(int type, int n) {
  auto pool = GetPropEntryPool("skill" + std::to_string(type));
  return MakePropEntry(pool->GetIds(), std::max(0, n), pool->Weights());
}

Ref<PropEntryPool> ThingSystem::GetPropEntryPool(const std::string& name) {
  auto& pool = pools[name];
  if (!pool) {
    // Those of skills have names; all others are named after their constant.
    const bool ofSkills = name.starts_with("skill");
    // "skill2" becomes the constant two after AttackEntries, so those constants must follow the
    // numbers of the skill kinds. "57" is constant 57 itself.
    const int number = Value(ofSkills ? name.substr(5) : name).ToInt();
    pool = Make<PropEntryPool>(C::Global(ofSkills ? Constant::AttackEntries + number : static_cast<Constant>(number)));
  }
  return pool;
}

Ref<PropEntryPool> ThingSystem::GetThingPropEntryPool(const std::string& tid) {
  auto row = C::FindRow("prop_entry_data", tid);
  return row ? GetPropEntryPool(row->Text("pool")) : nullptr;
}
