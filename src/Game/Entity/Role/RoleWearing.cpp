#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"

// What is bound to another skill stays as it is, and what has grown far beyond its owner can't be handled.
std::string Role::WearRefusal(Thing* thing) {
  if (!thing->CanEquip()) return C::Text(3515);
  auto* grown = dynamic_cast<ThingItem*>(thing);
  if (grown && grown->Level() > 4 * MaxSkillStar() + 4 && Star() < MaxStar() - 1) return C::Text(4607);
  auto* skill = dynamic_cast<Skill*>(thing);
  if (!skill || skill->eq) return "";
  const int kind = skill->SkillType();
  if (kind <= SkillKind::Fly && Contains(GetSkillPoolKeys(kind), skill->tid)) return C::Text(4405);
  auto* attack = dynamic_cast<SkillAtk*>(skill);
  return attack && !CheckWeaponFlag(attack->Param4()) ? C::Text(3509) : "";
}

bool Role::BreathesOtherwiseWith(Thing* thing) {
  auto* breathing = thing->eq ? nullptr : dynamic_cast<SkillFp*>(thing);
  return breathing && FpType() != 0 && breathing->FpType != FpType();
}

void Role::Wear(Thing* thing) {
  if (BreathesOtherwiseWith(thing)) {
    SetFpMax(FpMax() / 2);
    SetFpType(dynamic_cast<SkillFp*>(thing)->FpType);
  }
  thing->SetEquipped(true);
}
