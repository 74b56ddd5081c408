/*
 * Carries a fight of two groups forward in small steps of time and lists what happens as moments
 * for a viewer. Tick ages cooldowns and states and fills the gauges; a full gauge puts its seat
 * into queue, and Pass then lets one seat act and stops. After a turn, triggered effects run
 * before LookForFallen empties seats, brings in the reserve and ends the bout once a side has
 * nobody left. Time stands still while chooser is set.
 */
#include "Game/System/Battle/Bout.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"

namespace {
constexpr float kStep = 0.05f;  // seconds; no state ticks more often
constexpr int kDraw = 3360, kLeftFell = 3361, kRightFell = 3362;
}  // namespace

Bout::Bout(Ref<BattleGroup> a, Ref<BattleGroup> b, Ref<BattleRecord> record, bool unattended)
    : groups{a, b}, unattended(unattended) {
  if (a->index > b->index) std::swap(groups[0], groups[1]);
  daylight = static_cast<float>(BattleSystem::active->maxRound) * BaseBattleObject::IntervalOfSpeed(0);
  if (record) frame = record->AddFrame(a->index, b->index);
  Common::On(BattleSystem::eTakeSkillEffectsRole, {this, &Bout::OnTakeSkillEffects});
  Common::On(BattleSystem::eTakeSkillEffectTypesRole, {this, &Bout::OnTakeSkillEffectTypes});
  Common::On(SkillEffect::eTrigger, {this, &Bout::OnSkillEffectTrigger});
  Common::On(Event::RoleStateProp, {this, &Bout::OnStateProp});
  Common::On(Event::RoleStateDontAdd, {this, &Bout::OnStateDontAdd});
  Common::On(Event::RoleStateDie, {this, &Bout::OnStateDie});
  for (int side = 0; side < 2; ++side) TakeSeats(side);
  // Only now: whether somebody opens with a special depends on who else is there.
  for (Seat& seat : seats)
    if (seat.fighter) Sit(seat, seat.fighter);
  LookForFallen();
}

Bout::~Bout() {
  for (Seat& seat : seats) Free(seat);
}

void Bout::Leave() {
  // A second call does nothing. The moments stay, so the end can still be shown after End has
  // called this.
  if (std::exchange(left, true)) return;
  Common::Off(BattleSystem::eTakeSkillEffectsRole, {this, &Bout::OnTakeSkillEffects});
  Common::Off(BattleSystem::eTakeSkillEffectTypesRole, {this, &Bout::OnTakeSkillEffectTypes});
  Common::Off(SkillEffect::eTrigger, {this, &Bout::OnSkillEffectTrigger});
  Common::Off(Event::RoleStateProp, {this, &Bout::OnStateProp});
  Common::Off(Event::RoleStateDontAdd, {this, &Bout::OnStateDontAdd});
  Common::Off(Event::RoleStateDie, {this, &Bout::OnStateDie});
  for (Seat& seat : seats) Free(seat);
  chooser = nullptr;
  queue.clear();
}

// --- The board

// Whoever comes to it already beaten leaves his seat to the next who waits.
void Bout::TakeSeats(int side) {
  const auto seated = Group(side).Seated();
  auto& waiting = reserve[static_cast<size_t>(side)];
  // Seated() has to give at least kSeats entries, null for an empty seat; what follows them is the
  // reserve.
  waiting.assign(seated.begin() + kSeats, seated.end());
  bool anybody = false;
  for (int i = 0; i < kSeats; ++i) {
    Fighter* fighter = seated[static_cast<size_t>(i)];
    if (fighter && fighter->role->IsDown()) fighter = NextWaiting(side);
    seats[static_cast<size_t>(side * kSeats + i)] = {side, i, fighter};
    anybody |= fighter != nullptr;
  }
  constexpr int kMiddle = 1;
  // With nobody on the board, one of the reserve takes the middle of the front row: index 1 for
  // side 0, 6 + 1 = 7 for side 1.
  if (!anybody) seats[static_cast<size_t>(side * kSeats + kMiddle)].fighter = NextWaiting(side);
}

// Who waited longest and can fight.
Fighter* Bout::NextWaiting(int side) {
  auto& waiting = reserve[static_cast<size_t>(side)];
  while (!waiting.empty()) {
    Fighter* next = waiting.front();
    waiting.pop_front();
    if (next && !next->role->IsDown()) return next;
  }
  return nullptr;
}

void Bout::Sit(Seat& seat, Fighter* fighter) {
  Role& role = *fighter->role;
  // Starts the seat afresh, gauge, blows and skills included. Skills of whoever sat here must have
  // gone through Free before, or they would miss ResetBattle.
  seat = {seat.side, seat.number, fighter};
  fighter->Changed();
  // What he carries for it, and the first of his pool of attacks.
  for (auto& thing : role.GetThings(ThingType::Skill)) {
    auto skill = As<Skill>(thing);
    if (!skill || !skill->CanUseInBattle()) continue;
    if (skill->eq || (skill->SkillType() == SkillKind::Atk && role.PoolSlotOf(skill.Get()) == 1))
      seat.skills.push_back(skill);
  }
  for (auto& skill : seat.skills) {
    // A fifth of the usual rest is still to wait at the start: 10 becomes 2.
    skill->Cooldown = skill->UseCd() / 5;
    skill->ArmEffects();
  }
  Tell(Moment::Kind::Enter, nullptr, &seat);
  if (!OpeningSpecial(seat).empty()) Wait(seat);
}

void Bout::Free(Seat& seat) {
  for (auto& skill : std::exchange(seat.skills, {})) skill->ResetBattle();
  seat.fighter = nullptr;
  // Otherwise TakeTurn could pick a seat without a fighter.
  std::erase(queue, &seat);
}

