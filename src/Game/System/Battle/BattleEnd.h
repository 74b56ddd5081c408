// What a fight that matters to the player has come to. The chronicle opens a page for it, and goes on when it is
// closed.
#pragma once
#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"

class BattleInfo;
class Role;

class BattleEnd : public Object {
 public:
  enum class Outcome { Won, Lost, Drawn };

  Outcome outcome = Outcome::Won;
  Ref<Role> player, opponent;
  Ref<BattleInfo> battle;  // what it brought and cost
  std::string story;       // what is told of it; "" for one of the stories that fit any fight
  GameCallback closed;

  static inline Ref<BattleEnd> shown;  // by the window
  void Open(GameCallback whenClosed);
};
