/*
 * Fills a list row with one person's looks and figures, and sends a press of its button to the
 * appointment dialog or to a request for a visit, as the static showType decides for all rows
 * alike.
 */
#include "UI/Relation/UIRoleItem.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Relation/UIDialogAppoint.h"

MEMBERS(UIRoleItem, ListCtrlItem, icon, name, desc, num, btnText, fighted, btn)

void UIRoleItem::OnInit() {
  if (!role)
    if (auto row = JsonData()) role = RoleSystem::active->GetRole(row->Text("id"));
  if (!role) return;
  name->SetTextRaw(role->DisplayName());
  desc->SetTextRaw(role->GetDesc());
  num->SetTextFormat({role->Power()});
  icon->SetSprite(role->IconSprite());
  icon->SetLevel(role->Lv());
  icon->SetStar(role->Star());
  if (showType == ShowType::OtherPlace) btnText->SetText(3204);
}

void UIRoleItem::OnReset() {
  btn->SetActive(true);
  num->Owner()->SetActive(true);
  fighted->SetActive(false);
  btnText->SetText(3142);
  // OnInit looks a role up when none is set, so a reused row would otherwise keep showing the
  // person before.
  role = nullptr;
}

void UIRoleItem::OnSelect(const std::string& child) {
  if (child != "btn" || !role) return;
  if (showType == ShowType::ThisPlace)
    UIDialogAppoint::ShowInteract(role);
  else
    RelationSystem::active->AskToVisit(role->tid);
}
