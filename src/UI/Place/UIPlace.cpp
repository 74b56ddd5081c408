/*
 * Shows one place, chosen by the window's parameter, and keeps it up to date while it is open.
 * OnShow finds the place, fills the texts, decides which buttons fit the player and then listens
 * for events, each of which redraws just the part it concerns. Most buttons open another window or
 * pass the request to a system with placeId or the place's role. OnHide drops the handlers again,
 * so showing and hiding must stay paired in what they set up and take down.
 */
#include "UI/Place/UIPlace.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "UI/Common/EditNameButton.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Place/UIPlaceMemberItem.h"
#include "UI/Place/UIPlaceMgr.h"
#include "UI/World/UIWorldMap.h"

MEMBERS(UIPlace, UIDialog, list, icon, textDesc, textPower, textGoodType, textFeel, textBtnEnter, textGood, textFame,
        textPeople, textThing, textForbid, textWood, goInteract, btnEnter, btnPlace, btnMgrEx, btnWood, enterObjs,
        leaderObjs, leaderObjsOther, editName, OnBtnEnter, OnBtnFight, OnBtnAction, OnBtnProperty, OnBtnGive, OnBtnBag,
        OnBtnPlace, OnBtnMgr, OnBtnMgrEx, OnBtnWood)

namespace {
using GameUtil::Player;
// A line that has nothing to say takes no room.
void ShowLine(const Weak<TextCtrl>& text, const std::string& value) {
  // The owner is switched rather than the text, so a line that was hidden for one place comes back
  // for the next.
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
  const auto pieces = Split(windowParam, ";");
  placeId = pieces[0];
  place = PlaceSystem::active->GetPlace(placeId);
  if (!place) return Hide();
  // Chosen before ShowWork runs, so the button names this work at once. With "A;B" the place is A
  // and the work B; with "A" the work stays what it was.
  if (pieces.size() > 1) PlaceSystem::active->ChooseWork(placeId, pieces[1]);
  ShowPlace();
  ShowWork();

  btnMgrEx->SetActive(false);
  const bool here = placeId == GameUtil::CurGame()->PlaceId() && Place::IsClass(placeId) && !IsRuin();
  goInteract->SetActive(here);
  // This is static and so outlives the window. It is set before UpdateData fills the list below.
  UIRoleItem::showType = here ? UIRoleItem::ShowType::ThisPlace : UIRoleItem::ShowType::OtherPlace;
  if (here)
    UpdateEnter();
  else if (Place::IsClass(placeId) && PlaceSystem::IsPlaceNew(placeId) && Player()->ClassId() == placeId)
    btnMgrEx->SetActive(ButtonCtrl::LeadsSomewhere(btnMgrEx.Get()));
  ShowWood();
  // Needs ShowWood to have run, since it reads whether btnWood is on. A place whose single level
  // goes with a visible btnWood gets no separate button for its levels.
  const bool onlyWood = btnWood->ActiveSelf() && place->GetLevels().size() == 1;
  btnPlace->Parent()->SetActive(place->HasLevels() && !onlyWood && ButtonCtrl::LeadsSomewhere(btnPlace.Get()));
  place->SortMembers();
  list->UpdateData(place->GetMembers());

  // Registered anew on each show, because those made with handleAbout are tied to the place of
  // this moment. The others hear of any place or role, so their methods must work out whether it
  // concerns this one or simply redraw.
  handle(Event::PlayerClass, {this, &UIPlace::UpdateEnter});
  handle(Event::PlayerClass, {this, &UIPlace::ShowWork});
  handle(Event::PlaceWork, {this, &UIPlace::ShowWork});
  handle(Event::PlayerFeel, {this, &UIPlace::OnPlayerFeel});
  handle(Event::MemberTypeValue, {this, &UIPlace::OnMemberType});
  handle(Event::MemberType, {this, &UIPlace::OnMemberType});
  handleAbout(place, Event::PlaceRemoveMember, {this, &UIPlace::OnMemberRemove});
  handleAbout(place, Event::PlaceAddMember, {this, &UIPlace::OnMemberAdd});
  handleAbout(place, Event::PlaceRemove, {this, [this] { Hide(); }});
  handleAbout(place, Event::PlaceName, {this, &UIPlace::ShowName});
  handleAbout(place, Event::PlacePeople, {this, &UIPlace::ShowPeople});
  handleAbout(place, Event::PlaceSettings, {this, &UIPlace::ShowAll});
  if (place->LedByPlayer())  // the names of others are their own
    editName->setObject(place.Get(), {this, &UIPlace::OnRename});
  else
    editName->Owner()->SetActive(false);

  auto map = App::UI()->GetWindow<UIWorldMap>(true);
  hideImage->Owner()->SetActive(!map);
  if (map) map->Choose(placeId);
}

void UIPlace::OnHide() {
  UIDialog::OnHide();
  removeHandlers();
  // OnShow calls UpdateEnter just for the place where the player is. Buttons left on here could
  // otherwise turn up beside a place seen from afar.
  for (auto* group : {&enterObjs, &leaderObjs, &leaderObjsOther})
    for (auto& object : *group) object->SetActive(false);
  if (auto map = App::UI()->GetWindow<UIWorldMap>(true)) map->Choose("");
}

// A link may still lead to where a place stood.
bool UIPlace::IsRuin() const { return PlaceSystem::active->PlaceDie(placeId); }

void UIPlace::ShowPlace() {
  constexpr int kRuin = 24597;
  ShowName();
  icon->SetSprite(place->IconSprite());
  // A ruin keeps its name, icon and feeling, but its own description gives way to a fixed text,
  // and the lines about people, power and entry go.
  textDesc->SetTextRaw(IsRuin() ? C::Text(kRuin) : place->GetDesc());
  textGoodType->SetTextRaw(IsRuin() ? "" : place->GoodTypeText());
  for (auto& text : {textPeople, textPower}) text->Owner()->SetActive(!IsRuin());
  ShowFeel(RelationSystem::active->GetFeel(place->PlaceRoleId(), GameUtil::PlayerId));
  textGood->SetTextFormat({place->Good()});
  textFame->SetTextFormat({place->Fame()});
  textFame->Owner()->SetActive(place->Fame() != 0);
  ShowPeople();
  ShowLine(textThing, Place::IsClass(placeId) && !IsRuin() ? place->EnterThingText() : "");
  ShowLine(textForbid, IsRuin() ? "" : place->ForbidLevelName());
}

// Joining and leaving share one button. It shows for a player without a class and for a member of
// this place unless it was founded; a member of another class doesn't see it. OnBtnEnter makes the
// same split by whether the class is empty.
void UIPlace::UpdateEnter() {
  Role& me = *Player();
  const bool member = me.ClassId() == placeId, founded = PlaceSystem::IsPlaceNew(placeId);
  btnEnter->Parent()->SetActive(me.ClassId().empty() || (member && !founded));  // who founded it stays
  textBtnEnter->SetText(member ? 3203 : 3202);
  const bool leads = me.IsClassLeader();
  auto show = [](const Objects& group, bool on) {
    for (auto& object : group) object->SetActive(on && ButtonCtrl::LeadsSomewhere(object.Get()));
  };
  // The groups overlap: a leader in a founded place of their own gets enterObjs and leaderObjs,
  // while a leader from elsewhere gets leaderObjsOther alone.
  show(enterObjs, member);
  show(leaderObjs, member && leads && founded);
  show(leaderObjsOther, !member && leads);
}

void UIPlace::OnRename(const std::string& name) {
  place->SetCustomName(name);
  ShowName();
}

// --- The year

void UIPlace::GoToPlace() { GameUtil::SpendYear(placeId); }

// The button says what one will do there.
void UIPlace::ShowWork() {
  const bool here = placeId == GameUtil::CurGame()->PlaceId();
  const std::string work = PlaceSystem::active->WorkAt(placeId)->DisplayName();
  // The wording depends on whether the player is there already. Pressing it does the same in both
  // cases: GoToPlace spends the year at placeId.
  textPositive->SetTextFormatId(here ? 21040 : 21041, {work});
}

// --- Buttons

void UIPlace::ShowWood() {
  const std::string way = MapSystem::WayIn(place.Get());
  btnWood->SetActive(!way.empty() && ButtonCtrl::LeadsSomewhere(btnWood.Get()));
  // Without a way in there is no level to ask about, so the price and the reason are not looked
  // up.
  if (way.empty()) return;
  FightSystem& fights = *FightSystem::active;
  const std::string closed = fights.WhyLevelClosed(way);
  const int64_t price = fights.GetLevelPrice(way);
  // The reason for being closed takes the place of the price. A price of 500 is shown with text
  // 29011, a price of 0 uses 84130.
  textWood->SetTextRaw(closed.empty() ? C::Format(price > 0 ? 29011 : 84130, {GameUtil::BigNumText(price)}) : closed);
  // An open level that can't be paid for keeps its price in view, but the button can't be pressed.
  btnWood->Get<ButtonCtrl>()->SetInteractable(closed.empty() && fights.CanPayLevel(way));
}

void UIPlace::OnBtnWood() { FightSystem::active->UseLevel(MapSystem::WayIn(place.Get())); }

void UIPlace::OnBtnEnter() {
  if (Player()->ClassId().empty())
    RelationSystem::active->EnterClass(placeId);
  else
    RelationSystem::active->AskToLeaveClass(placeId);
}

void UIPlace::OnBtnFight() {
  auto home = Player()->ClassPlace();
  // Without a class there is no side to fight on, so nothing is asked.
  if (!home) return;
  const std::string ours = GameUtil::BigNumText(home->TotalPower()), theirs = GameUtil::BigNumText(place->TotalPower());
  UIDialog::Ask(
      {.text = C::Format(3784, {place->DisplayName(), ours, theirs}), .title = C::Text(3672), .forGood = true},
      {this, &UIPlace::DoFight});
}
void UIPlace::DoFight() {
  // The home is looked up again, as the answer comes later than the question and the class may
  // have changed in between.
  if (auto home = Player()->ClassPlace()) home->FightPlace(placeId, false);
}

void UIPlace::OnBtnAction() { GameUtil::ShowWindow("UIPlaceAction", placeId); }
void UIPlace::OnBtnProperty() { GameUtil::ShowWindow("UIProperty", place->PlaceRoleId()); }
void UIPlace::OnBtnGive() { GameUtil::ShowWindow("UIRoleGive", place->PlaceRoleId()); }
void UIPlace::OnBtnBag() { GameUtil::ShowWindow("UIPlaceBag", place->PlaceRoleId()); }
void UIPlace::OnBtnPlace() { GameUtil::ShowWindow("UIPlaceLevel", placeId); }

void UIPlace::OnBtnMgr() { UIPlaceMgr::Visit(placeId); }
void UIPlace::OnBtnMgrEx() { UIPlaceMgr::Visit(placeId); }

// --- Events

std::vector<UIPlaceMemberItem*> UIPlace::Items() {
  // These are plain pointers to the rows of this moment. Use them at once and don't keep them,
  // since adding or removing a member changes the rows.
  std::vector<UIPlaceMemberItem*> items;
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto item = list->Get<UIPlaceMemberItem>(i)) items.push_back(item.Get());
  return items;
}

