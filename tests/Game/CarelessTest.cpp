// A player who taps whatever there is, reads nothing and never waits. Nothing may fail, and the life goes on.
#include <gtest/gtest.h>

#include "Engine/Core/Dice.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Selectable.h"
#include "tests/Expected.h"

namespace {
// Plays the game through its real screen by tapping at random. WithinReach lists the controls that
// a click can hit right now; the test picks one, presses and releases it with a step between, and
// lists afresh for the next tap. The draws come from the seed, so a failing run can be repeated
// with SEED and TAPS.
struct Choice {
  std::string name;
  Vec2 point;
};

std::vector<Choice> WithinReach() {
  std::vector<Choice> choices;
  for (Selectable* control : Scenes::All<Selectable>()) {
    Vec2 point;
    // FindPoint also fills in `point`, so a control without a spot to click is left out.
    if (control->On() && control->Interactable() && EventSystem::FindPoint(control->Owner(), PointerKind::Click, point))
      choices.push_back({control->Owner()->Path(), point});
  }
  return choices;
}
}  // namespace

TEST(Life, ACarelessPlayerBreaksNothing) {
  const int taps = getenv("TAPS") ? atoi(getenv("TAPS")) : 80;
  const uint64_t seed = getenv("SEED") ? strtoull(getenv("SEED"), nullptr, 10) : 1;
  Driver driver({.seed = seed});
  driver.Allow("ui prefab of [");  // windows that are still to come
  Expected::Error("ui prefab of [");
  Dice dice(seed);
  std::string last;
  try {
    for (int i = 0; i < taps; ++i) {
      auto choices = WithinReach();
      // Waits up to 60 steps for something to tap before it counts as stuck.
      for (int waited = 0; choices.empty() && waited < 60; ++waited) {  // a story tells itself
        driver.Step(1);
        choices = WithinReach();
      }
      ASSERT_FALSE(choices.empty()) << "stuck after " << last;
      Choice one = choices[static_cast<size_t>(dice.Below(static_cast<int>(choices.size())))];
      for (const Choice& other : choices)
        if (other.name.ends_with("BtnYear") && dice.Below(3) == 0) one = other;  // years have to pass as well
      last += "\n" + one.name;
      EventSystem::Press(one.point);
      driver.Step(0.02);
      EventSystem::Release(one.point);
      // Half the time a field gets a wide character and separators, which text handling has to
      // stand.
      if (InputField::Edited() && dice.Below(2)) EventSystem::Type("柳A;<1");
      if (dice.Below(12) == 0) EventSystem::KeyDown(EventSystem::Key::Escape);
      driver.Step(dice.Below(10) ? 0.1 : 1.5);
    }
  } catch (const std::exception& e) {
    ADD_FAILURE() << e.what() << " after" << last;
  }
}
