/*
 * Shows one place with its figures, its members and the buttons that the player can use there, and
 * follows changes through events. OnShow resolves the place from the window's parameter before
 * anything else, since the display methods and handlers rely on it, and OnHide detaches the
 * handlers again. Whether the player is at this place decides if UpdateEnter sorts out the buttons
 * for entering, membership and leading. The positive button spends the next round here, after a
 * warning if poison calls for one.
 */
#include "UI/System/Place/UIPlace.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "GameFramework/Small/GameSmall.h"
#include "UI/Common/EditNameButton.h"
#include "UI/Common/IconCtrl.h"
#include "UI/System/Place/UIPlaceMemberItem.h"
#include "UI/System/World/UIWorldMap.h"

MEMBERS(UIPlace, UIDialog, list, icon, textDesc, textPower, textGoodType, textFeel, textBtnEnter, textGood, textFame,
        textPeople, textThing, textForbid, goInteract, btnEnter, btnPlace, btnMgrEx, people, enterObjs, leaderObjs,
        leaderObjsOther, editName, OnBtnEnter, OnBtnFight, OnBtnAction, OnBtnProperty, OnBtnGive, OnBtnBag, OnBtnPlace,
        OnBtnMgr, OnBtnMgrEx)

namespace {
using GameUtil::Player;
// A line that has nothing to say takes no room.
void ShowLine(const Weak<TextCtrl>& text, const std::string& value) {
  text->Owner()->SetActive(!value.empty());
  if (!value.empty()) text->SetTextFormat({value});
}
}  // namespace

void UIPlace::OnAwake() {
  UIDialog::OnAwake();
  SetPositiveButton("", {this, &UIPlace::GoToPlace});
}

void UIPlace::OnShow() {
  UIDialog::OnShow();
  removeHandlers();  // shown for another place without a pause
  placeId = windowParam;
  place = PlaceSystem::active->GetPlace(placeId);
  // Leaves before any handler is attached, because the handlers use the place without a check.
  if (!place) return Hide();
  ShowPlace();
  // Also sorts the members, so it has to come before the list is filled from them below.
  ShowMembers();

  // UpdateEnter can switch this parent off but not on, so each showing starts with it on.
  btnEnter->Parent()->SetActive(true);
  btnMgrEx->SetActive(false);
  const bool here = placeId == GameUtil::CurGame()->PlaceId() && Place::IsClass(placeId);
  goInteract->SetActive(here);
  // Shared by the role items through a static, so it must be set before UpdateData builds the
  // rows.
  UIRoleItem::showType = here ? UIRoleItem::ShowType::ThisPlace : UIRoleItem::ShowType::OtherPlace;
  // At the place itself UpdateEnter decides. From afar just the player's own class, if IsPlaceNew
  // accepts it, offers the button for managing at a distance, and that only when the button leads
  // somewhere.
  if (here)
    UpdateEnter();
  else if (Place::IsClass(placeId) && PlaceSystem::IsPlaceNew(placeId) && Player()->ClassId() == placeId)
    btnMgrEx->SetActive(ButtonCtrl::LeadsSomewhere(btnMgrEx.Get()));
  // Needs both a place with levels and a button that leads somewhere. The parent is switched, so
  // nothing of the entry remains.
  btnPlace->Parent()->SetActive(place->HasLevels() && ButtonCtrl::LeadsSomewhere(btnPlace.Get()));
  list->UpdateData(place->GetMembers());

  handle("player_class", {this, &UIPlace::OnPlayerClass});
  handle("place_m_remove", {this, &UIPlace::OnMemberRemove});
  handle("place_m_add", {this, &UIPlace::OnMemberAdd});
  handle("place_member_type_value", {this, &UIPlace::OnMemberType});
  handle("place_member_type", {this, &UIPlace::OnMemberType});
  handle("place_member_contri", {this, &UIPlace::OnMemberContri});
  handle("player_feel", {this, &UIPlace::OnPlayerFeel});
  handle("place_remove", {this, &UIPlace::OnPlaceRemove});
  handle("place_name", {this, &UIPlace::OnPlaceName});
  handle("place_people", {this, &UIPlace::OnPlacePeople});
  handle("place_settings", {this, &UIPlace::OnPlaceSettings});
  editName->setObject(place.Get(), {this, &UIPlace::OnRename});

  // With the world map open its view stays uncovered and the place is chosen on it. OnHide takes
  // that choice back.
  auto map = App::UI()->GetWindow<UIWorldMap>(true);
  hideImage->Owner()->SetActive(!map);
  if (map) map->Choose(placeId);
}