void UIPlace::OnMemberRemove(Ref<Place>, const std::string& id) {
  ShowPeople();
  // Leaves the loop with the removal, so no pointer gathered before it is used afterwards.
  for (auto* item : Items())
    if (auto member = item->Member(); member && member->tid == id) return list->RemoveItem(item);
}

void UIPlace::OnMemberAdd(Ref<Place>, const std::string& id) {
  ShowPeople();
  auto member = place->GetMember(id);
  if (!member) return;
  // Add takes no member, so the new one must be in the list's data first. It goes to the end: the
  // members are sorted in OnShow, not here.
  list->Data->items.push_back(member.Get());
  list->Add();
}

void UIPlace::OnMemberType(Ref<PlaceMember> member) {
  if (!member) return;
  const bool mine = member->tid == GameUtil::PlayerId;
  // A new post of the player's own updates each row and the buttons for members and leaders; that
  // of someone else updates just their row.
  for (auto* item : Items())
    if (mine || item->Member() == member) item->UpdateType();
  if (mine) UpdateEnter();
}

void UIPlace::OnPlayerFeel(Ref<RoleFeel> feel) {
  // The event comes for any role the player deals with. The relation that holds the feeling must
  // belong to this place's role, or the line would show a stranger's value.
  if (feel && feel->parent && feel->parent->roleId == place->PlaceRoleId()) ShowFeel(feel->Feel());
}

void UIPlace::ShowFeel(int feel) {
  textFeel->SetTextFormat({feel});
  // A feeling of 0 hides the line; negative values stay visible.
  textFeel->Owner()->SetActive(feel != 0);
}
void UIPlace::ShowName() { Title(place->DisplayName()); }
void UIPlace::ShowPeople() {
  textPeople->SetTextFormat({place->Inhabitants()});
  textPower->SetTextFormat({GameUtil::BigNumText(place->TotalPower())});
}
void UIPlace::ShowAll() {
  // Settings can touch any of the texts. The rows are refreshed where they are, so the list isn't
  // rebuilt.
  ShowPlace();
  for (auto* item : Items()) item->UpdateDesc();
}
