/*
 * Gathers the members on the first GetInt and adds in 64 bits, so only the total is clamped.
 */
#include "Game/Entity/Role/Roles.h"

#include "Engine/Core/Numbers.h"

void Roles::FindMembers() {
  if (!members.empty()) return;
  int most = kMinInt;
  for (auto& thing : GetThings(ThingType::Role)) {
    auto member = As<Role>(thing);
    if (!member) continue;
    members.push_back(member);
    if (int power = member->Power(); power > most) most = power, leader = member;
  }
}

int Roles::GetInt(const Name& key) {
  FindMembers();
  int64_t sum = 0;
  for (auto& member : members) {
    if (!member) continue;
    const int value = member->GetInt(key);
    // A leader with 500 and two others with 99 make 500 + 9 + 9 = 518.
    sum += member == leader ? value : Truncate(static_cast<float>(value) * 0.1f);
  }
  return ClampToInt(sum);
}
