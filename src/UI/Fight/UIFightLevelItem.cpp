/*
 * Fills one fight card from the level id in its data and starts the fight from it. What is fixed
 * about a level, its name, picture and description, is written once on init, while ShowState
 * redraws the count, the price and the button whenever a win or a change in the player's effort
 * may have altered them. A tap on the button goes through Go, which either uses the level at once
 * or first asks how many times.
 */
#include "UI/Fight/UIFightLevelItem.h"

#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Fight/PowerText.h"
#include "UI/Relation/UIDialogAppoint.h"
#include "UI/Thing/UIDialogGive.h"

MEMBERS(UIFightLevelItem, ListCtrlItem, icon, name, desc, num, btn, btnText)

namespace {
constexpr int kHowMany = 3816, kAtMost = 3817, kGoOn = 3054;
constexpr int kTakes = 24599, kReadiness = 24559, kFightMany = 24571;
constexpr int kFight = 24006, kSweep = 24007, kTimes = 24009, kOnce = 24010, kGoIn = 24011;
}  // namespace

void UIFightLevelItem::OnAwake() {
  ListCtrlItem::OnAwake();
  handle(Event::LevelWin, {this, &UIFightLevelItem::ShowState});
  handle(Event::RoleSetAppoint, {this, &UIFightLevelItem::OnEffort});
  handle(Event::RoleSetAppointTeam, {this, &UIFightLevelItem::OnEffort});
}

// A level without a role id gives null, and the callers take that to mean a floor.
Ref<Role> UIFightLevelItem::Opponent() const {
  const std::string id = FightSystem::GetLevelData(Level())->Text("role");
  return C::IsSet(id) ? RoleSystem::active->GetRole(id) : nullptr;
}

// With an opponent the card shows that role and their coloured power; without one it falls back to
// the icon and name of the level's floor on the map.
void UIFightLevelItem::OnInit() {
  name->SetTextRaw(ConfigRowUtil::GetName(FightSystem::GetLevelData(Level())));
  if (auto opponent = Opponent()) {
    icon->SetSprite(opponent->IconSprite());
    desc->SetTextRaw(opponent->DisplayName() + "  " + PowerText::Of(*opponent));
  } else {
    const std::string floor = FightSystem::active->LevelFloor(Level());
    icon->SetSprite(ConfigRowUtil::GetIconSprite(C::FindRow("map", floor)));
    desc->SetTextRaw(MapSystem::active->FloorName(floor));
  }
  ShowState();
}

// Effort events name the role they concern; a null role or anybody but the player is ignored.
void UIFightLevelItem::OnEffort(Ref<Object>, Ref<Role> who) {
  if (who && who->IsPlayer) ShowState();
}

void UIFightLevelItem::ShowState() {
  // The handlers are set on awake, so an event can reach a card that is inactive or has no level
  // yet. Both are left alone.
  if (!Owner()->Active() || Level().empty()) return;
  FightSystem& fights = *FightSystem::active;
  const std::string closed = fights.WhyLevelClosed(Level());
  const int times = fights.GetLevelTimes(Level());
  // A reason for being closed takes precedence over the count. One time has a text of its own, and
  // zero or less leaves the field empty.
  num->SetTextRaw(!closed.empty() ? closed : times > 0 ? C::Format(times == 1 ? kOnce : kTimes, {times}) : "");
  btn->SetActive(closed.empty());
  const int64_t price = fights.GetLevelPrice(Level());
  // A level already won offers the sweep, even on a floor. Otherwise a level without a floor is a
  // fight, and one with a floor is entered. The choice shows only while the price is above zero,
  // because a free level gets the kGoOn text.
  const int action = fights.IsLevelWin(Level()) ? kSweep : fights.LevelFloor(Level()).empty() ? kFight : kGoIn;
  btnText->SetTextRaw(price > 0 ? C::Format(action, {GameUtil::BigNumText(price)}) : C::Text(kGoOn));
  btn->Get<ButtonCtrl>()->SetInteractable(fights.CanPayLevel(Level()));
}

void UIFightLevelItem::OnSelect(const std::string& child) {
  if (child == "btn") Go();
  if (auto opponent = child == "icon" ? Opponent() : nullptr) UIDialogAppoint::ShowInteract(opponent);
}

// Somebody can be fought several times in one go.
void UIFightLevelItem::Go() {
  const std::string level = Level();
  const int most = FightSystem::active->MostLevelFights(level);
  // With fewer than two fights possible there is nothing to choose, so the dialog is skipped and
  // UseLevel is called directly.
  if (most < 2) return FightSystem::active->UseLevel(level);
  auto fight = [level](int times) { FightSystem::active->UseLevel(level, times); };
  auto dialog = UIDialogGive::ShowNum(";0", most, C::Text(kHowMany), {this, fight});
  if (!dialog) return;
  dialog->Icon(icon->sprite());
  dialog->Name(name->t().text());
  dialog->Desc(desc->t().text());
  dialog->textMoney->SetTextFormatId(kAtMost, {most});
  const int64_t price = FightSystem::active->GetLevelPrice(level);
  // The terms are worked out for the number chosen: a price of 30 and 3 times shows 90. The price
  // is captured when the dialog opens, while the player's power and readiness are read on each
  // call.
  dialog->SetTerms(kFightMany, [price](int times) {
    Role& me = *GameUtil::Player();
    // The company pays with the player, and `most` is what they can pay.
    return UICountDialog::Terms{.brings = C::Format(kReadiness, {GameUtil::BigNumText(me.Power()), me.SpPercent()}),
                                .about = C::Format(kTakes, {GameUtil::BigNumText(price * times)})};
  });
}
