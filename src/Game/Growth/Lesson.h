// A lesson from one's master in a skill that one doesn't know yet. It takes a tenth of what the master owns, also when
// it wasn't understood. What both know is practised together: Practice.
#pragma once
#include "Game/Entity/Thing.h"
#include "Game/Growth/Step.h"

class Lesson {
 public:
  explicit Lesson(Thing& skill) : skill_(&skill) {}  // the master's

  static bool IsMaster(Role& somebody);  // of the player
  Step Next() const;
  // Pays, and says how it went or why not. True when it was understood.
  bool Take();

 private:
  Ref<Thing> skill_;
};
