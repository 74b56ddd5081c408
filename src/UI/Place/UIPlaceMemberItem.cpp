/*
 * Fills one row of a member list and answers the presses on it. OnInit takes the member from data
 * and the role from the member, then UpdateType picks the controls that suit showType and has
 * UpdateDesc write the line of text. The member events registered in OnAwake call UpdateDesc
 * alone, so the text can change without a new OnInit.
 */
#include "UI/Place/UIPlaceMemberItem.h"

#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Relation/UIDialogAppoint.h"

MEMBERS(UIPlaceMemberItem, UIRoleItem, btnBg)

void UIPlaceMemberItem::OnAwake() {
  UIRoleItem::OnAwake();
  // The lambda reads member when it is called, so it finds whomever the row was last given.
  for (auto* event : {Event::MemberFightLv, Event::MemberLead, Event::MemberContri})
    handleAbout([this] { return member.Get(); }, event, {this, &UIPlaceMemberItem::UpdateDesc});
}

void UIPlaceMemberItem::OnInit() {
  member = data.To<PlaceMember>();
  role = member ? member->Role() : nullptr;
  if (!role) return;
  const bool me = role->tid == GameUtil::PlayerId;
  name->SetTextRaw(role->DisplayName());
  name->t().SetColor(Color::Named(me ? "lime" : "ink"));
  num->SetTextFormat({GameUtil::BigNumText(role->Power())});
  icon->SetSprite(role->IconSprite());
  if (showType == ShowType::ThisPlace) btnText->SetText(me ? 3675 : 3674);  // one's own post, or what they are to do
  UpdateType();
  btnBg->SetInteractable(!me);
}

void UIPlaceMemberItem::OnReset() {
  UIRoleItem::OnReset();
  // OnInit returns before it sets this for a row without a role, so a row greyed for the player
  // would otherwise stay grey.
  btnBg->SetInteractable(true);
  member = nullptr;
}

void UIPlaceMemberItem::UpdateType() {
  if (!role) return;
  UpdateDesc();
  btn->SetActive(showType == ShowType::ThisPlace && GameUtil::Player()->CanManage(role.Get()) > 0);
  num->Owner()->SetActive(!btn->ActiveSelf());  // there is room for one of them beside the post
  fighted->SetActive(member->IsLeader());
}

void UIPlaceMemberItem::UpdateDesc() {
  if (!member) return;
  const std::string post = member->PosText();
  const int merit = member->Contri();
  // A level to fight at goes before merit, and a merit of 0 leaves the post alone: with no level,
  // a merit of 12 gives text 3661 with the post and 12.
  desc->SetTextRaw(!member->level.empty() ? FightText() : merit ? C::Format(3661, {post, merit}) : post);
}

// Where it fights, and how often.
std::string UIPlaceMemberItem::FightText() {
  const bool free = FightSystem::active->GetLevelNeedMind(member->level) < 1;
  return C::Format(4113, {ConfigRowUtil::GetName(FightSystem::GetLevelData(member->level)),
                          free ? C::Text(4087) : std::to_string(member->FightsOrdered())});
}

void UIPlaceMemberItem::OnSelect(const std::string& child) {
  if (!role) return;
  // The background asks for a visit in the list of another place and opens the person's dialog
  // under other show types.
  if (child == "btn")
    GameUtil::ShowWindow("UIPlaceRole", role->tid);
  else if (child == "bg" && showType == ShowType::OtherPlace)
    RelationSystem::active->AskToVisit(role->tid);
  else if (child == "bg")
    UIDialogAppoint::ShowInteract(role);
}
