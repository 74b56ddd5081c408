// Fights to the death. Whoever names a day means it, and the day comes by itself.
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kTitle = 3090;

// The result is a list of its own holding references, so the loops below can go on while a fight
// adds or removes appointments of the role. Open appointments are left out because they have no
// day that could come.
std::vector<Ref<FightAppoint>> Dated(Role& who) {
  auto appoints = who.GetFightAppointsExcept(FightAppoint::AnyRound);
  std::erase_if(appoints, [](auto& appoint) { return appoint->fighted; });
  return appoints;
}
}  // namespace

// Clearing first keeps the entries from doubling when the table is read again. curFight is an
// index into this list, so the order of the rows is the order in which the fights are announced.
void FightSystem::ReadDeathFights() {
  dieFights.clear();
  for (auto& row : C::Rows("fight"))
    if (row->Int("type") == FightKind::Die)
      dieFights.push_back({row->Int("round_appoint"), row->Int("round_fight"), row->Text("role")});
}

// Announcing comes first, so a fight whose two rounds are the same can be had in the year it is
// named. Days that have passed count as well as today's. The list was taken before the first
// fight, hence the second look at `fighted`, and a lost fight may have ended the life, after which
// no other is begun.
void FightSystem::UpdateDieFights() {
  AppointDieFight();
  const int now = GameUtil::CurGame()->round;
  for (auto& appoint : Dated(*player())) {
    if (appoint->round > now || appoint->fighted) continue;
    player()->FightAppointment(appoint.Get(), nullptr, BattleType::Die, 2006, 2008, kTitle);
    if (GameUtil::CurGame()->Over()) return;
  }
}

// Nobody names a day to a friend, to somebody who never won a fight, or to whoever would be likely to lose.
Ids FightSystem::WhoDares(const FightRoleEntry& entry) {
  if (GameUtil::CurGame()->GetStat("win") < 1) return {};
  Ids who = Split(entry.roles, ";");
  // A candidate goes if the table doesn't know him, if he has a good tie to the player, or if
  // twice his power exceeds the player's. With a player of power 1000, one of 500 stays and one of
  // 501 is struck out.
  std::erase_if(who, [this](const std::string& id) {
    auto row = Role::RoleConfig(id);
    const int ties = RelationSystem::active->GetSpecialRelation(GameUtil::PlayerId, id);
    return !row || ties & RoleFeel::AllGood || row->Long("power") * 2 > player()->Power();
  });
  return who;
}

void FightSystem::AppointDieFight() {
  const int now = GameUtil::CurGame()->round;
  // An entry is passed over once its year of announcement is behind and no dated fight is still to
  // be had. While one is pending, curFight stays where it is until OnFightResult moves it on.
  auto cameToNothing = [&] {
    return dieFights[static_cast<size_t>(curFight)].roundAppoint < now && Dated(*player()).empty();
  };
  while (curFight + 1 < std::ssize(dieFights) && cameToNothing()) ++curFight;
  // This catches an empty table, for which the loop above does nothing and index 0 would already
  // lie outside.
  if (curFight >= std::ssize(dieFights)) return;
  const FightRoleEntry& entry = dieFights[static_cast<size_t>(curFight)];
  if (now != entry.roundAppoint) return;
  Ref<Role> who = RoleSystem::active->GetRole(Common::OneOf(WhoDares(entry)));
  if (!who) return NextFight(false);
  // AppointFight answers with a refusal, or with an empty text when the day is set. After a
  // refusal curFight stays, and next year the loop above passes the entry over if another follows
  // it.
  if (const std::string no = player()->AppointFight(who.Get(), entry.roundFight); !no.empty())
    UIDialog::ShowDialog1(C::Format(2005, {who->DisplayName(), no}), C::Text(2004));
  else
    EventLog::Tell(EventLog::LogType::Bad, C::Format(2031, {who->DisplayName(), entry.roundFight - entry.roundAppoint}),
                   C::Text(kTitle));
}

// The index stops at the last entry instead of running past the end. With `announce` the following
// entry is looked at straight away, since its year may be the current one and this year's regular
// call has already been made.
void FightSystem::NextFight(bool announce) {
  if (curFight + 1 < std::ssize(dieFights)) ++curFight;
  if (announce) AppointDieFight();
}

// Whoever doesn't win lives only if the other has come to like him, and not always then.
void FightSystem::OnFightResult(int result, Role* opponent, bool) {
  if (!opponent || result == BattleSystem::Undecided) return;
  const int feel = RelationSystem::active->GetFeel(opponent->tid, GameUtil::PlayerId, true);
  // Result 0 is the player's win. Somebody who likes the player, or who has no place, doesn't grow
  // from the defeat.
  if (result == 0) {
    if (feel <= 0 && !ConfigRowUtil::IsPlaceless(opponent->ConfigRow())) GrowAfterDefeat(*opponent, feel);
  } else if (feel < 1 || !Common::Chance(Role::FeelRate(static_cast<float>(feel)), 1)) {
    EventLog::Tell(EventLog::LogType::Bad, C::Text(3101), C::Text(kTitle));
    // The life ends here, so the return skips NextFight and no further day is named.
    player()->killer = opponent;
    return GameUtil::CurGame()->GameOver("fight");
  } else {
    EventLog::Moment("饶", C::Format(3510, {opponent->DisplayName()}));
  }
  NextFight(true);
}

// The more somebody who was beaten hates the player, the likelier he comes back stronger.
void FightSystem::GrowAfterDefeat(Role& beaten, int feel) {
  // A title power of 0 counts as weaker than any the player may have.
  const bool weaker = beaten.TitlePowerId() == 0 || beaten.TitlePowerId() < player()->TitlePowerId();
  // A feeling of 0 gives 0.5, -1000 or less gives 1, and 1000 would give 0. OnFightResult comes
  // here just with feelings of 0 or below, so the chance is at least one half.
  const float hatred = std::clamp((1000 - static_cast<float>(feel)) / 2000, 0.0f, 1.0f);
  if (!weaker || !Common::Chance(hatred, 1)) return;
  // The power is read before the ratio is doubled, so the text can name the gain. The difference
  // is taken in 64 bits to keep it from overflowing.
  const int before = beaten.Power();
  beaten.DoublePropRatio();
  const int anger = Common::Rand(1800, 200);
  EventLog::Tell(
      EventLog::LogType::Bad,
      C::Format(4486, {beaten.DisplayName(), GameUtil::BigNumText(int64_t{beaten.Power()} - before, 1, true), anger}),
      C::Text(2076));
  RelationSystem::AddFeel(beaten.tid, GameUtil::PlayerId, -anger);
  if (auto sound = App::Started() ? App::Sound() : nullptr) sound->PlayEffect(9);
}

std::string FightSystem::DeathWarning() {
  constexpr int kComing = 24517, kNotWhole = 24560;
  // Looks one year ahead and stops at the first fight found. Appointments with a reason to be off
  // are left out, because CallOffFights drops them before the year's fights begin. Stamina below
  // 100 percent is added to the warning.
  const int next = GameUtil::CurGame()->round + 1;
  for (auto& appoint : Dated(*player()))
    if (auto who = appoint->round <= next && !appoint->WhyOff() ? appoint->Opponent() : nullptr) {
      const std::string coming = C::Format(kComing, {who->DisplayName()});
      const int stamina = player()->SpPercent();
      return stamina < 100 ? C::Format(kNotWhole, {coming, stamina}) : coming;
    }
  return "";
}
