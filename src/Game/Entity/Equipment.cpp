/*
 * Gear whose properties grow with its level, from potentials that are settled when the piece is
 * initialised. Init sets up the calculators and rolls the potentials, and CalcProp later works out
 * a property from them, the level and the lucky strikes. Factors and bounds come from the global
 * table and are shared by all pieces. Hidden weapons go another way: using one throws it, which
 * lays a state on the target and takes one from the owner.
 */
#include "Game/Entity/Equipment.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/System/Event/EventLog.h"

void Equipment::Init() {
  ThingItem::Init();
  if (!HasCalcs()) return;
  auto& factors = GameUtil::EquipQualityFactors();
  int grade = Quality();
  // Level and star weights add up to 1: a share of 0.2 leaves 0.8 for the level. A grade outside
  // the list has no share, so the level gets all the weight.
  float share = grade >= 0 && grade < static_cast<int>(factors.size()) ? factors[grade] : 0;
  for (auto [key, any] : calcs.Each()) {
    auto calc = As<Calc4>(any);
    if (!calc) continue;
    calc->levelWeight = 1 - share;
    calc->starWeight = share;
    calc->factor = static_cast<float>(PropBase(key));
    float pot = calc->Params[0];
    // Grade 0 keeps the potential of the row. Higher ones roll up to 0.2 to either side within 0
    // and 1, so 0.9 becomes something from 0.7 to 1.
    if (grade > 0) {
      float low = std::clamp(pot - 0.2f, 0.0f, 1.0f), high = std::clamp(pot + 0.2f, 0.0f, 1.0f);
      pot = Common::Rand(high - low, low);
    }
    pots.At(key) = pot;
  }
  for (auto [key, any] : costCalcs.Each())
    if (auto calc = As<Calc4>(any)) calc->levelWeight = 1;
}

void Equipment::Fields(Record& r) {
  ThingItem::Fields(r);
  r("uc", upCrit, 0);
}

// The state is made only to be asked for its text. When the row names none that can be made, the
// ordinary description stands.
std::string Equipment::Desc() {
  if (Kind() != HideWeapon) return ThingItem::Desc();
  auto state = As<RoleState>(ThingFactory::Create(ThrownState()));
  if (!state) return ThingItem::Desc();
  auto lasting = As<BattleState>(state);
  std::string effect = lasting ? lasting->BattleDesc() : state->Desc();
  return C::Format(3983, {effect.empty() ? state->DisplayName() : C::Clauses({state->DisplayName(), effect}), ""});
}

// The event goes out when a weapon is put on and also when it is taken off, provided the owner has
// an attack skill.
void Equipment::SetEquipped(bool value) {
  ThingItem::SetEquipped(value);
  if (Kind() != Weapon || !owner) return;
  if (auto skill = owner->AtkSkill()) Common::Emit(Event::EquipUp, {skill});
}

void Equipment::Use(Role* target) {
  if (Kind() == HideWeapon) Throw(target);
}

// The price follows the present attack: 100 with 50 in the row and 75 now gives 150. Without
// attack in the row the plain price stands, which also avoids a division by zero.
int Equipment::Price() {
  int plain = ThingItem::Price(), atk = Column("atk").ToInt();
  return atk < 1 ? plain : ClampToInt(static_cast<int64_t>(plain) * GetPropValue("atk") / atk);
}

int Equipment::PropBase(const Name& key) {
  static auto& factors = *new C::FromTable<std::vector<OrderedMap<int>>>("global", [] {
    std::vector<OrderedMap<int>> tables;  // five kinds of weapons, armour
    for (auto kind = Constant::GearFactors; kind <= Constant::ArmourFactors; kind = kind + 1)
      tables.push_back(ParsePropTable(C::Global(kind)));
    return tables;
  });
  switch (Kind()) {
    case Weapon: return factors.Get()[WeaponTypeUtil::ToIndex(Param5())].Get(key);
    // The tables are read in the order of the constants, so armour stands at 5, behind the five
    // kinds of weapons. Another constant in between would shift it.
    case Shield: return factors.Get()[5].Get(key);
    default: return 0;
  }
}

// A level of -1 stands for the present one with its progress: level 12 and progress 0.5 are asked
// as 12.5. A key without a calculator is worth 0.
int Equipment::CalcProp(const Name& key, float at) {
  auto* any = calcs.Find(key);
  auto* calc = any ? dynamic_cast<Calc4*>(any->Held()) : nullptr;
  if (!calc) return 0;
  constexpr int star = 10;  // its own stars count nothing
  if (at == -1) at = static_cast<float>(level) + prog;
  float value = calc->Calc(GetPot(key), Quality(), at, star);
  // With a rate of 0.25, two strikes turn 200 into 300. The fraction is cut off only after this.
  return Truncate(upCrit ? value * (UpCritRate() * static_cast<float>(upCrit) + 1) : value);
}

