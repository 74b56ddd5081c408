// A game object with a table of named whole numbers: the fighting values of roles, things, places and passes, and any
// other number that the game stores on them. Only what differs from the row is saved.
//
// Four ways to read a property: GetProp what is stored; GetPropValue what it is worth on this object; GetInt with
// everything that adds to it, and 0 when there is none; GetVar as text, for text templates and scripts.
#pragma once
#include <array>
#include <span>

#include "Game/Common/IEventVar.h"
#include "Game/Entity/BaseObject.h"

class BaseBattleObject : public BaseObject, public IEventVar {
 public:
  // Property keys. The nine fighting values are what rows supply and power weighs; rates (key + "_t" of a thing, key +
  // "_p" of a role) scale the fight keys.
  static constexpr std::array<Name, 9> BaseKeys{"atk", "def", "hit", "evd", "blk", "crit", "critdef", "asp", "iq"};
  static constexpr std::array<Name, 18> FightKeys{"atk",     "def",   "hit", "evd",    "blk",   "crit",
                                                  "critdef", "asp",   "iq",  "fpuse",  "fpmax", "fplimit",
                                                  "fpatk",   "fpout", "air", "fpmake", "iq_fo", "iq_dao"};
  // Held in thousandths, as all keys are that end in "_p" or "_t"; and in hundredths.
  static constexpr std::array<Name, 12> PerMilleKeys{"fpuse",   "fpatk",  "fpout", "air",      "fpmake", "use_fp0",
                                                     "use_fp1", "r_mind", "r_fp",  "r_contri", "r_m",    "r_feel"};
  static constexpr std::array<Name, 9> PercentKeys{"crit_times", "dmg_back",  "dmg_add", "dmg_sub", "eff_atk",
                                                   "eff_buf",    "eff_debuf", "drain",   "drain_m"};
  static constexpr std::array<Name, 4> EffectKeys{"eff_buf", "eff_debuf", "eff_atk", "eff9"};
  static constexpr int BasePropCount = 9;
  // The place of a key in such a list, or -1.
  static int IndexOf(std::span<const Name> keys, const Name& key);
  static bool Has(std::span<const Name> keys, const Name& key) { return IndexOf(keys, key) >= 0; }

  void Init() override;
  void Fields(Record& r) override;
  bool DiffersFromConfig() override { return !props.Empty(); }

  int GetProp(const Name& key, int def = 0);
  virtual int GetPropValue(const Name& key, int def = 0) { return GetProp(key, def); }
  virtual int GetInt(const Name& key) { return GetPropValue(key, 0); }
  virtual void SetProp(const Name& key, int value);
  virtual void AddProp(const Name& key, int delta);
  std::string GetVar(const std::string& key) override;
  void SetVar(const std::string& key, const std::string& value) override;

  int Atk() { return GetInt("atk"); }
  int Def() { return GetInt("def"); }
  int Hit() { return GetInt("hit"); }
  int Evd() { return GetInt("evd"); }
  int Blk() { return GetInt("blk"); }
  int Crit() { return GetInt("crit"); }
  int Critdef() { return GetInt("critdef"); }
  int Asp() { return GetInt("asp"); }
  int Iq() { return GetInt("iq"); }
  float CritTimes() { return GetInt("crit_times") / 100.0f; }
  float DrainRate() { return GetInt("drain") / 100.0f; }
  float DrainMRate() { return GetInt("drain_m") / 100.0f; }

  // The combat power shown everywhere, and the same weights over GetPropValue.
  virtual int Power() { return CalcPower(); }
  virtual int CalcPower();
  virtual int BasePower() { return CalcBasePower(); }
  virtual int CalcBasePower();

  // The battle time between two actions.
  virtual float ActionInterval() { return IntervalOfSpeed(Asp()); }
  static float IntervalOfSpeed(int asp);

  // How properties are shown.
  static std::string GetPropName(std::string_view key);
  static std::string FormatPropValue(std::string_view key, int value);
  static bool IsPerMilleProp(std::string_view key);
  static bool IsPercentProp(std::string_view key);

 protected:
  void LoadConfigProps();
  OrderedMap<int> props;
};
