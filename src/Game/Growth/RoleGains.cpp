/*
 * Reads the fighting figures and the power twice with the same function, as they are and under the
 * supposed level and star, and writes the differences into the step.
 */
#include "Game/Growth/RoleGains.h"

#include "Game/Entity/Role/Role.h"

void AddRoleGains(Step& step, Role& role, int level, int star) {
  auto read = [&] {
    std::vector<int> figures;
    for (const Name& key : BaseBattleObject::FightKeys) figures.push_back(role.GetInt(key));
    figures.push_back(role.BaseBattleObject::CalcPower());
    return figures;
  };
  const auto now = read(), then = role.Supposing(level, star, read);
  size_t i = 0;
  for (const Name& key : BaseBattleObject::FightKeys) {
    if (now[i] != then[i]) step.gains.push_back({std::string(key.text), now[i], then[i]});
    ++i;
  }
  step.power = then.back() - now.back();
}
