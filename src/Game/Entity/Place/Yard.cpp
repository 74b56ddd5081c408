/*
 * Trains people in a skill that the place holds, raising the skill's own level up to the whole
 * levels of the train value that a Study builds up. param1 holds the skill, param2 the weapon and
 * param3 the year they were set; SetTarget() changes all three together and moves the equipped
 * mark from the old things to the new. Work() settles how many can train and leaves the spending
 * to Train(). TrainCalc() and MostPeople() also answer for targets that aren't set yet.
 */
#include "Game/Entity/Place/Yard.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

std::vector<Building::Cost> Yard::Costs() {
  auto costs = Building::Costs();
  if (Trained()) costs.push_back({4335, money});
  return costs;
}

// The target.

Found<Skill> Yard::TrainedAs(const std::string& skillId) {
  return owner && !skillId.empty() ? dynamic_cast<Skill*>(owner->GetThing(skillId).Get()) : nullptr;
}

// A nonzero param4 of an attack skill is the weapon type it asks for; WeaponsFor() matches it with
// the weapon's param5.
bool Yard::NeedsWeapon(Skill& skill) { return skill.SkillType() == SkillKind::Atk && skill.Column("param4").ToInt(); }

std::vector<Ref<Thing>> Yard::WeaponsFor(const std::string& skillId) {
  auto place = Home();
  auto skill = TrainedAs(skillId);
  if (!place || !skill || !NeedsWeapon(*skill)) return {};
  auto weapons = place->TrainWeapons();
  std::erase_if(weapons, [&](auto& weapon) {
    return !WeaponTypeUtil::Fits(skill->Column("param4").ToInt(), weapon->Column("param5").ToInt());
  });
  return weapons;
}

int Yard::Weapons(const std::string& weaponId) { return owner && !weaponId.empty() ? owner->CountOf(weaponId) : 0; }

bool Yard::CanChangeTarget() {
  const int now = GameUtil::CurGame()->round;
  // Free when never set, within the year of the change, and once more than the fixed years have
  // passed: set in year 10 with 3 years, it opens again in year 14.
  return !Stamp() || Stamp() == now || Stamp() + C::GlobalInt(Constant::TrainingChangeYears) < now;
}

void Yard::SetTarget(const std::string& skillId, const std::string& weaponId) {
  // Setting the same target again mustn't renew the year in param3.
  if (skillId == param1 && weaponId == param2) return;
  // Must come before the new ids are stored, as it reads the old ones from param1 and param2.
  PutDown();
  param1 = skillId;
  param2 = weaponId;
  param3 = std::to_string(GameUtil::CurGame()->round);
  for (auto& thing : {param1, param2}) Carry(thing, true);
  needSave = true;
}

// What the people train with they also carry, as long as nobody tells them otherwise, and it makes them stronger.
void Yard::Carry(const std::string& thingId, bool on) {
  if (auto thing = owner && !thingId.empty() ? owner->GetThing(thingId) : nullptr) thing->SetEquipped(on);
}

void Yard::PutDown() {
  for (auto& thing : {param1, param2}) Carry(thing, false);
}

std::string Yard::PeopleRefusal(const std::string& skillId, const std::string& weaponId) {
  auto skill = TrainedAs(skillId);
  if (!skill) return C::Text(3721);
  return NeedsWeapon(*skill) && Weapons(weaponId) < 1 ? C::Text(3722) : "";
}

int Yard::MostPeople(const std::string& skillId, const std::string& weaponId) {
  auto place = Home();
  if (!place || !PeopleRefusal(skillId, weaponId).empty()) return 0;
  // TrainedAs() finds the skill here, because an empty refusal means that it was found.
  const int room = NeedsWeapon(*TrainedAs(skillId)) ? std::min(Capacity(), Weapons(weaponId)) : Capacity();
  return place->Hands(people, room);
}

