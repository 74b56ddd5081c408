/*
 * Rolls the value of a talent and lets it strengthen the properties of its holder. Init and
 * SetLevel lead to RollValue, which stores the result under "v" and, for some kinds, under further
 * keys. When a property is asked for, GetInt checks whether the kind depends on a skill or an
 * element, and brings in the value only while the holder has the right one.
 */
#include "Game/Entity/Talent.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"

namespace {
bool IsIn(int kind, int first, int last) { return kind >= first && kind <= last; }
}  // namespace

void Talent::Init() {
  ThingItem::Init();
  // The level must stand before the roll, which takes its measure from CalcProp.
  if (level == 0) level = 1;
  RollValue();
  needSave = false;
}

std::string Talent::GetDesc() { return C::FormatCell(Column("desc").ToStr(), {ValueText()}); }
std::string Talent::ValueText() { return StringUtil::PercentText(Value01(), 1, false); }

// A lower level is ignored and the same level does nothing, except at the highest: setting that
// again rolls once more, and keepBest sees to it that the value cannot fall.
void Talent::SetLevel(int value) {
  int old = Level();
  if (value < old) return;
  ThingItem::SetLevel(value);
  bool highest = value == MaxLevel();
  if (value == old && !highest) return;
  keepBest = keepBest || highest;
  RollValue();
  if (owner) owner->SetPowerDirty(true);
}

// Always stored, also when it adds nothing to what the formula gives: a talent that is loaded must not keep what it
// rolled when it was made.
void Talent::SetValue(int value) { SetProp("v", ClampToInt(static_cast<int64_t>(value) + GetProp("v") - Value())); }

void Talent::RollValue() {
  if (Param0() == TalentKind::FiveElements) {
    const auto range = C::Fields(C::Global(Constant::ElementTalentValue), ';');
    const int low = range.Int(0);
    return SetProp("v", Common::Rand(range.Int(1, low) - low, low));
  }
  // Takes 30 to 90 percent of the formula: where CalcProp gives 200, the roll lies between about
  // 60 and 180.
  int rolled = Truncate(Common::Rand(0.3f, 0.9f) * static_cast<float>(CalcProp("v")));
  // The old value must be read before SetValue replaces it. The flag serves for one roll and is
  // then cleared.
  if (keepBest) rolled = std::max(rolled, Value());
  keepBest = false;
  // Stores the difference that makes Value() read as rolled: with 0 stored and Value() at 200, a
  // roll of 150 is stored as -50.
  SetValue(rolled);
  auto also = [&](std::initializer_list<Name> keys) {
    for (const Name& key : keys) SetProp(key, rolled);
  };
  switch (Param0()) {
    case TalentKind::FpUse: return also({"fpuse", "fpatk"});
    case TalentKind::FpMake: return also({"fpmake", "air"});
    case TalentKind::RoleFp: return also({"fplimit_p"});
  }
}

// Gives the skill only if it fits the kind at this moment, else null; a change of the holder's
// skill therefore shows at the next call.
Found<Skill> Talent::Strengthened() {
  if (!owner) return nullptr;
  int kind = Param0();
  if (kind == TalentKind::Fly) return owner->GetSkill(SkillKind::Fly);
  if (kind == TalentKind::FpDao) {
    auto skill = owner->FpSkill();
    return skill && skill->School() == static_cast<int>(FpSchool::Dao) ? skill.Get() : nullptr;
  }
  bool ofAnyValue = IsIn(kind, TalentKind::AddSkillAtkQuan, TalentKind::AddSkillAtkBian);
  if (!ofAnyValue && kind != TalentKind::AtkJian) return nullptr;
  // The kinds 45 to 49 are turned into a weapon by their distance from the first, so 46 asks for
  // ToFlag(1). Their order in TalentKinds must match that of ToFlag.
  int weapon = ofAnyValue ? WeaponTypeUtil::ToFlag(kind - TalentKind::AddSkillAtkQuan) : WeaponType::Jian;
  auto skill = owner->AtkSkill();
  return skill && skill->Param4() == weapon ? skill.Get() : nullptr;
}

bool Talent::HasItsElement(int index) { return owner && owner->GetThing(FiveElementsUtil::TalentId(index)); }

int Talent::GetInt(const Name& key) {
  int plain = ThingItem::GetInt(key), kind = Param0();
  if (!IsConditional() || !owner) return plain;
  if (IsIn(kind, TalentKind::AddDef, TalentKind::AddEvd)) {
    // The kinds 50 to 54 stand for the elements 0 to 4 in the order of the enum; AddCrit, 52, asks
    // for element 2.
    int element = kind - TalentKind::AddDef;
    if (!key.text.ends_with("_p") || !FiveElementsSystem::active || !HasItsElement(element)) return plain;
    auto config = FiveElementsSystem::active->GetConfig(element);
    // Only the percent key of the element's main property gains. Value() comes back into GetInt
    // with "v", which fails the "_p" test above, so the call does not go round in circles.
    return config && config->MainProp() + "_p" == key.text ? plain + Value() : plain;
  }
  bool strengthens = kind == TalentKind::AtkJian ? key.text == "atk"
                     : kind == TalentKind::FpDao ? key.text == "def"
                     : kind == TalentKind::Fly   ? key.text == "evd"
                                                 : Has(BaseKeys, key);
  auto skill = strengthens ? Strengthened() : nullptr;
  // The result takes the place of plain, which is scaled along with the skill: a value of 150,
  // plain 20 and 400 from the skill give 150 * 420 / 1000 = 63. The product is formed in 64 bits
  // and clamped afterwards.
  return skill ? ClampToInt(static_cast<int64_t>(Value()) * (static_cast<int64_t>(plain) + skill->GetInt(key)) / 1000)
               : plain;
}

bool Talent::IsConditional() {
  int kind = Param0();
  return IsIn(kind, TalentKind::AtkJian, TalentKind::Fly) ||
         IsIn(kind, TalentKind::AddSkillAtkQuan, TalentKind::AddEvd);
}

// False for kinds without a condition as well, because Strengthened has no skill for them;
// IsConditional tells the two cases apart.
bool Talent::IsActive() {
  int kind = Param0();
  return IsIn(kind, TalentKind::AddDef, TalentKind::AddEvd) ? HasItsElement(kind - TalentKind::AddDef)
                                                            : Strengthened() != nullptr;
}
