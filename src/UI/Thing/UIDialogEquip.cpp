/*
 * Drives the window for one piece of the player's equipment. OnShowBefore finds the piece by the
 * window parameter and builds the Forging from which the steps, prices and power figures come.
 * Refresh redraws the gear, its lines and the list of materials; ShowStep, reached through the
 * lists' "chosen" and "lock" events, redraws what hangs on the choice. forging->IsTop() splits the
 * work in two: below the top the button forges, at the top it improves and heeds the locked lines.
 */
#include "UI/Thing/UIDialogEquip.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/RefreshSoon.h"
#include "UI/Growth/LockLines.h"
#include "UI/Growth/MaterialList.h"
#include "UI/Growth/StepCtrl.h"

MEMBERS(UIDialogEquip, UIWindow, textTitle, textLv, texMat, textUpCrit, textType, textUpPower, textFail, textSell,
        textHint, icon, imageProg, listProps, listThings, goUp, tip, pot, btnSelect, btnSell, step, OnTogPot,
        OnBtnSelect, OnBtnStep, OnBtnSell, Refresh)

namespace {
constexpr int kPower = 25009, kLevelOf = 25010, kPartOf = 25011, kAnew = 25115;
constexpr int kForge = 25661, kRefine = 25117, kHint = 25662, kTopHint = 25663, kSellFor = 25664, kTooGood = 25667;
}  // namespace

void UIDialogEquip::OnAwake() {
  UIWindow::OnAwake();
  handle("chosen", {this, &UIDialogEquip::ShowStep}, listThings.Get());
  handle("lock", {this, &UIDialogEquip::ShowStep}, listProps.Get());
  // The owner is given as a function because equip is set in OnShowBefore and can differ from one
  // showing to the next.
  handleAbout([this] { return equip ? equip->owner.Get() : nullptr; }, Event::RoleSetThing,
              {this, &UIDialogEquip::OnThing});
}

void UIDialogEquip::OnShowBefore() {
  UIWindow::OnShowBefore();
  equip = As<Equipment>(Ref<Thing>(GameUtil::Player()->GetThing(windowParam).Get()));
  // Forging is built on the piece itself, so the one for the last piece is dropped even when no
  // new one follows. equip and forging are thus set or empty together, and OnShow hides the window
  // before an empty one is used.
  forging.reset();
  if (equip) forging.emplace(*equip);
}

void UIDialogEquip::OnShow() {
  UIWindow::OnShow();
  if (!equip) return Hide();  // nothing of the player's
  Refresh();
  PopIn();
}

void UIDialogEquip::OnThing() { RefreshSoon(*this); }

void UIDialogEquip::Refresh() {
  if (!equip || !IsShowing()) return;
  // A set equip doesn't prove that the player still has the piece, so its owner is asked for it
  // again by id.
  if (!equip->owner || !equip->owner->GetThing(equip->id)) return Hide();  // it is gone
  ShowGear();
  ShowLines();
  goUp->SetActive(equip->HasCalcs());
  listThings->Show(*forging);
  tip->SetActive(listThings->Empty());
  btnSelect->SetActive(forging->HasSpare());
}

void UIDialogEquip::ShowGear() {
  textTitle->SetTextRaw(GameUtil::ColorText(equip->Quality(), equip->DisplayName()));
  icon->SetThing(equip);
  textLv->SetTextFormat({equip->Level(), equip->MaxLevel()});
  textLv->Owner()->Parent()->SetActive(equip->HasCalcs());
  // At the top there is no next level to fill towards, so the bar stands full and Prog() isn't
  // asked.
  imageProg->SetFillAmount(forging->IsTop() ? 1 : equip->Prog());
  texMat->SetTextFormat(
      {equip->MaterialName(), StringUtil::PercentText(equip->MaterialRate(equip->MainMaterial()), 0, false)});
  // The share is the rate times the number of UpCrit: at a rate of 0.02, 3 of them give 0.06,
  // shown as a percentage. With none the row is hidden.
  textUpCrit->SetTextFormat(
      {StringUtil::PercentText(Equipment::UpCritRate() * static_cast<float>(equip->UpCrit()), 1, false)});
  textUpCrit->Owner()->SetActive(equip->UpCrit() > 0);
  textType->Owner()->SetActive(equip->Kind() == Equipment::Weapon);
  // Param5 is read as a weapon kind for weapons alone; for other gear the row is hidden and its
  // old text stays behind it.
  if (equip->Kind() == Equipment::Weapon) textType->SetTextRaw(ThingFactory::WeaponKindName(equip->Param5()));
}

