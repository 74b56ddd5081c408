// Two who live together: how an evening is told, and a birth.
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

Ids RelationSystem::Household() {
  Ids ids = player()->Team();
  for (int kind : {RoleFeel::Lover, RoleFeel::RelativeParent})
    for (auto& id : Related(GameUtil::PlayerId, kind))
      if (!Contains(ids, id)) ids.push_back(id);
  return ids;
}

// At sixteen one sets out with the ducks, and that is another life. Until then a child stays one.
int RelationSystem::YearsSinceBirth(const std::string& id) {
  constexpr int kStays = 15;
  auto game = GameUtil::CurGame();
  auto row = Role::RoleConfig(id);
  return game && row && !row->Get("born").IsNull() ? std::clamp(game->round - row->Int("born"), 0, kStays) : -1;
}

bool RelationSystem::HasSmallChild(const std::string& parentId) {
  const int small = C::GlobalInt(Constant::SmallChildYears);
  return std::ranges::any_of(Related(parentId, RoleFeel::RelativeParent), [small](auto& id) {
    const int years = YearsSinceBirth(id);
    return years >= 0 && years < small;
  });
}

std::string RelationSystem::EveningLine(Role& a, Role& b) {
  return C::FormatCell(Shared(HasSmallChild(a.tid) ? "cradle" : "evening"), {b.DisplayName()});
}

// Each is told in other words. Whoever is too old to bear one takes in the one that the ducks have too many.
std::string RelationSystem::BirthLine(Role& parent, Role& partner) {
  constexpr int kInOrder[]{21020, 28310, 28311, 28312, 28313, 28314}, kFound[]{28315, 28318, 28319};
  const Ids elder = Related(parent.tid, RoleFeel::RelativeParent);  // the eldest first
  const size_t number = elder.size();
  const int mothersAge = (parent.Sex() == RoleSex::Female ? parent : partner).Age();
  const std::span<const int> lines =
      mothersAge < C::GlobalInt(Constant::FoundlingAge) ? std::span<const int>(kInOrder) : kFound;
  return C::Format(lines[std::min(number, lines.size() - 1)],
                   {partner.DisplayName(), number ? Role::GetRoleName(elder.back()) : "", number + 1});
}
