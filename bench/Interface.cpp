// A frame of the home page drawn from its scene objects, beside its floor: the same graphics given to the painter from
// a list; and one of a battle, which may take no longer. Then frames in which nothing is drawn: one with 10,000
// components that want to be called, and a still screen.
#include <benchmark/benchmark.h>

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Interface.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/ScrollView.h"
#include "Game/Account/DataSystem.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "bench/Life.h"

namespace {
struct Home {
  Home() {
    life.driver.Step(20);          // the year tells itself
    App::UI()->HideAll("UIGame");  // the questions of a first year
    MainLoop::draw = Interface::Draw;
    MainLoop::Step(0.01);
  }
  Life life{0};
  Ref<SceneObject> page = App::UI()->GetWindow("UIGame")->Owner();
};

void Drawn(benchmark::State& state) {
  Home home;
  for (auto _ : state) {
    SceneObject::Redraw();
    MainLoop::Step(0.01);
  }
}

void DrawnFloor(benchmark::State& state) {
  Home home;
  struct Item {
    Graphic* graphic;
    Placement place;
    Rect area;
  };
  std::vector<Item> items;
  for (auto* g : home.page->GetAllBelow<Graphic>()) {
    auto view = g->Owner()->GetAbove<ScrollView>();
    if (!view || view->View().Overlaps(g->Owner()->WorldArea()))
      items.push_back({g, g->Owner()->ToWorld(), g->Owner()->Area()});
  }
  for (auto _ : state)
    Screen::Draw(
        [&](Painter& painter) {
          for (auto& i : items) {
            painter.Place(i.place);
            i.graphic->Draw(painter, i.area);
          }
        },
        Color::Named("ground"));
}

// Six against six while they fight, with their strokes, numbers and states.
void TwelveFighters(benchmark::State& state) {
  Home home;
  App::Data()->SetAutoBattle(true);
  home.life.game.player->SetAge(30);
  std::vector<Ref<Role>> people;
  for (auto& row : RoleSystem::active->AllHumanData())
    if (Ref<Role> role = RoleSystem::active->GetRole(row->Text("id")); role->MayFight() && people.size() < 11)
      people.push_back(role);
  auto begin = [&] {
    BattleGroup::Roles mine{home.life.game.player}, others;
    for (size_t i = 0; i < people.size(); ++i) (i % 2 || mine.size() > 5 ? others : mine).push_back(people[i]);
    auto battle = Make<BattleInfo>(BattleInfo::Params(),
                                   BattleInfo::Groups{Make<BattleGroup>(mine, 0), Make<BattleGroup>(others, 1)});
    BattleSystem::active->StartBattle({&home.life.game, [] {}}, battle);
    for (int i = 0; i < 100 && !App::UI()->IsShowing("UIBattle"); ++i) MainLoop::Step(0.016);
  };
  begin();
  for (auto _ : state) {
    MainLoop::Step(0.016);
    if (App::UI()->IsShowing("UIBattle")) continue;
    state.PauseTiming();
    App::UI()->HideAll("UIGame");
    begin();
    state.ResumeTiming();
  }
}

void LaidOut(benchmark::State& state) {
  Home home;
  for (auto _ : state) LayoutGroup::RebuildNow(home.page.Get());
}

void Still(benchmark::State& state) {
  Home home;
  for (auto _ : state) MainLoop::Step(0.01);
}

struct Busy : Component {
  Busy() : Component(kFrame) {}
  void Frame() override { benchmark::DoNotOptimize(++frames); }
  int frames = 0;
};

void ManyComponents(benchmark::State& state) {
  for (int i = 0; i < 1000; ++i) {
    auto o = SceneObject::New("o");
    for (int k = 0; k < 10; ++k) o->Add<Busy>();
  }
  MainLoop::Step(0.01);
  for (auto _ : state) MainLoop::Step(0.01);
  Scenes::Clear();
}
}  // namespace

BENCHMARK(Drawn)->Name("home page drawn")->Unit(benchmark::kMicrosecond);
BENCHMARK(DrawnFloor)->Name("home page drawn, floor")->Unit(benchmark::kMicrosecond);
BENCHMARK(TwelveFighters)->Name("a battle of twelve")->Unit(benchmark::kMicrosecond);
BENCHMARK(LaidOut)->Name("home page laid out anew")->Unit(benchmark::kMicrosecond);
BENCHMARK(Still)->Name("still home page")->Unit(benchmark::kMicrosecond);
BENCHMARK(ManyComponents)->Name("10,000 components called")->Unit(benchmark::kMicrosecond);