void UIDialogEquip::ShowLines() {
  const bool grows = equip->HasCalcs();
  std::vector<LockLines::Line> lines = LockLines::LinesOf(*equip, showsPots);
  for (auto& key : BaseBattleObject::BaseKeys)
    if (const int value = grows ? 0 : equip->GetInt(key))
      lines.push_back({.key = std::string(key.text),
                       .name = BaseBattleObject::GetPropName(key.text),
                       .value = BaseBattleObject::FormatPropValue(key.text, value)});
  // The flag is true just for gear with calcs at its top, where OnBtnStep passes the locked lines
  // on to Improve.
  listProps->Show(equip.Get(), lines, grows && forging->IsTop());
  pot->SetActive(grows);
}

void UIDialogEquip::ShowStep() {
  // The lists can report a change when the piece is already gone from its owner, and the steps
  // below need that owner.
  if (!equip || !equip->owner) return;
  const auto& given = listThings->Chosen();
  textUpPower->SetTextFormat({GameUtil::BigNumText(forging->Points(given)), GameUtil::BigNumText(forging->Need())});
  textSell->SetTextRaw(C::Format(kSellFor, {GameUtil::BigNumText(forging->Price(given))}));
  btnSell->Owner()->SetActive(Forging::MaySell(*equip));
  const bool top = forging->IsTop();
  textHint->SetText(top ? kTopHint : kHint);
  textFail->Owner()->SetActive(top);
  step->button->Owner()->Find("label")->Get<TextCtrl>()->SetText(top ? kRefine : kForge);
  top ? ShowImprovement(given) : ShowForging(given);
}

void UIDialogEquip::ShowImprovement(const Material::Given& given) {
  textFail->SetTextFormat({Improvement(*equip).BestWithin()});
  step->Show(forging->NextImprovement(given, listProps->Locked()), *equip->owner,
             C::Format(kAnew, {static_cast<int>(listProps->Open().size())}), "");
}

// A refused step gets no note, and a warning about wasted material goes before any word on levels.
// For gear at level 3, material that reaches level 5 is announced as 5 of the maximum, while
// material that stays within level 3 is announced as a part of level 4.
void UIDialogEquip::ShowForging(const Material::Given& given) {
  const Step next = forging->Next(given);
  const int level = forging->LevelWith(given);
  std::string note;
  if (next.refusal.empty())
    note = forging->WastesMost(given) ? C::Text(kTooGood)
           : level > equip->Level()   ? C::Format(kLevelOf, {level, equip->MaxLevel()})
                                      : C::Format(kPartOf, {equip->Level() + 1});
  step->Show(next, *equip->owner, next.power > 0 ? C::Format(kPower, {GameUtil::BigNumText(next.power)}) : "", note);
}

void UIDialogEquip::OnTogPot(bool on) {
  showsPots = on;
  // The toggle touches nothing but the lines, so the choice of materials is left alone. showsPots
  // isn't reset in OnShowBefore and holds for the next piece too.
  if (equip) ShowLines();
}

void UIDialogEquip::OnBtnSelect() { listThings->ChooseEnough(); }

void UIDialogEquip::OnBtnStep() {
  // Taken by value, and the level noted beforehand, because the step changes the gear and may
  // change the list while it runs.
  const Material::Given given = listThings->Chosen();
  const int level = equip->Level();
  bool better = false;
  if (forging->IsTop())
    better = forging->Improve(given, listProps->Locked()) == Improvement::Outcome::Best;
  else
    better = forging->Take(given) && equip->Level() > level;
  if (better) App::Sound()->PlayEffect(9);
  Refresh();
}

// Names all that would go in one question: the piece first, worded differently while eq is set,
// then the chosen materials, with their number when it is above one. Keys the owner no longer has
// are left out.
void UIDialogEquip::OnBtnSell() {
  std::vector<std::string> sold{equip->eq ? C::Format(4065, {equip->DisplayName()}) : equip->DisplayName()};
  for (auto [key, count] : listThings->Chosen().Each())
    if (auto other = equip->owner->GetThing(key.Str()))
      sold.push_back(count > 1 ? StringUtil::Counted(other->DisplayName(), count) : other->DisplayName());
  UIDialog::Ask(C::Format(4064, {C::List(sold)}), {this, &UIDialogEquip::Sell});
}

void UIDialogEquip::Sell() {
  // This runs when the question is answered, and the piece may have left its owner since it was
  // asked.
  if (!equip || !equip->owner) return;
  // The choice is copied before the window closes. Closing comes before the sale, so that a
  // refresh set off by the things leaving finds the window hidden and stops.
  const Material::Given with = listThings->Chosen();
  Hide();
  forging->Sell(with);
}
