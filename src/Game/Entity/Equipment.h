// Weapons, hidden weapons, armour and things with one special use.
#pragma once
#include <optional>

#include "Game/Entity/ThingItem.h"

class RoleState;

class Equipment : public ThingItem {
 public:
  enum EquipmentKind : int { Weapon = 0, HideWeapon = 1, Shield = 2, Speicial = 9 };
  enum Material : int { Default = 0, DarkSteel = 1, Jade = 2, Gold = 3, Iron = 4, Wood = 5 };

  void Init() override;
  void Fields(Record& r) override;
  std::string Desc() override;
  void SetEquipped(bool value) override;
  void Use(Role* target) override;
  int Price() override;
  bool CanLock() override { return true; }
  bool IsEquipKind() override { return true; }
  int PropBase(const Name& key) override;
  int CalcProp(const Name& key, float level = -1) override;

  EquipmentKind Kind() { return static_cast<EquipmentKind>(Param0()); }
  int Param5() { return Column("param5").ToInt(); }                             // a weapon's WeaponType
  int Param6() { return Kind() == HideWeapon ? Column("param6").ToInt() : 0; }  // how well it hits
  std::string ThrownState() { return Column("param5").ToStr(); }                // what a hidden weapon lays on
  bool IsTop();

  // A hidden weapon leaves a state on whom it meets.
  Ref<RoleState> Throw(Role* target);

  // Forging: which material it takes, and what it is worth as material for others.
  struct MaterialWorth {
    Material material;
    float rate;
  };
  const std::vector<MaterialWorth>& Materials();  // in the order of the row
  Material MainMaterial();
  float MaterialRate(Material material);
  std::string MaterialName();
  int UpgradeCost() { return UpgradeCostAt(Level()); }
  int UpgradeCostAt(int level);  // in points of material, for the next one
  int PowerAt(float level);      // its own; nothing changes by asking
  void SetUpCrit(int value);     // lucky strikes of the hammer, each of which raises all properties
  int UpCrit() { return upCrit; }
  static float UpCritRate();
  static const std::vector<float>& ImproveBounds();  // pairs of lower and upper bound, by grade

 private:
  std::optional<std::vector<MaterialWorth>> materials;  // once they are read
  int upCrit = 0;
};

namespace GameUtil {
// The share of a piece of gear that counts before it has a level, by grade.
const std::vector<float>& EquipQualityFactors();
}  // namespace GameUtil
