/*
 * Chooses what a role wears and fills a slot again once the thing in it is lost. MakeDoWithout
 * asks WearBest for a replacement, which passes each candidate through WearRefusal and
 * BreathesOtherwiseWith, ranks the rest and hands the winner to Wear. A refusal is a text to show,
 * and an empty one means yes.
 */
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Event/EventLog.h"

// What is bound to another skill stays as it is, and what has grown far beyond its owner can't be handled.
std::string Role::WearRefusal(Thing* thing) {
  if (!thing->CanEquip()) return C::Text(3515);
  auto* grown = dynamic_cast<ThingItem*>(thing);
  // If MaxSkillStar() is 5, the limit is 24: a thing of level 25 is refused as long as the role is
  // two or more stars below its maximum.
  if (grown && grown->Level() > 4 * MaxSkillStar() + 4 && Star() < MaxStar() - 1) return C::Text(4607);
  auto* skill = dynamic_cast<Skill*>(thing);
  if (!skill || skill->eq) return "";
  const int kind = skill->SkillType();
  if (kind <= SkillKind::Fly && Contains(GetSkillPoolKeys(kind), skill->tid)) return C::Text(4405);
  auto* attack = dynamic_cast<SkillAtk*>(skill);
  return attack && !CheckWeaponFlag(attack->Param4())
             ? C::Format(3509, {ThingFactory::WeaponKindName(attack->Param4())})
             : "";
}

bool Role::BreathesOtherwiseWith(Thing* thing) {
  auto* breathing = thing->eq ? nullptr : dynamic_cast<SkillFp*>(thing);
  return breathing && FpType() != 0 && breathing->FpType != FpType();
}

Found<Thing> Role::WearBest(int type, int subKind) {
  // For other slots attack stays null, so everything fits and power decides.
  auto attack = type == ThingType::Equipment && subKind == Equipment::Weapon ? AtkSkill() : nullptr;
  // Bare hands are a weapon, too, and better than one that the strokes one knows can't be struck with.
  auto worth = [&](Thing* thing) {
    auto* weapon = dynamic_cast<Equipment*>(thing);
    const bool fits = !attack || WeaponTypeUtil::Fits(attack->Param4(), weapon ? weapon->Param5() : WeaponType::Quan);
    // Tuples compare from the left: fit, then power, then quality. With strokes meant for bare
    // hands, (true, -1, -1) for no weapon beats (false, 500, 3) for a sword.
    return std::tuple(fits, thing ? thing->CalcBasePower() : -1, thing ? thing->Quality() : -1);
  };
  // The search starts from what is worn, and only something strictly better replaces it, so a tie
  // changes nothing.
  Ref<Thing> best = GetEquipped(type, subKind).Get();
  for (auto& thing : GetThings(type))
    if (thing->Param0() == subKind && !thing->eq && WearRefusal(thing.Get()).empty() &&
        !BreathesOtherwiseWith(thing.Get()) && worth(thing.Get()) > worth(best.Get()))
      best = thing;
  if (best && !best->eq) Wear(best.Get());
  return best.Get();
}

void Role::Wear(Thing* thing) {
  // This has to come before SetEquipped, since a thing already worn never counts as breathing
  // otherwise. A maximum of 900 drops to 450 with the change.
  if (BreathesOtherwiseWith(thing)) {
    SetFpMax(FpMax() / 2);
    SetFpType(dynamic_cast<SkillFp*>(thing)->FpType);
  }
  thing->SetEquipped(true);
}

namespace {
// What came of losing something worn, in one quiet line.
std::string MakingDo(Role& who, Thing& lost, Thing* next) {
  constexpr int kNext = 24556, kEmptyHand = 24557, kNoUse = 24569;
  const bool weapon = lost.type == ThingType::Equipment && lost.Param0() == Equipment::Weapon;
  if (!next) return weapon ? C::Text(kEmptyHand) : "";
  auto attack = weapon ? who.AtkSkill() : nullptr;
  return attack && !who.CheckWeaponFlag(attack->Param4())
             ? C::Format(kNoUse, {next->DisplayName(), attack->DisplayName()})
             : C::Format(kNext, {next->DisplayName()});
}
}  // namespace

// The slot is filled for whichever role this is, but only the player is told.
void Role::MakeDoWithout(Thing& lost) {
  auto next = WearBest(lost.type, lost.Param0());
  if (const std::string line = IsPlayer ? MakingDo(*this, lost, next.Get()) : ""; !line.empty())
    EventLog::Tell(EventLog::LogType::Log, line, "");
}
