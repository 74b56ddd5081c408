// Properties of somebody or something with what they are worth. Held down, each explains itself, in the same words in
// every window. Goes on the object of a list of "Prefab/PropertyRow"s.
#pragma once
#include <string>
#include <vector>

#include "Framework/App/BaseScript.h"

class Figures : public BaseScript {
 public:
  struct Figure {
    std::string key, value;
  };
  void Show(const std::vector<Figure>& figures);
  static std::string HintOf(std::string_view key);
};
