/*
 * Reads a title's conditions and effect from its row, words them for display, and decides whether
 * a role may have the title. The constructor parses both once; CanHave then joins the power, the
 * rank and the parsed conditions.
 */
#include "Game/System/Achieve/Title.h"

#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/EventCondition.h"

Title::Title(Ref<JsonObject> row) : Row(std::move(row)) {
  // An empty cell leaves Conds null, which CheckCond takes as fulfilled.
  if (const std::string cond = Row->Text("cond"); !cond.empty()) Conds = Make<EventConditions>(cond);
  if (EffectType() != TitleEffectType::Prop) return;
  // Only a Prop effect has this form, a property and a number: "x;5" gives EffectProp x and
  // EffectValue 5.
  const auto effect = C::Fields(Row->Get("effect"), ';');
  EffectProp = effect.Text(0);
  EffectValue = effect.Int(1);
}

std::string Title::Name() { return ConfigRowUtil::GetName(Row); }

// A rank has its number.
std::string Title::GetDisplayName() { return Type() == 0 ? Id() + "·" + Name() : Name(); }

std::string Title::GetCondText() {
  std::vector<std::string> asked;
  // Only demands that are set get a line, so a title without any gives an empty text.
  if (Power() >= 1) asked.push_back(C::Format(4634, {GameUtil::BigNumText(Power())}));
  if (MinTitlePowerId() > 0) asked.push_back(C::Format(4675, {MinTitlePowerId()}));
  if (const std::string words = C::TextOrRaw(Row->Text("cond_desc")); !words.empty()) asked.push_back(words);
  return Join("\n", asked);
}

std::string Title::GetEffectText() {
  switch (EffectType()) {
    case TitleEffectType::Prop:
      return BaseBattleObject::GetPropName(EffectProp) + " +" +
             BaseBattleObject::FormatPropValue(EffectProp, EffectValue);
    case TitleEffectType::Unlock: {
      // What is unlocked is the title whose id is one higher: title 4 names title 5. The last one
      // has no next and gives an empty text.
      auto next = AchieveSystem::active->GetTitle(Value(Id()).ToInt() + 1);
      return next ? C::Format(4638, {next->GetDisplayName()}) : "";
    }
    default: return ConfigRowUtil::GetDesc(Row);
  }
}

bool Title::CheckCond() { return !Conds || Conds->Check(); }

bool Title::CanHave(Role* role) {
  return role->Power() >= Power() && role->TitlePowerId() >= MinTitlePowerId() && CheckCond();
}
