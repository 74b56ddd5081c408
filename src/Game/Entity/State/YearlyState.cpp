/*
 * Turns the columns of a state's row into effects on its role and into the text that describes
 * them. The yearly effects pass through ApplyRoundEffects and are never recorded. PropState adds
 * the effects of the beginning, recorded in its first year so that OnDispose can reverse them.
 */
#include "Game/Entity/State/YearlyState.h"

#include "Game/Common/C.h"
#include "Game/System/Role/RoleSystem.h"

std::vector<std::string> YearlyState::RoundEffects() {
  return {Column("param1").ToStr(), Column("param2").ToStr(), Column("param3").ToStr()};
}

std::string YearlyState::Desc() {
  std::vector<std::string> lines;
  if (Duration() > 0) lines.push_back(C::Format(4108, {Duration()}));
  if (auto effects = EffectsDesc(); !effects.empty()) lines.push_back(effects);
  return C::Clauses(lines);
}

std::string YearlyState::EffectsDesc() {
  std::vector<std::string> lines, yearly;
  if (auto start = EffectTexts(StartEffects()); !start.empty()) lines.push_back(C::Format(3985, {C::List(start)}));
  for (auto& effect : RoundEffects()) {
    // The first unset column ends the list, so the columns are read as filled from param1 on.
    if (!C::IsSet(effect)) break;
    for (auto& text : EffectTexts(effect)) yearly.push_back(text);
  }
  if (!yearly.empty()) lines.push_back(C::Format(4107, {C::List(yearly)}));
  return C::Clauses(lines);
}

void PropState::LiveYear(bool first) {
  ApplyRoundEffects(Works);
  // Recorded once only; recording them again in a later year would apply them twice.
  if (first) ApplyEffects(C::Words(StartEffects(), ' '), true, Works);
}

void PropState::OnDispose() {
  // Undo still needs the owner, since ApplyEffects does nothing without one.
  YearlyState::OnDispose();
  // At the end of a life there is nothing to undo any more.
  if (!(RoleSystem::active && RoleSystem::active->Stopping())) Undo();
}
