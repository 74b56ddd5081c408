/*
 * Gives orders to the members of a place together and sums up where they stand. Refresh gathers
 * the fights and the led people from the place, writes the texts and decides which of the two
 * buttons for calling back can be pressed. A fight is picked in another window, comes back as an
 * event and is kept in level until OnBtnSend uses it. Ending fights and releasing people go
 * through a question first, and the work is done in its handler.
 */
#include "UI/Place/UIPagePlaceCmdAll.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/System/Fight/FightSystem.h"

MEMBERS(UIPagePlaceCmdAll, PlacePage, text, textLevel, textLed, btnWork, btnPeople, CmdSel, OnBtnSend, OnBtnWork,
        OnBtnPeople)

namespace {
std::string LevelName(const std::string& id) { return ConfigRowUtil::GetName(FightSystem::GetLevelData(id)); }
}  // namespace

void UIPagePlaceCmdAll::OnAwake() {
  PlacePage::OnAwake();
  handle(Event::PlaceLevelSel, {this, &UIPagePlaceCmdAll::OnLevelSelected});
}

// Forgets a choice left open on an earlier visit, so that a late answer is not taken.
void UIPagePlaceCmdAll::OnActivate() {
  choosing = false;
  PlacePage::OnActivate();
}

void UIPagePlaceCmdAll::Refresh() {
  std::vector<std::string> fights;
  const auto ordered = place->OrderedFights();
  // A count of 0 gets a wording of its own instead of a number.
  for (auto [id, count] : ordered.Each())
    fights.push_back(count ? StringUtil::Counted(LevelName(id.Str()), count) : C::Format(27162, {LevelName(id.Str())}));
  bool sent = false;
  int64_t led = 0;
  // The leader is left out, so their own fight does not enable btnWork and their people are not in
  // the sum.
  for (auto& member : place->GetMembersExceptLeader()) {
    sent |= !member->level.empty();
    led += member->LeadValue();
  }
  text->SetTextRaw(fights.empty() ? C::Text(27130) : C::Format(27131, {C::List(fights)}));
  textLevel->SetTextFormat({level.empty() ? C::Text(3834) : LevelName(level)});
  textLed->SetTextFormat({GameUtil::BigNumText(led)});
  btnWork->SetInteractable(sent);
  btnPeople->SetInteractable(led > 0);
}

// --- To a fight

void UIPagePlaceCmdAll::CmdSel() {
  choosing = true;
  GameUtil::ShowWindow("UIPlaceLevelSel", level);
}

void UIPagePlaceCmdAll::OnLevelSelected(const std::string& id) {
  // The event also reaches UIPagePlaceCmd; without the flag, a fight picked there would change
  // this page too.
  if (!std::exchange(choosing, false)) return;
  level = id;
  Refresh();
}

void UIPagePlaceCmdAll::OnBtnSend() {
  if (level.empty()) return UITip::ShowTip(3769);
  UITip::ShowTip(place->SendToFight(level) > 0 ? 4468 : 4469);
  Refresh();
}

// --- Back

void UIPagePlaceCmdAll::OnBtnWork() { UIDialog::Ask(C::Text(4467), {this, &UIPagePlaceCmdAll::CallBack}); }

void UIPagePlaceCmdAll::CallBack() {
  place->EndFights();
  UITip::ShowTip(4468);
  Refresh();
}

void UIPagePlaceCmdAll::OnBtnPeople() { UIDialog::Ask(C::Text(4478), {this, &UIPagePlaceCmdAll::Release}); }

void UIPagePlaceCmdAll::Release() {
  place->ReleasePeople();
  UITip::ShowTip(4468);
  Refresh();
}
