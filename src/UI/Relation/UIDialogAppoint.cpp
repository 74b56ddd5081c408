/*
 * Shows one person and what the player can do with them, in one dialog that serves several
 * openers. ShowRole stores the person in the static role and opens the window; OnShow then fills
 * in everything with plain defaults, and ShowAppoint or ShowAppointed change the buttons and the
 * stake on top of that. So the openers' changes have to come after OnShow, which would undo them.
 * While the dialog is open, events call the same small Show methods again, each for its own part.
 * The button methods mostly hand over to other systems or windows by the person's id.
 */
#include "UI/Relation/UIDialogAppoint.h"

#include "Engine/UI/Controls.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Curing.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Thing.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/ShopSystem.h"
#include "UI/Common/EditNameButton.h"

MEMBERS(UIDialogAppoint, UIDialog, list, icon, textPower, textPlace, textRank, textFeel, textDesc, feelProg, btnTeam,
        btnPlay, btnMakeLove, btnBuy, btnAttack, btnSkip, goInteract, goPoison, tip, togDrop, editName, btnTies,
        btnChild, btnMend, btnProperty, textStake, OnBtnMend, OnBtnTalk, OnBtnGive, OnBtnChild, OnBtnTies, OnBtnPlay,
        OnBtnLove, OnBtnTeam, OnBtnAttack, OnBtnBuy, OnBtnProperty, OnBtnSkip)

namespace {
using GameUtil::Player;
const std::string& Mine = GameUtil::PlayerId;
constexpr int kKeptBack = 24558, kKeptBackAndSore = 24598, kReadiness = 24559, kNextYear = 2063, kToTheDeath = 24582,
              kOneWalksHome = 24530;

Found<Map> CurrentMap() { return MapSystem::active ? MapSystem::active->CurrentMap() : nullptr; }

// Whom else somebody loves, learns from, teaches or can't stand.
std::string BondsOf(Role& role) {
  constexpr int kBond = 4337, kMost = 3;
  std::vector<std::string> bonds;
  auto book = RelationSystem::active->GetRelation(role.tid);
  for (auto& id : book ? book->GetRoleIds(RoleFeel::Lover | RoleFeel::Master | RoleFeel::Hatred) : Ids())
    if (id != Mine && std::ssize(bonds) < kMost) {
      // The player is passed over without counting toward kMost, so the player and three others
      // still give three names. Without a book the loop runs over an empty list.
      const std::string what = RelationText::OfOne(book->GetFeel(id, false)->relation);
      bonds.push_back(C::Format(kBond, {StringUtil::Headline(what), Role::GetRoleName(id)}));
    }
  return Join(Common::CurrentLanguage() == Language::English ? ", " : "　", bonds);
}

// About the fight that the player will have with somebody.
std::string WhatIsAgreed(Role& role) {
  // An appointment for any round is looked for first and decides the text alone, by whether it is
  // due. The dated ones matter when there is none, and then only if they name this person and
  // haven't been fought.
  if (auto open = Player()->FindFightAppoint(role.id, FightAppoint::AnyRound))
    return C::Format(open->IsDue() ? kKeptBack : kNextYear, {GameUtil::BigNumText(role.Power())});
  const auto dated = Player()->GetFightAppointsExcept(FightAppoint::AnyRound);
  const bool named = std::ranges::any_of(dated, [&](auto& fight) { return fight->tid == role.id && !fight->fighted; });
  return named ? C::Text(kToTheDeath) : "";
}

// People in the wood live nowhere, as animals do.
bool IsAnimal(Role& role) { return role.IsPet() && !RoleSystem::IsRoleRandom(role.tid); }

bool HoldsPoison(Role& role) {
  auto items = role.GetThings(ThingType::Item);
  return std::any_of(items.begin(), items.end(), [](auto& thing) {
    auto item = As<Item>(thing);
    return item && item->HoldsPoison();
  });
}
}  // namespace

// --- Opening

