/*
 * Shows a place's land, purse and buildings, and lets the founder build. Refresh fills `plans` in
 * the same order as the rows of listBuild, and OnBtnBuild turns a row's index back into a plan
 * through it. After the place's own refusal and both purses are checked, a dialog asks who pays,
 * and Build runs only from its answer. Build doesn't redraw; that is left to the events about
 * things.
 */
#include "UI/Place/UIPagePlaceBuild.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Building/UIPlaceBuilding.h"

MEMBERS(UIPagePlaceBuild, PlacePage, textMoney, textLand, ground, nothing, listBuild, listBuilding, OnBtnBuild,
        OnBtnOpen)

void UIPagePlaceBuild::OnAwake() {
  PlacePage::OnAwake();
  handle(Event::RoleSetThing, {this, &UIPagePlaceBuild::OnRoleSetThing});
  handle(Event::RoleRemoveThing, {this, &UIPagePlaceBuild::OnRoleSetThing});
}

void UIPagePlaceBuild::Refresh() {
  const int used = place->UsedLand(), land = place->Land();
  textMoney->SetTextFormat({GameUtil::BigNumText(place->PlaceRole()->Money())});
  textLand->SetTextFormat({used, land});
  // A place without land would divide by zero and shows an empty bar. The share is cut at 1: 5 of
  // 10 fills half, 12 of 10 the whole.
  ground->SetFillAmount(land > 0 ? std::min(1.0f, static_cast<float>(used) / static_cast<float>(land)) : 0);
  const auto standing = place->Buildings();
  nothing->SetActive(standing.empty());
  listBuilding->UpdateData(standing);
  plans = ::Place::Plans();
  std::vector<std::string> ids;
  for (auto& plan : plans) ids.push_back(plan.id);
  listBuild->UpdateData(ids);
}

void UIPagePlaceBuild::OnBtnOpen(int index, Ref<SceneObject>) {
  // A row that holds anything but a Building gives null here and opens nothing.
  auto* building = dynamic_cast<Building*>(listBuilding->GetItem(index)->data.ToObject());
  if (building) GameUtil::ShowWindow("UIPlaceBuilding", place->tid + ";" + building->id);
}

// A purse that can't pay isn't offered.
void UIPagePlaceBuild::OnBtnBuild(int index, Ref<SceneObject>) {
  // Copied, since Refresh may replace `plans` before the dialog is answered.
  const auto plan = plans.at(static_cast<size_t>(index));
  if (const std::string no = place->BuildRefusal(plan); !no.empty()) return UITip::ShowTip(no);
  auto row = Thing::GetConfigData(plan.id);
  const int price = row->Int("price");
  Ref<Role> common = place->PlaceRole().Get(), own = GameUtil::Player().Get();
  // Each purse has to carry the whole price; the two aren't added up.
  const bool commonPays = GameUtil::CanAfford(common->Money(), price),
             ownPays = GameUtil::CanAfford(own->Money(), price);
  if (!commonPays && !ownPays) return UITip::ShowTip(C::Format(27012, {price}));
  // The outer lambda is used only within this method, so references will do. The inner one may run
  // later and holds its own copies of plan and payer.
  auto from = [&](const Ref<Role>& payer) { return GameCallback(this, [this, plan, payer] { Build(plan, payer); }); };
  auto label = [](bool pays, int text) { return pays ? UIDialog::Label(C::Text(text)) : UIDialog::Label(); };
  UIDialog::ShowDialog(C::Format(3692, {price, ConfigRowUtil::GetName(row), ConfigRowUtil::GetDesc(row)}),
                       C::Text(3690), C::Text(2), {}, label(ownPays, 27013), from(own), label(commonPays, 27014),
                       from(common));
}

void UIPagePlaceBuild::Build(const ::Place::Plan& plan, const Ref<Role>& payer) {
  if (auto built = place->Build(plan, payer.Get())) UITip::ShowTip(C::Format(3693, {built->DisplayName()}));
}

void UIPagePlaceBuild::OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing) {
  // The event isn't tied to one role, so those about anybody but the place's own role are dropped
  // here. A hidden page misses nothing by returning, since OnActivate refreshes it.
  if (!place || !Owner()->Active() || !thing || !place->IsPlaceRole(owner.Get())) return;
  if (thing->tid == Counter::Money || thing->type == ThingType::Building) Refresh();
}
