// What a step of getting better would bring, asked without taking it: windows ask at every turn of a slider. The floor
// is one reading of the player's power.
#include <benchmark/benchmark.h>

#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Growth/Forging.h"
#include "Game/Growth/PetGrowth.h"
#include "Game/Growth/Practice.h"
#include "Game/Growth/RoleStarStep.h"
#include "Game/Growth/StarRaise.h"
#include "Game/Life/CurrentLife.h"
#include "bench/Life.h"

namespace {
// The base Life is constructed before the members, so the player exists by the time me is bound to
// it. Each benchmark builds its own Somebody outside the timed loop.
struct Somebody : Life {
  Role& me;
  Ref<Skill> skill;
  Ref<Equipment> sword;
  Ref<Pet> duck;
  Somebody() : Life(1), me(*GameUtil::Player()) {
    // The cast gives null for anything that is not a Skill, and skill->tid below needs a real one.
    skill = dynamic_cast<Skill*>(me.GetSkill(SkillKind::Atk).Get());
    sword = As<Equipment>(Ref<Thing>(me.GetEquipped(ThingType::Equipment, Equipment::Weapon).Get()));
    me.AddThing("2011", 3);
    me.AddThing(skill->tid, 10);
    me.SetVar("pet", "99101");
    duck = me.TeamPet().Get();
  }
};

void PowerReadOnce(benchmark::State& state) {
  Somebody life;
  for (auto _ : state) {
    // Marked dirty on each pass so that Power() is worked out anew; otherwise later passes would
    // only read the value kept from the first.
    life.me.SetPowerDirty(true);
    benchmark::DoNotOptimize(life.me.Power());
  }
}
void LevelOfASkill(benchmark::State& state) {
  Somebody life;
  // Practice is built anew on each pass, so its construction counts in the figure as well.
  for (auto _ : state) benchmark::DoNotOptimize(Practice(*life.skill).Next().power);
}
void StarOfASkill(benchmark::State& state) {
  Somebody life;
  const StarRaise raise(*life.skill);
  // What is to be given is chosen once, before the loop, so that only Next is timed.
  const auto given = raise.Enough();
  for (auto _ : state) benchmark::DoNotOptimize(raise.Next(given).power);
}
void StarOfOnesOwn(benchmark::State& state) {
  Somebody life;
  for (auto _ : state) benchmark::DoNotOptimize(RoleStarStep(life.me).Next().power);
}
void LevelOfASword(benchmark::State& state) {
  Somebody life;
  const Forging forging(*life.sword);
  const auto given = forging.Enough();
  for (auto _ : state) benchmark::DoNotOptimize(forging.Next(given).power);
}
void LevelOfAnAnimal(benchmark::State& state) {
  Somebody life;
  for (auto _ : state) benchmark::DoNotOptimize(PetGrowth(*life.duck).NextLevel().power);
}
}  // namespace

BENCHMARK(PowerReadOnce);
BENCHMARK(LevelOfASkill);
BENCHMARK(StarOfASkill);
BENCHMARK(StarOfOnesOwn);
BENCHMARK(LevelOfASword);
BENCHMARK(LevelOfAnAnimal);
