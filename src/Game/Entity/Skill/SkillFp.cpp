/*
 * Reads a breathing skill's sign, shares and caps, and turns its owner's "air" into a rate for
 * each side. Init must run first, since the balance and the rates use the shares it parses.
 */
#include "Game/Entity/Skill/SkillFp.h"

#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"

void SkillFp::Init() {
  Skill::Init();
  const auto breath = C::Fields(Column("param4"), ';');
  FpType = breath.Int(0);
  // The text "1;3;2" gives sign 1 and shares 3 and 2; a missing share stays 1.
  PosValue = breath.Int(1, PosValue);
  NegValue = breath.Int(2, NegValue);

  auto row = ConfigRow();
  for (Name key : {Name("fpatk"), Name("fpout"), Name("air"), Name("fpmake")})
    if (row && row->Has(key)) props[key] = row->Int(key);
}

std::string SkillFp::GetDesc() { return C::Format(3455, {FpTypeName()}); }

int SkillFp::PropBase(const Name& key) { return PropCapOf(School(), key); }

int SkillFp::PropCapOf(int school, const Name& key) {
  static auto& caps = *new C::FromTable<std::vector<OrderedMap<int>>>("global", [] {
    // The three tables lie under consecutive constants, in the order of the school number.
    return std::vector{ParsePropTable(C::Global(Constant::BreathingCaps)),
                       ParsePropTable(C::Global(Constant::BreathingCaps + 1)),
                       ParsePropTable(C::Global(Constant::BreathingCaps + 2))};
  });
  return school >= 0 && school < 3 ? caps.Get()[static_cast<size_t>(school)].Get(key) : 0;
}

std::string SkillFp::GetFpTypeName(int type) { return C::Text(3426 + type); }
std::string SkillFp::GetSchoolName(int school) { return C::Text(3940 + school); }

float SkillFp::Balance() { return NegValue ? static_cast<float>(PosValue) / static_cast<float>(NegValue) : 0; }
float SkillFp::AirRate() { return owner ? owner->GetInt("air") / 1000.0f : 0; }

// The side with the smaller share makes less.
float SkillFp::SideRate(int share, int other) {
  // With air at 800 and shares 1 and 2, the first side gets 0.8 * 1 / 2 = 0.4 and the other the
  // full 0.8. Equal shares both get the full rate.
  return share < other ? AirRate() * static_cast<float>(share) / static_cast<float>(other) : AirRate();
}
