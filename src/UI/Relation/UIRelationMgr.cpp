/*
 * Lets the player ask somebody for a bond, with presents to raise the chance, or break off one
 * that is held. OnShow offers the kinds that may be changed with this person, then the base window
 * sets itself up, and ShowKind redraws for the chosen kind. The overrides that limit presents and
 * show totals also go by Kind, so the dropdown and offered have to be filled before they are
 * called.
 */
#include "UI/Relation/UIRelationMgr.h"

#include "Engine/UI/Dropdown.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Bond.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIRelationMgr, UIRoleGive, dropRelationType, btnLeft, btnRight, textAdd, textChance, OnBtnCreate, OnBtnBreak)

const std::array<int, 3> UIRelationMgr::kindOptions{RoleFeel::Master, RoleFeel::Lover, RoleFeel::Relative};

namespace {
using GameUtil::Player;
const std::string& Mine = GameUtil::PlayerId;

// What can be asked for; a bond of master and pupil is called by what the other is, or would be.
std::string OptionText(int kind, const std::string& id) {
  constexpr int kTakeAsPupil = 28400, kPupil = 28303;
  const int held = RelationSystem::active->GetSpecialRelation(Mine, id);
  if (kind == RoleFeel::Lover) return C::Text(3140);
  if (kind == RoleFeel::Relative) return C::Text(3141);
  // A bond that is held is named by its MasterTeacher bit. Without one, Between tells which way it
  // would go: an answer other than the kind asked for means the other would be the pupil.
  if (held & kind) return held & RoleFeel::MasterTeacher ? StringUtil::Headline(C::Text(kPupil)) : C::Text(3139);
  Ref<Role> whom = RoleSystem::active->GetRole(id);
  return C::Text(whom && RelationText::Between(kind, *Player(), *whom) != kind ? kTakeAsPupil : 3139);
}
}  // namespace

void UIRelationMgr::OnAwake() {
  UIRoleGive::OnAwake();
  dropRelationType->onValueChanged.Add(this, &UIRelationMgr::ShowKind);
}

void UIRelationMgr::OnShow() {
  const auto parts = Split(windowParam, ";");
  // A place in kindOptions, held within 0 to 2: "id;7" gives 2, and a missing part gives 0.
  const size_t wanted = parts.size() > 1 ? static_cast<size_t>(std::clamp(Value(parts[1]).ToInt(), 0, 2)) : 0;
  // Emptied first, so that a change of the dropdown during the filling ends at the first line of
  // ShowKind instead of drawing the person shown before.
  receiver = nullptr;
  offered.clear();
  dropRelationType->ClearOptions();
  for (size_t i = 0; i < kindOptions.size(); ++i) {
    if (!RelationSystem::MayChange(parts[0], kindOptions[i])) continue;
    // Kind and option are added together, so the dropdown's index is also the index into offered.
    offered.push_back(kindOptions[i]);
    dropRelationType->AddOption(OptionText(kindOptions[i], parts[0]));
  }
  // Skipped kinds shift the places. If Master may not be changed, offered is Lover, Relative, and
  // a wanted place of 2 is found at 1; a wanted kind that is not offered falls back to the first.
  const auto at = std::find(offered.begin(), offered.end(), kindOptions[wanted]);
  dropRelationType->SetValue(at == offered.end() ? 0 : static_cast<int>(at - offered.begin()));
  UIRoleGive::OnShow();
  ShowKind();
}

// A dropdown value below 0 counts as the first kind. At least one kind must have been offered,
// since at() throws on an empty vector.
int UIRelationMgr::Kind() const { return offered.at(static_cast<size_t>(std::max(0, dropRelationType->GetValue()))); }

void UIRelationMgr::ShowKind() {
  if (!receiver) return;
  const int kind = Kind();
  const bool held = RelationSystem::active->GetSpecialRelation(Mine, receiver->tid) & kind;
  // Three cases follow. A held bond shows the parting button and the presents; a refusal shows
  // just its reason; otherwise asking, presents and chance are shown.
  const std::string no = held ? "" : WhyNot(kind);
  btnLeft->Owner()->SetActive(held);
  btnRight->Owner()->SetActive(!held && no.empty());
  listThings->Owner()->SetActive(no.empty());  // presents are of no use where nothing can be asked
  textChance->Owner()->SetActive(!held && no.empty());
  textAdd->SetTextRaw(no.empty() ? WhatItBrings(kind, held) : no);
  ShowTotals();
}

