/*
 * Cards for opponents: the base class fills the card and switches it between open and fought,
 * while the derived ones say who it is, whether it is over and how the fight starts. A tap leads
 * through the appointment dialog to Fight, which enters the battle and passes ShowState along to
 * bring the card up to date. Dated fights have a FightAppoint as row data, the others a role's id.
 */
#include "UI/Fight/FightItems.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Fight/PowerText.h"
#include "UI/Relation/UIDialogAppoint.h"

MEMBERS(UIOpponentItem, ListCtrlItem, icon, name, desc, num, btn, btnText, fighted)
MEMBERS(UIFightItem, UIOpponentItem)
MEMBERS(UIFightSingleItem, UIOpponentItem)
MEMBERS(UIFightGroupItem, UIFightSingleItem)

namespace {
constexpr int kWon = 2006, kLost = 2008;
constexpr int kToTheDeath = 3090, kSingle = 3093, kGroup = 3094;
constexpr int kFight = 2007, kInYears = 20040, kNextYear = 24002, kMoney = 20042;
}  // namespace

// --- What all of them show

void UIOpponentItem::OnInit() {
  Ref<Role> opponent = Opponent();
  if (!opponent) return;
  icon->SetSprite(opponent->IconSprite());
  name->SetTextRaw(opponent->DisplayName());
  btnText->SetText(kFight);
  ShowState();
}

void UIOpponentItem::ShowState() {
  // Also runs as the callback of a fight, when the row may have no data. That is checked before
  // Opponent(), which in UIFightItem reaches through the appointment.
  Ref<Role> opponent = data.IsNull() ? nullptr : Opponent();
  if (!opponent) return;
  const bool fought = Fought();
  desc->SetTextRaw(fought ? PowerText::Plain(*opponent) : PowerText::Of(*opponent));
  // Once fought, the line gives way to nothing, and the button to the mark; the portrait fades to
  // 45 percent.
  num->SetTextRaw(fought ? "" : Line());
  btn->SetActive(!fought);
  fighted->SetActive(fought);
  icon->Owner()->Get<Image>()->SetColor({1, 1, 1, fought ? 0.45f : 1});
}

void UIOpponentItem::OnSelect(const std::string& child) {
  Ref<Role> opponent = Opponent();
  // Fight is virtual, so this pointer to the base's method starts the derived card's own fight.
  if (child == "btn") UIDialogAppoint::ShowAppointed(opponent, {this, &UIOpponentItem::Fight}, IsToTheDeath());
  if (child == "icon") UIDialogAppoint::ShowInteract(opponent);
}

// --- Fights to the death

Found<FightAppoint> UIFightItem::Appoint() const { return dynamic_cast<FightAppoint*>(data.ToObject()); }
// Needs a FightAppoint as row data; with anything else Appoint() is null. Fought, Line and Fight
// rest on the same.
Ref<Role> UIFightItem::Opponent() const { return Appoint()->Opponent(); }
bool UIFightItem::Fought() const { return Appoint()->fighted; }

std::string UIFightItem::Line() const {
  // A round is a year here: with the date at 12 and the game at 10 two years are left, and at 11
  // it is next year.
  const int years = Appoint()->round - GameUtil::CurGame()->round;
  return years == 1 ? C::Text(kNextYear) : C::Format(kInYears, {years});
}

void UIFightItem::OnInit() {
  UIOpponentItem::OnInit();
  // The card is filled first, then a fight whose round has come or passed starts at once. Without
  // the look at Fought() it would start again each time the list is filled.
  if (!Fought() && GameUtil::CurGame()->round >= Appoint()->round) Fight();
}

void UIFightItem::Fight() {
  BattleSystem::Enter([this] {
    GameUtil::Player()->FightAppointment(Appoint().Get(), {this, &UIFightItem::ShowState}, BattleType::Die, kWon, kLost,
                                         kToTheDeath);
  });
}

// --- Those who are known for it

Ref<Role> UIFightSingleItem::Opponent() const { return RoleSystem::active->GetRole(data.ToStr()); }
// Kept by role id in the fight system and not in the row, so it still holds when the list is
// filled anew.
bool UIFightSingleItem::Fought() const { return FightSystem::active->HasFighted(Opponent()->id); }
std::string UIFightSingleItem::Line() const { return C::Format(kMoney, {GameUtil::BigNumText(Opponent()->Money())}); }

void UIFightSingleItem::Fight() {
  // Type() and Title() are virtual: group cards run through this same method and differ only in
  // those two.
  BattleSystem::Enter([this] {
    GameUtil::Player()->Fight(Opponent().Get(), {this, &UIFightSingleItem::ShowState}, Type(), kWon, kLost, Title());
  });
}

int UIFightSingleItem::Type() const { return BattleType::Single; }
int UIFightSingleItem::Title() const { return kSingle; }
int UIFightGroupItem::Type() const { return BattleType::Group; }
int UIFightGroupItem::Title() const { return kGroup; }
