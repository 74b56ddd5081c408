#pragma once

#include <vector>

#include "Clip.h"

// A sound of the game: the file's name and who makes it.
struct Sound {
  const char* name;
  Clip (*make)();
};

std::vector<Sound> Music();    // pieces that play while a life goes on
std::vector<Sound> Jingles();  // a few bars for an end: of a battle, of a life
std::vector<Sound> Effects();  // what taps, pages and blows sound like
