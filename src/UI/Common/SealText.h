// A single character in a label, such as those of the bar below the game: in traditional Chinese it is written like the
// seals.
#pragma once
#include "Framework/App/BaseScript.h"

class SealText : public BaseScript {
  void OnAwake() override;
  void Write();
  std::string character;
};
