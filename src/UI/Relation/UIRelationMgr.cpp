#include "UI/Relation/UIRelationMgr.h"

#include "Engine/UI/Dropdown.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Bond.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"

MEMBERS(UIRelationMgr, UIRoleGive, dropRelationType, btnLeft, btnRight, textAdd, textChance, OnBtnCreate, OnBtnBreak)

const std::array<int, 3> UIRelationMgr::kindOptions{RoleFeel::Master, RoleFeel::Lover, RoleFeel::Relative};

namespace {
using GameUtil::Player;
const std::string& Mine = GameUtil::PlayerId;
}  // namespace

void UIRelationMgr::OnAwake() {
  UIRoleGive::OnAwake();
  dropRelationType->onValueChanged.Add(this, &UIRelationMgr::ShowKind);
}

void UIRelationMgr::OnShow() {
  constexpr std::array<int, 3> names{3139, 3140, 3141};
  const auto parts = Split(windowParam, ";");
  const size_t wanted = parts.size() > 1 ? static_cast<size_t>(std::clamp(Value(parts[1]).ToInt(), 0, 2)) : 0;
  receiver = nullptr;
  offered.clear();
  dropRelationType->ClearOptions();
  for (size_t i = 0; i < kindOptions.size(); ++i) {
    if (kindOptions[i] == RoleFeel::Lover && !RelationSystem::MayLove(Mine, parts[0])) continue;
    offered.push_back(kindOptions[i]);
    dropRelationType->AddOption(C::Text(names[i]));
  }
  const auto at = std::find(offered.begin(), offered.end(), kindOptions[wanted]);
  dropRelationType->SetValue(at == offered.end() ? 0 : static_cast<int>(at - offered.begin()));
  UIRoleGive::OnShow();
  ShowKind();
}

int UIRelationMgr::Kind() const { return offered.at(static_cast<size_t>(std::max(0, dropRelationType->GetValue()))); }

void UIRelationMgr::ShowKind() {
  if (!receiver) return;
  const int kind = Kind();
  const bool held = RelationSystem::active->GetSpecialRelation(Mine, receiver->tid) & kind;
  btnLeft->Owner()->SetActive(held && !(kind == RoleFeel::Relative && RelationSystem::AreFamily(Mine, receiver->tid)));
  btnRight->Owner()->SetActive(!held);
  const std::string prop = receiver->MainProp();
  const int bonus = Bond::RelationBonus(receiver->tid, kind, false);
  std::string text;
  if (bonus > 0) {
    text =
        C::Format(4576, {BaseBattleObject::GetPropName(prop) + " +" + BaseBattleObject::FormatPropValue(prop, bonus)});
    if (!Player()->IsFateRole(receiver->tid)) text += "\n" + C::Text(4575);
  }
  // Why there is no chance at all.
  if (const std::string no = held ? "" : Player()->AskRelationRefusal(kind, {}, receiver.Get()); !no.empty()) text = no;
  if (!held) text += (text.empty() ? "" : "\n") + C::Text(21064);
  textAdd->SetTextRaw(text);
  ShowTotals();
}

void UIRelationMgr::ShowTotals() {
  textFeel->SetTextFormat({RelationSystem::active->GetFeel(receiver->tid, Mine)});
  const float chance = Player()->RelationChance(Kind(), GiftList(), receiver.Get(), -1);
  textChance->SetTextFormat({StringUtil::PercentText(chance, 0, false)});
  textChance->t().SetColor(Color::Named(chance > 0.5f ? "green" : "red"));
}

int UIRelationMgr::Suggest(Thing&) { return 1; }

void UIRelationMgr::OnBtnCreate() {
  const int kind = Kind();
  if (kind == RoleFeel::Lover)
    if (const std::string no = RelationSystem::active->CourtingRefusal(receiver.Get()); !no.empty())
      return UITip::ShowTip(no);
  const Gifts gifts = GiftList();
  Hide();
  RelationSystem::active->CreateRelation(Mine, kind, gifts, receiver.Get());
}

void UIRelationMgr::OnBtnBreak() {
  UIDialog::Ask({.text = C::Format(3508, {receiver->DisplayName()}), .title = C::Text(2076)},
                {this, &UIRelationMgr::Break});
}

void UIRelationMgr::Break() {
  const Gifts gifts = GiftList();
  Hide();
  Player()->GiveRelationGifts(Kind(), gifts, receiver.Get());
}
