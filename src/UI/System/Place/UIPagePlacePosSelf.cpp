/*
 * Lets a member seek another post, set and draw pay, and leave the place. OnActivate takes the
 * member from the surrounding UIPlaceRole window, and Refresh fills the controls; the buttons then
 * use that member without checking it. ChosenCode turns the dropdown's option into a post code
 * through posNames, while posIndex remembers the option of the post that is held. A new post goes
 * from OnBtnModify through Seek, for a leader's post perhaps through Challenge, to Promote.
 */
#include "UI/System/Place/UIPagePlacePosSelf.h"

#include "Engine/UI/Controls.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "GameFramework/Account/DataSystem.h"
#include "UI/System/Place/UIPlaceRole.h"

MEMBERS(UIPagePlacePosSelf, PageBase, dropPos, inputPay, textCond, textGet, textContri, textPayContri, btnPay, togPay,
        OnBtnModify, OnBtnPay, OnBtnPayCalc, OnBtnLeave)

namespace {
// What a post opens that is there to be opened.
int OpenRights(int rights) {
  // Clears the PlaceForbidden bit when there is no UIPlaceLevel window, so neither the rights text
  // nor the message after a promotion names it. Other rights stay as they are.
  return App::UI()->HasWindow("UIPlaceLevel") ? rights : rights & ~PlacePosRight::PlaceForbidden;
}

constexpr int kMostPay = 100000000;
// The hundreds of a code are the member type. Were the leader's type 3, codes 300 to 399 would all
// count as leading.
bool IsLeaderPost(int code) { return code / 100 == MemberType::Leader; }
}  // namespace

void UIPagePlacePosSelf::OnStartHook() {
  PageBase::OnStartHook();
  // Attached here and not in OnActivate, which may run again and would add the listeners twice.
  inputPay->onEndEdit.Add(this, &UIPagePlacePosSelf::OnPayEndEdit);
  dropPos->onValueChanged.Add(this, &UIPagePlacePosSelf::OnPosChanged);
  togPay->onValueChanged.Add(this, &UIPagePlacePosSelf::OnAutoPayChanged);
}

void UIPagePlacePosSelf::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UIPlaceRole>();
  // Without the window there is no member either, a case that OnPosChanged allows for.
  member = window ? window->PlaceMember() : nullptr;
  if (member && member->place) Refresh();
}

void UIPagePlacePosSelf::Refresh() {
  posNames = member->place->GetPosNames();
  // Stays -1 when the held post isn't among the names, so no option passes for the present one.
  posIndex = -1;
  std::vector<std::string> names;
  for (auto& [code, name] : posNames) {
    // The size before the push is the option's index: if the held post is the second name,
    // posIndex becomes 1. ChosenCode counts through posNames in the same order.
    if (code == member->PosCode()) posIndex = static_cast<int>(names.size());
    names.push_back(name);
  }
  dropPos->ClearOptions();
  dropPos->AddOptions(names);
  dropPos->SetValue(posIndex);
  // Called by hand, so that the texts are right whether or not SetValue reports a change.
  OnPosChanged();
  inputPay->SetText(std::to_string(member->Pay()));
  textContri->SetTextFormat({member->Contri()});
  textPayContri->SetTextFormat({Place::PayContriCost()});
  togPay->SetSilently(App::Data()->PlaceAutoPay());
  UpdatePayButton();
}

int UIPagePlacePosSelf::ChosenCode() const {
  const int index = dropPos->GetValue();
  // Option 1 gives the code of the second entry. An index outside the names, such as -1 for no
  // choice, gives -1.
  return index >= 0 && index < std::ssize(posNames) ? std::next(posNames.begin(), index)->first : -1;
}

void UIPagePlacePosSelf::OnPosChanged() {
  auto pos = member ? member->place->GetPos(ChosenCode()) : nullptr;
  // The condition is of interest for a post that isn't held yet. What a post grants is shown for
  // the present one too.
  textCond->Owner()->SetActive(pos && dropPos->GetValue() != posIndex);
  textGet->Owner()->SetActive(!!pos);
  if (!pos) return;
  textCond->SetTextFormat({pos->GetNeedText()});
  textCond->t().SetColor(Color::Named(pos->CanTake(member.Get()) ? "lime" : "red"));
  const std::string rights = PlaceUtil::GetPosText(OpenRights(pos->can));
  textGet->SetTextFormat({GameUtil::BigNumText(pos->money), rights.empty() ? "" : C::List({"", rights})});
}

// --- Pay

void UIPagePlacePosSelf::OnPayEndEdit(const std::string& text) {
  const int value = ClassExtention::ToInt(text);
  // Rewrites the field just when it is out of range: -5 becomes 0 and 200000000 becomes 100000000,
  // while 500 stays as it was typed.
  if (value < 0 || value > kMostPay) inputPay->SetText(std::to_string(std::clamp(value, 0, kMostPay)));
}

