// The tables of this game. A row that names what no table has, or whose conditions or formulas can't be read, is told
// in one line and left out, so that a slip in a table costs one person or event and not the evening.
#pragma once
#include "Framework/System/Mod/ModAssets.h"

class GameConfigSystem : public ModConfigSystem {
 public:
  Routine Prepare() override;

  // How many rows were left out. What names one of them finds it missing, as if it had never been written.
  static int LeaveOutBadRows(const OrderedMap<Ref<JsonObject>>& tables);

  // The ids of "3001-2;+1005=1 7": what stands before a count or weight.
  static std::vector<std::string> IdsIn(std::string cell);

 protected:
  // A wrong cell in a row of the game falls back to the game's own; a wrong row of a mod is left out.
  void Mend(Tables& merged) const override;
};
