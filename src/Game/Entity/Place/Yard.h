// Where common people train a skill of their place, as far as the place understands it. With it each of them is worth
// more.
#pragma once
#include "Game/Entity/Place/Building.h"

class Skill;

class Yard : public Building {
 public:
  std::vector<Cost> Costs() override;

  // What is trained, and with what: things that the place holds. They may change only so often.
  const std::string& SkillId() { return param1; }
  const std::string& WeaponId() { return param2; }
  Found<Skill> Trained() { return TrainedAs(param1); }
  Found<Skill> TrainedAs(const std::string& skillId);
  static bool NeedsWeapon(Skill& skill);
  std::vector<Ref<Thing>> WeaponsFor(const std::string& skillId);
  bool CanChangeTarget();
  void SetTarget(const std::string& skillId, const std::string& weaponId);
  void Carry(const std::string& thingId, bool on);  // in fights, too; else it lies in the stores
  void PutDown() override;
  int Stamp() { return Value(param3).ToInt(); }  // the year of the last change

  // How many may train it with that weapon; the refusal says why none.
  std::string PeopleRefusal(const std::string& skillId, const std::string& weaponId);
  int MostPeople(const std::string& skillId, const std::string& weaponId);
  // What so many people make of a year.
  void TrainCalc(int n, const std::string& skillId, int& coppers, int& effort);

 protected:
  float Upkeep() override { return Place::TrainUpkeep(); }
  void Work(Place& place, Role& folk) override;

 private:
  int Weapons(const std::string& weaponId);
  float Train(Place& place, Role& folk, Skill& skill, int trainees);
};
