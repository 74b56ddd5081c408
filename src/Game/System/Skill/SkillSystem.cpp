/*
 * Reads the settings of skill pools, weighs somebody's pool with its bonuses, and translates the
 * sub-types of skills between the forms in use. WeighPool brings the first half together: seat
 * shares, different kinds and mastered skills go into one sum. In the second half a weapon is a
 * flag in rows and an index in lists, while a school is the same number in both, so callers must
 * know which form they hold. Apart from the active system set in _Init, it works on what it is
 * given and on cached settings.
 */
#include "Game/System/Skill/SkillSystem.h"

#include <set>

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"

MEMBERS(SkillSystem, GameSystem)

namespace {
// A list of table "global", read once.
template <class T, Constant constant>
const std::vector<T>& ListOf() {
  // The constant is a template argument so that each setting gets a static list of its own; as an
  // ordinary argument all lists of one type would share the first.
  static auto& list = *new C::FromTable<std::vector<T>>("global", [] { return C::Numbers<T>(C::Global(constant)); });
  return list.Get();
}

template <class T>
T At(const std::vector<T>& list, int i) {
  // Anything outside the list is 0: with settings for kinds 0 and 1 only, kind 2 has no seats and
  // no bonus.
  return i >= 0 && i < std::ssize(list) ? list[static_cast<size_t>(i)] : T();
}

float Share(float bonus, int have, int of) {
  return of < 1 ? 0 : bonus * static_cast<float>(have) / static_cast<float>(of);
}
}  // namespace

// A kind without a setting has no pool.
int SkillSystem::PoolMax(int kind) { return At(ListOf<int, Constant::PoolSlots>(), kind); }
int SkillSystem::PoolTypeMax(int kind) { return At(ListOf<int, Constant::PoolKinds>(), kind); }
int SkillSystem::PoolFullMax(int kind) { return At(ListOf<int, Constant::PoolFullSkills>(), kind); }
float SkillSystem::PoolTypeRatio(int kind) { return At(ListOf<float, Constant::PoolKindsBonus>(), kind); }
float SkillSystem::PoolFullRatio(int kind) { return At(ListOf<float, Constant::PoolFullBonus>(), kind); }

float SkillSystem::GetPoolRatio(int kind, int slot) {
  switch (kind) {
    case SkillKind::Atk: return At(ListOf<float, Constant::AttackPoolShares>(), slot);
    case SkillKind::Fp: return At(ListOf<float, Constant::BreathingPoolShares>(), slot);
    case SkillKind::Fly: return At(ListOf<float, Constant::FootworkPoolShares>(), slot);
    default: return 0;
  }
}

int SkillSystem::FullSkills(Role& role, int kind) {
  int full = 0;
  for (auto& thing : role.GetSkills(kind)) {
    // Grades 0 to 2 and made-up skills don't count. All skills of the kind that the role has are
    // looked at, not just those in the pool.
    auto* skill = thing->Quality() > 2 && !thing->IsGeneratedId() ? dynamic_cast<Skill*>(thing.Get()) : nullptr;
    full += skill && skill->Star() == skill->MaxStar();
  }
  return full;
}

SkillSystem::PoolWorth SkillSystem::WeighPool(Role& role, int kind, const std::function<int(Skill&)>& worthOf) {
  PoolWorth worth{.kindsMost = PoolTypeMax(kind), .fullMost = PoolFullMax(kind)};
  const auto pool = role.GetSkillPool(kind);
  int64_t sum = 0;
  std::set<int> kinds;
  for (int slot = 0; slot < std::ssize(pool); ++slot) {
    Skill* skill = pool[static_cast<size_t>(slot)].Get();
    // Empty seats are skipped but keep their number, since the share belongs to the seat.
    if (!skill) continue;
    // The fraction is dropped seat by seat. Worths of 100 and 50 at shares of 1 and 0.5 make 125;
    // with bonuses of 0.25 and 0.25 the factor is 1.5, and 187.5 ends as 187.
    sum += Truncate(GetPoolRatio(kind, slot) * static_cast<float>(worthOf(*skill)));
    kinds.insert(GetSkillSubType(skill));
  }
  // Capped before Share, so that neither bonus can exceed its setting.
  worth.kinds = std::min(static_cast<int>(kinds.size()), worth.kindsMost);
  worth.full = std::min(FullSkills(role, kind), worth.fullMost);
  worth.kindsBonus = Share(PoolTypeRatio(kind), worth.kinds, worth.kindsMost);
  worth.fullBonus = Share(PoolFullRatio(kind), worth.full, worth.fullMost);
  const float factor = 1 + worth.kindsBonus + worth.fullBonus;
  // A sum below 1 is left as it is, or the bonuses would make a negative one worse.
  worth.sum = ClampToInt(sum < 1 ? sum : TruncateLong(factor * static_cast<float>(sum)));
  return worth;
}

