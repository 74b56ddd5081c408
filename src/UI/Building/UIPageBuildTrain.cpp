/*
 * Sets what a yard trains: the skill, the weapon, the money and the people, all held on the page
 * until Save writes them. Refresh loads them from the yard. Choosing a skill or weapon redraws the
 * cards with ShowTarget and then calls BoundPeople, because the number of people allowed depends
 * on the pair. OnBtnApply saves at once if the pair is unchanged and asks for consent if it is
 * not.
 */
#include "UI/Building/UIPageBuildTrain.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Toggle.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Yard.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "UI/Building/BuildCard.h"
#include "UI/Building/UIPlaceBuilding.h"

MEMBERS(UIPageBuildTrain, UIPageBuildBase, cardSkill, cardWeapon, togSkill, togWeapon, inputMoney, inputPeople,
        OnBtnSelSkillAtk, OnBtnSelWp, OnBtnFree, OnBtnCalc)

void UIPageBuildTrain::OnAwake() {
  UIPageBuildBase::OnAwake();
  inputMoney->onEndEdit.Add(this, [this] { Bound(*inputMoney, kMostMoney); });
  inputPeople->onEndEdit.Add(this, &UIPageBuildTrain::BoundPeople);
}

void UIPageBuildTrain::Refresh() {
  UIPageBuildBase::Refresh();
  Yard& yard = The<Yard>();
  TheWindow().SetPositiveButton(C::Text(27011), {this, &UIPageBuildTrain::OnBtnApply});
  skill = yard.SkillId();  // also of what is gone: to leave it so is no change
  weapon = yard.WeaponId();
  inputMoney->SetText(std::to_string(yard.money));
  inputPeople->SetText(std::to_string(yard.people));
  ShowTarget();
  // The toggles start from what is carried now; one whose thing is not found is left as it was.
  if (auto carried = yard.Trained()) togSkill->SetIsOn(carried->eq);
  if (auto carried = ThePlace().PlaceRole()->GetThing(weapon)) togWeapon->SetIsOn(carried->eq);
}

std::string UIPageBuildTrain::Head() { return C::Format(3716, {The<Yard>().Capacity()}); }

void UIPageBuildTrain::ShowTarget() {
  // Looks at the skill chosen on the page, which may differ from the one the yard has settled on.
  auto trained = The<Yard>().TrainedAs(skill);
  // The train value loses its fraction, so 12.9 is shown as 12.
  if (trained)
    cardSkill->Show(*trained, C::Format(27070, {trained->Level(), Truncate(ThePlace().TrainValue(skill))}),
                    trained->Prog());
  else
    cardSkill->ShowNone(C::Text(27071), C::Text(ThePlace().TrainedSkills().empty() ? 27072 : 27073));
  // An empty key is not looked up at all but counts as no weapon.
  auto held = weapon.empty() ? nullptr : ThePlace().PlaceRole()->GetThing(weapon);
  if (held)
    cardWeapon->Show(*held, C::Format(27074, {held->count}));
  else
    cardWeapon->ShowNone(C::Text(27075), C::Text(trained && !Yard::NeedsWeapon(*trained) ? 27076 : 27077));
  // There is nothing to carry without a skill or a weapon, so the toggle goes with it.
  togSkill->Owner()->SetActive(!!trained);
  togWeapon->Owner()->SetActive(!!held);
}

// --- Choosing

void UIPageBuildTrain::OnBtnSelSkillAtk() {
  const auto offers = ThePlace().TrainedSkills();
  if (offers.empty()) return UITip::ShowTip(27072);
  GameUtil::ChooseThing(offers, {this, [this](Ref<Thing> chosen) {
                                   skill = chosen->id;
                                   // A newly chosen skill starts as carried, whatever the toggle
                                   // said about the one before. BoundPeople comes last, as it
                                   // needs the new skill.
                                   togSkill->SetIsOn(true);
                                   ShowTarget();
                                   BoundPeople();
                                 }});
}

void UIPageBuildTrain::OnBtnSelWp() {
  const auto offers = The<Yard>().WeaponsFor(skill);
  auto trained = The<Yard>().TrainedAs(skill);
  // Three reasons for an empty list: no skill to choose a weapon for, a skill that needs a weapon
  // while none is on offer, or a skill that needs none.
  if (offers.empty()) return UITip::ShowTip(!trained ? 3721 : Yard::NeedsWeapon(*trained) ? 27078 : 27076);
  GameUtil::ChooseThing(offers, {this, [this](Ref<Thing> chosen) {
                                   weapon = chosen->id;
                                   togWeapon->SetIsOn(true);
                                   ShowTarget();
                                   BoundPeople();
                                 }});
}

void UIPageBuildTrain::BoundPeople() {
  const std::string no = The<Yard>().PeopleRefusal(skill, weapon);
  // The reason is told just when people were entered, so a yard left at 0 gives no tip. The number
  // has to be read before Bound cuts it.
  if (!no.empty() && Number(*inputPeople) > 0) UITip::ShowTip(no);
  Bound(*inputPeople, The<Yard>().MostPeople(skill, weapon));
}

void UIPageBuildTrain::OnBtnFree() {
  // Here the refusal is told whatever the field says, since the player has asked for people, and
  // the field stays as it is.
  if (const std::string no = The<Yard>().PeopleRefusal(skill, weapon); !no.empty()) return UITip::ShowTip(no);
  inputPeople->SetText(std::to_string(The<Yard>().MostPeople(skill, weapon)));
}

void UIPageBuildTrain::OnBtnCalc() {
  // Taken from the field and not from the yard, so the sum fits the number being planned. The
  // effort is worked out along with it but has no field on this page.
  const int people = Number(*inputPeople);
  if (people < 1 || skill.empty()) return UITip::ShowTip(4324);
  int coppers = 0, effort = 0;
  The<Yard>().TrainCalc(people, skill, coppers, effort);
  inputMoney->SetText(std::to_string(coppers));
  if (!coppers) UITip::ShowTip(27079);
}

// --- Settling

void UIPageBuildTrain::OnBtnApply() {
  Yard& yard = The<Yard>();
  // Changes to the money, the people or the toggles need no question; another skill or weapon
  // does, and may be refused outright.
  if (skill == yard.SkillId() && weapon == yard.WeaponId()) return Save();
  if (!yard.CanChangeTarget()) return UITip::ShowTip(4209);
  UIDialog::Ask(C::Format(4210, {C::GlobalInt(Constant::TrainingChangeYears)}), {this, &UIPageBuildTrain::Save});
}

// Reached directly or after consent. It reads the fields and toggles at that moment, not as they
// were when the button was pressed.
void UIPageBuildTrain::Save() {
  Yard& yard = The<Yard>();
  yard.SetTarget(skill, weapon);
  yard.Carry(skill, togSkill->IsOn());
  yard.Carry(weapon, togWeapon->IsOn());
  yard.money = Bound(*inputMoney, kMostMoney);
  // The limit is that of the pair now being settled, not of the one the yard had before.
  yard.SetPeople(Bound(*inputPeople, yard.MostPeople(skill, weapon)));
  UITip::ShowTip(3688);
}
