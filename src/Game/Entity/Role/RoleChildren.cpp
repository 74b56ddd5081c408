// Two who live together, and their children.
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Names.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Talent.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// The sexes are sorted before the comparison, so it doesn't matter which of the two is passed
// first. Two of the same sex never match, and only the children of the first are looked at.
bool MayHaveChild(Role& a, Role& b) {
  return std::minmax({a.Sex(), b.Sex()}) == std::pair(RoleSex::Male, RoleSex::Female) &&
         !RelationSystem::active->HasSmallChild(a.tid);
}
}  // namespace

// Where no child is possible the evening costs no money, only a tenth of the mind, rounded down:
// 57 gives 5. Otherwise both parts of the price grow with the power of the partner.
Role::Price Role::EveningPrice(Role* target) {
  if (!MayHaveChild(*this, *target)) return {.mind = Mind() / 10};
  const double worth = target->Power();
  return {GameUtil::CapToInt(TruncateLong(worth * C::GlobalFloat(Constant::ChildMoney)), false),
          TruncateLong(worth * C::GlobalFloat(Constant::ChildEffort))};
}

void Role::MakeLove(Role* target) {
  auto no = [&](const std::string& text) { EventLog::Refuse(text, target->DisplayName()); };
  auto relations = RelationSystem::active;
  if (const std::string why = RelationSystem::LoveRefusal(tid, target->tid); !why.empty()) return no(why);

  OnOnePage("two together", [&] {
    // At most one half, since FeelRate stops at 1. It is then divided by the number of children
    // the two already share: full feeling and two such children leave 0.25. One child lowers it no
    // more than none.
    float chance = FeelRate(static_cast<float>(relations->GetFeel(target->tid, tid))) * 0.5f;
    int children = 0;
    for (auto& id : RelationSystem::Related(tid, RoleFeel::RelativeParent))
      children += relations->IsParent(target->tid, id);
    const bool lucky = Common::Chance(chance / static_cast<float>(std::max(children, 1)), 1);
    const Price price = EveningPrice(target);
    // This refusal leaves the whole evening before anything is spent, told or emitted.
    if (lucky && Mind() < price.mind) return no(C::Text(3551));

    Ref<Role> child = lucky && MayHaveChild(*this, *target) ? HaveChild(target) : nullptr;
    if (!child) EventLog::News(relations->EveningLine(*this, *target));
    // A child has been paid for in HaveChild already, so only a lucky evening without one is
    // charged here. An unlucky evening costs nothing.
    if (!child && lucky) {
      SpendMind(price.mind);
      EventLog::Figures(GetPropName("mind") + " " + StringUtil::SignedText(-price.mind));
    }
    Common::Emit(Event::RoleMakeLove, {this, target, child});
  });
}

// Nothing is spent or told until a child has been found, so the caller can treat null as an
// evening without one.
Ref<Role> Role::HaveChild(Role* partner) {
  auto row = RoleSystem::active->RandomChild(this);
  Ref<Role> child = row ? RoleSystem::active->GetRole(row->Text("id")) : nullptr;
  if (!child) return nullptr;
  const Price price = EveningPrice(partner);
  SpendMoney(price.money);
  SpendMind(price.mind);
  const std::string cost = C::List({GetPropName("money") + " " + StringUtil::SignedText(-int64_t{price.money}),
                                    GetPropName("mind") + " " + StringUtil::SignedText(-price.mind)});
  const int whatName = child->Sex() == RoleSex::Female ? 28316 : 28317;
  // The name is asked for in a callback that may run later; it holds its own Ref, which keeps the
  // child alive until then.
  EventLog::Moment("生", RelationSystem::active->BirthLine(*this, *partner), cost,
                   {child.Get(), [child, whatName] { GameUtil::AskName(child.Get(), C::Text(whatName)); }});
  // The bond is written in both directions for each parent, but only the child gets a starting
  // feeling: half of the most there can be.
  for (Role* parent : {this, partner}) {
    RelationSystem::Feeling(parent->tid, child->tid)->SetRelationFlags(RoleFeel::RelativeAndParent);
    auto record = RelationSystem::Feeling(child->tid, parent->tid);
    record->SetRelationFlags(RoleFeel::RelativeAndChild);
    record->SetFeelValue(FeelMax() / 2);
  }
  PassTalents(partner, child.Get());
  if (auto place = GameUtil::CurGame()->place) place->AddRoundRole(child->tid);  // seen from the first day
  return child;
}

void Role::PassTalents(Role* partner, Role* child) {
  auto pass = [&](Talent& talent, int level) {
    if (auto got = child->AddTalent(&talent, level)) got->RollValue();
  };
  for (auto& thing : GetThings(ThingType::Talent))
    if (auto talent = As<Talent>(thing); talent && Common::Chance(talent->ChildChance(), 1))
      pass(*talent, talent->Level());

  auto line = InheritSystem::active.Get();
  for (auto& thing : partner->GetThings(ThingType::Talent)) {
    auto talent = As<Talent>(thing);
    if (!talent || talent->InheritRatio() <= 0) continue;
    int level = talent->Level();
    if (!Common::Chance(talent->InheritRatio(), 1)) {
      // When the roll fails, the inheritance line can still grant the talent. With level 3 and
      // known at 4, the new level is drawn between 2 and 3; with known at 2 it is simply 2.
      int known = level;
      if (!line) continue;
      if (!line->CanGetTalent(talent->tid, known)) {
        // The failure is recorded with the line, and the talent is not passed on this time.
        line->GotTalentFail(talent->tid, level);
        continue;
      }
      level = known > level ? Common::Rand(known - level + 1, level) : known;
    }
    if (line) line->GotTalent(talent->tid, level);
    pass(*talent, level);
  }
  if (auto element = child->GetTalent(TalentKind::FiveElements)) element->RollValue();
}