Found<UIDialogAppoint> UIDialogAppoint::ShowAppoint(const Ref<Role>& who, GameCallback callback) {
  auto dialog = ShowRole(who);
  // If either side may not fight, the callback is dropped and the dialog stays as OnShow left it,
  // with a button that arranges nothing.
  if (!dialog || !who->MayFight() || !Player()->MayFight()) return dialog;
  dialog->SetNegativeButton("", {});
  dialog->SetPositiveButton(2004, std::move(callback));
  const bool liked = RelationSystem::active->GetFeel(who->tid, Mine) > 0;  // there is something to lose, then
  // Takes the place of the stake that OnShow wrote. A feeling of exactly 0 counts as nothing to
  // lose.
  dialog->ShowStake(C::Format(liked ? kKeptBackAndSore : kKeptBack, {GameUtil::BigNumText(who->Power())}));
  return dialog;
}

Found<UIDialogAppoint> UIDialogAppoint::ShowAppointed(const Ref<Role>& who, GameCallback callback, bool toTheDeath) {
  auto dialog = ShowRole(who);
  if (!dialog) return nullptr;
  // ShowReadiness reads this, so it is set before the call below, and at each opening, since the
  // dialog may still hold the value of the last one.
  dialog->toTheDeath = toTheDeath;
  dialog->SetNegativeButton("", {});
  dialog->SetPositiveButton(2007, std::move(callback));
  dialog->SetNext(true);
  dialog->ShowReadiness();
  // Registered after the window is open, because OnShow begins by removing the handlers.
  dialog->handleAbout(Player, Event::RoleSetSp, {dialog.Get(), &UIDialogAppoint::ShowReadiness});
  return dialog;
}

Found<UIDialogAppoint> UIDialogAppoint::ShowInteract(const Ref<Role>& who) { return ShowRole(who); }

Found<UIDialogAppoint> UIDialogAppoint::ShowRole(const Ref<Role>& who) {
  // Has to be set before the window opens: it is opened without a parameter, so OnShowBefore
  // leaves role alone and OnShow reads it.
  role = who;
  return dynamic_cast<UIDialogAppoint*>(GameUtil::ShowWindow("UIDialogAppoint").Get());
}

// --- What it shows

void UIDialogAppoint::OnAwake() {
  UIDialog::OnAwake();
  togDrop->onValueChanged.Add(this, &UIDialogAppoint::OnDropToggle);
}

// A link of a text opens it with the person's id.
void UIDialogAppoint::OnShowBefore() {
  UIDialog::OnShowBefore();
  if (!windowParam.empty()) role = RoleSystem::active->GetRole(windowParam);
}

void UIDialogAppoint::OnShow() {
  UIDialog::OnShow();
  removeHandlers();  // shown for somebody else without a pause
  // What follows uses role without asking again, so an id that led to nobody has to end here.
  if (!role) return Hide();
  btnNegative->SetActive(false);
  SetPositiveButton(21112, {});  // until the opener says otherwise
  SetNext(false);
  ShowStake(WhatIsAgreed(*role));
  btnMend->SetActive(false);
  ShowTitle();
  icon->SetSprite(role->IconSprite());
  const std::string bonds = BondsOf(*role);
  textDesc->SetTextRaw(role->GetDesc() + (bonds.empty() ? "" : "\n<color=quiet>" + bonds + "</color>"));
  ShowPower();
  togDrop->SetSilently(showDrop);
  ShowFeel(RelationSystem::active->GetFeel(role->tid, Mine));
  // Comes before UpdateList, which looks at whether the owner of togDrop is active, and that is
  // settled in ShowButtons.
  ShowButtons();
  UpdateList();

  // The first two events are not tied to a person, so OnPlayerFeel checks whom it is about. The
  // others are bound to the role shown now, which is why they are registered anew at each showing.
  handle(Event::PlayerFeel, {this, &UIDialogAppoint::OnPlayerFeel});
  handle(Event::PlayerRelation, {this, &UIDialogAppoint::ShowButtons});
  handleAbout(role, Event::RoleSetThing, {this, &UIDialogAppoint::UpdateList});
  handleAbout(role, Event::RoleSetPower, {this, &UIDialogAppoint::ShowPower});
  handleAbout(role, Event::RoleSetPropRatio, {this, &UIDialogAppoint::ShowTitle});
  if (IsAnimal(*role) || RelationSystem::active->IsParent(Mine, role->tid))  // the names of others are their own
    editName->setObject(role.Get(), {this, &UIDialogAppoint::ShowTitle});
  else
    editName->Owner()->SetActive(false);
}

