/*
 * Spends a teacher's effort and the place's money to raise how far the place understands one
 * skill. param1 holds the skill and param2 the teacher, both as ids that are looked up anew at
 * each use. Work() checks them in its year and hands over to Learn(), which pays and raises the
 * place's train value level by level. StudyCalc() does similar sums for a single level ahead of
 * time and changes nothing.
 */
#include "Game/Entity/Place/Study.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
float CostFactor(Role& teacher) { return teacher.IqFactor() * 500; }
}  // namespace

std::vector<Building::Cost> Study::Costs() {
  auto costs = Building::Costs();
  if (Skill(param1)) costs.push_back({3711, money});
  return costs;
}

// Null without an owner, for an empty id, and when the owner's thing of that id is no ThingItem.
Found<ThingItem> Study::Skill(const std::string& skillId) {
  return owner && !skillId.empty() ? dynamic_cast<ThingItem*>(owner->GetThing(skillId).Get()) : nullptr;
}

void Study::SetTarget(const std::string& skillId, const std::string& teacherId) {
  param1 = skillId;
  param2 = teacherId;
  needSave = true;
  Common::Emit(Event::BuildingMindRole, {this, teacherId});
}

void Study::Forget(const std::string& teacherId) {
  if (param2 == teacherId) SetTarget(param1, "");
}

void Study::StudyCalc(const std::string& skillId, const std::string& teacherId, int& coppers, int& effort) {
  coppers = effort = 0;
  auto place = Home();
  auto skill = Skill(skillId);
  auto teacher = RoleSystem::active->GetRole(teacherId);
  if (!place || !skill || !teacher) return;
  int level = 0;
  float part = 0;
  place->GetTrainValue(skillId, level, part);
  if (level >= MostLevel(*skill)) return;
  const float factor = CostFactor(*teacher), at = static_cast<float>(level);
  const int64_t whole = skill->LevelMindCostAt(at, factor);
  // With whole 200 and part 0.25, 150 is missing; a teacher with DoublePower() 100 gives 100, so
  // half the level's money is asked.
  const auto missing = static_cast<int64_t>(std::ceil((1 - part) * static_cast<float>(whole)));
  const int64_t given = std::min(missing, teacher->DoublePower());
  coppers = GameUtil::CapToInt(skill->LevelMoneyCostAt(at, factor) * given / whole, false);
  effort = GameUtil::CapToInt(given, false);
}

// Its year.

void Study::Work(Place& place, Role& folk) {
  auto skill = Skill(param1);
  Ref<Role> teacher = param2.empty() ? nullptr : RoleSystem::active->GetRole(param2);
  if (!skill || !teacher || !place.HasMember(param2)) return;
  if (Learn(place, folk, *skill, *teacher) > 0)
    return Tell(
        C::Format(3739, {teacher->DisplayName(), skill->DisplayName(), FixedText(place.TrainValue(param1), 3)}));
  // At the top level nothing is lacking, so no message goes out.
  if (Truncate(place.TrainValue(param1)) >= MostLevel(*skill)) return;
  const bool tired = teacher->Mind() < mind;
  Tell(C::Format(tired ? 4472 : 3740, {teacher->DisplayName(), skill->DisplayName()}),
       tired ? Lack::Hands : Lack::Money);
}

// Level by level, as long as effort and money last. The last step may turn out a little better or worse than it was
// paid for.
float Study::Learn(Place& place, Role& folk, ThingItem& skill, Role& teacher) {
  const int most = MostLevel(skill);
  const float factor = CostFactor(teacher);
  int64_t effort = std::min<int64_t>(teacher.Mind(), mind), left = money;
  float gained = 0;
  while (effort > 0) {
    int level = 0;
    float part = 0;
    place.GetTrainValue(param1, level, part);
    if (level >= most) break;
    const auto at = static_cast<float>(level);
    const int64_t whole = skill.LevelMindCostAt(at, factor);
    const auto missing = static_cast<int64_t>(std::ceil((1 - part) * static_cast<float>(whole)));
    const int64_t given = std::min(missing, effort);
    const int64_t price = skill.LevelMoneyCostAt(at, factor) * given / whole;
    float step = static_cast<float>(given) / static_cast<float>(whole);
    int64_t paid = price;
    // The effort ends in this step, so all the money left goes into it, and the surplus or
    // shortfall shifts the result. With 100 left and a price of 90, spare is 0.1 and up to 0.1 of
    // a level is added; with a price of 150 it is cut to -0.2 and up to 0.2 is taken off.
    if (missing >= effort && left != price) {
      const float spare =
          left ? std::clamp(static_cast<float>(left - price) / static_cast<float>(left), -0.2f, 0.2f) : 0;
      step += Common::Rand(std::abs(spare), 0.0f) * (spare < 0 ? -1.0f : 1.0f);
      paid = left;
    }
    // These checks stand before the spending, so a step that fails costs neither effort nor money.
    if (step <= 0 || left < paid || (paid < 1 && price > 0) || folk.Money() < paid) break;
    teacher.SpendMind(given);
    place.SpendMoney(ClampToInt(paid));
    left -= paid;
    effort -= given;
    const float now = place.TrainValue(param1);
    // The random extra could otherwise carry the value past the skill's MaxLevel().
    step = std::min(step, static_cast<float>(skill.MaxLevel()) - now);
    place.SetTrainValue(param1, now + step);
    gained += step;
  }
  return gained;
}
