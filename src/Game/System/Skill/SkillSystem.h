// Pools of skills, sub-types of skills, and the rows of skills that the player makes up.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

class Role;
class Skill;

class SkillSystem : public GameSystem {
 public:
  static inline Weak<SkillSystem> active;

  // The pools beside the worn skill, by SkillKind: how many seats, and how many different kinds and how many full
  // skills count towards their two bonuses. Seat 0 is the worn one.
  static int PoolMax(int kind);
  static int PoolTypeMax(int kind);
  static int PoolFullMax(int kind);
  static float PoolTypeRatio(int kind);
  static float PoolFullRatio(int kind);
  static float GetPoolRatio(int kind, int slot);  // of what a skill there is worth

  // What somebody's pool is worth, by whatever each skill in it is.
  struct PoolWorth {
    int kinds = 0, kindsMost = 0, full = 0, fullMost = 0;  // how many count towards each bonus, and could
    float kindsBonus = 0, fullBonus = 0;
    int sum = 0;
  };
  static PoolWorth WeighPool(Role& role, int kind, const std::function<int(Skill&)>& worthOf);
  // Those that somebody has mastered to the last star, but for the plainest and those that were made up.
  static int FullSkills(Role& role, int kind);

  // Sub-types: weapons of attack skills, schools of breathing. Rows keep a weapon's flag, lists its index.
  static int GetSkillSubType(const Ref<JsonObject>& row);
  static int GetSkillSubType(Skill* skill);
  static int GetSkillSubTypeIndex(Skill* skill);
  static void SetSkillSubType(const Ref<JsonObject>& row, int subType);
  static int GetSkillSubIndex(const Ref<JsonObject>& row);  // of the table of caps
  static int ConvertSkillSubType(int kind, int index);
  static std::vector<std::string> GetSkillSubTypeNames(int kind);
  static std::string GetSkillSubTypeName(int kind, int index);
  static int GetSkillMaxProp(int kind, const std::string& key, int subIndex);

  // The row of a new skill, made from one that the player masters. Empty names and icons, and a grade of -1, are left
  // to chance.
  Ref<JsonObject> RandomSkill(Skill* source, int subTypeIndex, const std::string& name, const std::string& icon,
                              int grade = -1);
  // Forgets it: nobody knows it any more.
  void RemoveSkill(const std::string& tid);
  // Which rows lend names and icons to an attack skill: those of the same weapon.
  static std::function<bool(const Ref<JsonObject>&)> LendersFor(Skill& source, int subTypeIndex);

  void _Init() override;
};

namespace GameUtil {
void DeleteSkill(Skill* skill, GameCallback callback = nullptr);  // one that was made
}  // namespace GameUtil