void UIPagePlacePosSelf::UpdatePayButton() { btnPay->SetInteractable(member->CanDrawPay()); }
void UIPagePlacePosSelf::OnAutoPayChanged(bool on) { App::Data()->SetPlaceAutoPay(on); }
void UIPagePlacePosSelf::OnBtnPayCalc() { inputPay->SetText(std::to_string(member->PosPay())); }

void UIPagePlacePosSelf::OnBtnPay() {
  // Asked again at the press, since the button's state dates from the last UpdatePayButton.
  if (!member->CanDrawPay()) return;
  member->DrawPay();
  // Drawing pay touches the contribution and may use up the right to draw, so both the figure and
  // the button are renewed.
  textContri->SetTextFormat({member->Contri()});
  UpdatePayButton();
}

void UIPagePlacePosSelf::ChangePay(int value) {
  const std::string name = member->Role()->DisplayName();
  // More than PosWorth is refused with a message. The old pay stays in force, though the field
  // keeps the number that was typed.
  if (value > member->PosWorth()) return EventLog::Bad(C::Format(4028, {name}), C::Text(3675));
  member->SetPay(value);
  EventLog::Good(C::Format(4026, {name, value}), C::Text(3675));
}

// --- Posts

void UIPagePlacePosSelf::OnBtnModify() {
  auto relations = RelationSystem::active.Get();
  // A member who is already marked is turned away. Otherwise PromoteClass runs before the wishes
  // are looked at, so it is called even if neither post nor pay was changed.
  if (relations->PromoteClassMark(member->tid)) return EventLog::Bad(C::Text(3782), member->place->DisplayName());
  relations->PromoteClass(member->tid);
  OnOnePage("a new post", [this] {
    // Post before pay: if the promotion goes through at once, ChangePay sees the member in the new
    // post. If a question or a fight comes first, the pay is judged while the old post is still
    // held. Values that didn't change are skipped.
    if (dropPos->GetValue() != posIndex) Seek(ChosenCode());
    if (const int value = ClassExtention::ToInt(inputPay->GetText()); value != member->Pay()) ChangePay(value);
  });
}

// Whoever wants to lead has to beat the one who does, where people fight.
void UIPagePlacePosSelf::Seek(int code) {
  if (!IsLeaderPost(code)) return Promote(code);
  // Checked before the question, so that nobody fights for a post that would be refused anyway.
  const auto result = member->place->CheckPromote(member.Get(), code);
  if (result != Place::PromoteResult::OK) return member->place->ReportPromoteFail(result, code);
  // Without a leader there is nobody to beat, and where strength doesn't grow no fight is asked
  // for. Both cases go straight on to Promote.
  if (!member->place->GetLeader() || !GameUtil::StrengthGrows()) return Promote(code);
  UIDialog::ShowDialog2(C::Text(4109), C::Text(3675), "", {}, "", {this, [this, code] { Challenge(code); }});
}

void UIPagePlacePosSelf::Challenge(int code) {
  // Looked up again, because the question may be answered after the leader has gone.
  auto leader = member->place->GetLeader();
  if (!leader) return Promote(code);
  auto settle = [this, code](Args& args) {
    // A first argument of 0 is the won fight and leads to the post. Any other number, or no
    // argument at all, ends in the message of failure.
    if (!args.empty() && args[0].ToInt() == 0) return Promote(code);
    EventLog::Bad(C::Format(4027, {member->Role()->DisplayName()}), C::Text(3675));
  };
  member->Role()->Fight(leader->Role(), {this, settle}, 0, 2006, 2008, 2007);
}

void UIPagePlacePosSelf::Promote(int code) {
  const std::string name = member->Role()->DisplayName();
  // Promote can still refuse, and then posIndex keeps pointing to the old post.
  if (!member->place->Promote(member.Get(), code, true)) return EventLog::Bad(C::Format(4027, {name}), C::Text(3675));
  // Must follow the new post, or the next press of OnBtnModify would take the dropdown's option
  // for another wish.
  posIndex = dropPos->GetValue();
  EventLog::Good(C::Format(4025, {name, posNames[code]}), C::Text(3675));
  auto pos = member->place->GetPos(code);
  const int rights = pos ? OpenRights(pos->can_new) : 0;
  // One message at most: with both rights new, the one about PlaceForbidden wins over the one
  // about Manage.
  if (rights & PlacePosRight::PlaceForbidden)
    GameUtil::LogWarn(C::Format(4508, {member->place->tid}));
  else if (rights & PlacePosRight::Manage)
    GameUtil::LogWarn(C::Text(4509));
}

void UIPagePlacePosSelf::OnBtnLeave() {
  UIDialog::ShowDialog2(3354, 3212, 0, {}, 0, {this, &UIPagePlacePosSelf::DoLeave});
}
void UIPagePlacePosSelf::DoLeave() {
  RelationSystem::active->LeaveClass(member->place->tid);
  // The window shows a membership that has just been given up, so it closes.
  Window()->Hide();
}
