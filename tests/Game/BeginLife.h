// A life in the first slot, begun through the title and without the opening story.
#pragma once
#include "Engine/Drive/Driver.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

inline void BeginLife(Driver& driver) {
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(1);
  GameUtil::CurGame()->StartGame();
  GameUtil::CurGame()->SetStat("named", 1);
}

// One that begins as players begin it: after the story and the questions, at home.
inline void BeginLifeAtHome(Driver& driver) {
  driver.Tap("start");
  driver.Tap("ok");
  driver.Step(3);
  driver.Tap("UIStory/ground");  // all of the story at once
  driver.Step(1);
  for (auto answer : {"btnSkip", "UIDialogUserEdit/ok", "btnOk", "btnNeutral"}) {
    if (driver.Find(answer)) driver.Tap(answer);
    driver.Step(2);
  }
}
