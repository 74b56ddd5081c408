// What a fight that matters to the player has come to. The chronicle opens a page for it, and goes on when it is
// closed.
#pragma once
#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"

class Role;
class Thing;

class BattleEnd : public Object {
 public:
  enum class Outcome { Won, Lost, Drawn };

  Outcome outcome = Outcome::Won;
  Ref<Role> player, opponent;
  std::vector<Ref<Thing>> loot;
  int64_t paid = 0, health = 0;  // money left behind; health gained or lost
  GameCallback closed;

  static inline Ref<BattleEnd> shown;  // by the window
  void Open(GameCallback whenClosed);
};
