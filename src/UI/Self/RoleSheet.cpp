/*
 * Shows one role as lines of text, an experience bar and two groups of figures, one for the person
 * and one for the fighter. Show sets the role and refreshes at once; later changes to that role
 * arrive as events and go through RefreshSoon. Refresh then rebuilds every section from the role,
 * so nothing shown is kept apart from it.
 */
#include "UI/Self/RoleSheet.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/Fighter.h"
#include "Game/System/Relation/RoleFeel.h"
#include "UI/Common/Figures.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/RefreshSoon.h"

MEMBERS(RoleSheet, BaseScript, icon, textName, textRank, textPost, textTies, textDesc, textExp, progExp, level, ties,
        person, fighter, Refresh)

namespace {
constexpr int kNoPlace = 21049;
constexpr std::array<std::string_view, 9> kFight{"atk", "def",  "hit",     "evd",    "blk",
                                                 "asp", "crit", "critdef", "fplimit"};
constexpr std::array<std::string_view, 7> kExtra{"drain",    "drain_m", "dmg_add", "dmg_sub",
                                                 "dmg_back", "fpatk",   "fpuse"};

std::string Big(int64_t value) { return GameUtil::BigNumText(value); }
// Hides the owner along with the text, so an empty line leaves no bare label behind.
void ShowLine(const Weak<TextCtrl>& text, const std::string& line) {
  text->SetTextRaw(line);
  text->Owner()->SetActive(!line.empty());
}

// What breath adds to a blow at somebody of one's own element.
int64_t BreathInABlow(Role& role) {
  // The role is set against itself, which is what makes the elements equal. `spent` is there
  // because the call asks for it, and is dropped.
  Fighter fighter(&role);
  int spent = 0;
  return fighter.FpAttackValue(fighter, spent);
}
}  // namespace

void RoleSheet::OnAwake() {
  BaseScript::OnAwake();
  // A function rather than the role itself, so the handlers registered once here follow whichever
  // role Show sets later.
  const auto shown = [this] { return role.Get(); };
  for (auto* event :
       {Event::RoleSetPower, Event::RoleSetLv, Event::RoleSetStar, Event::RoleSetHp, Event::RoleSetHpMax,
        Event::RoleSetGood, Event::RoleSetAge, Event::RoleSetThing, Event::RoleSetTitle, Event::RoleSetFp})
    handleAbout(shown, event, {this, &RoleSheet::OnChange});
}

void RoleSheet::Show(Ref<Role> who) {
  role = std::move(who);
  Refresh();
}

void RoleSheet::OnChange() { RefreshSoon(*this); }

void RoleSheet::Refresh() {
  // Before the first Show, or after a Show with nobody, the sheet stays as it is.
  if (!role) return;
  ShowWho();
  ShowExperience();
  ShowPerson();
  ShowFighter();
}

void RoleSheet::ShowWho() {
  icon->SetRole(role);
  textName->SetTextRaw(role->DisplayName());
  ShowLine(textRank, role->Kind() == RoleKind::Role || role->IsPlayer
                         ? Role::TitleName(role->TitlePowerId(), role->Power(), 1000000)
                         : "");
  // Somebody with a class shows their post in it. The player without one gets the text for having
  // no place, and for others the line is hidden.
  ShowLine(textPost, !role->ClassId().empty() ? role->ClassPostText() : role->IsPlayer ? C::Text(kNoPlace) : "");
  ShowLine(textDesc, role->GetDesc());
  const std::string bonds = RelationText::CountsOf(role->tid);
  ties->SetActive(!bonds.empty());
  textTies->SetTextRaw(bonds);
}

// Only the player grows by what happens to them.
void RoleSheet::ShowExperience() {
  level->SetActive(role->IsPlayer);
  if (!role->IsPlayer) return;
  const int next = role->NextLvExp();
  // When no next level is given the bar is full, which also avoids dividing by zero. Otherwise 30
  // of 120 fills a quarter.
  progExp->SetFillAmount(next > 0 ? static_cast<float>(role->Exp()) / static_cast<float>(next) : 1);
  textExp->SetTextFormat({Big(role->Exp()), Big(next)});
}

void RoleSheet::ShowPerson() {
  std::vector<Figures::Figure> figures{{"power", Big(role->Power())}};
  if (role->IsPlayer)
    figures.push_back({"life", C::Format("{0} / {1}", {role->Age(), role->Life()})});
  else if (role->Age() > 0 && role->Kind() == RoleKind::Role)
    figures.push_back({"age", std::to_string(role->Age())});
  figures.push_back({"health", Big(role->HpMax())});
  if (role->FpMax() > 0 && App::UI()->IsOffered("UIRoleMakeFp")) figures.push_back({"fp", Big(role->FpMax())});
  if (role->Iq()) figures.push_back({"iq", Big(role->Iq())});
  // For a class it is the goodness of its place that counts; without a place the role's own is
  // taken. Zero is not shown at all.
  auto place = role->IsClass() ? role->ClassPlace() : nullptr;
  if (const int good = place ? place->Good() : role->Good())
    figures.push_back(
        {"good", std::string("<color=") + (good < 0 ? "red>" : "lime>") + StringUtil::SignedText(good) + "</color>"});
  person->Show(figures);
}

void RoleSheet::ShowFighter() {
  std::vector<Figures::Figure> figures;
  auto add = [&](std::string_view key, int64_t value) {
    // The formatter gets an int, so larger values are capped first instead of being cut by the
    // conversion.
    figures.push_back({std::string(key), BaseBattleObject::FormatPropValue(key, GameUtil::CapToInt(value, false))});
  };
  for (auto key : kFight)
    if (const int value = role->GetInt(key); value || BaseBattleObject::Has(BaseBattleObject::BaseKeys, key))
      add(key, value);
  // A sum of factors shown in hundredths: 0.25 and 1.5 come out as 175.
  add("crit_times", Truncate((role->IqFactor2() + role->CritTimes()) * 100));
  for (auto key : kExtra)
    if (const int value = role->GetInt(key); value > 0) add(key, value);
  if (const int64_t breath = BreathInABlow(*role); breath > 0) add("atk_fp", breath);
  fighter->Show(figures);
}
