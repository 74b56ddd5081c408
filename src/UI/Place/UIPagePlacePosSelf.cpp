/*
 * Shows the player's own post and lets them ask for another post or other pay, draw what is due,
 * or leave. Refresh fills the controls, and OnPosChanged then shows what the chosen post needs and
 * gives. OnBtnModify sends post and pay together through Seek, after a question if the leader must
 * be beaten. Drawing pay and the switch for automatic pay take effect at once, without Seek.
 */
#include "UI/Place/UIPagePlacePosSelf.h"

#include "Engine/UI/Controls.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"

MEMBERS(UIPagePlacePosSelf, MemberPage, dropPos, inputPay, textCond, textGet, textContri, textPayContri, btnPay, togPay,
        pay, btnModify, btnLeave, OnBtnModify, OnBtnPay, OnBtnPayCalc, OnBtnLeave)

namespace {
constexpr int kMostPay = 100000000;
}  // namespace

void UIPagePlacePosSelf::OnStartHook() {
  MemberPage::OnStartHook();
  inputPay->onEndEdit.Add(this, &UIPagePlacePosSelf::OnPayEndEdit);
  dropPos->onValueChanged.Add(this, &UIPagePlacePosSelf::OnPosChanged);
  togPay->onValueChanged.Add(this, &UIPagePlacePosSelf::OnAutoPayChanged);
  // Promotion of this member can change post, pay and the mark, so everything is read again.
  handleAbout([this] { return member.Get(); }, Event::PlacePromote, {this, &UIPagePlacePosSelf::Refresh});
}

void UIPagePlacePosSelf::Refresh() {
  posNames = member->place->GetPosNames();
  const bool asked = RelationSystem::active->PromoteClassMark(member->tid);
  // Once the request is marked, the present post is selected; before that, the one in reach.
  const int offered = asked ? member->PosCode() : member->PostInReach();
  std::vector<std::string> names;
  int chosen = -1;
  for (auto& [code, name] : posNames) {
    // The size before the name is added is its position in the dropdown. If no code matches,
    // chosen stays -1 and nothing is selected.
    if (code == offered) chosen = static_cast<int>(names.size());
    names.push_back(name);
  }
  dropPos->ClearOptions();
  dropPos->AddOptions(names);
  inputPay->SetText(std::to_string(member->Pay()));
  pay->SetActive(member->Pay() != member->PosWorth());  // else there is nothing to settle
  dropPos->SetValue(chosen);
  // Must come after pay is shown or hidden, because OnPosChanged reads that state to decide on
  // btnModify.
  OnPosChanged();
  btnLeave->SetActive(!PlaceSystem::IsPlaceNew(member->place->tid));
  textContri->SetTextFormat({member->Contri()});
  textPayContri->SetTextFormat({Place::PayContriCost()});
  // Set silently, since showing the setting should not run OnAutoPayChanged and store it again.
  togPay->SetSilently(App::Data()->PlaceAutoPay());
  UpdatePayButton();
}

int UIPagePlacePosSelf::ChosenCode() const {
  const int index = dropPos->GetValue();
  return index >= 0 && index < std::ssize(posNames) ? std::next(posNames.begin(), index)->first : -1;
}

void UIPagePlacePosSelf::OnPosChanged() {
  auto pos = member ? member->place->GetPos(ChosenCode()) : nullptr;
  const bool other = pos && ChosenCode() != member->PosCode();
  textCond->Owner()->SetActive(other);
  // A request can be about pay alone, so the button also shows for the present post while pay is
  // visible.
  btnModify->SetActive(other || pay->ActiveSelf());
  textGet->Owner()->SetActive(!!pos);
  if (!pos) return;
  textCond->SetTextFormat({pos->GetNeedText()});
  textCond->t().SetColor(Color::Named(pos->CanTake(member.Get()) ? "lime" : "red"));
  const std::string rights = PlaceUtil::GetPosText(pos->can);
  textGet->SetTextFormat({GameUtil::BigNumText(pos->money), rights.empty() ? "" : C::List({"", rights})});
}

// --- Pay

void UIPagePlacePosSelf::OnPayEndEdit(const std::string& text) {
  const int value = ClassExtention::ToInt(text);
  // Only amounts out of range are rewritten: -5 becomes 0, and 250000000 becomes 100000000.
  if (value < 0 || value > kMostPay) inputPay->SetText(std::to_string(std::clamp(value, 0, kMostPay)));
}

void UIPagePlacePosSelf::UpdatePayButton() { btnPay->SetInteractable(member->CanDrawPay()); }
void UIPagePlacePosSelf::OnAutoPayChanged(bool on) { App::Data()->SetPlaceAutoPay(on); }
// Fills in the usual pay as a proposal; nothing is asked for until OnBtnModify.
void UIPagePlacePosSelf::OnBtnPayCalc() { inputPay->SetText(std::to_string(member->PosPay())); }

void UIPagePlacePosSelf::OnBtnPay() {
  if (!member->CanDrawPay()) return;
  member->DrawPay();
  // Drawing pay can change the contribution and whether more can be drawn, so both are shown anew.
  textContri->SetTextFormat({member->Contri()});
  UpdatePayButton();
}

void UIPagePlacePosSelf::OnBtnModify() {
  auto relations = RelationSystem::active.Get();
  if (relations->PromoteClassMark(member->tid)) return UITip::ShowTip(3782);
  const int code = ChosenCode();
  // The present post, or one that needs no fight with the leader, is sought without a question.
  // The code is read once and handed on, so the answer applies to the post that was asked about.
  if (code == member->PosCode() || !member->MustBeatLeader(code)) return Seek(code);
  UIDialog::Ask({.text = C::Text(4109), .title = C::Text(3675)}, {this, [this, code] { Seek(code); }});
}

void UIPagePlacePosSelf::Seek(int code) {
  BattleSystem::Enter([&] {  // the leader may have to be beaten for it
    RelationSystem::active->PromoteClass(member->tid);
    OnOnePage("a new post", [&] {
      if (code != member->PosCode()) member->SeekPost(code);
      // Refresh puts the present pay into the field, so an untouched field asks for nothing. The
      // post is sought before the pay is compared.
      if (const int pay = ClassExtention::ToInt(inputPay->GetText()); pay != member->Pay()) member->SeekPay(pay);
    });
  });
}

void UIPagePlacePosSelf::OnBtnLeave() {
  RelationSystem::active->AskToLeaveClass(member->place->tid, {this, [this] { Window()->Hide(); }});
}
