// What a change of a property comes to, as it is told: health, stamina and breath end where they are full, a bad name
// grows downwards, and whoever belongs nowhere earns no merit. Of everything else comes what was asked for.
#pragma once
#include "Game/Entity/Role/Role.h"

struct SeenChange {
  // Before it.
  SeenChange(Role& who, const std::string& key)
      : role(&who),
        shown(key == "fame" ? "good" : key),
        bounded(Contains(Ids{"hp", "health", "sp", "fp", "good", "contri"}, shown)),
        before(Now()) {}

  int64_t Of(int64_t asked) const { return bounded ? Now() - before : asked; }
  int64_t Now() const { return bounded ? role->GetPropValue(shown) : 0; }

  Ref<Role> role;
  std::string shown;
  bool bounded;
  int64_t before;
};
