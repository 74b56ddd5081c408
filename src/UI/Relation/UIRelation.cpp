/*
 * Lists the people bound to the player, one kind of bond to a tab, and runs joint actions over
 * those listed. OnTab fetches the ids, lets the shared filter thin and order them, and leaves them
 * in roleIds; the list, the buttons and the joint actions then work from roleIds. Game events
 * either rebuild the page through Refresh or touch up what is already on it, and the filter window
 * calls Refresh when a choice is confirmed.
 */
#include "UI/Relation/UIRelation.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Relation/UIRelationFilter.h"
#include "UI/Relation/UIRelationItem.h"

MEMBERS(UIRelation, UIWindow, list, tab, friendTip, foot, btnPlay, btnLove, btnTeam, btnFilter, textPower, textNum,
        OnTab, OnBtnTalk, OnBtnPlay, OnBtnLove, OnBtnTeam, OnBtnFilter)

namespace {
using GameUtil::Player;
const std::string& Mine = GameUtil::PlayerId;
constexpr int kNoFriends = 20556, kNobody = 20561, kNoneChosen = 25233;
// The place here is the tab's index, so the order has to match the tabs; 0 stands for the team and
// is no bond.
constexpr int kTypes[]{0, RoleFeel::Friend, RoleFeel::Master, RoleFeel::Lover, RoleFeel::Relative, RoleFeel::Hatred};

Ids Listed(int type) {
  if (type == RoleFeel::Friend) return RelationText::Nearest(Mine, type);
  return type == 0 ? Player()->Team() : RelationSystem::Related(Mine, type);
}
bool MayComeAlong(const std::string& id) {
  return Role::IsAdultId(id) && !RoleSystem::IsRoleRandom(id) && !Player()->InTeam(id) && !Player()->IsTeamComplete() &&
         !RelationSystem::active->TeamMark(id);
}

// The page one was on, or else the first that has somebody.
int PageWithSomebody(int before) {
  // A negative index means no tab was chosen yet and falls through to the search. The lists are
  // looked at before any filter, so the page found may still come out empty once OnTab has
  // filtered it.
  if (before >= 0 && !Listed(kTypes[before]).empty()) return before;
  auto first = std::ranges::find_if(kTypes, [](int type) { return !Listed(type).empty(); });
  return first == std::end(kTypes) ? 0 : static_cast<int>(first - std::begin(kTypes));
}
}  // namespace

void UIRelation::OnAwake() {
  UIWindow::OnAwake();
  OnGameStop();  // another life may have been left in another way
  handle(Event::PlayerFeel, {this, &UIRelation::OnPlayerFeel});
  handle(Event::PlayerRelation, {this, &UIRelation::OnPlayerRelation});
  handle(Event::PlayerTeam, {this, &UIRelation::OnPlayerTeam});
  handle(Event::RoleSetPower, {this, &UIRelation::OnRolePower});
  for (auto* event : {Event::RoleSetPropRatio, Event::ThingName, Event::RoleSetLv, Event::RoleSetStar})
    handle(event, {this, &UIRelation::OnChange});
  handle(Event::GameStop, {this, &UIRelation::OnGameStop});
}

void UIRelation::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // The first part of the parameter is an index into kTypes: "3" opens the lovers, whether or not
  // there are any.
  tab->Choose(windowParam.empty() ? PageWithSomebody(tab->CurSel()) : Value(Split(windowParam, ";")[0]).ToInt());
}

// --- Who is listed

void UIRelation::OnTab(int index) {
  // Listed needs the player, and kTypes is indexed right after this; on an early return the former
  // page stays as it was.
  if (!Player() || index < 0 || index >= std::ssize(kTypes)) return;
  type = kTypes[index];
  roleIds = Listed(type);
  // The count and the text for an empty list are taken before the filter runs. With 12 friends of
  // whom 3 pass, the count says 12; when none pass, the text is kNoneChosen and not that there is
  // nobody.
  textNum->SetTextFormat({roleIds.size()});
  friendTip->SetText(!roleIds.empty() ? kNoneChosen : type == RoleFeel::Friend ? kNoFriends : kNobody);
  constexpr size_t kMany = 10;
  // With 4 people the button is hidden, unless a filter is set: without the button it could not be
  // lifted from here. A changed order alone does not keep it.
  btnFilter->SetActive(roleIds.size() >= kMany || UIRelationFilter::data.filter != UIRelationFilter::Filter::All);
  UIRelationFilter::Apply(roleIds);
  btnPlay->SetActive(type == RoleFeel::Friend);
  // Only between people who are grown up, and only while there is somebody.
  btnLove->SetActive(type == RoleFeel::Lover &&
                     std::ranges::any_of(roleIds, [](auto& id) { return RelationSystem::MayLove(Mine, id); }));
  // Has to come after Apply, since the team button is judged by those left in roleIds.
  ShowTeam();
  ShowType();
}