void UIDialogAppoint::OnHide() {
  UIDialog::OnHide();
  removeHandlers();
}

void UIDialogAppoint::ShowButtons() {
  const std::string& id = role->tid;
  auto row = role->ConfigRow();
  ShowStanding();
  const bool grown = ConfigRowUtil::IsAdult(row);  // who is not is offered talk and gifts only
  const int bonds = RelationSystem::active->GetSpecialRelation(Mine, id);
  const bool somewhere = !ConfigRowUtil::IsPlaceless(row);
  auto show = [](const Weak<SceneObject>& button, bool on) {
    // A button shows if its condition holds and LeadsSomewhere agrees, so a true condition alone
    // is not enough.
    button->SetActive(on && ButtonCtrl::LeadsSomewhere(button.Get()));
  };
  const bool ownChild = RelationSystem::active->IsParent(Mine, id);
  show(btnTeam, grown && !Player()->InTeam(id) && !RoleSystem::IsRoleRandom(id));
  // IsAnimal leaves out random roles, so this is true for a pet that is one of them.
  const bool strayed = role->IsPet() && !IsAnimal(*role);  // whoever leaves the wood meets them no more
  show(btnTies, grown && !ownChild && !strayed);
  show(btnProperty, grown);
  show(btnChild, ownChild);
  // The bonds are bit flags and & binds tighter than &&, so this tests the one flag, whatever
  // other ties there are.
  show(btnPlay, grown && bonds & RoleFeel::Friend);
  show(btnMakeLove, bonds & RoleFeel::Lover && RelationSystem::MayLove(Mine, id));
  show(btnBuy, grown && !ownChild && ShopSystem::active->HasGoods(*role));
  auto map = CurrentMap();
  show(btnSkip, map && map->CanSkipRole(role.Get()));
  // Has to follow the lines above, because prices are written only on buttons that are active by
  // now.
  ShowPrices();
  const bool mayFight = role->MayFight() && Player()->MayFight();
  show(btnAttack, mayFight && bonds & RoleFeel::Hatred);
  togDrop->Owner()->SetActive(mayFight && !IsAnimal(*role));  // nobody fights their own
  textFeel->Owner()->SetActive(somewhere);
  goInteract->SetActive(somewhere);
  keysBegin = somewhere ? goInteract.Get() : btnNegative->Parent().Get();  // a band can only be fought
  goPoison->SetActive(HoldsPoison(*role));
}

// Who somebody is before how strong: age, sex, where they belong, and what they are to the player.
void UIDialogAppoint::ShowStanding() {
  std::vector<std::string> standing;
  // The tie is listed only if Nearest finds one among the flags.
  if (const int ties = RelationSystem::active->GetSpecialRelation(Mine, role->tid); RelationText::Nearest(ties))
    standing.push_back(RelationText::OfOne(ties));
  const int years = RelationSystem::YearsSinceBirth(role->tid);
  const bool animal = IsAnimal(*role), someone = !animal && (role->Kind() == RoleKind::Role || role->IsPet());
  // Years since birth go first, and 0 counts as known. A negative number falls back on Age, which
  // is left out for animals; so an animal without known years still gets its sex, but no age.
  if (years >= 0)
    standing.push_back(C::Format(4755, {years}));
  else if (role->Age() > 0 && someone)  // a band has none
    standing.push_back(C::Format(21062, {role->Age()}));
  if (role->Sex() != RoleSex::None && (someone || animal)) standing.push_back(ConfigRowUtil::SexText(role->Sex()));
  if (const std::string home = RoleSystem::HomeName(role->ConfigRow()); !home.empty()) standing.push_back(home);
  textPlace->SetTextRaw(StringUtil::Headline(Join(" · ", standing)));
}

