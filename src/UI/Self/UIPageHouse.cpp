/*
 * Shows the player's own page: a RoleSheet with the figures, the state of the next star, and short
 * texts beside the buttons that lead to other windows. The sheet listens for changes by itself,
 * while this page listens for those that touch its own texts and conditions. OnActivate hands the
 * player to the sheet and refreshes at once; events go through RefreshSoon. ShowStar and ShowWays
 * then read everything anew from the player.
 */
#include "UI/Self/UIPageHouse.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/RoleStarStep.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Log/LogSystem.h"
#include "UI/Common/RefreshSoon.h"
#include "UI/Growth/StarConditions.h"
#include "UI/Home/UIResultLog.h"
#include "UI/Self/RoleSheet.h"
#include "UI/Thing/UIThingBook.h"

MEMBERS(UIPageHouse, PageBase, sheet, conditions, textStar, textAction, textFights, textTitle, textTalents, textLog,
        btnPool, btnLog, OnBtnRelation, OnBtnRoleStar, OnBtnAction, OnBtnFight, OnBtnTitle, OnBtnTalents, OnBtnPool,
        OnBtnLog, Refresh)

namespace {
using GameUtil::Player;
constexpr int kBreathInABlow = 25634, kNoBreath = 25635, kYears = 25637, kAgreed = 25651, kNoFight = 25652,
              kBornWith = 25653, kAsksFor = 25640, kReady = 25641, kTop = 25642;
constexpr int kLogFrom = 20;  // years of age: before that there is little to read
}  // namespace

void UIPageHouse::OnAwake() {
  PageBase::OnAwake();
  // These are heard for the player alone. Player is passed as a function, so it is not tied to the
  // role there was when the page awoke.
  for (auto* event : {Event::RoleSetThing, Event::RoleSetPower, Event::RoleSetLv, Event::RoleSetStar, Event::RoleSetAge,
                      Event::RoleSetFp, Event::RoleSetTitle})
    handleAbout(Player, event, {this, &UIPageHouse::OnChange});
  // These two are taken whomever they concern, because they are not registered about a role.
  for (auto* event : {Event::ThingStar, Event::RoleSetAppoint}) handle(event, {this, &UIPageHouse::OnChange});
}

void UIPageHouse::OnActivate() {
  PageBase::OnActivate();
  sheet->Show(Player());
  Refresh();
}

void UIPageHouse::OnChange() { RefreshSoon(*this); }

void UIPageHouse::Refresh() {
  // Events may come when there is no player, and both Show methods dereference it.
  if (!Player()) return;
  ShowStar();
  ShowWays();
}

void UIPageHouse::ShowStar() {
  Role& me = *Player();
  const RoleStarStep star(me);
  const auto asked = star.Conditions();
  // With no conditions at all this is true, so the top star has to be tested before `ready` in the
  // text below.
  const bool ready = std::all_of(asked.begin(), asked.end(), [](auto& condition) { return condition.Met(); });
  conditions->Owner()->SetActive(!star.IsTop());
  textStar->SetTextRaw(star.IsTop() ? C::Text(kTop)
                       : ready      ? C::Text(kReady)
                                    : C::Format(kAsksFor, {GameUtil::StarText(me.Star() + 1)}));
  if (!star.IsTop()) conditions->Show(me, star);
}

void UIPageHouse::ShowWays() {
  Role& me = *Player();
  const int breath = me.FpAdd();
  textAction->SetTextRaw(breath > 0 ? C::Format(kBreathInABlow, {GameUtil::BigNumText(breath)}) : C::Text(kNoBreath));
  textTitle->SetTextRaw(me.RankTitleName());
  const auto agreed = me.FightsToCome().size();
  textFights->SetTextRaw(agreed ? C::Format(kAgreed, {agreed}) : C::Text(kNoFight));
  const auto talents = me.GetThings(ThingType::Talent);
  // Talents whose ShowType is 0 are the ones counted as inborn; the others are left out of the
  // number.
  const auto inborn = std::ranges::count_if(talents, [](auto& talent) { return talent->ShowType() == 0; });
  textTalents->SetTextRaw(C::Format(kBornWith, {inborn}));
  // Needs both the highest star and a window that is on offer. OnBtnPool tests the star once more.
  btnPool->SetActive(me.Star() >= Role::MaxStar() && App::UI()->IsOffered("UISkillPool"));
  btnLog->SetActive(me.Age() >= kLogFrom);
  textLog->SetTextRaw(C::Format(kYears, {GameUtil::CurGame()->round}));
}

void UIPageHouse::OnBtnRelation() { GameUtil::ShowWindow("UIRelation"); }
void UIPageHouse::OnBtnRoleStar() { GameUtil::ShowWindow("UIRoleStar"); }
void UIPageHouse::OnBtnFight() { GameUtil::ShowWindow("UIFight"); }
void UIPageHouse::OnBtnTitle() { GameUtil::ShowWindow("UITitle"); }
void UIPageHouse::OnBtnAction() { GameUtil::ShowRoleAction(0); }
void UIPageHouse::OnBtnTalents() { UIThingBook::ShowThings(ThingType::Talent, 0); }
void UIPageHouse::OnBtnPool() {
  // The button is hidden below the top star, yet a call that comes some other way gets a tip
  // naming the star needed.
  if (Player()->Star() < Role::MaxStar()) return UITip::ShowTip(C::Format(4012, {GameUtil::StarText(Role::MaxStar())}));
  GameUtil::ShowWindow("UISkillPool");
}
void UIPageHouse::OnBtnLog() {
  LogSystem& log = *LogSystem::active;
  // The same log is asked for twice, differing in the last flag, and the window receives both
  // results.
  UIResultLog::ShowLog(GameUtil::CurGame()->PlayerName(), log.MakePoints(nullptr, false),
                       log.MakePoints(nullptr, true));
}
