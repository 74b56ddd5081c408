#include "UI/Home/UIHomeRole.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIHomeRole, ListCtrlItem, icon, name, tie, power, when)

void UIHomeRole::Show(const Ref<Role>& who, const std::string& date) {
  data = who;
  fights = !date.empty();
  name->SetTextRaw(who->DisplayName());
  icon->SetSprite(who->IconSprite());
  when->SetTextRaw(date);
  ShowTie();
  ShowPower();
}

Found<Role> UIHomeRole::Who() const { return dynamic_cast<Role*>(data.ToObject()); }

// How strong they are this year; one's own child is so old instead.
void UIHomeRole::ShowPower() {
  constexpr int kPower = 20037, kWithForm = 4440, kAge = 4755;
  Ref<Role> who = Who();
  const std::string strength = GameUtil::BigNumText(who->Power());
  const int years = RelationSystem::YearsSinceBirth(who->tid);
  power->SetTextRaw(years >= 0 ? C::Format(kAge, {years})
                    : fights   ? C::Format(kPower, {strength})  // the date leaves room for less
                               : C::Format(kWithForm, {strength, StringUtil::SignedText(who->AtkPercent())}));
}

// One word beside the name: what ties them to the player, or how much of that there is by now.
void UIHomeRole::ShowTie() {
  constexpr int kFeeling = 28300;
  const std::string &mine = GameUtil::PlayerId, &theirs = Who()->tid;
  const int ties = RelationSystem::active->GetSpecialRelation(mine, theirs), nearest = RelationText::Nearest(ties);
  const int feel = RelationSystem::active->GetFeel(theirs, mine);
  std::string word = feel > 0 ? C::Format(kFeeling, {feel}) : "";
  if (nearest)
    word = std::string("<color=") + (nearest == RoleFeel::Hatred ? "red" : "lime") + ">" + RelationText::OfOne(ties) +
           "</color>";
  tie->SetTextRaw(word);
  tie->Owner()->SetActive(!word.empty());
}
