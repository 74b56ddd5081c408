/*
 * Lets the player draft the pay and the advertising budget of a house, with a preview of each.
 * Leaving a field updates its preview; the house itself changes only in OnBtnApply.
 */
#include "UI/Building/UIPageBuildHouse.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/InputField.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/House.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Building/UIPlaceBuilding.h"

MEMBERS(UIPageBuildHouse, UIPageBuildBase, inputPay, inputAd, textPay, textAddNum, textAddMax, OnBtnCalc)

void UIPageBuildHouse::OnAwake() {
  UIPageBuildBase::OnAwake();
  inputPay->onEndEdit.Add(this, &UIPageBuildHouse::ShowPay);
  inputAd->onEndEdit.Add(this, &UIPageBuildHouse::ShowComing);
}

void UIPageBuildHouse::Refresh() {
  UIPageBuildBase::Refresh();
  House& house = The<House>();
  // The house keeps a rate, the field shows money: the rate times the owner's power, rounded to
  // one decimal. Rate turns it back.
  const double each = static_cast<double>(house.PayRate()) * house.owner->Power();
  inputPay->SetText(NumberText(RoundEven(each, 1)));
  inputAd->SetText(std::to_string(house.AdBudget()));
  ShowPay();
  ShowComing();
  TheWindow().SetPositiveButton(C::Text(27011), {this, &UIPageBuildHouse::OnBtnApply});
}

// Also reached from the base class's Refresh, so the room left is redrawn along with the heading.
void UIPageBuildHouse::ShowRoom() {
  UIPageBuildBase::ShowRoom();
  textAddMax->SetTextFormat({GameUtil::BigNumText(The<House>().RoomLeft())});
}

std::string UIPageBuildHouse::Head() {
  const int living = ThePlace().People(), room = The<House>().Capacity();
  return C::Format(3704, {GameUtil::BigNumText(living), GameUtil::BigNumText(room)});
}

float UIPageBuildHouse::Rate() {
  // Power counts as at least 1 to allow the division, and negative pay as 0. For example, 30 typed
  // at a power of 200 gives 0.15.
  const double worth = std::max(1, The<House>().owner->Power());
  return static_cast<float>(std::max(0.0, Value(inputPay->GetText()).ToDouble()) / worth);
}

void UIPageBuildHouse::ShowPay() { textPay->SetTextFormat({GameUtil::BigNumText(The<House>().PayAt(Rate()))}); }

void UIPageBuildHouse::ShowComing() {
  // Bound also writes the corrected number back into the field, so text and preview agree.
  const int coming = The<House>().ScaledValue(Bound(*inputAd, House::MostWords));
  textAddNum->SetTextFormat({GameUtil::BigNumText(coming)});
}

void UIPageBuildHouse::OnBtnCalc() {
  inputAd->SetText(std::to_string(The<House>().BudgetToFill()));
  ShowComing();
}

void UIPageBuildHouse::OnBtnApply() {
  The<House>().SetPayRate(Rate());
  The<House>().SetAdBudget(Number(*inputAd));
  UITip::ShowTip(3688);
}
