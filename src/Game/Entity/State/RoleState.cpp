/*
 * Runs the life of a state, from the moment it gets an owner until its years are over. OnOwnerSet
 * starts the first year, UpdateRound lets a year pass through LiveYear, and End takes the state
 * off its role before OnEnd and the event. ApplyEffects is the way subclasses change the role;
 * what it records as text is saved with the state and later reversed by Undo.
 */
#include "Game/Entity/State/RoleState.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"

void RoleState::OnOwnerSet() {
  Thing::OnOwnerSet();
  // A state with years behind it, such as a loaded one, must not live its first year again.
  if (owner && round == 0) UpdateRound();
}

void RoleState::UpdateRound() {
  // LiveYear or End may make the role drop its last reference; keep holds the object until round
  // and Duration have been read.
  Ref<RoleState> keep(this);
  LiveYear(round == 0);
  ++round;
  // The first year counts at once: with Duration 3 the state ends in its third UpdateRound, and
  // with 1 already while it is being given to its role.
  if (Duration() >= 1 && round >= Duration()) End();
}

void RoleState::End() {
  Ref<RoleState> keep(this);
  Ref<Role> role = owner;
  role->RemoveThingByKey(id, 1);  // not another one of its kind
  OnEnd();
  Common::Emit(Event::RoleStateDie, {this});
}

void RoleState::Fields(Record& r) {
  Thing::Fields(r);
  r("round", round);
  r("param3", record);
}

void RoleState::ApplyEffects(const std::vector<std::string>& effects, bool record, int textId) {
  constexpr int kYou = 90015;
  Ref<Role> role = owner;
  if (!role) return;
  // Starts from what is recorded already, so that a second recorded call adds to the list instead
  // of replacing it.
  std::vector<std::string> texts, undo = C::Words(this->record, ' ');
  int64_t firstAmount = 0;
  for (auto& effect : effects) {
    const int64_t amount = ApplyEffect(effect);
    if (amount == 0) continue;
    const std::string key = C::Fields(effect, ';').Text(0);
    const bool spent = key == "hp" || key == "sp" || key == "fp";  // nobody gives a wound back
    // Keeps what AddProp reported, not what was asked for, and as a plain amount: a percent effect
    // that brought 30 atk is stored as "atk;-30".
    if (record && !spent) undo.push_back(key + ";" + std::to_string(-amount));
    texts.push_back(GetPropName(key) + (amount >= 0 ? " +" : " ") + GameUtil::BigNumText(amount, 0, false));
    if (firstAmount == 0) firstAmount = amount;
  }
  if (record) this->record = Join(" ", undo);
  if (texts.empty()) return;

  // What goes on in others is told once, with what was done to them.
  const bool ours = role->IsPlayer || (RelationSystem::active && RelationSystem::active->IsFriendOf(role->tid, ""));
  const std::string whom = role->IsPlayer ? C::Text(kYou) : role->DisplayName();
  const std::string line = C::Format(textId, {DisplayName(), whom, C::List(texts)});
  if (ours)
    EventLog::Log(firstAmount > 0 ? EventLog::LogType::Good : EventLog::LogType::Bad, line, C::Text(Title));
  else if (round == 0)
    EventLog::Figures(line);
  Common::Emit(Event::RoleStateProp, {this, ToValue(texts)});
}

int64_t RoleState::ApplyEffect(const std::string& entry) {
  if (!C::IsSet(entry)) return 0;
  const auto effect = C::Fields(entry, ';');
  const std::string key = effect.Text(0);
  const int64_t amount = owner->AddProp(PropSource::Thing, Value(id).ToInt(), key, effect.Int(1), effect.Int(2) == 1);
  // Power is worked out from the base keys, so a change of another key needs no new reckoning.
  if (amount != 0 && Has(BaseKeys, key)) owner->SetPowerDirty(true);
  return amount;
}

void RoleState::Undo() {
  constexpr int kWorn = 3022;
  // The record is emptied before its effects are applied, so a second Undo finds nothing to take
  // back.
  ApplyEffects(C::Words(std::exchange(record, ""), ' '), false, kWorn);
}

std::vector<std::string> RoleState::EffectTexts(const Value& effects) {
  std::vector<std::string> texts;
  for (auto& effect : C::Entries(effects, ';', ' ')) {
    const std::string key = effect.Text(0);
    const int value = effect.Int(1);
    texts.push_back(GetPropName(key) + (value > 0 ? " +" : " ") + FormatPropValue(key, value) +
                    (effect.Size() > 2 ? "%" : ""));
  }
  return texts;
}

std::string RoleState::DurationText(int n) { return n < 1 ? C::Text(4087) : std::to_string(n); }
