// One's own star, the grade above levels: what the next one asks for and takes, how likely it is, and what it allows.
// What a try takes is gone either way; after so many failures in a row the next one is certain.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Step.h"

class RoleStarStep {
 public:
  enum What { Level, SkillStar, Power };
  struct Condition {
    What what = Level;
    int has = 0, needs = 0;
    bool Met() const { return has >= needs; }
  };
  enum class Outcome { Refused, Failed, Raised };

  explicit RoleStarStep(Role& role);

  bool IsTop() const { return !next_; }  // there is no star above
  std::vector<Condition> Conditions() const;
  Found<Skill> BestSkill() const;  // by its stars
  // How far levels and the stars of skills may go under the next star.
  int LevelsThen() const { return next_ ? next_->Int("max_lv") : 0; }
  int SkillStarsThen() const { return next_ ? next_->Int("max_skill_star") : 0; }

  Step Next() const;
  // Pays and tries. Says how it went, or why not.
  Outcome Take();

 private:
  void Read();
  std::string Refusal() const;
  int Cost(const Name& column) const;
  int TriesUntilSure() const;
  Outcome Refuse(const std::string& why) const;

  Ref<Role> role_;
  Ref<JsonObject> next_;  // its row
};
