/*
 * Shows one child in a dialog, with its name, age, talents and the things given to it, and lets
 * the player rename it, give it something or switch whether it inherits. OnShow takes both ids
 * from the parameter and looks up the role that the other methods use. Name and things are redrawn
 * on events, the inherit mark by the button that changes it.
 */
#include "UI/Relation/UIRelationChild.h"

#include "Engine/Core/Texts.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Names.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Thing.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIRelationChild, UIDialog, list, icon, imageInhert, textHeir, textAge, tip, OnBtnSetName, OnBtnInherit,
        OnBtnGive)

void UIRelationChild::OnAwake() {
  UIDialog::OnAwake();
  SetNeutralButton(0, {});
  SetTouchHide(true);
  handle(Event::ThingName, {this, &UIRelationChild::ShowName});
  handle(Event::RoleGive, {this, &UIRelationChild::ShowThings});
}

void UIRelationChild::OnShow() {
  UIDialog::OnShow();
  const auto ids = Split(windowParam, ";");
  parentId = ids[0];
  childId = ids.size() > 1 ? ids[1] : "";
  role = RoleSystem::active->GetRole(childId);
  // The handlers from OnAwake can run while role is null, which is why ShowName and ShowThings
  // test it themselves.
  if (!role) return Hide();
  icon->SetSprite(role->IconSprite());
  ShowName();
  ShowInherit();
  ShowThings();
  const int years = RelationSystem::YearsSinceBirth(childId);
  // A negative number means there is no age to show; 0 is a real age and is shown.
  textAge->SetTextRaw(years < 0 ? "" : C::Format(4755, {years}));
}

void UIRelationChild::ShowName() {
  if (role) Title(role->DisplayName());
}

void UIRelationChild::ShowInherit() {
  constexpr int kCarriesOn = 28030, kLetCarryOn = 28031;
  const bool heir = RelationSystem::active->IsChildInherit(parentId, childId);
  imageInhert->Owner()->SetActive(heir);
  textHeir->SetText(heir ? kCarriesOn : kLetCarryOn);
}

// Talents first; what it was given stands below.
void UIRelationChild::ShowThings() {
  if (!role) return;
  auto things = role->GetThings(ThingType::Talent);
  // Sorted before the given things are added, so those follow behind in the role's own order.
  std::stable_sort(things.begin(), things.end(),
                   [](auto& a, auto& b) { return GameUtil::CompareThings(a.Get(), b.Get()) < 0; });
  for (auto& thing : role->GetThings(ThingType::All))
    if (InheritSystem::GivenOf(*thing) > 0) things.push_back(thing);
  list->UpdateData(things);
  tip->Owner()->SetActive(things.empty());
}

void UIRelationChild::OnBtnSetName() {
  UIDialogInput::ShowInput(C::Text(3557), "", role->DisplayName(), {this, &UIRelationChild::ApplyName}, 0);
}

void UIRelationChild::ApplyName() {
  if (UIDialogInput::input.empty()) return UITip::ShowTip(3558);
  const std::string name = GameUtil::TypedName(UIDialogInput::input);
  // TypedName can leave nothing of what was typed; the old name then stays.
  if (name.empty()) return;
  role->SetCustomName(name);
  UITip::ShowTip(3559);
}

void UIRelationChild::OnBtnInherit() {
  // The state is read anew and turned round. ShowInherit asks the system again, so it must come
  // after the change, and the tip is picked by the new state.
  const bool heir = !RelationSystem::active->IsChildInherit(parentId, childId);
  RelationSystem::active->SetChildInherit(parentId, childId, heir);
  ShowInherit();
  UITip::ShowTip(C::Format(heir ? 3555 : 3556, {role->DisplayName()}));
}

void UIRelationChild::OnBtnGive() { GameUtil::ShowWindow("UIRoleGive", childId); }
