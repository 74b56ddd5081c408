/*
 * Turns one member's orders into a draft of sliders and input fields, which OnBtnModify alone
 * writes back to the member. Refresh loads the member into the controls. Edits of the amounts, the
 * led people and the fight all end in Recount, which works out the effort from the own share and
 * the led people, rescales practice and fight when that effort changes, and rewrites the texts.
 * The fight is picked in another window and comes back as an event.
 */
#include "UI/Place/UIPagePlaceCmd.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Slider.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RoleGroup.h"
#include "Game/System/Fight/FightSystem.h"

MEMBERS(UIPagePlaceCmd, MemberPage, slideRole, slideSkill, slideLevel, inputRole, inputLeadPeople, inputSkill,
        inputLevel, textMost, textMind, textPower, textLevelDesc, textWork, textBuild, study, OnBtnLevel, OnBtnFree,
        OnBtnSet, OnBtnModify)

// --- A share

int UIPagePlaceCmd::Share::Amount() const { return ClassExtention::ToInt(input->GetText()); }

// Limits the amount to the whole and shows it in both controls: with a whole of 200, a typed 250
// becomes 200 and the slider goes to its end. The whole has to be set before.
void UIPagePlaceCmd::Share::Set(int64_t amount) {
  const int64_t kept = std::clamp<int64_t>(amount, 0, whole);
  // A whole of 0 would divide by zero, so the slider goes to 0 instead.
  slider->SetValue(whole > 0 ? static_cast<float>(kept) / static_cast<float>(whole) * slider->maxValue : 0);
  input->SetText(std::to_string(kept));
}

// The slider stays where it is and the amount follows: half of 200 is 100, and half of a new whole
// of 300 is 150.
void UIPagePlaceCmd::Share::Of(int64_t newWhole) {
  whole = newWhole;
  OnSlider();
}

void UIPagePlaceCmd::Share::OnSlider() {
  input->SetText(std::to_string(TruncateLong(Widen(slider->Value01()) * static_cast<double>(whole))));
}

void UIPagePlaceCmd::Share::OnInput() { Set(Amount()); }

// --- The page

void UIPagePlaceCmd::OnAwake() {
  MemberPage::OnAwake();
  own.slider = slideRole, own.input = inputRole;
  practice.slider = slideSkill, practice.input = inputSkill;
  fight.slider = slideLevel, fight.input = inputLevel;
  for (Share* share : {&own, &practice, &fight}) {
    share->slider->onValueChanged.Add(this, [this, share] {
      share->OnSlider();
      Recount();
    });
    // The typed amount is limited first, because Recount reads the texts.
    share->input->onEndEdit.Add(this, [this, share] {
      share->OnInput();
      Recount();
    });
  }
  inputLeadPeople->onEndEdit.Add(this, &UIPagePlaceCmd::Recount);
  handle(Event::PlaceLevelSel, {this, &UIPagePlaceCmd::OnLevelSelected});
  handle(Event::BuildingMindRole, {this, [this] { ShowStudy(); }});
}

void UIPagePlaceCmd::Refresh() {
  // A fight still being chosen for the member shown before must not land in these orders.
  choosing = false;
  auto role = member->Role();
  own.whole = role ? role->DoublePower() : 0;
  own.Set(member->MindUse());
  inputLeadPeople->SetText(std::to_string(member->LeadValue()));
  practice.whole = fight.whole = member->TotalEffort();
  practice.Set(member->SkillMind());
  fight.Set(member->FightMind());
  level = member->level;
  ShowStudy();
  Recount();
}

void UIPagePlaceCmd::ShowStudy() {
  const int effort = member ? member->StudyMind() : 0;
  study->SetActive(effort > 0);
  textBuild->SetTextFormat({GameUtil::BigNumText(effort)});
}

void UIPagePlaceCmd::Recount() {
  if (!member) return;
  const int most = member->MostPeople(), typed = ClassExtention::ToInt(inputLeadPeople->GetText());
  const int led = std::clamp(typed, 0, most);
  inputLeadPeople->SetText(std::to_string(led));
  textMost->SetTextFormat({most});
  const int64_t effort = own.Amount() + member->EffortOfPeople(led);
  // Of takes the amounts from the sliders again, which can round a typed number, so it runs only
  // when the effort has changed. Both shares have the same whole, so one comparison is enough.
  if (effort != practice.whole) practice.Of(effort), fight.Of(effort);
  textMind->SetTextFormat({GameUtil::BigNumText(effort)});
  const int64_t power = member->Power() + RoleGroup::Create(member->place->PlaceRoleId(), led)->Power();
  textPower->SetTextFormat({GameUtil::BigNumText(power)});
  ShowLevel();
  // Effort for a fight counts as work while no fight is chosen. From 1000 with 300 for practice
  // and 200 for the fight, 500 are left with a fight and 700 without. Practice and fight may add
  // up to more than the effort, hence the floor of 0.
  const int64_t work = std::max<int64_t>(0, effort - practice.Amount() - (level.empty() ? 0 : fight.Amount()));
  const int coppers = Truncate(static_cast<float>(work) * Place::IncomeRatio());
  textWork->SetTextFormat({GameUtil::BigNumText(work), GameUtil::BigNumText(coppers)});
}

void UIPagePlaceCmd::ShowLevel() {
  auto row = level.empty() ? nullptr : FightSystem::GetLevelData(level);
  std::string times = "0";
  if (row) {
    const int need = FightSystem::active->GetLevelNeedMind(level);
    // The lower of what the effort pays for and what next year allows: 250 at 100 each is 2 times,
    // but 1 if the limit is 1. A need below 1 gets a fixed text and is never divided by.
    times = need < 1 ? C::Text(4087)
                     : std::to_string(std::min(fight.Amount() / need, FightSystem::active->LevelTimesNextYear(level)));
  }
  if (row)
    textLevelDesc->SetTextFormat({ConfigRowUtil::GetName(row), times});
  else
    textLevelDesc->SetTextFormatId(20685, {});
}

// --- Buttons

void UIPagePlaceCmd::OnBtnLevel() {
  choosing = true;
  GameUtil::ShowWindow("UIPlaceLevelSel", level);
}

void UIPagePlaceCmd::OnLevelSelected(const std::string& id) {
  // UIPagePlaceCmdAll listens to the same event, so only the page that opened the window takes the
  // answer, and only once.
  if (!std::exchange(choosing, false)) return;
  level = id;
  // A fight without effort gets all that practice leaves: 700 of 1000 if practice has 300. An
  // amount already given stays.
  if (!level.empty() && fight.Amount() < 1) fight.Set(fight.whole - practice.Amount());
  Recount();
}

void UIPagePlaceCmd::OnBtnFree() {
  inputLeadPeople->SetText(std::to_string(member->MostPeople()));
  Recount();
}

void UIPagePlaceCmd::OnBtnSet() {
  if (!member->place->LedByPlayer()) return UITip::ShowTip(3809);
  Window()->Hide();
  GameUtil::ShowWindow("UIPlaceMgr", member->place->tid + ";2");
}

void UIPagePlaceCmd::OnBtnModify() {
  // Without a fight no effort is stored for one, in line with what Recount has shown as work.
  if (level.empty() && fight.Amount() > 0) fight.Set(0);
  member->SetMindUse(own.Amount());
  member->SetSkillMind(practice.Amount());
  member->SetFightMind(fight.Amount());
  member->SetFightLv(level);
  member->SetLeadValue(ClassExtention::ToInt(inputLeadPeople->GetText()));
  UITip::ShowTip(3688);
  Refresh();
}
