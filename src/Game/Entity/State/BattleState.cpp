/*
 * Runs the clock of a battle state: each step of battle time adds to what is kept as text in
 * `param1`, ticks when an interval begins, and ends the state when its duration is reached.
 */
#include "Game/Entity/State/BattleState.h"

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"

void BattleState::LiveYear(bool first) {
  if (first) ApplyBattleEffect();
}

float BattleState::BattleDuration() { return C::Fields(Column("param2"), ';').Float(0); }
float BattleState::TickInterval() { return C::Fields(Column("param2"), ';').Float(1); }
void BattleState::SetElapsed(float time) { param1 = NumberText(time); }

bool BattleState::AddBattleTime(float time) {
  Ref<BattleState> keep(this);
  const float interval = TickInterval(), before = Elapsed(), duration = BattleDuration();
  float now = before + time;
  if (interval >= 0) {
    auto intervals = [&](float t) { return interval == 0 ? 0 : Truncate(t / interval); };
    if (duration > 0) now = std::min(now, duration);
    // With an interval of 2 it ticks at the first step, as -1 < 0, and again on reaching 2 and 4.
    // With 0 it ticks at the first step only.
    if ((before == 0 ? -1 : intervals(before)) < intervals(now)) Tick();
  }
  SetElapsed(now);
  if (duration <= 0 || now < duration) return false;
  End();
  return true;
}

std::string BattleState::BattleDesc() {
  std::vector<std::string> lines;
  if (const float seconds = BattleDuration(); seconds > 0) lines.push_back(C::Format(3989, {NumberText(seconds)}));
  if (auto effect = EffectDesc(); !effect.empty()) lines.push_back(effect);
  return C::Clauses(lines);
}