// What it will cost stands on the button, and what can't be paid is grey.
void UIDialogAppoint::ShowPrices() {
  auto label = [](const Weak<SceneObject>& button, const std::string& text, bool payable) {
    // A hidden button keeps its old label and state, so ShowPrices has to run again once it is
    // shown.
    if (!button->ActiveSelf()) return;
    button->Find("label")->Get<TextCtrl>()->SetTextRaw(text);
    button->Get<ButtonCtrl>()->SetInteractable(payable);
  };
  const int outing = Player()->PlanDayOut(role.Get()).price;
  // Having exactly the price is enough: at 50, a purse of 50 leaves the button live and 49 greys
  // it.
  label(btnPlay, C::Format(21061, {GameUtil::BigNumText(outing)}), Player()->Money() >= outing);
  const auto evening = Player()->EveningPrice(role.Get());
  const std::string effort = GameUtil::BigNumText(evening.mind);
  // An evening can cost both money and mind, and both must suffice. When the money is 0, the label
  // names the effort alone.
  label(btnMakeLove,
        evening.money ? C::Format(22006, {GameUtil::BigNumText(evening.money), effort}) : C::Format(21063, {effort}),
        Player()->Money() >= evening.money && Player()->Mind() >= evening.mind);
  const int64_t sneaking = Map::SkipPrice(*role);
  // Sneaking past is measured against the mind of the whole team, unlike the evening above, which
  // looks at the player's own.
  label(btnSkip, C::Format(20635, {GameUtil::BigNumText(sneaking)}), Player()->TeamMind() >= sneaking);
}

void UIDialogAppoint::ShowTitle() {
  Title(role->TitledName());
  const bool ownChild = RelationSystem::active->IsParent(Mine, role->tid);  // nobody asks how strong it is
  // An empty rank, for want of a title or because it is the player's own child, also hides the
  // owner of the text below.
  const std::string rank = role->TitlePowerId() > 0 && !ownChild ? role->RankTitleName() : "";
  textPower->Owner()->SetActive(!ownChild);
  textRank->SetTextRaw(rank);
  textRank->Owner()->SetActive(!rank.empty());
}

void UIDialogAppoint::ShowPower() {
  textPower->SetTextFormat({GameUtil::BigNumText(role->Power()), StringUtil::SignedText(role->AtkPercent())});
}

void UIDialogAppoint::ShowStake(const std::string& text) {
  textStake->SetTextRaw(text);
  // An empty text hides the line, which is how OnShow clears a stake when nothing is agreed.
  textStake->Owner()->SetActive(!text.empty());
}

// How the player would go into the fight. Who isn't whole can mend first.
void UIDialogAppoint::ShowReadiness() {
  Role& me = *Player();
  const std::string ready = C::Format(kReadiness, {GameUtil::BigNumText(me.Power()), me.SpPercent()});
  ShowStake(toTheDeath ? C::Text(kOneWalksHome) + "\n" + ready : ready);
  // After ShowAppointed this runs at each RoleSetSp of the player, so the button goes once Sp has
  // reached HpMax.
  btnMend->SetActive(me.Sp() < me.HpMax());
}

// Red is what one would press next: the fight that one has come for, or else talk.
void UIDialogAppoint::SetNext(bool fight) {
  auto mark = [](SceneObject& button, const char* label, bool next) {
    const std::string look = next ? "primary" : "button";
    button.Get<Box>()->SetStyle(look);
    button.Find(label)->Get<Text>()->SetStyle(look);
  };
  // Both buttons are marked each time, with opposite values, so the red moves over and is never on
  // both.
  mark(*btnPositive, "textPositive", fight);
  mark(*goInteract->Find("BtnTalk"), "label", !fight);
}

