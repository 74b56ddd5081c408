/*
 * Turns the main property of another role into a bonus for the holder, measured by their feelings
 * and the kind of tie. Start adds the bonus in the first year, and Renew works it out again later.
 * The bonus counts only while the bond is equipped, which Start decides by whether the other is in
 * the team. Power has to be marked dirty after such changes.
 */
#include "Game/Entity/State/Bond.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
Found<Role> RoleOf(const std::string& id) {
  return id.empty() || !RoleSystem::active ? nullptr : RoleSystem::active->GetRole(id);
}
}  // namespace

std::string Bond::RelationProp() {
  auto source = RoleOf(param1);
  return source ? source->MainProp() : "";
}

int Bond::RelationBonus(const std::string& roleId, int kind, bool randomise, Role* holder) {
  auto source = RoleOf(roleId);
  if (!holder) holder = GameUtil::Player();
  if (!source || !holder) return 0;

  const float most = 0.5f * Role::MainPropFactor();
  const int feelMax = Role::FeelMax();
  const int feel = RelationSystem::active ? RelationSystem::active->GetFeel(roleId, holder->tid) : 0;
  float share = feel >= feelMax ? most : most * static_cast<float>(feel) / static_cast<float>(feelMax);
  // Even with no feeling, or a bad one, a thousandth remains, so the share never falls to zero or
  // below.
  share = std::min(std::max(share, 0.001f), most);
  float more = kind == RoleFeel::Master ? 0.1f : kind == RoleFeel::Lover ? 0.2f : kind == RoleFeel::Relative ? 0.3f : 0;
  if (randomise) more = Common::RandFloat(more * 0.5f, more * 0.5f);
  // Without `randomise`: if `most` is 0.5, half of the greatest feeling gives 0.25, a lover raises
  // it to 0.3, and a main property of 200 yields 60.
  share *= more + 1;
  if (!holder->IsFateRole(roleId)) share /= source->PropRatio();
  return ClampToInt(TruncateLong(share * static_cast<float>(source->MainPropValue())));
}

void Bond::LiveYear(bool first) {
  ApplyRoundEffects(Works);
  if (first && !param1.empty()) Start();
}

void Bond::Start() {
  const std::string key = RelationProp();
  if (key.empty()) return;
  Ref<Role> holder = owner;
  const int bonus = RelationBonus(param1, Value(param2).ToInt(), true, holder.Get());
  // Power is read before the property is added, so that the difference below is the gain from this
  // bond alone.
  const int64_t before = holder->Power();
  AddProp(key, bonus);
  const bool on = holder->InTeam(param1);
  SetEquipped(on);
  if (on) holder->SetPowerDirty(true);

  if (!on || !holder->IsPlayer || holder->Power() == before) return;  // what it would be stands in the window of ties
  const std::string gain = GetPropName("power") + " " + GameUtil::BigNumText(holder->Power() - before, 1, true);
  EventLog::Good(C::Format(4506, {DisplayName(), holder->DisplayName(), gain}), C::Text(Title));
}

void Bond::Renew() {
  if (const std::string key = RelationProp(); !key.empty())
    SetProp(key, RelationBonus(param1, Value(param2).ToInt(), true, owner.Get()));
  owner->SetPowerDirty(true);
}

void Bond::SetEquipped(bool value) {
  // Stops here when nothing changes, so inner energy isn't refreshed for nothing.
  if (value == eq) return;
  YearlyState::SetEquipped(value);
  // More or less room for inner energy shows at once.
  if (!owner || RelationProp().find("fpmax") == std::string::npos) return;
  owner->SetFp(owner->Fp());
  owner->RefreshFpHp();
}

std::string Bond::Icon() {
  auto row = param1.empty() ? nullptr : Role::RoleConfig(param1);
  return row ? row->Text("icon") : YearlyState::Icon();
}

std::string Bond::GetDesc() {
  return param1.empty() ? YearlyState::GetDesc() : C::FormatCell(Column("desc").ToStr(), {Role::GetRoleName(param1)});
}
