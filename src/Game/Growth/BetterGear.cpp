/*
 * Searches the pedlar's wares for gear or a manual that would help a role. Finest narrows the
 * wares to affordable ones of the best grade and has pieces made of them; For then compares those
 * by power, while ManualFor takes the first.
 */
#include "Game/Growth/BetterGear.h"

#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"

namespace {
// Held or worn, and nothing that one's skill of attack can't be struck with.
bool Suits(Role& role, Equipment& piece) {
  // Without an attack skill any weapon suits, and a shield suits in either case.
  auto attack = piece.Kind() == Equipment::Weapon ? role.AtkSkill() : nullptr;
  return attack ? WeaponTypeUtil::Fits(attack->Param4(), piece.Param5())
                : piece.Kind() == Equipment::Weapon || piece.Kind() == Equipment::Shield;
}

// Of the finest grade that suits and can easily be paid, whatever the pedlar has. Nothing is made for the others.
template <class F>
Role::Things Finest(Role& role, int type, F suits) {
  constexpr int kEasily = 2;  // one has so many times its price
  auto shop = ShopSystem::active.Get();
  auto pedlar = shop ? shop->Seller() : nullptr;
  Ids finest;
  int grade = 0;
  // No shop or no pedlar means an empty list, so `shop` is only used below when it exists.
  for (auto& ware : pedlar ? pedlar->GetThings(type) : Role::Things()) {
    if (ware->Quality() < grade || !suits(*ware) || Contains(finest, ware->tid)) continue;
    // At 2 times the price, a ware for 100 asks for 200 in hand.
    if (shop->Offer(*pedlar, ware->tid).Cost(kEasily) > role.Money()) continue;
    // A better grade throws out what was gathered: of grades 2, 3 and 3 both of the last remain.
    if (ware->Quality() > grade) finest.clear();
    grade = ware->Quality();
    finest.push_back(ware->tid);
  }
  Role::Things pieces;
  for (const std::string& tid : finest) pieces.push_back(ShopSystem::NextPiece(tid));
  return pieces;
}
}  // namespace

std::optional<int> BetterGear::PowerGain(Role& role, Thing& thing) {
  auto* piece = dynamic_cast<Equipment*>(&thing);
  if (!piece || !Suits(role, *piece)) return std::nullopt;
  auto worn = role.GetEquipment(piece->Kind());
  // An empty place counts as 0, and the result is negative when the worn piece is stronger.
  return piece->CalcBasePower() - (worn ? worn->CalcBasePower() : 0);
}

Ref<Thing> BetterGear::ManualFor(Role& role) {
  constexpr int kMuchFurther = 2;  // grades
  auto attack = role.AtkSkill();
  const auto manuals = Finest(role, ThingType::Skill, [&](Thing& ware) {
    auto* skill = dynamic_cast<SkillAtk*>(&ware);
    // With a skill of quality 2 a manual needs at least 4, and must not be owned yet.
    return skill && attack && skill->Quality() >= attack->Quality() + kMuchFurther &&
           role.CheckWeaponFlag(skill->Param4()) && !role.FindThingByTid(skill->tid);
  });
  return manuals.empty() ? nullptr : manuals[0];
}

BetterGear BetterGear::For(Role& role) {
  BetterGear best;
  int most = 0;
  for (const int kind : {Equipment::Weapon, Equipment::Shield}) {
    auto isOfKind = [&](Thing& ware) {
      auto* piece = dynamic_cast<Equipment*>(&ware);
      return piece && piece->Kind() == kind && Suits(role, *piece);
    };
    for (auto& piece : Finest(role, ThingType::Equipment, isOfKind)) {
      const int gain = PowerGain(role, *piece).value_or(0);
      // `most` starts at 0 and is shared by both kinds: only a real gain gets in, and a tie keeps
      // the earlier piece.
      if (gain <= most) continue;
      most = gain;
      // Widened before multiplying; the divisor is at least 1. A gain of 30 on a power of 400
      // gives 7.
      best = {piece, static_cast<int>(int64_t{100} * gain / std::max(1, role.Power()))};
    }
  }
  return best;
}

// Needs a piece, which For leaves empty when nothing is better.
std::string BetterGear::WayThere() const {
  return std::to_string(ShopSystem::Wearing) + ";" + std::to_string(ShopSystem::sellerId) + ";" + piece->tid;
}
