// What could make somebody better soonest. The home page names it when a year has passed in which nothing did.
#pragma once
#include <string>

class Role;

struct NearestGain {
  std::string text;           // "" when there is nothing
  std::string window, param;  // where it is done

  // What only has to be bought, if it does much; another skill of attack, when the present one has come to its end;
  // else a worn one that can be practised now, the cheapest first; else one that only wants a star; else one's own
  // star, whose window says what is still missing.
  static NearestGain Of(Role& role);
  // How far somebody has come in all that grows by steps: equal numbers mean that nothing did.
  static int StepsTaken(Role& role);
};
