// What lies in the stores of a place, and how its members take it: for merit, when their post is high enough. Fine gear
// that leaves the stores may turn out finer, and surely does after some tries.
#pragma once
#include "Game/Entity/Place/Place.h"

class Stores {
 public:
  explicit Stores(Place& place) : place_(place) {}

  static bool IsOffered(Thing& thing);
  bool Compare(Thing& a, Thing& b);  // what takes a higher post comes first, then the dearer

  std::string Refusal(Thing& thing);  // why the player can't take one, or ""
  int Most(Thing& thing);
  struct Taken {
    int count = 0, finer = 0;
  };
  Taken Take(Thing& thing, int count);
  static int SureWithin();  // tries

 private:
  static bool MayTurnOutFiner(Thing& thing);
  static bool TurnsOutFiner(Thing& piece);

  Place& place_;
};
