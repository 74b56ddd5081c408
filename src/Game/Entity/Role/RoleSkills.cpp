/*
 * Answers which skills, talents and passes a role has, which of them count for it, and what its
 * states keep it from doing. A kind's pool is read from two places: slot 0 is the worn skill,
 * while the higher slots come from skillPools and name their skills by tid. Forbids are counted
 * and not just flagged, so that two states can forbid the same thing and the end of one leaves the
 * other in force. SetActionForbid writes the counters by kind, and IsSkillForbidden turns a tid
 * into the bits to look for among them.
 */
#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/Talent.h"
#include "Game/System/Skill/SkillSystem.h"

Role::Things Role::GetSkills(int skillKind) {
  auto skills = GetThings(ThingType::Skill);
  std::erase_if(skills, [&](auto& skill) { return skill->Param0() != skillKind; });
  return skills;
}

Found<Skill> Role::GetSkill(int skillKind) {
  return dynamic_cast<Skill*>(GetEquipped(ThingType::Skill, skillKind).Get());
}
Found<SkillAtk> Role::AtkSkill() { return dynamic_cast<SkillAtk*>(GetSkill(SkillKind::Atk).Get()); }
Found<SkillFp> Role::FpSkill() { return dynamic_cast<SkillFp*>(GetSkill(SkillKind::Fp).Get()); }

// The lookup itself makes the entry, so emptying a slot that was never filled changes no power but
// leaves an empty text behind. That is why the readers of the pool have to cope with empty ids.
void Role::SetPoolSlot(int kind, int slot, const std::string& tid) {
  std::string& held = skillPools[kind][slot];
  if (held == tid) return;
  held = tid;
  SetPowerDirty(true);
}

int Role::PoolSlotOf(Skill* skill) {
  auto pool = skillPools.find(skill->Param0());
  if (pool == skillPools.end()) return -1;
  for (auto& [slot, tid] : pool->second)
    if (tid == skill->tid) return slot;
  return -1;
}

// The index is the slot, so gaps stay in the list as null. Slots outside the limit of the kind are
// passed over, and a limit of 0 gives an empty list, which has no place for the worn skill.
std::vector<Ref<Skill>> Role::GetSkillPool(int kind) {
  std::vector<Ref<Skill>> skills(SkillSystem::PoolMax(kind));
  if (!skills.empty()) skills[0] = GetSkill(kind);
  if (auto pool = skillPools.find(kind); pool != skillPools.end())
    for (auto& [slot, tid] : pool->second)
      if (slot > 0 && slot < static_cast<int>(skills.size())) skills[slot] = As<Skill>(things.Get(tid));
  return skills;
}

// Unlike GetSkillPool this closes the gaps, so past the first entry a position doesn't tell the
// slot. The first entry is there even when nothing is worn, as an empty id.
Ids Role::GetSkillPoolKeys(int kind) {
  auto worn = GetSkill(kind);
  Ids keys{worn ? worn->tid : ""};
  if (auto pool = skillPools.find(kind); pool != skillPools.end())
    for (auto& [slot, tid] : pool->second)
      if (slot > 0 && slot < SkillSystem::PoolMax(kind) && !tid.empty()) keys.push_back(tid);
  return keys;
}

int Role::PoolPropValue(const Name& key, int kind) {
  if (skillPools.empty()) return 0;  // few have any, and every property asks
  return SkillSystem::WeighPool(*this, kind, [&](Skill& skill) { return skill.GetInt(key); }).sum;
}

int Role::SkillPoolsPropValue(const Name& key) {
  if (skillPools.empty() || !Has(BaseKeys, key) || key.text == "asp") return 0;
  int64_t sum = 0;
  for (int kind : {SkillKind::Atk, SkillKind::Fp, SkillKind::Fly}) sum += PoolPropValue(key, kind);
  return ClampToInt(sum);
}

bool Role::FullSkillsReached(int kind) {
  return SkillSystem::FullSkills(*this, kind) >= SkillSystem::PoolFullMax(kind);
}

bool Role::Uses(Thing& own) {
  if (own.eq || !own.CanEquip()) return true;  // worn, or the weapon of a second attack
  auto* skill = dynamic_cast<Skill*>(&own);
  if (!skill) return false;
  const auto specials = ThingsOf<SkillSpecial>();
  // Slot 0 needs no look here, as a worn skill has been answered by eq above.
  return PoolSlotOf(skill) > 0 ||
         std::any_of(specials.begin(), specials.end(), [&](auto& one) { return one->GetAnotherAtk().Get() == skill; });
}