int SkillSystem::GetSkillSubType(const Ref<JsonObject>& row) {
  switch (row->Int("param0")) {
    case SkillKind::Atk: return row->Int("param4");
    case SkillKind::Fp: return row->Int("param6");
    default: return 0;
  }
}

int SkillSystem::GetSkillSubType(Skill* skill) {
  if (auto* attack = dynamic_cast<SkillAtk*>(skill)) return attack->Param4();
  auto* breathing = dynamic_cast<SkillFp*>(skill);
  return breathing ? breathing->School() : 0;
}

int SkillSystem::GetSkillSubTypeIndex(Skill* skill) {
  const int subType = GetSkillSubType(skill);
  return skill->SkillType() == SkillKind::Atk ? WeaponTypeUtil::ToIndex(subType) : subType;
}

void SkillSystem::SetSkillSubType(const Ref<JsonObject>& row, int subType) {
  const int kind = row->Int("param0");
  if (kind == SkillKind::Fp) row->Set("param6", subType);
  if (kind != SkillKind::Atk) return;
  row->Set("param4", subType);
  // An attack row needs both cells: "param4" holds the flag, and "param6" the index by which
  // GetSkillSubIndex finds the caps.
  row->Set("param6", SkillAtk::WeaponIndexOf(subType));
}

int SkillSystem::GetSkillSubIndex(const Ref<JsonObject>& row) {
  // This relies on the order of SkillKind: the kinds up to Fp have caps by sub-type, while
  // GetSkillMaxProp numbers the later ones from Fly.
  return row->Int("param0") <= SkillKind::Fp ? row->Int("param6") : 0;
}

int SkillSystem::ConvertSkillSubType(int kind, int index) {
  return kind == SkillKind::Atk ? WeaponTypeUtil::ToFlag(index) : index;
}

std::vector<std::string> SkillSystem::GetSkillSubTypeNames(int kind) {
  if (kind == SkillKind::Fp) return {SkillFp::GetSchoolName(0), SkillFp::GetSchoolName(1), SkillFp::GetSchoolName(2)};
  if (kind != SkillKind::Atk) return {C::Text(3967)};
  std::vector<std::string> names;
  // Listed by index, so that a place in the list can go straight to ConvertSkillSubType.
  for (int weapon = 0; weapon < 5; ++weapon)
    names.push_back(ThingFactory::WeaponKindName(WeaponTypeUtil::ToFlag(weapon)));
  return names;
}

std::string SkillSystem::GetSkillSubTypeName(int kind, int index) {
  const auto names = GetSkillSubTypeNames(kind);
  return index >= 0 && index < std::ssize(names) ? names[static_cast<size_t>(index)] : "";
}

int SkillSystem::GetSkillMaxProp(int kind, const std::string& key, int subIndex) {
  switch (kind) {
    case SkillKind::Atk: return SkillAtk::PropCapOf(subIndex, ::Name(key));
    case SkillKind::Fp: return SkillFp::PropCapOf(subIndex, ::Name(key));
    default: return Skill::PropCap(kind - SkillKind::Fly, ::Name(key));
  }
}

void SkillSystem::_Init() {
  GameSystem::_Init();
  Name = "skill";
  active = this;
}
