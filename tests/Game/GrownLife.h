// A player of twenty with some years' effort, in a life that has just begun.
#pragma once
#include <gtest/gtest.h>

#include "Framework/App/App.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "tests/Game/BeginLife.h"

struct GrownLife : testing::Test {
  explicit GrownLife(int64_t effort = 50000) : driver({.language = "en"}) {
    BeginLife(driver);
    App::UI()->Hide("UIStory");
    driver.Step(0.5);
    Me().SetAge(20);
    Me().SetMind(effort);
  }
  static Role& Me() { return *GameUtil::Player(); }
  // The pages of the chronicle, and whatever else asks to be read.
  void ReadOn() {
    for (UIWindow* window : App::UI()->ShowingWindows())
      if (auto* dialog = dynamic_cast<UIDialog*>(window)) dialog->OnBtnHide();
    driver.Step(0.5);
  }

  Driver driver;
};