// The bounds come in pairs, so the last but one is the lower bound of the highest pair.
bool Equipment::IsTop() {
  auto& bounds = ImproveBounds();
  return Quality() == 6 && HasPots(bounds.size() > 1 ? bounds[bounds.size() - 2] : 0);
}

// Without a target the owner is hit. One piece is used up even if the state does not take hold,
// and `keep` holds the object until the end, since the owner may drop the last reference to it.
Ref<RoleState> Equipment::Throw(Role* target) {
  if (!owner) return nullptr;
  Ref<Object> keep(this);
  if (!target) target = owner.Get();
  std::string stateId = ThrownState();
  EventLog::Good(C::Format(3231, {target->DisplayName(), DisplayName(), GetShowName(stateId)}), C::Text(2064));
  Ref<RoleState> state = target->AddStateById(stateId);
  if (!state) EventLog::Bad(C::Text(3959), C::Text(2064));
  owner->RemoveThing(this, 1);
  return state;
}

// "0.5" counts for Default, "2-1.5" gives Jade a rate of 1.5. A material named twice keeps its
// first place and takes the later rate. An empty list is remembered too, so the column is read
// once.
const std::vector<Equipment::MaterialWorth>& Equipment::Materials() {
  if (materials) return *materials;
  materials.emplace();
  for (auto& entry : C::Entries(Column("param6"), '-')) {  // "0.5", or "2-1.5" for another material
    if (entry.Size() > 2) continue;
    const bool other = entry.Size() == 2;
    auto material = static_cast<Material>(other ? entry.Int(0) : Default);
    float rate = entry.Float(other ? 1 : 0);
    auto known = std::find_if(materials->begin(), materials->end(), [&](auto& m) { return m.material == material; });
    if (known == materials->end()) known = materials->insert(known, {material, 0});
    known->rate = rate;
  }
  return *materials;
}

Equipment::Material Equipment::MainMaterial() {
  if (Kind() == Speicial) return static_cast<Material>(Param5());
  return Materials().empty() ? Default : Materials()[0].material;
}

float Equipment::MaterialRate(Material material) {
  for (auto& known : Materials())
    if (known.material == material) return known.rate;
  return material == Default ? C::GlobalFloat(Constant::OtherKindMaterial) : 0;
}

std::string Equipment::MaterialName() { return C::Text(MainMaterial() == Default ? 3865 : 44910 + MainMaterial()); }

// The piece really takes the other level while CalcPower runs, 12.5 as level 12 and progress 0.5,
// and gets its own back afterwards. Whatever CalcPower calls sees the borrowed level.
int Equipment::PowerAt(float grown) {
  const auto now = std::pair(level, prog);
  level = Truncate(grown);
  prog = grown - static_cast<float>(level);
  const int then = CalcPower();
  std::tie(level, prog) = now;
  return then;
}

// The cost follows the difference of the level ratios at this level and the next. Without a cost
// calculator or an owner it is 1.
int Equipment::UpgradeCostAt(int at) {
  auto calc = costCalcs.Get("p");
  if (!calc || !owner) return 1;
  float step = CalcUtility::LevelRatio(at + 1, false) - CalcUtility::LevelRatio(at, false);
  float cost = PotFactor() * (calc->Params[0] * C::GlobalFloat(Constant::LevelShare) * (step * owner->IqFactor()));
  return Cost(cost);
}

// An unchanged value returns early and so causes neither saving nor a new count of power. The
// owner's power is touched only while the piece is worn.
void Equipment::SetUpCrit(int value) {
  value = std::min(value, MaxLevel());
  if (value == upCrit) return;
  upCrit = value;
  needSave = true;
  if (owner && eq) owner->SetPowerDirty(true);
}

float Equipment::UpCritRate() { return C::GlobalFloat(Constant::GearCritGain); }

const std::vector<float>& Equipment::ImproveBounds() {
  static auto& bounds =
      *new C::FromTable<std::vector<float>>("global", [] { return ReadBounds(Constant::GearPotentials); });
  return bounds.Get();
}

namespace GameUtil {
const std::vector<float>& EquipQualityFactors() {
  static auto& factors =
      *new C::FromTable<std::vector<float>>("global", [] { return C::Numbers(C::Global(Constant::GearShareByGrade)); });
  return factors.Get();
}
}  // namespace GameUtil