Bout::Seat* Bout::SeatOf(const Role* role) {
  for (Seat& seat : seats)
    if (role && seat.role() == role) return &seat;
  return nullptr;
}

int Bout::PlayerSide() {
  Seat* seat = SeatOf(GameUtil::Player().Get());
  return seat ? seat->side : -1;
}

// --- Time

void Bout::Pass(float seconds) {
  while (!over && !chooser && seconds > 0) {
    // A turn ends the call and the seconds left over are dropped, so that it can be shown before
    // time goes on.
    if (!queue.empty()) return TakeTurn();
    const float step = std::min(seconds, kStep);
    seconds -= step;
    Tick(step);
  }
}

void Bout::Tick(float seconds) {
  daylight -= seconds;
  if (daylight <= 0) return CallItADraw();
  for (Seat& seat : seats) {
    if (over || !seat.fighter) continue;
    for (auto& skill : seat.skills)
      if (skill->Cooldown > 0) skill->Cooldown -= seconds;
    PassStates(seat, seconds);
    // PassStates may have emptied the seat or given it to somebody else, so it is looked at again.
    if (!seat.fighter || !seat.role()->CanAct()) continue;
    // With an interval of 2 seconds a step of 0.05 adds 0.025, so a turn comes after about 40
    // steps. Below, only the part above a whole turn is kept.
    seat.gauge += seconds / seat.fighter->Now().interval;
    if (seat.gauge < 1) continue;
    seat.gauge -= std::floor(seat.gauge);
    Wait(seat);
  }
}

// One of them may fell him, and somebody else takes the seat.
void Bout::PassStates(Seat& seat, float seconds) {
  Ref<Role> role = seat.role();
  for (auto& state : role->GetActiveStates()) {
    // An earlier state in this loop may have taken this one off him.
    if (state->owner != role) continue;
    if (state->AddBattleTime(seconds)) seat.fighter->Changed();
    RunTriggered();
    LookForFallen();
    if (over || seat.role() != role.Get()) return;
  }
}

void Bout::Wait(Seat& seat) {
  if (std::find(queue.begin(), queue.end(), &seat) == queue.end()) queue.push_back(&seat);
}

void Bout::TakeTurn() {
  Seat& seat = *queue.front();
  Act(seat);
  // While a choice is open the turn has not ended, and the seat stays at the front of the queue.
  if (!chooser) EndTurn();
}

void Bout::EndTurn() {
  // Popped before LookForFallen: Free takes a fallen actor out of the queue itself, and a later
  // pop would cost the next seat its turn.
  if (!queue.empty()) queue.pop_front();
  RunTriggered();
  LookForFallen();
  if (!over && round >= BattleSystem::active->maxRound) CallItADraw();
}

void Bout::CallItADraw() {
  Group(0).over = Group(1).over = true;
  End(kDraw);
}

void Bout::LookForFallen() {
  for (Seat& seat : seats) {
    if (!seat.fighter || !seat.role()->IsDown()) continue;
    // Told before Free, as Tell reads the values from the fighter on the seat.
    Tell(Moment::Kind::Fall, nullptr, &seat);
    Free(seat);
    if (Fighter* next = NextWaiting(seat.side)) Sit(seat, next);
  }
  if (over) return;
  for (int side = 0; side < 2; ++side)
    if (Standing(side).empty()) return End(side == 0 ? kLeftFell : kRightFell);
}

void Bout::End(int textId) {
  if (std::exchange(over, true)) return;
  Moment& moment = Tell(Moment::Kind::End, nullptr, nullptr);
  moment.text = C::Format(textId, {Group(0).DisplayName(), Group(1).DisplayName()});
  if (frame) frame->Close(Group(0).IsOver(), Group(1).IsOver());
  Leave();
}

void Bout::PlayOut() {
  unattended = true;
  // Pass does nothing while somebody chooses, so an open question is answered first or the loop
  // would not end.
  if (chooser) Choose(Choices().size());
  while (!over) Pass(1);
}

// --- What happened

Bout::Moment& Bout::Tell(Moment::Kind kind, const Seat* from, const Seat* to) {
  // The returned reference holds only until the next Tell, which may move the list. Numbers are
  // copied because the role may change again before the moment is shown.
  Moment& moment = moments.emplace_back(Moment{kind, from, to});
  if (to && to->fighter) {
    moment.role = to->role();
    moment.sp = moment.role->Sp();
    moment.hp = moment.role->Hp();
    moment.hpMax = to->fighter->HpMax();
    moment.fp = moment.role->Fp();
  }
  return moment;
}

void Bout::Say(const Seat& to, BattleTextType word, std::string text) {
  if (word == BattleTextType::Blk) text = C::Text(3358);
  if (word == BattleTextType::Evd) text = C::Text(3357);
  if (text.empty()) return;
  Moment& moment = Tell(Moment::Kind::Word, nullptr, &to);
  moment.word = word;
  moment.text = std::move(text);
}

std::string Bout::ShortNumber(int64_t value, bool plus) {
  // Taken without the sign, which would shift the point: 1.2 has it at position 1 and keeps a
  // decimal, 12.3 has it at 2 and keeps none.
  const std::string exact = GameUtil::BigNumText(std::abs(value));
  return GameUtil::BigNumText(value, exact.find('.') == 1 ? 1 : 0, plus);
}

void Bout::SayNumber(const Seat& to, BattleTextType word, int64_t amount) {
  // Everything but healing is shown as a loss: an amount of 50 is passed on as -50.
  Say(to, word, word == BattleTextType::Heal ? ShortNumber(amount, true) : ShortNumber(-amount));
}
