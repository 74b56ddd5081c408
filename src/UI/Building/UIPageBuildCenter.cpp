/*
 * Shows the members of a place with their pay, and takes on new people in two steps. Refresh draws
 * everything and gives the window's button to OnBtnRecruit, which searches and opens a selection;
 * TakeOn then receives the choice. Between refreshes, events keep the list and the sums up to
 * date, but only while the page is active.
 */
#include "UI/Building/UIPageBuildCenter.h"

#include "Engine/UI/Toggle.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/BigTable.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Building/UIPlaceBuilding.h"
#include "UI/Thing/UIThingSelItem.h"
#include "UI/Thing/UIThingSelect.h"

MEMBERS(UIPageBuildCenter, UIPageBuildBase, listRoles, nobody, togMoney, togReplace, textState, textPay, textFee,
        textDinner)

void UIPageBuildCenter::OnAwake() {
  UIPageBuildBase::OnAwake();
  handle("item_sel", {this, &UIPageBuildCenter::OnRoleSelected}, listRoles.Get());
  // Looked up through a function rather than stored, because the place belongs to the window.
  auto place = [this] { return TheWindow().ItsPlace().Get(); };
  auto members = [this] {
    if (Owner()->Active()) ShowMembers();
  };
  handleAbout(place, Event::PlaceAddMember, {this, members});
  handleAbout(place, Event::PlaceRemoveMember, {this, members});
  for (auto* event : {Event::MemberType, Event::MemberTypeValue, Event::MemberLead})
    handle(event, {this, &UIPageBuildCenter::OnMember});
  togMoney->onValueChanged.Add(this, &UIPageBuildCenter::ShowFee);
}

void UIPageBuildCenter::Refresh() {
  UIPageBuildBase::Refresh();
  ShowMembers();
  ShowFee();
  TheWindow().SetPositiveButton(C::Text(3695), {this, &UIPageBuildCenter::OnBtnRecruit});
}

void UIPageBuildCenter::ShowMembers() {
  std::vector<Ref<Role>> roles;
  ThePlace().SortMembers();
  // Members without a role are left out, so the rows and the roles vector share one index, which
  // the loop below relies on.
  for (auto& member : ThePlace().GetMembersExceptLeader())
    if (Ref<Role> role = member->Role()) roles.push_back(role);
  listRoles->UpdateData(roles);
  for (int i = 0; i < listRoles->ItemCount(); ++i)
    listRoles->Get<UIThingSelItem>(i)->SetNumberString(GameUtil::BigNumText(roles[static_cast<size_t>(i)]->Power()));
  nobody->SetActive(roles.empty());
  ShowRoom();
  ShowPay();
}

std::string UIPageBuildCenter::Head() {
  return C::Format(3697, {The<BigTable>().Seated(), The<BigTable>().Capacity()});
}

void UIPageBuildCenter::ShowPay() {
  int64_t led = 0;
  for (auto& member : ThePlace().GetMembersExceptLeader()) led += member->LeadValue();
  const int living = ThePlace().People();
  textState->SetTextFormat({GameUtil::BigNumText(led), GameUtil::BigNumText(living)});
  // Red as soon as fewer are led than live here: 80 for 100 is red, 100 for 100 is lime.
  textState->t().SetColor(Color::Named(led < living ? "red" : "lime"));
  textPay->SetTextFormat({GameUtil::BigNumText(ThePlace().TotalPay())});
}

void UIPageBuildCenter::ShowFee() {
  textFee->SetTextFormat({GameUtil::BigNumText(The<BigTable>().UsualFee(false))});
  // The price of the dinner is seen only while togMoney is on, which is why the toggle calls
  // ShowFee.
  textDinner->Owner()->SetActive(togMoney->IsOn());
  textDinner->SetTextFormat({GameUtil::BigNumText(The<BigTable>().UsualFee(true))});
}

void UIPageBuildCenter::OnRoleSelected(Ref<UIThingSelItem> item) {
  // A tap only opens the person's window, so the mark it left is taken off again.
  item->SetSel(false);
  if (auto role = item->Thing()) GameUtil::ShowWindow("UIPlaceRole", role->tid);
}

void UIPageBuildCenter::OnMember(Ref<PlaceMember> member) {
  // These events come from members anywhere, so those of other places are dropped. Only the sums
  // are redrawn; the list stays.
  if (Owner()->Active() && TheWindow().ItsPlace() && member && member->place == TheWindow().ItsPlace()) ShowPay();
}

// --- Taking on

void UIPageBuildCenter::OnBtnRecruit() {
  BigTable& table = The<BigTable>();
  // Asked before the search, so a refusal costs nothing and its reason is what the player reads.
  if (const std::string no = table.AskRefusal(togReplace->IsOn()); !no.empty()) return UITip::ShowTip(no);
  const auto found = table.AskAround(togMoney->IsOn());
  if (found.empty()) return UITip::ShowTip(4035);
  // Nobody is taken on yet; TakeOn runs from the selection and reads both toggles anew.
  auto window = UIThingSelect::SelectRole({this, &UIPageBuildCenter::TakeOn}, found, BigTable::Most,
                                          UIThingSelect::NumberType::Power);
  if (window) window->Title(C::Format(27010, {BigTable::Most}));
}

void UIPageBuildCenter::TakeOn() {
  std::vector<Ref<Role>> chosen;
  // Empty entries and things that are not roles are passed over.
  for (auto& item : UIThingSelect::SelectedItems())
    if (auto* role = item ? dynamic_cast<Role*>(item->Thing().Get()) : nullptr) chosen.emplace_back(role);
  // Choosing nobody ends quietly; the tip appears only when the table turns the choice down.
  if (!chosen.empty() && !The<BigTable>().TakeOn(chosen, togMoney->IsOn(), togReplace->IsOn())) UITip::ShowTip(3700);
}
