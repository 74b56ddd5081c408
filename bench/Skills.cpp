// The page of skills for whoever knows two hundred. Its floor is a plain list of as many things.
#include <benchmark/benchmark.h>

#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/System/Skill/SkillSystem.h"
#include "UI/Growth/UIPageSkill.h"
#include "bench/Life.h"

namespace {
struct Scholar : Life {
  Scholar() : Life(0) {
    constexpr int kSkills = 200;
    auto source = As<Skill>(Ref<Thing>(game.player->GetSkill(SkillKind::Atk).Get()));
    // i % 7 runs through 0 to 6, so among the 200 skills the values 0 to 3 come 29 times each and
    // 4 to 6 come 28 times.
    for (int i = 0; i < kSkills; ++i)
      game.player->AddThing(SkillSystem::active->RandomSkill(source.Get(), 1, "", "", i % 7)->Text("id"), 1);
    GameUtil::ShowWindow("UIGame", "1");
    driver.Step(1);
    // Looked up only after the window was shown and a step has run; at(0) throws if there is no
    // such page.
    page = Scenes::All<UIPageSkill>().at(0);
    list = page->Owner()->GetBelow<ListCtrl>();
  }
  Weak<UIPageSkill> page;
  Weak<ListCtrl> list;
};

void ShowSkills(benchmark::State& state) {
  Scholar scholar;
  for (auto _ : state) {
    scholar.page->OnTabSub(1);
    MainLoop::Step(0.016);
  }
}

void ShowPlainList(benchmark::State& state) {  // the floor
  Scholar scholar;
  scholar.list->itemPrefabs = {Templates::Load("Prefab/UIThingItem")};
  // The cache is off while the old rows go, so that none made from the former prefab is kept for
  // reuse among the new ones.
  scholar.list->useItemCache = false;
  scholar.list->Remove(-1);
  scholar.list->useItemCache = true;
  for (auto _ : state) {
    scholar.list->UpdateData();
    MainLoop::Step(0.016);
  }
}
}  // namespace

BENCHMARK(ShowSkills)->Unit(benchmark::kMillisecond);
BENCHMARK(ShowPlainList)->Unit(benchmark::kMillisecond);
