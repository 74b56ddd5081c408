/*
 * Runs the special skills: those used on a target, by hidden weapon or point strike, and the kind
 * that draws strength from a second attack skill and weapon. That pair is kept as ids in param1
 * and param2 and looked up among the owner's things at each use. A bound weapon is barred from
 * being equipped until it is released. Events about removed and equipped things keep the binding
 * and the owner's power current. For a strike, CheckHit makes the roll and UseOn applies the
 * result.
 */
#include "Game/Entity/Skill/SkillSpecial.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/DamageCalc.h"
#include "Game/System/Battle/SkillEffect.h"

void SkillSpecial::Init() {
  Skill::Init();
  if (Param4() == SpecialKind::AnotherSkillAtk) {
    Common::On(Event::RoleRemoveThing, {this, &SkillSpecial::OnThingRemoved});
    Common::On(Event::Equip, {this, &SkillSpecial::OnEquip});
  }
  // Fills a gap only, so a ratio that is already set stays; 500 thousandths make UseRatio 0.5.
  if (IsAttackKind() && !props.Has("use_ratio")) props["use_ratio"] = 500;
}

void SkillSpecial::OnDispose() {
  // The weapon is found through the owner and param2, so it is released before the base class
  // disposes of anything.
  if (auto weapon = GetAnotherWeapon()) weapon->SetCanEquip(true);
  Skill::OnDispose();
  Common::Off(Event::RoleRemoveThing, {this, &SkillSpecial::OnThingRemoved});
  Common::Off(Event::Equip, {this, &SkillSpecial::OnEquip});
}

int SkillSpecial::KindCode() { return KindCodeOf(type, Param0(), Param4()); }
bool SkillSpecial::IsAttackKind() { return Param4() == SpecialKind::ClickPoint || Param4() == SpecialKind::HideWeapon; }
float SkillSpecial::UseRatio() { return GetInt("use_ratio") / 1000.0f; }
void SkillSpecial::SetUseRatio(float ratio) { SetProp("use_ratio", Truncate(ratio * 1000)); }
float SkillSpecial::AnotherRatio() { return GetPropValue("another") / 1000.0f; }

Found<SkillAtk> SkillSpecial::GetAnotherAtk() {
  return param1.empty() || !owner ? nullptr : dynamic_cast<SkillAtk*>(owner->GetThing(param1).Get());
}

Found<Equipment> SkillSpecial::GetAnotherWeapon() {
  return param2.empty() || !owner ? nullptr : dynamic_cast<Equipment*>(owner->GetThing(param2).Get());
}

void SkillSpecial::SetAnotherAtk(SkillAtk* skill) {
  std::string key = skill ? skill->id : "";
  if (key == param1) return;
  param1 = key;
  needSave = true;
  Common::Emit(Event::EquipUp, {this});
  Common::Emit(Event::AnotherSkillAtk, {this, skill});
  if (owner) owner->SetPowerDirty(true);
}

void SkillSpecial::SetAnotherWeapon(Equipment* weapon) {
  // This comes before the early return, so binding the same weapon again still bars it from being
  // equipped.
  if (weapon) weapon->SetCanEquip(false);
  std::string key = weapon ? weapon->id : "";
  if (key == param2) return;
  // The old weapon has to be found before param2 is overwritten, because the lookup goes by
  // param2.
  if (auto before = GetAnotherWeapon()) before->SetCanEquip(true);
  param2 = key;
  needSave = true;
  Common::Emit(Event::EquipUp, {this});
  if (owner) owner->SetPowerDirty(true);
}

void SkillSpecial::OnThingRemoved(Ref<Role> from, Ref<Thing> thing) {
  if (!owner || !thing || from != owner) return;
  // If the skill itself leaves, both bindings are dropped; if a bound thing leaves, only its own
  // is.
  const bool leaves = thing == this;  // what it is bound to stays
  if (leaves || thing->id == param1) SetAnotherAtk(nullptr);
  if (leaves || thing->id == param2) {
    SetAnotherWeapon(nullptr);
    // SetAnotherWeapon frees the weapon only if the owner's things still include it, so the
    // departing thing is also freed directly.
    thing->SetCanEquip(true);  // whoever gets it may wear it
  }
}

