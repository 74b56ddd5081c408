/*
 * Shows what a role still needs for its next star, one row for each kind of condition, and answers
 * a tap on a row with a way to get further. Show fills the rows from the star step and remembers
 * the role, which OnSkill needs later.
 */
#include "UI/Growth/StarConditions.h"

#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/RoleStarStep.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "UI/Common/UIThingInfo.h"

MEMBERS(StarConditions, BaseScript, level, skill, power, OnLevel, OnSkill, OnPower)

namespace {
constexpr int kSkillAt = 25101;

// Exactly one of the two marks is active. Only an unmet row can be pressed, so the handlers below
// serve conditions that are still open.
void ShowCondition(SceneObject* row, const std::string& name, const RoleStarStep::Condition& condition) {
  row->Find("met")->SetActive(condition.Met());
  row->Find("unmet")->SetActive(!condition.Met());
  row->Find("name")->Get<TextCtrl>()->SetTextRaw(name);
  auto numbers = row->Find("numbers")->Get<TextCtrl>();
  numbers->SetTextRaw(GameUtil::BigNumText(condition.has) + " / " + GameUtil::BigNumText(condition.needs));
  numbers->t().SetColor(Color::Named(condition.Met() ? "quiet" : "bad"));
  row->Get<ButtonCtrl>()->SetInteractable(!condition.Met());
}
}  // namespace

void StarConditions::Show(Role& of, const RoleStarStep& star) {
  role = &of;
  // Rows are matched by kind, not by position. A kind that the step doesn't list leaves its row as
  // it was.
  for (const auto& condition : star.Conditions()) switch (condition.what) {
      case RoleStarStep::Level: ShowCondition(level.Get(), BaseBattleObject::GetPropName("lv"), condition); break;
      case RoleStarStep::SkillStar:
        ShowCondition(skill.Get(), C::Format(kSkillAt, {GameUtil::StarText(condition.needs)}), condition);
        break;
      case RoleStarStep::Power: ShowCondition(power.Get(), BaseBattleObject::GetPropName("power"), condition); break;
    }
}

void StarConditions::OnLevel() { UIThingInfo::ShowThing(Counter::Experience); }
void StarConditions::OnSkill() {
  // Show must have run before, since the role is dereferenced. The step is built afresh from it,
  // so the best skill is the one at the time of the tap.
  auto best = RoleStarStep(*role).BestSkill();
  // Without a best skill, or for somebody other than the player, there is only a tip with the
  // role's highest skill star; otherwise the skill window opens on that skill.
  if (!best || role != GameUtil::Player()) return UITip::ShowTip(C::Format(3922, {role->MaxSkillStar()}));
  GameUtil::ShowWindow("UISkillUp", best->id);
}
void StarConditions::OnPower() { EventLog::Bad(C::Text(4407), C::Text(4408)); }
