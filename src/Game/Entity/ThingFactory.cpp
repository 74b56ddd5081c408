/*
 * Makes the object that fits an id, picking the class by type and then, for skills and states, by
 * the sub-kind in the row. Create fills in row, tid, type, id and the waiting parameters before
 * Init runs, because Init builds on them. The temporary ids and the parameters for the next thing
 * are state shared by the whole program, so calls depend on what was called before.
 */
#include "Game/Entity/ThingFactory.h"

#include "Engine/Core/Dice.h"
#include "Game/Common/C.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/State/Ban.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/State/Bond.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/Talent.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
int tempIdCounter = 0;
std::string nextParam1, nextParam2;

Ref<Thing> MakeSkill(int kind) {
  switch (kind) {
    case SkillKind::Atk: return Make<SkillAtk>();
    case SkillKind::Fp: return Make<SkillFp>();
    case SkillKind::Special: return Make<SkillSpecial>();
    default: return Make<Skill>();
  }
}

Ref<Thing> MakeState(const Ref<JsonObject>& row) {
  // Without a row a state becomes a plain RoleState, which does nothing in its years.
  switch (row ? row->Int("param0") : RoleStateType::None) {
    case RoleStateType::Poison: return Make<Poison>();
    case RoleStateType::Relation: return Make<Bond>();
    case RoleStateType::Prop: return Make<PropState>();
    case RoleStateType::DontAddThing: return Make<Ban>();
    case RoleStateType::Battle: return BattleState::Make(static_cast<BattleState::BattleEffect>(row->Int("param1")));
    case RoleStateType::Fate: return Make<Fate>();
    default: return Make<RoleState>();
  }
}

Ref<Thing> MakeThing(ThingType type, const std::string& tid, const Ref<JsonObject>& row) {
  switch (type) {
    case ThingType::Skill: return MakeSkill(row ? row->Int("param0") : 0);
    case ThingType::Equipment: return Make<Equipment>();
    case ThingType::Item: return Make<Item>();
    case ThingType::RoleState: return MakeState(row);
    case ThingType::Talent: return Make<Talent>();
    case ThingType::Building: return Building::OfType(Building::TypeOf(row));
    // Roles are not made here but fetched from the RoleSystem; without an active one there is
    // none, and Create returns null.
    case ThingType::Role: return RoleSystem::active ? RoleSystem::active->GetRole(tid) : nullptr;
    default: return Make<Thing>();
  }
}
}  // namespace

namespace ThingFactory {
Ref<Thing> Create(const std::string& tid, Ref<JsonObject> row) {
  // The type comes from the id even when a row is handed in. For a thing's id above 9999,
  // GetConfigData must therefore know the row already, or the type is None and a plain Thing is
  // made.
  ThingType type = Thing::GetTypeOfId(tid);
  Ref<JsonObject> data = row ? row : Thing::GetConfigData(tid);
  Ref<Thing> thing = MakeThing(type, tid, data);
  if (!thing) return nullptr;
  if (row) thing->SetConfigRow(row);
  thing->tid = tid;
  thing->type = type;
  // Unique things get a number of their own, so that a role can hold two of the same tid side by
  // side. What stacks shares its tid as key, and a role keeps the id it has.
  if (type != ThingType::Role) thing->id = data && data->Int("unique") == 1 ? NewTempId() : tid;
  thing->param1 = nextParam1;
  thing->param2 = nextParam2;
  // The parameters are meant for one thing; left standing, they would pass to the next one as
  // well.
  ClearNextParams();
  // A role that was fetched may have been through Init before.
  if (!thing->Inited()) thing->Init();
  return thing;
}

Ref<Thing> Sample(const std::string& tid) {
  // Has to live until Create returns, since Init may roll, as it does for a talent.
  BorrowedDice dice(0);
  return Create(tid);
}

void SetNextParams(const Args& args) {
  // An argument that is not given leaves the waiting value as it was.
  if (args.size() > 0) nextParam1 = args[0].View();
  if (args.size() > 1) nextParam2 = args[1].View();
}
void ClearNextParams() { nextParam1 = nextParam2 = ""; }

// Counts down before use, so the first id is "-1" and these ids never meet a tid, which is
// positive.
std::string NewTempId() { return std::to_string(--tempIdCounter); }
int TempIdCounter() { return tempIdCounter; }
// A counter set above an id still in use would hand that id out again.
void SetTempIdCounter(int n) { tempIdCounter = n; }

std::string WeaponKindName(int kind) {
  switch (kind) {
    case WeaponType::Jian: return C::Text(3461);
    case WeaponType::Dao: return C::Text(3462);
    case WeaponType::Gun: return C::Text(3463);
    case WeaponType::Zhang: return C::Text(3464);
    case WeaponType::Bian: return C::Text(3465);
    default: return C::Text(3460);
  }
}
}  // namespace ThingFactory