std::string UIRelationMgr::WhyNot(int kind) {
  auto relations = RelationSystem::active;
  // The first reason found is the one shown: the mark for having asked, then the general refusal,
  // and for lovers the one about courting.
  if (relations->AskMark(receiver->tid)) return C::Text(3172);
  const std::string no = Player()->AskRelationRefusal(kind, {}, receiver.Get());
  return no.empty() && kind == RoleFeel::Lover ? relations->CourtingRefusal(receiver.Get()) : no;
}

std::string UIRelationMgr::WhatItBrings(int kind, bool held) {
  constexpr int kAdds = 28321, kWouldAdd = 4576, kLessWithoutFate = 4575, kAskOnce = 21064, kParting = 28320;
  std::vector<std::string> lines;
  if (const int bonus = Bond::RelationBonus(receiver->tid, kind, false); bonus > 0) {
    const std::string prop = receiver->MainProp();
    lines.push_back(C::Format(held ? kAdds : kWouldAdd, {BaseBattleObject::GetPropName(prop) + " +" +
                                                         BaseBattleObject::FormatPropValue(prop, bonus)}));
    if (!Player()->IsFateRole(receiver->tid)) lines.push_back(C::Text(kLessWithoutFate));
  }
  lines.push_back(C::Text(held ? kParting : kAskOnce));
  return Join("\n", lines);
}

void UIRelationMgr::ShowTotals() {
  textFeel->SetTextFormat({RelationSystem::active->GetFeel(receiver->tid, Mine)});
  const float chance = Player()->RelationChance(Kind(), GiftList(), receiver.Get(), -1);
  textChance->SetTextFormat({StringUtil::PercentText(chance, 0, false)});
  // The chance is a fraction, and exactly 0.5 is still red.
  textChance->t().SetColor(Color::Named(chance > 0.5f ? "green" : "red"));
}

int UIRelationMgr::Suggest(Thing&) { return 1; }

// Presents that do nothing more would be gone all the same.
int UIRelationMgr::Most(Thing& thing) {
  auto worth = [this](const Gifts& gifts) {
    int plain = 0;
    return Player()->GiftValue(gifts, receiver.Get(), plain, true);
  };
  const bool held = RelationSystem::active->GetSpecialRelation(Mine, receiver->tid) & Kind();
  // What is still missing up to the full gift, which differs between asking for a bond and holding
  // one. It goes negative when the presents already exceed it.
  const int missing = RelationText::FullGift(Kind(), !held) - worth(GiftList(&thing));
  // At least one, as it is divided by below.
  const int each = GameUtil::AtLeastOne(worth({Make<ThingGetEntry>(thing.id, 1)}));
  // Rounds up: 25 missing at 10 each gives (25 + 9) / 10 = 3, or 2 if there are no more. With
  // nothing missing the result is still 1, and the inner max keeps the upper bound from falling
  // below the lower.
  return std::clamp((missing + each - 1) / each, 1, std::max(thing.count, 1));
}

std::string UIRelationMgr::GainText(const Gifts& gifts) {
  constexpr int kChance = 20178;
  // A held bond has no chance to show, since nothing is being asked for.
  if (RelationSystem::active->GetSpecialRelation(Mine, receiver->tid) & Kind()) return "";
  return C::Format(kChance,
                   {StringUtil::PercentText(Player()->RelationChance(Kind(), gifts, receiver.Get(), -1), 0, false)});
}

void UIRelationMgr::OnBtnCreate() {
  const int kind = Kind();
  // Asked again at the press, as the answer ShowKind drew may have changed since.
  if (const std::string no = WhyNot(kind); !no.empty()) return UITip::ShowTip(no);
  const Gifts gifts = GiftList();
  Hide();
  RelationSystem::active->CreateRelation(Mine, kind, gifts, receiver.Get());
}

void UIRelationMgr::OnBtnBreak() {
  UIDialog::Ask({.text = C::Format(3508, {receiver->DisplayName()}), .title = C::Text(2076), .forGood = true},
                {this, &UIRelationMgr::Break});
}

void UIRelationMgr::Break() {
  // Kind and presents are read when the question is confirmed, not when it is put. As in
  // OnBtnCreate, the presents are gathered before the window hides.
  const Gifts gifts = GiftList();
  Hide();
  Player()->GiveRelationGifts(Kind(), gifts, receiver.Get());
}