void UIDialogAppoint::ShowFeel(int feel) {
  textFeel->SetTextFormat({feel});
  const int most = Role::FeelMax();
  // The bar is for what goes beyond the maximum. If that were 100, a feeling of 130 would fill 30
  // / 100 = 0.3 of it, and 100 would hide it. The max below keeps the divisor from being 0.
  feelProg->Owner()->Parent()->SetActive(feel > most);
  if (feel > most) feelProg->SetFillAmount(static_cast<float>(feel - most) / static_cast<float>(std::max(1, most)));
}

void UIDialogAppoint::UpdateList() {
  // showDrop outlives the person it was set for, so it counts only while the toggle can be seen.
  // Otherwise their things are listed, without the special ones.
  const bool won = showDrop && togDrop->Owner()->ActiveSelf();  // of whoever is never fought one sees what they have
  auto things = won ? role->PossibleDrops() : role->GetThings(ThingType::AllCanSee & ~ThingType::Special);
  // Stable, so things that compare as equal keep the order they came in.
  std::stable_sort(things.begin(), things.end(),
                   [](auto& a, auto& b) { return GameUtil::CompareThings(a.Get(), b.Get()) < 0; });
  list->UpdateData(things);
  tip->SetActive(things.empty());
}

void UIDialogAppoint::OnDropToggle(bool on) {
  // Static, so the choice also holds for the next person shown.
  showDrop = on;
  if (role) UpdateList();
}

// --- What one can do

void UIDialogAppoint::OnBtnTalk() { RelationSystem::active->Talk(role->tid, false); }
void UIDialogAppoint::OnBtnGive() { GameUtil::ShowWindow("UIRoleGive", role->tid); }
void UIDialogAppoint::OnBtnTies() { GameUtil::ShowWindow("UIRelationMgr", role->tid + ";0"); }
void UIDialogAppoint::OnBtnChild() { GameUtil::ShowWindow("UIRelationChild", Mine + ";" + role->tid); }
void UIDialogAppoint::OnBtnPlay() {
  RelationSystem::active->PlayWith(role->tid);
  // The outing may have used up the money for another, so the prices are compared again.
  ShowPrices();
}
void UIDialogAppoint::OnBtnLove() {
  RelationSystem::active->MakeLoveWith(role->tid);
  ShowPrices();
}
void UIDialogAppoint::OnBtnTeam() {
  RelationSystem::active->AddTeamMember(Mine, role->tid);
  // Asks the team instead of assuming success: if the person was not added, the button stays.
  btnTeam->SetActive(!Player()->InTeam(role->tid));
}
void UIDialogAppoint::OnBtnAttack() {
  // A mark that is already set means a refusal in the log, and the attack window isn't opened.
  if (RelationSystem::active->AttackMark(role->tid))
    EventLog::Refuse(C::Text(3230), role->DisplayName());
  else
    GameUtil::ShowWindow("UIRoleAttack", role->tid + ";" + role->id);
}
void UIDialogAppoint::OnBtnBuy() { GameUtil::ShowWindow("UIRoleShop", ";" + role->tid); }
void UIDialogAppoint::OnBtnProperty() { GameUtil::ShowWindow("UIProperty", role->id); }
void UIDialogAppoint::OnBtnMend() { GameUtil::CurePlayer(true); }
void UIDialogAppoint::OnBtnSkip() {
  Hide();
  // The static role is still set after Hide, since OnHide only removes handlers. Without a current
  // map the dialog just closes.
  if (auto map = CurrentMap()) map->SkipRole(role.Get());
}

// --- Events

void UIDialogAppoint::OnPlayerFeel(Ref<RoleFeel> feel) {
  // The event may concern somebody else, so the number changes only if the feeling belongs to a
  // book of the person shown.
  if (feel && feel->parent && feel->parent->roleId == role->tid) ShowFeel(feel->Feel());
}
