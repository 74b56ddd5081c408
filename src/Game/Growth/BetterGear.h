// What somebody's money would do most for at the pedlar's: what makes them strongest at once, to wear or to hold, or
// else a skill to grow into. The home page names the first to whoever stands still, and lines of the year both to
// whoever lets money lie.
#pragma once
#include <optional>

#include "Engine/Core/Object.h"

class Role;
class Thing;

struct BetterGear {
  Ref<Thing> piece;  // none when nothing that can easily be paid is any better
  int gain = 0;      // in percent of one's power

  static BetterGear For(Role& role);
  // A skill of attack that goes much further than the present one and is struck with the same weapon.
  static Ref<Thing> ManualFor(Role& role);
  std::string WayThere() const;  // the parameter of "UIShop"

  // What it would change in somebody's power in place of what they wear; none for what isn't worn for that, or what
  // their skill of attack can't be struck with.
  static std::optional<int> PowerGain(Role& role, Thing& thing);
};
