#include "Score.h"
#include "Sounds.h"

namespace {

constexpr double kC4 = 261.63;

// Effects stand close to the ear, in a small room; taps come often and stay far below the music.
Clip Finished(Clip clip, double level) {
  clip.AddRoom(0.07, 0.5);
  clip.Finish(level, 0.1);
  return clip;
}

// A fingertip on a lacquered table.
Clip Tap() {
  Clip clip;
  clip.Add(Wood({.pitch = 523}), 0, 0.6);
  clip.Add(Wood({.pitch = 349}), 0.002, 0.5);
  return Finished(clip, -31);
}

Clip PageTurned() {
  Clip clip;
  clip.Add(Paper({.pitch = 2100, .seconds = 0.34, .grain = 5}), 0, 1, -0.2);
  clip.Add(Paper({.pitch = 1300, .seconds = 0.16, .grain = 9}), 0.27, 0.7, 0.2);
  return Finished(clip, -31);
}

// Two claps of wood that call for attention, and a string: for a fight as well as for a game.
Clip Begin() {
  Clip clip = Play(
      {kC4,
       184,
       4,
       {{ShortString, 0.8, 0, "0 5,_ 2_ 5 0 |"}, {Wood, 1.3, -0.2, "5_ 5_ 0 0 0 |"}, {Drum, 0.8, 0.1, "0 0 5, 0 |"}}});
  return Finished(clip, -25);
}

// Two clear notes with the voice raised at the end.
Clip Asked() { return Finished(Play({kC4, 160, 2, {{Harmonic, 1, 0, "2'_ 5' 0_ |"}}}), -28); }

// Coppers on a string, told off on the abacus.
Clip Money() {
  Clip clip;
  const double beads[] = {0, 0.055, 0.13};
  for (int i = 0; i < 3; ++i) {
    clip.Add(Wood({.pitch = 1180.0 + 90 * i}), beads[i], 0.5, 0.25 * (i - 1));
    clip.Add(Harmonic({.pitch = i == 2 ? 2093.0 : 1568.0, .seconds = 0.25}), beads[i] + 0.01, 0.3, 0.25 * (i - 1));
  }
  return Finished(clip, -31);
}

// Something is better than it was: three steps up, and a drop that says so.
Clip Improved() {
  return Finished(Play({kC4, 170, 3, {{Harmonic, 1, -0.1, "5_ 1'_ /2' - |"}, {Drop, 0.25, 0.3, "0 0_ 2''_ 0 |"}}}),
                  -28);
}

Clip Healed() {
  return Finished(
      Play({kC4, 140, 3, {{Drop, 0.6, -0.3, "5'_ 1''_ 3''_ 5''_ 0 |"}, {Harmonic, 0.6, 0.2, "1'+5' - - |"}}}), -28);
}

// A staff on a padded jacket.
Clip Blow() {
  Clip clip;
  clip.Add(Drum({.pitch = 131}), 0, 0.7);
  clip.Add(Wood({.pitch = 294}), 0, 1);
  clip.Add(Paper({.pitch = 900, .seconds = 0.09, .grain = 3}), 0, 0.5);
  return Finished(clip, -27);
}

// A fan flicked open.
Clip SkillNamed() {
  Clip clip = Play({kC4, 240, 2, {{ShortString, 0.6, 0.1, "5,+2 0 |"}}});
  for (int rib = 0; rib < 5; ++rib)
    clip.Add(Wood({.pitch = 900.0 + 60 * rib}), 0.018 * rib, 0.12 + 0.04 * rib, 0.1 * rib - 0.2);
  clip.Add(Paper({.pitch = 2400, .seconds = 0.15, .grain = 4}), 0, 1.2);
  return Finished(clip, -28);
}

}  // namespace

std::vector<Sound> Effects() {
  return {{"tap", Tap},           {"page", PageTurned}, {"begin", Begin}, {"asked", Asked},     {"money", Money},
          {"improved", Improved}, {"healed", Healed},   {"blow", Blow},   {"skill", SkillNamed}};
}
