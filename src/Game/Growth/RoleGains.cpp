#include "Game/Growth/RoleGains.h"

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Talent.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"

void AddRoleGains(Step& step, Role& role, int level, int star) {
  auto element = role.ElementConfig();
  if (!element) return;
  const float talent = role.FiveElementsTalentValue();
  auto given = [&](const Name& key, int atLevel, int atStar) {
    return TruncateLong(static_cast<float>(element->Value(key, static_cast<float>(atLevel), atStar)) * talent);
  };
  double before = 0, after = 0;
  for (const Name& key : BaseBattleObject::FightKeys) {
    const bool weighs = BaseBattleObject::Has(BaseBattleObject::BaseKeys, key);
    const int64_t more = given(key, level, star) - given(key, role.Lv(), role.Star());
    if (!more && !weighs) continue;
    const int now = role.GetInt(key);
    const int boost = more ? std::max(0, role.GetInt(std::string(key.text) + "_p")) : 0;
    const int then = ClampToInt(now + more * (boost + 1000) / 1000);
    if (then != now) step.gains.push_back({std::string(key.text), now, then});
    if (!weighs) continue;
    before += static_cast<double>(now) * C::Global(key);
    after += static_cast<double>(then) * C::Global(key);
  }
  step.power = ClampToInt(TruncateLong(after) - TruncateLong(before));
}
