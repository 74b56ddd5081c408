// Where a member works a skill of the place out, so that the yard can teach it. How far the place understands it is
// kept by the place.
#pragma once
#include "Game/Entity/Place/Building.h"

class Study : public Building {
 public:
  std::vector<Cost> Costs() override;

  const std::string& SkillId() { return param1; }
  const std::string& TeacherId() { return param2; }
  void SetTarget(const std::string& skillId, const std::string& teacherId);
  void Forget(const std::string& teacherId);  // who left the place
  Found<ThingItem> Skill(const std::string& skillId);
  int MostLevel(ThingItem& skill) { return std::min(Capacity(), skill.MaxLevel()); }
  // What finishes the level that the place is at, as far as the teacher can in a year.
  void StudyCalc(const std::string& skillId, const std::string& teacherId, int& coppers, int& effort);

 protected:
  float Upkeep() override { return static_cast<float>(Place::StudyUpkeep()); }
  void Work(Place& place, Role& folk) override;

 private:
  float Learn(Place& place, Role& folk, ThingItem& skill, Role& teacher);
};
