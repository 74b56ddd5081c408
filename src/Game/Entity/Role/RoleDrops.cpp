/*
 * Works out what a beaten role leaves behind, and what it could leave. Both ways fill one list,
 * first from the role's drop table and then from the things it carries. DropThings rolls for each
 * carried thing, while PossibleDrops lists whatever has a chance above zero. A player who wins has
 * further chances to gain skills, both from the loser and from his own active ones. Merge adds
 * counts onto an entry of the same id, so the order of the sources decides which entry the later
 * counts join.
 */
#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Drop/DropSystem.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"

namespace {
bool IsChildOfPlayer(Role* role) {
  return RelationSystem::active && RelationSystem::active->IsParent(GameUtil::PlayerId, role->id);
}

// Onto the one of its id that the list has, or as a new one.
void Merge(Role::Things& list, const std::string& tid, int count) {
  auto known = std::find_if(list.begin(), list.end(), [&](auto& thing) { return thing->tid == tid; });
  if (known != list.end()) return (*known)->SetCount(GameUtil::AddClamp((*known)->count, count));
  Ref<Thing> thing = ThingFactory::Create(tid);
  if (!thing) return;
  thing->SetCount(count);
  list.push_back(thing);
}

}  // namespace

// The picker needs a skill of the same type whose quality is at least as high; without any skill
// of that type nothing can be learned.
bool Role::CanPickUp(Thing* thing) {
  auto* skill = dynamic_cast<Skill*>(thing);
  if (!skill || skill->Level() < 1) return false;
  auto own = GetSkill(skill->SkillType());
  return own && own->Quality() >= skill->Quality();
}

// Fractions are cut off, but at least one copy remains: a factor of 0.5 turns 3 copies into 1, and
// 1 copy into 1 as well.
int Role::CopiesPickedUp(int count) {
  return std::max(1, Truncate(GameUtil::PlayGainFactor() * static_cast<float>(count)));
}

float Role::DropRatio(const std::string& tid, const std::string& suffix) {
  if (IsChildOfPlayer(this)) return 0;
  return DropRatioOf(ConfigRow(), tid, "drop" + suffix);
}

// That of the role itself, or else of the thing.
float Role::DropRatioOf(const Ref<JsonObject>& role, const std::string& tid, const Name& column) {
  // The first entry for this id wins over the thing's own column, even if its chance is 0.
  for (auto& chance : C::Entries(role ? role->Get(column) : Value(), '-'))
    if (chance.Has(1) && chance.Text(0) == tid) return chance.Float(1);
  auto row = GetConfigData(tid);
  return row ? row->Float(column) : 0;
}

bool Role::RollDrop(const std::string& tid, float factor, const std::string& suffix) {
  return Common::Chance(DropRatio(tid, suffix) * factor, 100);
}

// The order of the tests matters: states are ruled out first, items and the three counters always
// pass, and anything else needs drop_delete to be 1.
bool Role::IsDroppable(const std::string& tid) {
  const int type = GetTypeOfId(tid);
  if (type == ThingType::RoleState) return false;
  if (type == ThingType::Item || tid == Counter::Money || tid == Counter::Experience || tid == Counter::Slap)
    return true;
  auto row = GetConfigData(tid);
  return row && row->Int("drop_delete") == 1;
}

void Role::DropThings(Things& list, Role* killer) {
  std::string dropId = Column("drop_id").ToStr();
  if (C::IsSet(dropId) && DropSystem::active) DropSystem::active->Drop(dropId, list);
  DropCarriedThings(list, killer);
}

void Role::DropCarriedThings(Things& list, Role* killer) {
  const bool byPlayer = killer && killer->IsPlayer;
  for (auto [key, thing] : things.Each()) {
    // Rolled only for a winning player who can pick the thing up, with half as much chance again
    // if he already holds it. If it fails, the ordinary drop roll below is still tried.
    bool learned =
        byPlayer && killer->CanPickUp(thing.Get()) && DropRollOld(thing->tid, killer->GetThing(thing->id) ? 1.5f : 1);
    if (!learned && !(IsDroppable(thing->tid) && RollDrop(thing->tid, 1, ""))) continue;
    if (thing->count < 1) continue;
    // With DropDelete at 1 the very object goes into the list, so it keeps its state. Otherwise
    // only an id and a count are added.
    if (thing->DropDelete() == 1)
      list.push_back(thing);
    else
      Merge(list, thing->tid, thing->type == ThingType::Skill ? CopiesPickedUp(thing->count) : thing->count);
  }
  if (!byPlayer || IsChildOfPlayer(this)) return;

  // Fighting also teaches the player his own skills; each fight of the year less.
  int fights = FightSystem::active ? FightSystem::active->playerFightRound : 0;
  // The chance shrinks with the number of fights: the fourth is rolled at a factor of 0.25. The
  // lower bound of 1 avoids a division by zero.
  for (auto& skill : killer->GetActiveThings(ThingType::Skill))
    if (killer->DropRollOld(skill->tid, 1 / static_cast<float>(std::max(1, fights))))
      Merge(list, skill->tid, CopiesPickedUp(1));
}

Role::Things Role::PossibleDrops() {
  BorrowedDice dice(0);  // they are made only to be looked at
  Things list;
  std::string dropId = Column("drop_id").ToStr();
  if (C::IsSet(dropId) && DropSystem::active) list = DropSystem::active->GetDropThings(dropId);
  AddPossibleCarriedDrops(list);
  return list;
}

// Shows the full count carried, without the gain factor that DropCarriedThings applies to skills.
void Role::AddPossibleCarriedDrops(Things& list) {
  for (auto [key, thing] : things.Each())
    if (IsDroppable(thing->tid) && DropRatio(thing->tid, "") > 0) Merge(list, thing->tid, thing->count);
}
