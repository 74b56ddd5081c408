/*
 * Shows a thing's nonzero figures in two lists, those for a fight and the others. ShowThing sorts
 * out what the window can't show, leaves the thing in the static t and opens the window, whose
 * OnShow reads it back; a window parameter takes the place of t with a thing of the player's.
 */
#include "UI/Thing/UIPropertyThing.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/Figures.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPropertyThing, UIWindow, textTitle, icon, listBattle, listOther, line)

namespace {
std::vector<Figures::Figure> FightFigures(Thing& thing) {
  std::vector<Figures::Figure> figures;
  for (const Name& key : BaseBattleObject::BaseKeys)
    if (const int value = thing.GetInt(key))
      figures.push_back({std::string(key.text), BaseBattleObject::FormatPropValue(key.text, value)});
  return figures;
}

// Whatever else helps whoever has it, and what grows with its level. What it does in a fight stands elsewhere.
std::vector<Figures::Figure> OtherFigures(Thing& thing) {
  // Keys are gathered in order and once each: one that is both a FightKey and a grown property
  // keeps its first place. Base keys are refused because FightFigures lists them.
  Ids keys;
  auto add = [&](const std::string& key) {
    if (!BaseBattleObject::Has(BaseBattleObject::BaseKeys, Name(key)) && !Contains(keys, key)) keys.push_back(key);
  };
  for (auto& key : BaseBattleObject::FightKeys) add(std::string(key.text));
  for (auto& key : BaseBattleObject::PerMilleKeys) add(std::string(key.text));
  for (auto& key : BaseBattleObject::PercentKeys) add(std::string(key.text));
  if (auto* item = dynamic_cast<ThingItem*>(&thing))
    for (auto& key : item->GrownProps()) add(key);
  std::vector<Figures::Figure> figures;
  for (auto& key : keys)
    if (const int value = key.starts_with("eff") ? 0 : thing.GetPropValue(Name(key)))
      figures.push_back({key, BaseBattleObject::FormatPropValue(key, value)});
  return figures;
}
}  // namespace

// Built on the same two functions as OnShow, so a thing passes just when at least one list would
// have a row.
bool UIPropertyThing::HasFigures(Thing& thing) { return !FightFigures(thing).empty() || !OtherFigures(thing).empty(); }

void UIPropertyThing::ShowThing(const Ref<Thing>& thing) {
  if (!thing) return;
  // The void() discards the window that ShowWindow returns, so that the call can stand in the
  // return of a void function.
  if (thing->type == ThingType::Role) return GameUtil::ShowWindow("UIProperty", thing->id), void();
  if (!HasFigures(*thing)) return;
  // Has to be set before the window opens, since OnShow finds the thing here when there is no
  // parameter.
  t = thing;
  GameUtil::ShowWindow("UIPropertyThing");
}

void UIPropertyThing::OnShow() {
  UIWindow::OnShow();
  // A key the player has nothing for overwrites t with null, and the window closes instead of
  // showing the previous thing.
  if (!windowParam.empty()) t = GameUtil::Player()->GetThing(windowParam);
  if (!t) return Hide();
  PopIn();
  textTitle->SetTextRaw(GameUtil::ColorText(t->Quality(), t->DisplayName()));
  icon->SetThing(t);
  const auto fight = FightFigures(*t), other = OtherFigures(*t);
  listBattle->Show(fight);
  listOther->Show(other);
  // The line parts the two lists, so it is needed just when both have rows.
  line->SetActive(!fight.empty() && !other.empty());
}
