// What the next years are for: the line on the home page, and where it is done.
#pragma once
#include <string>

struct Aim {
  std::string text;           // "" when there is none
  bool ready = false;         // it only waits to be taken
  std::string window, param;  // where

  // A star that only waits to be taken comes first: nothing else grows before it. Then a reward that waits. Whoever has
  // stood still for a year hears what would help.
  static Aim Next();
};
