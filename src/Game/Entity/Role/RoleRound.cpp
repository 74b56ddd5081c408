#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"

namespace {
// How far a value has come on the way to a million.
float Millionth(int value) { return std::min(static_cast<float>(value) / 1000000, 1.0f); }
int Part(float share, int whole) { return Truncate(share * static_cast<float>(whole)); }
}  // namespace

void Role::PreRoundUpdate() {
  if (IsPlayer)
    Recover();
  else
    Rest();
  SetMindValue(-1);
  SetTeamMindValue(-1);
  if (IsPlayer && PlaceSystem::active) PlaceSystem::active->UpdateAction();
}

// Most people are as they were a year ago, and there are thousands of them.
void Role::Rest() {
  if (rested && restedWith == things.Size()) return;
  SetHp(hpMax);
  SetSp(hp);
  SetFp(kMaxInt);
  rested = true;
  restedWith = things.Size();
}

// The player alone doesn't wake up whole after a year. Toughness mends health, breath mends spirit.
void Role::Recover() {
  if (hp < hpMax) SetHp(hp + Part(std::max(Millionth(Def()), 0.0f) * 0.2f, hpMax));
  if (sp < hp) SetSp(ClampToInt(static_cast<int64_t>(sp) + Part(std::max(Millionth(FpMax()), 0.0f) * 0.2f + 0.1f, hp)));
  int max = FpMax();
  if (float rate = FpRegenRate(); fp < max && rate > 0) SetFp(ClampToInt(static_cast<int64_t>(fp) + Part(rate, max)));
}

void Role::PostRoundUpdate() {
  constexpr int changing = ThingType::RoleState | ThingType::Item | ThingType::Building;  // the others do nothing then
  for (auto& thing : GetThings(changing))
    if (things.Get(thing->id) == thing) thing->UpdateRound();  // another one may have ended it
}

void Role::Talk() {
  auto relations = RelationSystem::active.Get();
  if (!relations) return;
  const std::string line = relations->NextTalk(this);
  EventLog::Told(line) ? EventLog::Aside(line, DisplayName()) : EventLog::News(line, DisplayName());
  if (Ref<RoleFeel> feel = RelationSystem::Feeling(tid, GameUtil::PlayerId)) {
    const int before = feel->Feel();
    feel->SetFeel(before + 50);
    if (const int gained = feel->Feel() - before)
      EventLog::Aside(C::Format(21060, {gained, feel->Feel(), DisplayName()}));
  }
  auto game = GameUtil::CurGame();
  Common::Emit(Event::RoleTalk, {this, game ? Value(game->player) : Value(), line});
}

void Role::SetAction(const std::string& key) {
  std::string chosen = key == "0" ? "" : key;
  if (chosen == action) return;
  action = chosen;
  Common::Emit(Event::RoleSetAction, {this, action.empty() ? Value() : Value(action)});
}

void Role::Relax() {
  float worth = C::GlobalFloat(Constant::HealthPerBreath);  // sp for one unit of inner energy
  if (worth <= 0) return;
  int gap = ClampToInt(static_cast<int64_t>(hp) - sp);
  int spent = std::min(Truncate(static_cast<float>(gap) / worth), fp);
  if (spent < 1) return;
  SetSp(ClampToInt(static_cast<int64_t>(sp) + Part(worth, spent)));
  SetFp(fp - spent);
}

std::string Role::PoisonWarning() {
  // The year begins with the medicine that the player buys without being asked.
  int64_t left = IsPlayer && PlaceSystem::active && PlaceSystem::active->WillCureByItself() ? hpMax : hp;
  for (auto& state : ThingsOf<Poison>()) {
    if (state->Duration() > 0 && state->round + 1 >= state->Duration()) return C::Format(4494, {state->DisplayName()});
    const auto effect = C::Fields(state->RoundEffects()[0], ';');
    if (effect.Text(0) != "hp") continue;
    int64_t change = effect.Int(1);
    if (effect.Int(2) == 1) change = change * hpMax / 100;
    left += change;
    if (left < 1) return C::Text(4495);
  }
  return "";
}
