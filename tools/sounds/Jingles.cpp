#include "Score.h"
#include "Sounds.h"

namespace {

constexpr double kG3 = 196.0, kC4 = 261.63;

Clip Finished(const Piece& piece) {
  Clip clip = Play(piece);
  clip.AddRoom(0.13, 1.6);
  clip.Finish(-21, 1);
  return clip;
}

// Up and home, with the drum.
Clip BattleWon() {
  return Finished({kC4,
                   104,
                   4,
                   {{ShortString, 0.9, -0.2, "5,_ 1_ 2_ 3_ 5 /6 | 1'+5+3 -"},
                    {SilkString, 0.6, 0.2, "1, 5, 2, 5, | 1,+5, -"},
                    {Drum, 0.35, 0, "1, 0 5,,_ 5,,_ 0 | 1, 0"}}});
}

// The same steps, going down and not quite arriving.
Clip BattleLost() {
  return Finished({kC4,
                   76,
                   4,
                   {{SilkString, 0.9, -0.2, "5_ 3_ 2 /1 6, | /5, -"},
                    {SilkString, 0.6, 0.2, "6,, - 3, - | 2,+6, -"},
                    {Drum, 0.25, 0, "0 0 0 0 | 5,, 0"}}});
}

// Two answers to one question; both stay where they were.
Clip BattleDrawn() {
  return Finished({kC4,
                   88,
                   4,
                   {{ShortString, 0.9, -0.5, "2_ 3_ 5 0 0 | 2 -"},
                    {SilkString, 0.8, 0.5, "0 0 2,_ 3,_ 5, | 2, -"},
                    {Wood, 0.2, 0, "0 0 0 0 | 0 2'"}}});
}

// A life is told to its end: the ferry's call, answered at last.
Clip LifeOver(double one) {
  return Finished({one,
                   76,
                   4,
                   {{SilkString, 1.0, -0.15, "5, /2 - 3_ 2_ | 1 - 6,_ 1_ 2 | /1 - -"},
                    {SilkString, 0.6, 0.2, "5,, 2, - - | 6,, 3, 5,, 2, | 1,+5,+1 - -"},
                    {Harmonic, 0.3, 0.4, "0 0 0 0 | 0 0 0 0 | 0 5' 1''"}}});
}

}  // namespace

std::vector<Sound> Jingles() {
  return {{"battle_won", BattleWon},
          {"battle_lost", BattleLost},
          {"battle_drawn", BattleDrawn},
          {"life_over_low", [] { return LifeOver(kG3); }},
          {"life_over_high", [] { return LifeOver(kC4); }}};
}