void SkillSpecial::OnEquip(Ref<Thing> thing) {
  // Only the bound skill matters here: GetInt counts it at 0.3 with eq set and at 1.0 without, so
  // a switch changes the owner's power.
  if (!owner || !thing || thing->owner != owner || thing->id != param1) return;
  Common::Emit(Event::EquipUp, {this});
  owner->SetPowerDirty(true);
}

int SkillSpecial::GetInt(const Name& key) {
  int own = Skill::GetInt(key);
  if (Param4() != SpecialKind::AnotherSkillAtk) return own;
  auto skill = GetAnotherAtk();
  auto weapon = GetAnotherWeapon();
  // The weapon counts even when the skill does not fit it. With own 10, weapon 100, a fitting
  // skill of 200 without eq and a ratio of 0.5, the result is 10 + 150 = 160. With eq set the
  // skill adds only 60, and the result is 90.
  int64_t more = weapon ? weapon->GetInt(key) : 0;
  if (skill) {
    bool fits = WeaponTypeUtil::Fits(skill->Param4(), weapon ? weapon->Param5() : WeaponType::Quan);
    // What is worn already counts by itself.
    if (fits) more += Truncate((skill->eq ? 0.3f : 1.0f) * static_cast<float>(skill->GetPropValue(key)));
  }
  return more ? ClampToInt(own + TruncateLong(AnotherRatio() * static_cast<float>(more))) : own;
}

int SkillSpecial::CalcProp(const Name& key, float at) {
  int value = Skill::CalcProp(key, at);
  if (!value || GetEffects().empty()) return value;
  // What its effects work with is no property of its owner as well.
  auto* asking = SkillEffectType::paramSource.Get();
  // Takes off the part that comes from potential, unless paramSource holds some other object: a
  // potential of 0.5 on a PropBase of 40 removes 20.
  return asking && asking != this ? value : value - Truncate(GetPot(key) * static_cast<float>(PropBase(key)));
}

bool SkillSpecial::CanUse() {
  bool armed = Param4() != SpecialKind::HideWeapon || owner->GetEquipment(Equipment::HideWeapon);
  return armed && Skill::CanUse();
}

bool SkillSpecial::CheckHit(Role* target) {
  switch (Param4()) {
    case SpecialKind::HideWeapon: return CheckHideWeaponHit(target);
    case SpecialKind::ClickPoint: return CheckPointHit(target);
    // Kinds that are not used on a target report a miss, and UseOn leaves nothing for them.
    default: return false;
  }
}

Ref<Object> SkillSpecial::UseOn(Role* target) {
  switch (Param4()) {
    case SpecialKind::HideWeapon: return owner->ThrowHideWeapon(target, nullptr, this);
    case SpecialKind::ClickPoint: return owner->AddStateToEnemy(target, this);
    default: return nullptr;
  }
}

int SkillSpecial::HideWeaponHit() {
  auto weapon = owner ? owner->GetEquipment(Equipment::HideWeapon) : nullptr;
  return GameUtil::AddClamp(GetPropValue("hw_hit"), weapon ? weapon->Param6() : 0);
}

int SkillSpecial::PointHitValue() { return GetPropValue("pt_hit"); }

bool SkillSpecial::Evaded(int hit, Role* target) {
  // The skill's own hit weighs 70% and the owner's 30%: 100 and 50 give 70 + 15 = 85. The
  // qualified call takes the base class's Hit even if Role overrides it. A true roll means that
  // the target evaded.
  int mixed = GameUtil::AddClamp(Truncate(0.7f * static_cast<float>(hit)),
                                 Truncate(0.3f * static_cast<float>(owner->BaseBattleObject::Hit())));
  return DamageCalc::RollByRatio(mixed, target->Evd());
}

bool SkillSpecial::CheckHideWeaponHit(Role* target) { return !Evaded(HideWeaponHit(), target); }

bool SkillSpecial::CheckPointHit(Role* target) {
  if (Evaded(PointHitValue(), target)) return false;
  // After the roll succeeds, a running battle also compares the Fp of both sides and can still
  // turn the hit into a miss; outside a battle the roll alone decides.
  return !BattleSystem::active || !BattleSystem::active->CompareFp(target->Fp(), owner->Fp(), 0.5f);
}