void UIPlace::OnHide() {
  UIDialog::OnHide();
  removeHandlers();
  // Switched off here because UpdateEnter, which switches them on, doesn't run when the window is
  // next shown for a place where the player isn't.
  for (auto* group : {&enterObjs, &leaderObjs, &leaderObjsOther})
    for (auto& object : *group) object->SetActive(false);
  if (auto map = App::UI()->GetWindow<UIWorldMap>(true)) map->Choose("");
}

void UIPlace::ShowPlace() {
  Title(place->DisplayName());
  icon->SetSprite(place->IconSprite());
  textDesc->SetTextRaw(place->GetDesc());
  textGoodType->SetTextRaw(place->GoodTypeText());
  // The feeling belongs to the role that stands for the place. OnPlayerFeel compares with the same
  // role id to renew this figure.
  textFeel->SetTextFormat({RelationSystem::active->GetFeel(place->PlaceRoleId(), GameUtil::PlayerId)});
  textGood->SetTextFormat({place->Good()});
  textFame->SetTextFormat({place->Fame()});
  textPeople->SetTextFormat({place->People()});
  textPower->SetTextFormat({GameUtil::BigNumText(place->TotalPower())});
  // A place that is no class passes an empty text, which hides the line.
  ShowLine(textThing, Place::IsClass(placeId) ? place->EnterThingName() : "");
  ShowLine(textForbid, place->ForbidLevelName());
}

void UIPlace::ShowMembers() {
  place->SortMembers();
  people->SetActive(!place->GetMembers().empty());
}

void UIPlace::UpdateEnter() {
  Role& me = *Player();
  const std::string classId = me.ClassId();
  const bool member = classId == placeId;
  // Three outcomes: a member of a place that IsPlaceNew accepts gets no button, somebody without a
  // class or an ordinary member gets one to enter or to leave, and a member of another class gets
  // none.
  if (member && PlaceSystem::IsPlaceNew(placeId))
    btnEnter->Parent()->SetActive(false);  // who founded it stays
  else if (classId.empty() || member)
    textBtnEnter->SetText(member ? 3203 : 3202);
  else
    btnEnter->Parent()->SetActive(false);
  // An object appears when its group applies and its button also leads somewhere, so a group may
  // show in part.
  auto show = [](const Objects& group, bool on) {
    for (auto& object : group) object->SetActive(on && ButtonCtrl::LeadsSomewhere(object.Get()));
  };
  show(enterObjs, member);
  // Being a member isn't enough for this group: the player must be a leader of this very place.
  auto mine = place->GetMember(GameUtil::PlayerId);
  show(leaderObjs, mine && mine->IsLeader());
  if (member) return;
  // Reached by those who don't belong here. Somebody who leads another place gets the buttons of
  // that role.
  auto home = me.ClassPlace();
  auto post = home ? home->GetMember(GameUtil::PlayerId) : nullptr;
  show(leaderObjsOther, post && post->IsLeader());
}

void UIPlace::OnRename(const std::string& name) {
  place->SetCustomName(name);
  Title(place->DisplayName());
}

// --- The year

void UIPlace::GoToPlace() {
  // An empty warning means that nothing needs asking. Otherwise the round waits for the answer.
  const std::string warning = Player()->PoisonWarning();
  if (warning.empty()) return NextRoundHere();
  UIDialog::ShowDialog2(C::Format(4496, {warning}), "", "", {}, "", {this, &UIPlace::NextRoundHere});
}

void UIPlace::NextRoundHere() {
  App::UI()->Hide("UIWorldMap");  // what the year brings is told at home
  GameUtil::CurGame()->NextRound(placeId);
}

// --- Buttons

void UIPlace::OnBtnEnter() {
  // One button for both ways, decided by the class at the moment of the press. UpdateEnter hides
  // it from members of other classes, so whoever has a class here is leaving this one, and is
  // asked first.
  if (Player()->ClassId().empty())
    RelationSystem::active->EnterClass(placeId);
  else
    UIDialog::ShowDialog2(3354, 3212, 0, {}, 0, {this, &UIPlace::DoLeaveClass});
}
void UIPlace::DoLeaveClass() { RelationSystem::active->LeaveClass(placeId); }

void UIPlace::OnBtnFight() {
  UIDialog::ShowDialog2(C::Format(3784, {place->DisplayName()}), C::Text(3672), "", {}, "", {this, &UIPlace::DoFight});
}
void UIPlace::DoFight() {
  // It is the player's own place that fights, so without one nothing happens. It is looked up
  // after the question, when the class may have changed.
  if (auto home = Player()->ClassPlace()) home->FightPlace(placeId, false);
}

