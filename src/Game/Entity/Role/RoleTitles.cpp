/*
 * Keeps the titles a role has been given, the one it wears and the rank that comes with power. The
 * player's rank is stored in titlePowerId, while that of others is looked up from their power
 * whenever it is asked. Changes are announced by events, and a repeated one is dropped without
 * any.
 */
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Achieve/Title.h"

namespace {
::Title* FindTitle(int id) {
  return id > 0 && AchieveSystem::active ? AchieveSystem::active->GetTitle(id).Get() : nullptr;
}
}  // namespace

void Role::AddTitle(int id) {
  if (Contains(titles, id)) return;
  titles.push_back(id);
  needSave = true;
  Common::Emit(Event::RoleAddTitle, {this, id});
}

void Role::RemoveTitle(int id) {
  if (!std::erase(titles, id)) return;
  needSave = true;
  if (title == id) SetTitle(0);
  Common::Emit(Event::RoleRemoveTitle, {this, id});
}

// Ranks include those below: with titlePowerId 7, id 5 counts as had.
bool Role::HasTitle(int id) { return titlePowerId >= id || Contains(titles, id); }

bool Role::IsTitleWorn(int id) { return id == titlePowerId || id == title; }

void Role::SetTitle(int id) {
  if (!IsPlayer || id == title) return;
  title = id;
  SetPowerDirty(true);  // it may raise a property
  Common::Emit(Event::RoleSetTitle, {this, 1, id});
}

int Role::TitlePowerId() {
  if (IsPlayer) return titlePowerId;
  return AchieveSystem::active ? AchieveSystem::active->GetTitlePowerId(Power()) : 0;
}

void Role::SetTitlePowerId(int id) {
  if (!IsPlayer || id == titlePowerId) return;
  titlePowerId = id;
  Common::Emit(Event::RoleSetTitle, {this, 0, id});
}

Ref<Object> Role::CurrentTitleData() { return FindTitle(title); }

std::string Role::TitleName(int id, int power, int divisor) {
  if (auto* known = FindTitle(id)) return known->Name();
  // Fifteen steps up to the divisor: 500000 of 1000000 gives 7 and so text 104008. The full amount
  // would give 15 and is held at 14.
  int64_t step = divisor ? static_cast<int64_t>(power) * 15 / divisor : 0;
  return C::Text(104001 + static_cast<int>(std::clamp<int64_t>(step, 0, 14)));
}

std::string Role::RankTitleName() { return TitleName(TitlePowerId(), Power(), 1000000); }

// Someone without a rank is outranked even by another without one.
bool Role::OutranksTitleOf(Role* other) {
  int rank = other->TitlePowerId();
  return rank == 0 || rank < TitlePowerId();
}

int Role::PowerGrade() {
  auto rank = AchieveSystem::active ? AchieveSystem::active->GetTitlePower(Power()) : nullptr;
  return rank ? rank->Layer() : 0;
}
