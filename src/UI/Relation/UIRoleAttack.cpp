/*
 * Lets the player pick a skill or weapon and attack somebody with it. OnShow takes the target from
 * the parameter and UpdateList offers what can be used; OnItemSel keeps the one chosen row, and
 * OnBtnAttack passes its thing on to the relation system.
 */
#include "UI/Relation/UIRoleAttack.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(UIRoleAttack, UIWindow, textTitle, textName, icon, listThings, tip, btnAttack, OnBtnAttack)

namespace {
bool CanAttackWith(Thing& thing) {
  if (thing.type == ThingType::Equipment) return thing.Param0() == Equipment::HideWeapon;
  // Skills that are no SkillSpecial give null here and are left out.
  auto* skill = dynamic_cast<SkillSpecial*>(&thing);
  return skill && skill->IsAttackKind();
}
}  // namespace

void UIRoleAttack::OnStartHook() {
  UIWindow::OnStartHook();
  handle("item_sel", {this, &UIRoleAttack::OnItemSel}, listThings.Get());
}

void UIRoleAttack::OnShow() {
  UIWindow::OnShow();
  PopIn();
  const auto parts = Split(windowParam, ";");
  roleId = parts[0];
  // The last part, so a parameter with a single part serves as both id and key.
  roleKey = parts.back();
  auto role = RoleSystem::active->GetRole(roleId);
  if (!role) return Hide();
  textName->SetTextRaw(role->DisplayName());
  icon->SetSprite(role->IconSprite());
  UpdateList();
}

void UIRoleAttack::UpdateList() {
  auto things = GameUtil::Player()->GetThings(ThingType::Skill | ThingType::Equipment);
  std::erase_if(things, [](auto& thing) { return !CanAttackWith(*thing); });
  // Dearest first; things of equal price keep their order.
  std::stable_sort(things.begin(), things.end(), [](auto& a, auto& b) { return a->Price() > b->Price(); });
  // Forgotten before the rows are refilled, or it would point at a row that now shows something
  // else.
  chosen = nullptr;
  listThings->UpdateData(things);
  for (int i = 0; i < listThings->ItemCount(); ++i)
    if (auto item = listThings->Get<UIThingSelItem>(i); item && item->Thing()) item->SetNumber(item->Thing()->count);
  tip->SetActive(things.empty());
  btnAttack->SetInteractable(!things.empty());
}

void UIRoleAttack::OnItemSel(Ref<UIThingSelItem> item, bool selected) {
  // The old row is released before chosen is set. Should SetSel report back here, that call merely
  // sets chosen to null, and the next line then puts in the new row.
  if (chosen && chosen != item) chosen->SetSel(false);
  chosen = selected ? item.Get() : nullptr;
}

void UIRoleAttack::OnBtnAttack() {
  // The thing is held by its own Ref, so it no longer depends on the row once the window hides.
  Ref<Thing> thing = chosen ? chosen->Thing() : nullptr;
  if (!thing) return UITip::ShowTip(3229);
  Hide();
  RelationSystem::active->Attack(roleId, thing.Get(), roleKey);
}
