/*
 * Tries the candidates in order of urgency and returns the first that holds; an unfinished task is
 * kept back as the last resort. Without a player the aim is empty.
 */
#include "Game/Growth/Aim.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/NearestGain.h"
#include "Game/Growth/RoleStarStep.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
bool StarWaits(Role& role) {
  if (!App::UI()->IsOffered("UIRoleStar")) return false;
  const Step next = RoleStarStep(role).Next();
  // A step may be allowed and still be too dear, so both are asked.
  return next.refusal.empty() && next.Payable(role);
}
}  // namespace

Aim Aim::Next() {
  constexpr int kTakeTheStar = 21104;
  auto player = GameUtil::Player();
  if (!player) return {};
  if (StarWaits(*player)) return {C::Text(kTakeTheStar), true, "UIRoleStar"};
  auto task = TaskSystem::active ? TaskSystem::active->Aim() : nullptr;
  const Aim toDo = task ? Aim{task->DisplayName(), task->IsOver(), "UITask", "0;" + task->tid} : Aim();
  if (toDo.ready) return toDo;
  // If the window for the gain is not offered, the unfinished task is shown after all, or the
  // empty aim without one.
  if (auto story = GameEventSystem::active.Get(); story && story->StandsStill())
    if (const auto gain = NearestGain::Of(*player); App::UI()->IsOffered(gain.window))
      return {gain.text, false, gain.window, gain.param};
  return toDo;
}
