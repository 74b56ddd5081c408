/*
 * Fills the list on its own object with one row for each figure, and hands the row's popup the id
 * of the text that explains the property. The ids stand in one fixed table, which is searched once
 * the affixes that mark variants of a property are off.
 */
#include "UI/Common/Figures.h"

#include <unordered_map>

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Game/Entity/BaseBattleObject.h"
#include "UI/Common/UIPropertyItem.h"

MEMBERS(Figures, BaseScript)

// What a property means: a text id, or "" for those that say it by their names.
std::string Figures::HintOf(std::string_view key) {
  // Built at the first call and never freed, so it outlasts whatever else is destroyed at exit.
  // The keys are views of literals, which live as long as the program.
  static const auto& ids = *new std::unordered_map<std::string_view, const char*>{
      {"power", "23002"},   {"hp", "23003"},         {"health", "23003"}, {"sp", "23004"},      {"fp", "23005"},
      {"fpmax", "23005"},   {"exp", "23007"},        {"pot", "23008"},    {"iq", "23009"},      {"lv", "23010"},
      {"star", "23010"},    {"money", "23012"},      {"good", "23013"},   {"fame", "23013"},    {"mind", "23001"},
      {"contri", "23015"},  {"life", "25600"},       {"age", "25601"},    {"atk", "25602"},     {"def", "25603"},
      {"hit", "25604"},     {"evd", "25605"},        {"blk", "25606"},    {"asp", "25607"},     {"crit", "25608"},
      {"critdef", "25609"}, {"crit_times", "25610"}, {"drain", "25611"},  {"drain_m", "25612"}, {"dmg_add", "25613"},
      {"dmg_sub", "25614"}, {"dmg_back", "25615"},   {"fpatk", "25616"},  {"fpuse", "25617"},   {"atk_fp", "25618"},
      {"fplimit", "25619"}, {"fpout", "25620"},      {"air", "25621"},    {"fpmake", "25622"}};
  if (key.starts_with("p_")) return HintOf(key.substr(2));  // of an animal, for its owner
  // The endings come off one call at a time: "p_atk_p" becomes "atk_p", then "atk", and finds
  // "25602". "atk_fp" ends in "fp" and not in "_p", so it keeps an entry of its own.
  if (key.ends_with("_p") || key.ends_with("_t")) return HintOf(key.substr(0, key.size() - 2));
  auto found = ids.find(key);
  return found == ids.end() ? "" : found->second;
}

void Figures::Show(const std::vector<Figure>& figures) {
  auto list = Owner()->Get<ListCtrl>();
  list->SetCount(static_cast<int>(figures.size()));
  for (int i = 0; i < std::ssize(figures); ++i) {
    const Figure& figure = figures[static_cast<size_t>(i)];
    auto row = list->Get<UIPropertyItem>(i);
    row->ShowText(BaseBattleObject::GetPropName(figure.key), figure.value);
    // Set even when there is no hint, so that a row used again can't keep the text of another
    // property.
    if (auto hint = row->Owner()->Get<UIPopupTrigger>()) hint->textId = HintOf(figure.key);
  }
}
