/*
 * Fills one line of the home page with a person or with a fight against them. ShowFight first
 * settles which figures are wanted and then goes through Show, which stores the person and calls
 * the parts. ShowName, ShowTie and ShowPower read that person again through Who, so the page can
 * refresh one of them alone after an event.
 */
#include "UI/Home/UIHomeRole.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIHomeRole, ListCtrlItem, icon, name, tie, power, when, go)

void UIHomeRole::Show(const Ref<Role>& who) {
  data = who;
  ShowName();
  icon->SetSprite(who->IconSprite());
  ShowTie();
  ShowPower();
}

void UIHomeRole::ShowName() { name->SetTextRaw(Who()->DisplayName()); }

void UIHomeRole::ShowFight(FightAppoint& fight) {
  constexpr int kInYears = 24518, kNextYear = 24002;
  const bool open = fight.round == FightAppoint::AnyRound;
  // A fight set for round 12 is 2 years off in round 10. An open one has no round to subtract from
  // and counts as 1.
  const int years = open ? 1 : fight.round - GameUtil::CurGame()->round;
  // Has to be set before Show, because ShowTie and ShowPower choose their text by it.
  figures = open ? Figures::Effort : Figures::Power;
  Show(fight.Opponent());
  when->SetTextRaw(years > 1 ? C::Format(kInYears, {years}) : C::Text(kNextYear));
  // The date and the go sign share the place: a fight that is due has no date to wait for.
  when->Owner()->SetActive(!fight.IsDue());
  go->SetActive(fight.IsDue());
}

Found<Role> UIHomeRole::Who() const { return dynamic_cast<Role*>(data.ToObject()); }

// How strong they are this year; one's own child is so old instead.
void UIHomeRole::ShowPower() {
  constexpr int kPower = 20037, kWithForm = 4440, kAge = 4755, kHolds = 24519;
  Ref<Role> who = Who();
  const std::string strength = GameUtil::BigNumText(who->Power());
  const int years = RelationSystem::YearsSinceBirth(who->tid);
  // Comes before the question of age, so an open fight shows strength even for one's own child.
  if (figures == Figures::Effort) return power->SetTextRaw(C::Format(kHolds, {strength}));
  power->SetTextRaw(years >= 0 ? C::Format(kAge, {years})
                    : figures == Figures::Power
                        ? C::Format(kPower, {strength})  // the date leaves room for less
                        : C::Format(kWithForm, {strength, StringUtil::SignedText(who->AtkPercent())}));
}

// One word beside the name: what ties them to the player, or how much of that there is by now.
void UIHomeRole::ShowTie() {
  constexpr int kFeeling = 28300;
  const std::string &mine = GameUtil::PlayerId, &theirs = Who()->tid;
  const int ties = RelationSystem::active->GetSpecialRelation(mine, theirs), nearest = RelationText::Nearest(ties);
  // This is what they feel for the player, not the other way round.
  const int feel = RelationSystem::active->GetFeel(theirs, mine);
  std::string word = feel > 0 ? C::Format(kFeeling, {feel}) : "";
  // A special tie replaces the number: with a feeling of 40 and a tie as well, the tie is shown.
  if (nearest)
    word = std::string("<color=") + (nearest == RoleFeel::Hatred ? "red" : "lime") + ">" + RelationText::OfOne(ties) +
           "</color>";
  tie->SetTextRaw(word);
  tie->Owner()->SetActive(!word.empty() && figures == Figures::Form);  // the date leaves room for less
}
