/*
 * Wears its holder down with the yearly effects of its row, which are applied unrecorded, and
 * brings hp to 0 when RoleState::End calls OnEnd.
 */
#include "Game/Entity/State/Poison.h"

#include "Game/Common/C.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"

void Poison::LiveYear(bool first) {
  constexpr int kGnaws = 2082;
  ApplyRoundEffects(kGnaws);
}

void Poison::OnEnd() {
  // End has already taken the state off its role, so the removal must leave owner set for this
  // line.
  owner->SetHp(0);
  EventLog::Bad(C::Format(2085, {DisplayName(), round}), C::Text(Title));
}

bool Poison::IsPoisonId(const std::string& id) {
  auto row = Thing::GetConfigData(id);
  return row && Thing::GetTypeOfId(id) == ThingType::RoleState && row->Int("param0") == RoleStateType::Poison;
}

Ids Poison::CureItems() {
  Ids ids;
  for (auto& row : C::Rows("thing")) {
    const std::string id = row->Text("id");
    if (Thing::GetTypeOfId(id) != ThingType::Item || row->Int("param0") != ItemKind::Reward) continue;
    // For tid "6001" the gift "6001=-1" counts, while "6001=1" does not.
    for (auto& gift : C::Words(row->Get("param1")))
      if (gift.starts_with(tid + "=-")) {
        ids.push_back(id);
        break;
      }
  }
  return ids;
}
