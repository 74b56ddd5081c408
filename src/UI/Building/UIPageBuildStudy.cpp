/*
 * Chooses a skill and a teacher for a study and sets what may be spent on them, holding the choice
 * on the page until Apply stores it. Refresh loads the study's present target, the two selection
 * buttons replace one half of it, and ShowTarget redraws both cards. OnBtnCalc proposes the two
 * sums from the choice, but it too fills just the fields. An empty string stands for nothing
 * chosen.
 */
#include "UI/Building/UIPageBuildStudy.h"

#include "Engine/UI/InputField.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/Study.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Building/BuildCard.h"
#include "UI/Building/UIPlaceBuilding.h"

MEMBERS(UIPageBuildStudy, UIPageBuildBase, cardSkill, cardRole, inputMoney, inputMind, OnBtnSelSkillAtk, OnBtnSelRole,
        OnBtnCalc)

void UIPageBuildStudy::OnAwake() {
  UIPageBuildBase::OnAwake();
  inputMoney->onEndEdit.Add(this, [this] { Bound(*inputMoney, kMostMoney); });
  inputMind->onEndEdit.Add(this, [this] { Bound(*inputMind, kMostMoney); });
}

void UIPageBuildStudy::Refresh() {
  Study& study = The<Study>();
  // A skill or teacher that the place no longer has is dropped here. Both are set before the base
  // class refreshes, as ShowRoom draws the cards from them and this method does not call
  // ShowTarget itself.
  skill = study.Skill(study.SkillId()) ? study.SkillId() : "";
  teacher = ThePlace().HasMember(study.TeacherId()) ? study.TeacherId() : "";
  UIPageBuildBase::Refresh();
  TheWindow().SetPositiveButton(C::Text(27011), {this, &UIPageBuildStudy::Apply});
  inputMoney->SetText(std::to_string(study.money));
  inputMind->SetText(std::to_string(study.mind));
}

// The window also calls this after raising the building, without a Refresh, so a choice not yet
// applied is kept.
void UIPageBuildStudy::ShowRoom() {
  UIPageBuildBase::ShowRoom();
  ShowTarget();  // it says how far the skill can be worked out
}

std::string UIPageBuildStudy::Head() { return C::Format(3715, {The<Study>().Capacity()}); }

void UIPageBuildStudy::ShowTarget() {
  if (auto studied = The<Study>().Skill(skill)) {
    int level = 0;
    float part = 0;
    // Fills level and part through its arguments; they start at zero.
    ThePlace().GetTrainValue(skill, level, part);
    cardSkill->Show(*studied, C::Format(27080, {level, The<Study>().MostLevel(*studied)}), part);
  } else {
    // The second text tells a place with no skill to study from one where none has been chosen
    // yet.
    cardSkill->ShowNone(C::Text(27071), C::Text(ThePlace().StudySkills().empty() ? 27081 : 27073));
  }
  // The member may be missing, or be there without a role; both end in the blank card.
  auto member = ThePlace().GetMember(teacher);
  auto role = member ? member->Role() : nullptr;
  if (role)
    cardRole->Show(*role, C::Format(27082, {GameUtil::BigNumText(role->DoublePower())}));
  else
    cardRole->ShowNone(C::Text(27083), C::Text(27084));
}

void UIPageBuildStudy::OnBtnSelSkillAtk() {
  const auto offers = ThePlace().StudySkills();
  if (offers.empty()) return UITip::ShowTip(27081);
  GameUtil::ChooseThing(offers, {this, [this](Ref<Thing> chosen) {
                                   skill = chosen->id;
                                   ShowTarget();
                                 }});
}

void UIPageBuildStudy::OnBtnSelRole() {
  std::vector<Ref<Role>> members;
  // The leader is not offered as a teacher, and members without a role are left out.
  for (auto& member : ThePlace().GetMembersExceptLeader())
    if (Ref<Role> role = member->Role()) members.push_back(role);
  if (members.empty()) return UITip::ShowTip(27021);
  GameUtil::ChooseRole(members, {this, [this](Ref<Role> chosen) {
                                   // Kept by tid, the key with which GetMember looks for the
                                   // teacher, whereas the skill is kept by id.
                                   teacher = chosen->tid;
                                   ShowTarget();
                                 }});
}

void UIPageBuildStudy::OnBtnCalc() {
  // The sums depend on both, so half a choice is turned away before the fields are touched.
  if (skill.empty() || teacher.empty()) return UITip::ShowTip(4323);
  int coppers = 0, effort = 0;
  The<Study>().StudyCalc(skill, teacher, coppers, effort);
  inputMoney->SetText(std::to_string(coppers));
  inputMind->SetText(std::to_string(effort));
  if (!effort) UITip::ShowTip(27085);
}

void UIPageBuildStudy::Apply() {
  Study& study = The<Study>();
  // Bounded again on the way into the study, since OnBtnCalc writes the fields without a limit of
  // its own.
  study.money = Bound(*inputMoney, kMostMoney);
  study.mind = Bound(*inputMind, kMostMoney);
  study.SetTarget(skill, teacher);
  UITip::ShowTip(3688);
}
