// The finders of ThingGet: people (PeopleSources.cpp), places and their fights, the shop and tasks (PlaceSources.cpp).
#pragma once
#include <unordered_set>

#include "Game/System/Thing/ThingGet.h"

class Role;

namespace ThingSources {
using ThingIds = std::unordered_set<std::string>;

// While one stands, finders that are asked about the same thing look for its people once.
class Together {
 public:
  Together();
  ~Together();
};

std::vector<Ref<ThingGetInfo>> All();  // in the order in which a window shows them
void AddPeople(std::vector<Ref<ThingGetInfo>>& to, ThingGetType type);

// What whoever is beaten may leave behind: somebody of the table, and somebody of this life.
bool LeavesThing(const Ref<JsonObject>& person, const std::string& tid);
bool LeavesThing(Role& person, const std::string& tid);
ThingIds ThingsOfDrop(const std::string& dropId);
// All that the fight of a row of "fight" may bring: of its opponent, or else of everything on its floor.
ThingIds ThingsOfFight(const std::string& fightId);
}  // namespace ThingSources
