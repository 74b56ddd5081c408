// Anything that a role can hold or be: skills, equipment, items, money, states, talents, buildings, and roles
// themselves. ThingFactory makes them; a role holds them under their `id` and saves them with itself.
#pragma once
#include "Game/Entity/BaseBattleObject.h"

class Role;

// One bit each; together they serve as filters.
struct ThingTypes {
  enum Type : int {
    None = 0,
    Skill = 1,
    Equipment = 2,
    Item = 4,
    Event = 8,
    Special = 16,  // counters such as money
    RoleState = 32,
    Role = 64,
    Talent = 128,
    Building = 256,
    All = 511,
    AllExceptSkill = 510,
    AllCanSee = 383,
  };
};
using ThingType = ThingTypes::Type;

// How a battle weighs the damage of a weapon or skill.
enum class DamageType { None, Physic, Magic };

class Thing : public BaseBattleObject {
 public:
  std::string id;  // where its owner keeps it: the `tid` of what stacks, else a temporary number below 0
  ThingType type = ThingType::Special;
  int count = 1;
  std::string param1, param2;  // given by whoever made the thing
  bool eq = true;              // worn or in use
  bool lk = false;             // locked by the player
  Weak<Role> owner;
  std::string customName, customIcon;
  int quality = -1;      // a grade given in play; -1 is that of the row
  bool inherit = false;  // passes to the next generation
  bool canEq = true;

  // All prices are scaled by it; the session sets it.
  static inline float priceRate = 0;

  void Init() override;
  void Fields(Record& r) override;
  std::string TableName() override { return "thing"; }
  Ref<JsonObject> ConfigRow() override;
  std::string DisplayName() override;
  std::string Icon() override;
  void SetCustomName(const std::string& name) override;
  void SetIcon(const std::string& icon) override;

  // In its owner's hands. A change of the count is announced by the owner.
  void SetOwner(Role* role);
  virtual void OnOwnerSet() {}
  void SetCount(int n);
  void SetInherit(bool value);
  virtual void UpdateRound() {}  // once a year
  virtual void Use(Role* user) {}
  virtual bool Helps(Role& who) { return true; }  // now: nobody needs a salve who is well

  // Wearing. Only one thing of a kind and sub-kind is worn at a time.
  virtual bool IsEquipKind() { return false; }  // acts only while it is worn
  virtual bool CanEquip() { return canEq; }
  virtual void SetCanEquip(bool value) { Change(canEq, value); }
  virtual void SetEquipped(bool value);
  virtual Ref<Thing> UnequipSameKind();  // the last one that was taken off
  virtual bool CanLock() { return false; }
  void SetLocked(bool value) { Change(lk, value); }

  // Grade, price and properties. Property entries count from grade 1 on.
  virtual int Quality();
  virtual void SetQuality(int value);
  virtual int BasePrice();
  virtual int Price() { return BasePrice(); }
  int GetPropValue(const Name& key, int def = 0) override;  // with the thing's own rate
  virtual int GetEntryProp(const Name& key, int def = 0);   // stored, and what the entries add
  virtual int ApplyPropRate(const Name& key, int value);
  virtual int ActiveEntryCount() { return -2; }  // -1 all, -2 none

  // What the row says.
  int Param0() { return Column("param0").ToInt(); }  // the sub-kind
  virtual int KindCode() { return KindCodeOf(type, Param0(), 0); }
  bool IsUnique() { return Column("unique").ToInt() == 1; }
  bool IsGeneratedId() { return IsGeneratedIdOf(tid); }
  int UseType() { return Column("use").ToInt(); }
  bool IsUsable() { return UseType() == 1; }
  int UseBattle() { return Column("use_battle").ToInt(); }
  bool CanUseInBattle() { return UseBattle() > 0; }
  bool AiUsesInBattle() { return UseBattle() == 1; }
  int UseMax();  // with what was bought; below 1 there is no limit
  bool IsAutoUse() { return Column("auto_use").ToInt() == 1; }
  int DropDelete() { return Column("drop_delete").ToInt(); }
  ::DamageType DamageType() { return static_cast<::DamageType>(Column("damage_type").ToInt()); }
  int ShowType() { return Column("show_type").ToInt(); }

  // By id alone.
  static Ref<JsonObject> GetConfigData(const std::string& id);
  static std::string TableOfId(const std::string& id);
  // Servers and other players may speak of things that only a newer game knows.
  static bool IsKnown(const std::string& id);
  static std::string KnownOf(const std::string& things);  // "3001-2;3002"
  static ThingType GetTypeOfId(const std::string& id);
  static bool IsGeneratedIdOf(const std::string& id);  // its row was made during the life
  static bool IsUniqueOf(const std::string& id);
  static bool IsKindFive(const std::string& id);  // a counter such as money
  static std::string GetShowName(const std::string& id);
  static int UseMaxOf(const std::string& id);
  static int GetPrice(const Ref<JsonObject>& row);
  static int KindCodeOf(int type, int sub, int n) { return type * 1000 + sub * 100 + n * 10; }

 private:
  template <class T>
  void Change(T& field, T value) {
    needSave |= field != value;
    field = value;
  }
};

namespace GameUtil {
// The order of lists of things: below 0 puts `a` first.
int CompareThings(Thing* a, Thing* b);
}  // namespace GameUtil
