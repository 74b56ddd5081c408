/*
 * Ties an attack skill to a weapon kind and an element. The weapon decides whether the skill's
 * properties count and which talent lowers its cost; the element picks the caps that Skill::Init
 * asks for through PropBase. The helpers at the top turn weapon flags into table places and back.
 */
#include "Game/Entity/Skill/SkillAtk.h"

#include "Game/Common/C.h"
#include "Game/Common/Meetings.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Talent.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"

namespace {
constexpr std::array weaponsByIndex{WeaponType::Quan, WeaponType::Jian, WeaponType::Dao, WeaponType::Gun,
                                    WeaponType::Bian};
// The place in this list is what WeaponIndexOf returns, and it differs from the list above: Gun is
// 0 here but 3 there.
constexpr std::array weaponsByElement{WeaponType::Gun, WeaponType::Quan, WeaponType::Bian, WeaponType::Dao,
                                      WeaponType::Jian};
int PlaceOf(int flag, const std::array<WeaponType, 5>& weapons) {
  auto at = std::find(weapons.begin(), weapons.end(), flag);
  return at == weapons.end() ? 0 : static_cast<int>(at - weapons.begin());
}
}  // namespace

int WeaponTypeUtil::ToIndex(int flag) { return PlaceOf(flag, weaponsByIndex); }
int WeaponTypeUtil::ToFlag(int index) { return index > 0 && index < 5 ? weaponsByIndex[index] : WeaponType::Quan; }
bool WeaponTypeUtil::Fits(int wanted, int held) {
  // Bare hands need an exact match. Other kinds compare bits, so a held weapon with several flags
  // fits a skill that shares one of them.
  return wanted == WeaponType::Quan ? held == WeaponType::Quan : (wanted & held) != 0;
}
int SkillAtk::WeaponIndexOf(int flag) { return PlaceOf(flag, weaponsByElement); }

void SkillAtk::Init() {
  Skill::Init();
  const std::string shares = Column("param5").ToStr();
  if (!C::IsSet(shares)) return;
  PosValue = C::Fields(shares, ';').Int(0);
  // The text "3;2" gives 3 and 2; with "3" alone NegValue keeps its default of 1.
  NegValue = C::Fields(shares, ';').Int(1, NegValue);
}

// Which breath suits it is said once there is breath.
std::string SkillAtk::GetDesc() {
  const std::string kind = ThingFactory::WeaponKindName(Param4());
  return Meetings::HasCome("UIRoleMakeFp") ? C::Format(3454, {kind, NegValue, PosValue}) : kind;
}

int SkillAtk::GetInt(const Name& key) {
  int value = Skill::GetInt(key);
  // A skill with eq set gives nothing while its owner lacks the right weapon; one without eq still
  // reports its value.
  bool idle = value && eq && !(owner && owner->CheckWeaponFlag(Param4()));
  return idle ? 0 : value;
}

int SkillAtk::KindCode() { return KindCodeOf(type, Param0(), Param4()); }

int SkillAtk::PropBase(const Name& key) { return PropCapOf(Param6(), key); }

int SkillAtk::PropCapOf(int element, const Name& key) {
  static auto& caps = *new C::FromTable<std::vector<OrderedMap<int>>>("five_elements", [] {
    std::vector<OrderedMap<int>> tables(FiveElementsType::Max + 1);
    for (auto& row : C::Rows("five_elements"))
      tables.at(row->Int("id")) = ParsePropTable(row->Text("skillatk_max_prop"));
    return tables;
  });
  auto& tables = caps.Get();
  return element >= 0 && element < std::ssize(tables) ? tables[static_cast<size_t>(element)].Get(key) : 0;
}

float SkillAtk::CostFactor() {
  if (!owner) return 1;
  // Relies on the weapon talents being numbered in a row, in the order of ToIndex. Talents of 0.1
  // and 0.05 leave a factor of 0.85.
  int ofWeapon = TalentKind::LearnSkillAtkQuan + WeaponTypeUtil::ToIndex(Param4());
  return 1 - (owner->GetTalentValue(TalentKind::SkillAtk) + owner->GetTalentValue(ofWeapon));
}

float SkillAtk::FpUseRate() { return owner ? owner->GetInt("fpuse") / 1000.0f : 0; }
