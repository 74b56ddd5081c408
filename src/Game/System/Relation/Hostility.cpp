#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/NotBuilt.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
void ChangeFeeling(const std::string& of, int by) {
  auto book = RelationSystem::active->GetRelation(of, true);
  if (!book) return;
  Ref<RoleFeel> feel = book->GetFeel(GameUtil::PlayerId, true);
  feel->SetFeel(Common::SaturatingAdd(feel->Feel(), by));
}

// Those who stand for the same as a place that is no more.
void Mourn(const std::string& lost) {
  auto places = PlaceSystem::active.Get();
  auto row = places ? places->GetPlaceData(lost) : nullptr;
  if (!row) return;
  const std::string own = GameUtil::Player()->ClassId();
  for (auto& id : places->GetGoodPlaces(places->GetPlaceGoodType(lost)))
    if (auto other = id == own || id == lost ? nullptr : places->GetPlaceData(id))
      ChangeFeeling(other->Text("role"), -100 * row->Int("quality"));
}

// Whoever was beaten, and the three who come after him at his place.
void Resent(const Ref<Role>& beaten) {
  ChangeFeeling(beaten->tid, -100);
  const Rows people = RoleSystem::GetPlaceRoles(beaten->Column("place").ToStr(), false);  // the strongest first
  auto next = std::find_if(people.begin(), people.end(), [&](auto& row) { return row->Text("id") == beaten->tid; });
  if (next == people.end()) return;
  for (const int less : {-50, -29, -9})
    if (++next == people.end())
      return;
    else
      ChangeFeeling((*next)->Text("id"), less);
}
}  // namespace

void RelationSystem::UpdateHostility() { NotBuilt(); }

void RelationSystem::PayUpkeep() { NotBuilt(); }

void RelationSystem::OnRoleBattle(Args& args) {
  auto battle = args.size() > 3 ? args[3].To<BattleInfo>() : nullptr;
  if (!battle || battle->winGroup < 0 || battle->winGroup != battle->playerGroup) return;
  if (battle->type == BattleType::Class) return battle->winGroup == 0 ? Mourn(battle->lostPlace) : void();
  Ref<Role> beaten = battle->EnemyLeader();
  if (beaten && beaten->IsPlayer) beaten = battle->SelfLeader();
  if (beaten && !beaten->IsPlayer && !ConfigRowUtil::IsPlaceless(beaten->ConfigRow())) Resent(beaten);
}