void UIRelation::Refresh() { OnTab(tab->CurSel()); }

void UIRelation::ShowType() {
  friendTip->Owner()->SetActive(roleIds.empty());
  textPower->Owner()->SetActive(type == 0 && !roleIds.empty());
  foot->SetActive(!roleIds.empty());
  list->UpdateData(roleIds);
}

void UIRelation::ShowTeam() {
  btnTeam->SetActive(type != 0 && type != RoleFeel::Hatred && std::ranges::any_of(roleIds, MayComeAlong));
  ShowTeamPower();
}

void UIRelation::ShowTeamPower() {
  if (Player()) textPower->SetTextFormat({GameUtil::BigNumText(Player()->TeamPower())});
}

// --- All at once

void UIRelation::WithAll(const std::function<bool(Role&)>& fits, const std::function<void(const std::string&)>& act) {
  OnOnePage("a round of visits", [&] {
    // Walks a copy: if an act raises PlayerRelation, Refresh replaces roleIds while the loop is
    // still running.
    for (const std::string& id : Ids(roleIds)) {
      auto role = RoleSystem::active->GetRole(id);
      // The condition is asked right before each act, so what earlier acts changed counts: once
      // the team is complete, MayComeAlong turns down the rest.
      if (role && !ConfigRowUtil::IsPlaceless(role->ConfigRow()) && fits(*role)) act(id);
    }
  });
}

void UIRelation::OnBtnTalk() {
  WithAll([](Role&) { return true; }, [](auto& id) { RelationSystem::active->Talk(id, false); });
}
void UIRelation::OnBtnPlay() { RelationSystem::active->PlayWithAll(roleIds); }
void UIRelation::OnBtnLove() {
  WithAll([](Role& role) { return RelationSystem::MayLove(Mine, role.tid); },
          [](auto& id) { RelationSystem::active->MakeLoveWith(id); });
}
void UIRelation::OnBtnFilter() {
  // Set at each opening, because CmdOK empties the callback when it uses it.
  UIRelationFilter::cb = {this, &UIRelation::Refresh};
  GameUtil::ShowWindow("UIRelationFilter");
}
void UIRelation::OnBtnTeam() {
  WithAll([](Role& role) { return MayComeAlong(role.tid); },
          [](auto& id) { RelationSystem::active->AddTeamMember(Mine, id); });
  ShowTeam();  // everybody has been asked
}

// --- Events

void UIRelation::OnPlayerFeel(Ref<RoleFeel> feel) {
  // The row is found by the record itself and not by an id, as each row keeps the record it shows.
  for (int i = 0; feel && i < list->ItemCount(); ++i)
    if (auto item = list->Shown<UIRelationItem>(i); item && item->Feel() == feel) return item->UpdateFeel();
}

// Somebody has become, or is no longer, what the tab lists.
void UIRelation::OnPlayerRelation() {
  if (type != 0 && IsShowing()) Refresh();
}
void UIRelation::OnPlayerTeam() {
  // On the team tab the listed people themselves change; elsewhere just the button and the figure
  // can.
  if (IsShowing()) type == 0 ? Refresh() : ShowTeam();
}

void UIRelation::OnRolePower() {  // of anybody, many times a year
  if (type == 0 && IsShowing()) ShowTeamPower();
}

void UIRelation::OnChange(Ref<Thing> thing) {
  // The place in roleIds serves as the row number, which holds because ShowType hands the list
  // roleIds in this very order.
  auto at = thing ? std::find(roleIds.begin(), roleIds.end(), thing->tid) : roleIds.end();
  if (at == roleIds.end()) return;
  if (auto item = list->Shown<UIRelationItem>(static_cast<int>(at - roleIds.begin()))) item->UpdateRole();
}
void UIRelation::OnGameStop() {
  roleIds.clear();
  // The filter data is static and outlives the window, so it would otherwise carry over into the
  // next life.
  UIRelationFilter::data = UIRelationFilter::kAll;
}
