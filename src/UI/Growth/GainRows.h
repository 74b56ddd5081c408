// What a step brings, line by line, in a list of "Prefab/GainRow"s: a property as it is, as it will be, and the
// difference.
#pragma once
#include <string>
#include <vector>

#include "Game/Growth/Step.h"

class ListCtrl;

struct GainRow {
  std::string name, before, after, more;
  std::string hint = "";  // a text that explains it while it is held down

  GainRow(const std::string& name, int before, int after);
  explicit GainRow(const Step::Gain& gain);
};

void ShowGainRows(ListCtrl& list, const std::vector<GainRow>& rows);
void ShowGainRows(ListCtrl& list, const std::vector<Step::Gain>& gains);
