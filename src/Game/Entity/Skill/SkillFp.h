// A technique of inner energy.
#pragma once
#include "Engine/Core/Geometry.h"
#include "Game/Entity/Skill/Skill.h"

enum class FpSchool { None, Fo, Dao };

class SkillFp : public Skill {
 public:
  int FpType = 0;  // its sign: -1, 0 or 1
  // Shares of positive and negative energy; they count as equal until Init reads others from the
  // table row.
  int PosValue = 1, NegValue = 1;

  void Init() override;
  std::string GetDesc() override;
  int PropBase(const Name& key) override;
  static int PropCapOf(int school, const Name& key);

  int FpLimit() { return GetPropValue("fplimit"); }
  std::string FpTypeName() { return GetFpTypeName(FpType); }
  static std::string GetFpTypeName(int type);
  int School() { return Column("param6").ToInt(); }
  std::string SchoolName() { return GetSchoolName(School()); }
  static std::string GetSchoolName(int school);

  // How well it makes energy of either sign.
  float Balance();
  // The owner's "air" is in thousandths, so 800 gives 0.8; without an owner the rate is 0.
  float AirRate();
  // The side's own share goes first; swapped arguments would cut the wrong side.
  float PosRate() { return SideRate(PosValue, NegValue); }
  float NegRate() { return SideRate(NegValue, PosValue); }

 private:
  float SideRate(int share, int other);
};
