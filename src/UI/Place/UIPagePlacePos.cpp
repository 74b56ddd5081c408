/*
 * Lets the player give a member another post or send them away. Refresh fills the dropdown from
 * posNames, and a choice there only changes the texts and the button through OnPosChanged;
 * OnBtnModify stores it. The dropdown knows positions and the place knows codes, so Choose and
 * ChosenCode translate between them by the order of the map.
 */
#include "UI/Place/UIPagePlacePos.h"

#include "Engine/UI/Dropdown.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Relation/RelationSystem.h"

MEMBERS(UIPagePlacePos, MemberPage, dropPos, textCond, textGet, textPay, textTold, btnOK, OnBtnModify, OnBtnCalc,
        OnBtnLeave)

void UIPagePlacePos::OnStartHook() {
  MemberPage::OnStartHook();
  dropPos->onValueChanged.Add(this, &UIPagePlacePos::OnPosChanged);
}

void UIPagePlacePos::Refresh() {
  posNames = member->place->GetPosNames();
  std::vector<std::string> names;
  for (auto& [code, name] : posNames) names.push_back(name);
  dropPos->ClearOptions();
  dropPos->AddOptions(names);
  Choose(member->PosCode());
  textTold->SetTextRaw(member->told);
  textTold->Owner()->SetActive(!member->told.empty());
}

// The position is the rank of the code among the sorted ones: of 100, 205 and 300, code 205 is at
// 1. An unknown code gives -1. OnPosChanged is called directly, so the texts are right even if the
// dropdown reports no change.
void UIPagePlacePos::Choose(int code) {
  const auto at = posNames.find(code);
  dropPos->SetValue(at == posNames.end() ? -1 : static_cast<int>(std::distance(posNames.begin(), at)));
  OnPosChanged();
}

int UIPagePlacePos::ChosenCode() const {
  const int index = dropPos->GetValue();
  // Without a valid choice the present post counts as chosen, which leaves btnOK disabled.
  return index >= 0 && index < std::ssize(posNames) ? std::next(posNames.begin(), index)->first : member->PosCode();
}

void UIPagePlacePos::OnPosChanged() {
  if (!member) return;
  const int code = ChosenCode();
  auto row = Place::GetPosMgrRow(member->place->GetPosIndex(code));
  auto post = Make<PlacePosConfig>(row);
  const bool other = code != member->PosCode();
  textCond->Owner()->SetActive(other);
  textCond->SetTextFormat({post->GetAppointText()});
  textCond->t().SetColor(Color::Named(post->CanTake(member.Get()) ? "lime" : "red"));
  // The hundreds of a code are the kind of member, so 312 gives 3. For a leader, or a post without
  // a row, 0 people are shown.
  const int led = row && code / 100 != MemberType::Leader ? row->Int("people") : 0;
  textGet->SetTextFormat({C::Format(4318, {GameUtil::BigNumText(led)})});
  textPay->SetTextFormat({GameUtil::BigNumText(member->place->PosPay(code, member->Power(), false))});
  btnOK->SetInteractable(other);
}

// Only selects the post; it still has to be confirmed with OnBtnModify.
void UIPagePlacePos::OnBtnCalc() { Choose(member->BestPost()); }

void UIPagePlacePos::OnBtnModify() {
  const int code = ChosenCode();
  if (const std::string no = member->AppointRefusal(code); !no.empty()) return UITip::ShowTip(no);
  member->SetPosCode(code);
  // Has to follow the change of post, so that it reckons with the new one.
  member->place->RecomputePrestige();
  UITip::ShowTip(3688);
  Refresh();
}

void UIPagePlacePos::OnBtnLeave() {
  const std::string name = member->Role()->DisplayName();
  UIDialog::Ask({.text = C::Format(3685, {name}), .title = C::Text(3212), .forGood = true},
                {this, &UIPagePlacePos::Expel});
}

void UIPagePlacePos::Expel() {
  Window()->Hide();
  RelationSystem::active->RemoveFromClass(member->place->tid, member->tid, false);
}
