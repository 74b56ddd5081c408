// Pools of skills, sub-types of skills, and skills that the player invents.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "GameFramework/Small/GameSystem.h"

class Skill;

class SkillSystem : public GameSystem {
 public:
  static inline Weak<SkillSystem> active;

  // The pools beside the worn skill, by SkillKind. Slot 0 is the worn one.
  const std::vector<int>& PoolMax();
  const std::vector<int>& PoolTypeMax();
  const std::vector<int>& PoolFullMax();
  const std::vector<float>& PoolTypeRatio();
  const std::vector<float>& PoolFullRatio();
  float GetPoolRatio(int kind, int slot);

  // Sub-types: weapons of attack skills, schools of inner energy.
  static int GetSkillSubType(const Ref<JsonObject>& row);
  static int GetSkillSubType(Skill* skill);
  static void SetSkillSubType(const Ref<JsonObject>& row, int subType);
  static int GetSkillSubIndex(const Ref<JsonObject>& row);
  static int ConvertSkillSubType(int kind, int index);
  static std::vector<std::string> GetSkillSubTypeNames(int kind);
  static std::string GetSkillSubTypeName(int kind, int index);
  static int GetSkillMaxProp(int kind, const std::string& key, int subIndex);

  // A new skill from one that the player masters. Empty names and icons, and a grade of -1, are left to chance.
  Ref<JsonObject> RandomSkill(Skill* source, int subTypeIndex, const std::string& name, const std::string& icon,
                              int grade = -1);
  void RemoveSkill(const std::string& tid);
  static inline Weak<Skill> filterSkill;  // what names and icons are drawn for
  static inline int filterTypeIndex = 0;
  static bool FilterRand(const Ref<JsonObject>& row);

  void _Init() override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  std::vector<int> poolMax, poolTypeMax, poolFullMax;
  std::vector<float> poolTypeRatio, poolFullRatio;
  std::vector<std::vector<float>> poolRatios;
};
