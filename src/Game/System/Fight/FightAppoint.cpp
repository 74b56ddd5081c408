/*
 * Keeps one agreed fight: the opponent, the round it is set for, the round it was made in and
 * whether it has been fought. The opponent is saved as an id and found again through RoleSystem
 * when first asked for. Whether `round` is AnyRound decides most answers: an open appointment ties
 * up mind and falls due a year later, while a dated one does neither and is off once the two are
 * on good terms.
 */
#include "Game/System/Fight/FightAppoint.h"

#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

// Without an opponent the id itself is looked up, which needs an active RoleSystem. If nobody is
// found, `role` stays empty.
FightAppoint::FightAppoint(const std::string& id, int round, Role* opponent, int appointRound)
    : round(round), appointRound(appointRound) {
  tid = id;
  SetRole(opponent ? opponent : RoleSystem::active->GetRole(id).Get());
}

void FightAppoint::Fields(Record& r) {
  BaseObject::Fields(r);
  r("round", round);
  r("appointRound", appointRound);
  r("fighted", fighted);
  r("role", role);
  // Just the opponent's id is written, so RoleSystem is told that this role has to be saved too.
  if (!r.Reading() && RoleSystem::active) RoleSystem::active->SetRoleNeedSave(role);
}

Found<Role> FightAppoint::Opponent() {
  if (!opponent_ && RoleSystem::active) opponent_ = RoleSystem::active->GetRole(role).Get();
  return opponent_.Get();
}

// Null leaves the former opponent in place. The pointer and the id change together, so that a
// later lookup finds the same role.
void FightAppoint::SetRole(Role* opponent) {
  if (!opponent || opponent == opponent_.Get()) return;
  opponent_ = opponent;
  role = opponent->tid;
}

int FightAppoint::Power() {
  auto opponent = round == AnyRound ? Opponent() : nullptr;
  return opponent ? opponent->Power() : 0;
}

int FightAppoint::NeedPower(Role* opponent, int round) { return round == AnyRound ? opponent->Power() : 0; }

bool FightAppoint::IsDue() {
  auto game = GameUtil::CurGame();
  return game && round == AnyRound && appointRound < game->round;
}

// A day is named between people who can't stand each other; without one, friends may have it out as well. Whoever has
// become far stronger waits a year for the player to come all the same.
int FightAppoint::WhyOff() {
  constexpr int kMadePeace = 24580, kOutgrown = 24581, kFarStronger = 4;
  auto opponent = Opponent();
  Role& me = *GameUtil::Player();
  if (!opponent || !opponent->MayFight() || !me.MayFight()) return NothingCameOfIt;
  if (round == AnyRound) {
    // An appointment made in round 10 has waited from round 12 on. The division drops the
    // remainder: against a player of power 100, an opponent of 403 gives 100 and still fights, and
    // one of 404 gives 101 and is off.
    const bool waited = appointRound < GameUtil::CurGame()->round - 1;
    return waited && opponent->Power() / kFarStronger > me.Power() ? kOutgrown : 0;
  }
  const int ties = RelationSystem::active ? RelationSystem::active->GetSpecialRelation(me.tid, opponent->tid) : 0;
  return ties & RoleFeel::AllGood ? kMadePeace : 0;
}