void UIPlace::OnBtnAction() { GameUtil::ShowWindow("UIPlaceAction"); }
void UIPlace::OnBtnProperty() { GameUtil::ShowWindow("UIProperty", place->PlaceRoleId()); }
void UIPlace::OnBtnGive() { GameUtil::ShowWindow("UIRoleGive", place->PlaceRoleId()); }
void UIPlace::OnBtnBag() { GameUtil::ShowWindow("UIPlaceBag", place->PlaceRoleId()); }
void UIPlace::OnBtnPlace() { GameUtil::ShowWindow("UIPlaceLevel", placeId); }

void UIPlace::OnBtnMgr() {
  // Other places have nothing to manage and answer with a tip instead of a window.
  if (PlaceSystem::IsPlaceNew(placeId))
    GameUtil::ShowWindow("UIPlaceMgr", placeId);
  else
    UITip::ShowTip(4359);
}

void UIPlace::OnBtnMgrEx() {
  if (!PlaceSystem::IsPlaceNew(placeId)) return;
  // Names the sum that PayMgrEx then takes from the place's own money before it opens the window.
  // Nothing is spent until the question is answered.
  UIDialog::ShowDialog2(C::Format(4474, {place->MgrEx()}), "", "", {}, "", {this, &UIPlace::PayMgrEx});
}
void UIPlace::PayMgrEx() {
  place->SpendMoney(place->MgrEx());
  GameUtil::ShowWindow("UIPlaceMgr", placeId);
}

// --- Events

bool UIPlace::IsThis(const Args& args) const { return GameUtil::IsAbout(args, place.Get()); }

// Collects the rows that have an item. The pointers don't own anything, so they are for use at
// once and shouldn't be kept beyond a change of the list.
std::vector<UIPlaceMemberItem*> UIPlace::Items() {
  std::vector<UIPlaceMemberItem*> items;
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIPlaceMemberItem>(i)) items.push_back(item.Get());
  return items;
}

void UIPlace::OnPlayerClass() { UpdateEnter(); }

void UIPlace::OnMemberRemove(Args& args) {
  // The second argument is the member's id, so a shorter list can't be used.
  if (!IsThis(args) || args.size() < 2) return;
  // Returns right after the removal, because the collected pointers no longer match the list.
  for (auto* item : Items())
    if (auto member = item->Member(); member && member->tid == args[1].ToStr()) return list->RemoveItem(item);
}

void UIPlace::OnMemberAdd(Args& args) {
  if (!IsThis(args) || args.size() < 2) return;
  auto member = place->GetMember(args[1].ToStr());
  if (!member) return;
  // ShowMembers hides this part when the place has no members, so the first newcomer has to bring
  // it back.
  people->SetActive(true);
  // The data comes first, then Add makes the row for it. The newcomer stands last, as nothing is
  // sorted again until the next showing.
  list->Data->items.push_back(member.Get());
  list->Add();
}

void UIPlace::OnMemberType(Args& args) {
  // This event carries the member itself and not the place, so there is no IsThis check. A member
  // of some other place matches no row here.
  auto* member = args.empty() ? nullptr : dynamic_cast<PlaceMember*>(args[0].ToObject());
  if (!member) return;
  const bool mine = member->tid == GameUtil::PlayerId;
  for (auto* item : Items())
    if (mine || item->Member() == member) item->UpdateType();
  if (mine) UpdateEnter();
}

void UIPlace::OnMemberContri(Args& args) {
  for (auto* item : Items())
    if (GameUtil::IsAbout(args, item->Member().Get())) item->UpdateDesc();
}

void UIPlace::OnPlayerFeel(Args& args) {
  auto* feel = args.empty() ? nullptr : dynamic_cast<RoleFeel*>(args[0].ToObject());
  // A feeling without a parent can't be matched to a role and is ignored. Otherwise the parent's
  // role must be the one that stands for this place.
  if (feel && feel->parent && feel->parent->roleId == place->PlaceRoleId()) textFeel->SetTextFormat({feel->Feel()});
}

void UIPlace::OnPlaceRemove(Args& args) {
  if (IsThis(args)) Hide();
}
void UIPlace::OnPlaceName(Args& args) {
  if (IsThis(args)) Title(place->DisplayName());
}
void UIPlace::OnPlaceSettings(Args& args) {
  if (!IsThis(args)) return;
  // Settings may touch several of the figures, so the whole head is written again, and then the
  // descriptions of the rows.
  ShowPlace();
  for (auto* item : Items()) item->UpdateDesc();
}
void UIPlace::OnPlacePeople(Args& args) {
  if (IsThis(args)) textPeople->SetTextFormat({place->People()});
}
