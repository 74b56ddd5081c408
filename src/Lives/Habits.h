// How somebody plays: what they put to use of a year, and how well they choose. Three players go from one who lets half
// of everything go to one who leaves nothing lying about; three more want something else: people and no fights, only
// fights that are won, and a place of their own.
#pragma once
#include <array>
#include <string_view>

struct Habits {
  std::string_view name;
  double effort, money;               // shares of both that are put to use
  double fights;                      // a year
  double weakest, strongest;          // against people of so much of one's own power
  double health;                      // kept up to this share
  double shopping, joining, daysOut;  // how often, each year
  int company;                        // people who are visited
  int choices;                        // takes any of the best so many
  double surety;                      // how good a new skill must promise to be, beside the old one

  // Median power that the tables are made for, by age: 20, 30, 40, 50, 60.
  std::array<double, 5> aims;

  bool saves = false;  // for a place of their own: pays for a year out of that year
};

inline constexpr std::array kAges{20, 30, 40, 50, 60};
inline constexpr std::array kPlayers{
    Habits{"careless", .45, .50, 1.2, .45, 1.20, .45, .18, .10, .15, 1, 8, 0, {483, 1200, 3000, 7200, 15000}},
    Habits{"ordinary", .80, .80, 1.8, .50, .92, .70, .45, .30, .40, 3, 4, .5, {709, 3600, 15000, 53000, 154000}},
    Habits{"careful", 1.0, 1.0, 2.3, .55, .82, .90, .90, .60, .90, 6, 1, .85, {863, 5900, 27000, 101000, 320000}},
    Habits{"peaceful", 1.0, .80, 0, 0, 0, .90, .45, .50, 1.0, 12, 2, .5, {600, 1500, 6000, 21000, 62000}},
    Habits{"bully", .90, .80, 5, .10, .60, .80, .45, .30, 0, 0, 4, .5, {709, 3600, 15000, 53000, 154000}},
    Habits{"settler", .90, .80, 1.0, .50, .92, .80, .30, .50, .40, 4, 2, .5, {709, 3600, 15000, 53000, 154000}, true},
};