namespace {
// What a state can forbid, as bits. Behind them come the skills of one weapon each.
struct Forbids {
  enum Bit : int { Acting = 1, Skills = 2, Things = 4, FirstWeapon = 8 };
};

// The floor of 0 keeps a release without its forbid from cancelling the next one: off at 0 stays
// 0, and on then gives 1.
void Count(int& counter, bool on) { counter = std::max(0, counter + (on ? 1 : -1)); }

void Retain(OrderedMap<int>& counters, const Ids& keys) {
  for (auto& key : keys) ++counters[key];
}

void Release(OrderedMap<int>& counters, const Ids& keys) {
  for (auto& key : keys)
    if (int* counter = counters.Find(key); counter && --*counter < 1) counters.Remove(key);
}
}  // namespace

// Kind 0 stands for acting and skills together: the inner call counts the first, and the rest of
// this one counts the second.
void Role::SetActionForbid(bool on, int kind) {
  if (kind == 0) {
    SetActionForbid(on, Forbids::Acting);
    kind = Forbids::Skills;
  }
  Count(kindForbids[kind], on);
}

// Gives the bit of what the id is, and for an attack skill also that of its weapon: index 2 gives
// 8 << 2 = 32. An empty id asks about acting itself.
int Role::SkillForbidKeys(const std::string& tid, int& weaponFlag) {
  weaponFlag = 0;
  if (tid.empty()) return Forbids::Acting;
  if (GetTypeOfId(tid) != ThingType::Skill) return Forbids::Things;
  auto row = GetConfigData(tid);
  if (row && row->Int("param0") == SkillKind::Atk)
    weaponFlag = Forbids::FirstWeapon << WeaponTypeUtil::ToIndex(row->Int("param4"));
  return Forbids::Skills;
}

// Counters that are back at 0 stay in the map, so the bit alone proves nothing.
bool Role::IsKindForbidden(int bits) {
  return std::any_of(kindForbids.begin(), kindForbids.end(),
                     [&](auto& forbid) { return forbid.first & bits && forbid.second > 0; });
}

bool Role::IsSkillForbidden(const std::string& tid) {
  if (kindForbids.empty()) return false;
  int weapon = 0, keys = SkillForbidKeys(tid, weapon);
  return IsKindForbidden(keys | weapon);
}

bool Role::CanUseSkills() { return !IsSkillForbidden(""); }
void Role::RetainKeyForbids(const Ids& keys) { Retain(keyForbids, keys); }
void Role::ReleaseActionForbids(const Ids& keys) { Release(keyForbids, keys); }
void Role::RetainForbids(const Ids& keys) { Retain(stateForbids, keys); }
void Role::ReleaseThingForbids(const Ids& keys) { Release(stateForbids, keys); }

bool Role::CheckWeaponFlag(int flag) {
  auto weapon = GetEquipment(Equipment::Weapon);
  return WeaponTypeUtil::Fits(flag, weapon ? weapon->Param5() : WeaponType::Quan);
}

Found<Talent> Role::GetTalent(int kind) {
  for (auto& [key, thing] : things.Each())
    if (thing->type == ThingType::Talent && thing->Param0() == kind) return dynamic_cast<Talent*>(thing.Get());
  return nullptr;
}

// Without the talent the value is 0, or 1 when inverted.
float Role::GetTalentValue(int kind, bool inverted) {
  auto talent = GetTalent(kind);
  float value = talent ? talent->Value01() : 0;
  return inverted ? 1 - value : value;
}

// Level -1 takes that of the given talent. One already held at this level or a higher one stays as
// it is, its value too. Null means that the role could not be given it.
Found<Talent> Role::AddTalent(Talent* talent, int level) {
  if (level == -1) level = talent->Level();
  Ref<Talent> own = As<Talent>(Ref<Thing>(FindThingByTid(talent->tid)));
  if (own && own->Level() >= level) return own.Get();
  if (!own) own = As<Talent>(Ref<Thing>(AddThing(talent->tid, 1)));
  if (!own) return nullptr;
  own->SetLevel(level);
  own->SetValue(talent->Value());
  return own.Get();
}

float Role::FiveElementsTalentValue() { return GetTalentValue(TalentKind::FiveElements); }

Found<RolePass> Role::FindPass(const std::string& id) { return passes.Get(id).Get(); }

// Makes the pass when there is none yet; who just wants to look uses FindPass, which adds nothing.
Found<RolePass> Role::GetPass(const std::string& id) {
  if (auto pass = FindPass(id)) return pass;
  auto pass = BaseObject::Create<RolePass>(id);
  pass->owner = this;
  passes[id] = pass;
  return pass.Get();
}

float Role::PassBonus(int sign) {
  float sum = 0;
  for (auto& [id, pass] : passes.Each())
    if (pass->FpType() == sign) sum += pass->AirRate();
  return sum;
}

int Role::FullPassCount() {
  int full = 0;
  for (auto& [id, pass] : passes.Each()) full += pass->Level() >= pass->MaxLevel();
  return full;
}
