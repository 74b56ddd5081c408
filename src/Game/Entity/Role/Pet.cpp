/*
 * Works out a pet's open property lines and its food price, and binds it to an owner.
 */
#include "Game/Entity/Role/Pet.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

// -1 stands for all lines; star 3 below the top gives 1.
int Pet::ActiveEntryCount() { return Star() > 1 && Star() >= MaxStar() ? -1 : Star() / 2; }

int Pet::LevelUpCost() {
  if (Lv() + 1 > LvLimit()) return 1;
  // At a price of 10 and ratios of 1.75 and 1.5, the step of 0.25 costs 2.5, rounded up to 3.
  const float step = CalcUtility::LevelRatio(Lv() + 2, false) - CalcUtility::LevelRatio(Lv() + 1, false);
  return std::max(1, Truncate(std::ceil(C::GlobalFloat(Constant::PetLevelPrice) * step)));
}

void Pet::FollowHome(Role& owner) {
  for (auto& [who, whom] : {std::pair(tid, owner.tid), std::pair(owner.tid, tid)}) {
    Ref<RoleFeel> feel = RelationSystem::Feeling(who, whom);
    // Never lowers a feeling that is already higher.
    feel->SetFeelValue(std::max(feel->Feel(), FeelMax()));
    feel->SetRelationFlags(feel->relation | RoleFeel::Friend);
  }
  if (owner.TeamPet()) return;
  EventLog::SetDisabled(true);  // the story tells of it
  owner.InviteTeamMember(tid);
  EventLog::SetDisabled(false);
}