void Yard::TrainCalc(int n, const std::string& skillId, int& coppers, int& effort) {
  coppers = effort = 0;
  auto skill = TrainedAs(skillId);
  auto place = Home();
  if (!skill || !place || skill->Level() >= Truncate(place->TrainValue(skillId))) return;
  const int64_t room = Capacity(), whole = skill->LevelMindCost() * room;
  if (whole < 1) return;
  const auto missing = TruncateLong(std::max(1 - skill->Prog(), 0.01f) * static_cast<double>(whole));
  // With Capacity() 20 and a mind cost of 50, whole is 1000; at Prog() 0.5 there are 500 missing.
  // Eight people with 40 each give 320, and at a money cost of 10 that is 320 * 200 / 1000 = 64
  // coppers.
  const int64_t given = std::min(std::max<int64_t>(1, missing), n * owner->GetMind());
  const int64_t price = given * (room * skill->LevelMoneyCost()) / whole;
  coppers = given ? std::max(1, GameUtil::CapToInt(price, false)) : 0;  // for nothing nobody trains
  effort = GameUtil::CapToInt(given, false);
}

// Its year.

void Yard::Work(Place& place, Role& folk) {
  auto skill = Trained();
  if (people < 1 || folk.count < 1 || !skill) return;
  int trainees = std::min(people, folk.count);
  if (NeedsWeapon(*skill)) trainees = std::min(trainees, Weapons(param2));
  if (trainees < 1) return Tell(C::Format(4037, {people}), Lack::Material);
  // Read before Train(), so that the difference shows what the training added.
  const int64_t before = place.TotalPower();
  if (Train(place, folk, *skill, trainees) > 0) {
    const float grown = static_cast<float>(skill->Level()) + skill->Prog();
    const int64_t stronger = place.TotalPower() - before;  // by nothing when they don't take it along into fights
    return Tell(C::Format(stronger ? 3741 : 27221, {trainees, skill->DisplayName(), FixedText(grown, 3),
                                                    GameUtil::BigNumText(stronger, 1, true)}));
  }
  if (skill->Level() < Truncate(place.TrainValue(param1)))
    Tell(C::Format(3742, {trainees, skill->DisplayName()}), folk.Money() < 1 ? Lack::Money : Lack::Nothing);
}

// So many people with a year's effort each, as long as the money lasts. What is just short of a level may turn out a
// little better or worse than it was paid for.
float Yard::Train(Place& place, Role& folk, Skill& skill, int trainees) {
  // Only whole levels count: a train value of 3.7 lets the skill reach 3.
  const int most = Truncate(place.TrainValue(param1));
  int64_t effort = trainees * folk.GetMind(), left = money;
  float gained = 0;
  while (left > 0 && effort > 0 && skill.Level() < most) {
    const int64_t whole = int64_t{Capacity()} * skill.LevelMindCost();
    if (whole < 1) break;
    const float missing = 1 - skill.Prog();
    const int64_t wanted = std::max<int64_t>(1, TruncateLong(missing * static_cast<double>(whole)));
    const int64_t given = std::min(wanted, effort);
    const int64_t price = int64_t{Capacity()} * skill.LevelMoneyCost() * given / whole;
    float step = std::min(static_cast<float>(given) / static_cast<float>(whole), missing);
    int64_t paid = price;
    // The effort ends in this step, so all the money left is spent. With 200 left and a price of
    // 190, spare is 0.05 and up to 0.05 of a level is added; a large shortfall takes off up to
    // 0.1. The loop condition keeps left above 0 for the division.
    if (wanted >= effort && left != price) {
      const float spare = std::clamp(static_cast<float>(left - price) / static_cast<float>(left), -0.1f, 0.1f);
      step += Common::Rand(std::abs(spare), 0.0f) * (spare < 0 ? -1.0f : 1.0f);
      paid = left;
    }
    if (step <= 0 || left < paid || folk.Money() < paid) break;
    place.SpendMoney(ClampToInt(paid));
    left -= paid;
    effort -= given;
    step = std::min(step, static_cast<float>(most - skill.Level()) - skill.Prog());  // a sum would lose the last sliver
    skill.SetProg(skill.Prog() + step);
    // Follows SetProg() because it counts from the new level: 7 gives star 1, 8 gives star 2.
    skill.SetStar(skill.Level() / 4);
    gained += step;
  }
  return gained;
}
