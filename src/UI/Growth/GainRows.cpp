/*
 * Turns property changes into ready-made texts and writes them into the child texts of a list, one
 * line for each row. Rows come from two plain numbers or from a step's gain, and the overload for
 * gains converts them and hands them to the one for rows.
 */
#include "UI/Growth/GainRows.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Game/Common/Words.h"
#include "Game/Entity/BaseBattleObject.h"
#include "UI/Common/Figures.h"

GainRow::GainRow(const std::string& name, int before, int after)
    : name(name),
      before(GameUtil::BigNumText(before)),
      after(GameUtil::BigNumText(after)),
      more(GameUtil::BigNumText(after - before, 1, true)) {}

// The plus sign is put in front whatever the difference is, so this expects a gain that doesn't
// fall.
GainRow::GainRow(const Step::Gain& gain)
    : name(BaseBattleObject::GetPropName(gain.key)),
      before(BaseBattleObject::FormatPropValue(gain.key, gain.before)),
      after(BaseBattleObject::FormatPropValue(gain.key, gain.after)),
      more("+" + BaseBattleObject::FormatPropValue(gain.key, gain.after - gain.before)),
      hint(Figures::HintOf(gain.key)) {}

void ShowGainRows(ListCtrl& list, const std::vector<GainRow>& rows) {
  list.SetCount(static_cast<int>(rows.size()));
  for (int i = 0; i < std::ssize(rows); ++i) {
    const GainRow& row = rows[static_cast<size_t>(i)];
    auto line = list.Get(i);
    for (auto& [part, text] : {std::pair("name", row.name), std::pair("before", row.before),
                               std::pair("after", row.after), std::pair("more", row.more)})
      line->Find(part)->Get<TextCtrl>()->SetTextRaw(text);
    // The popup is optional on a line. An empty hint is written as well, so that no explanation
    // from an earlier row can stay behind.
    if (auto hint = line->Get<UIPopupTrigger>()) hint->textId = row.hint;
  }
}

// Building the vector from a range constructs each row directly, which is why the explicit
// constructor serves here.
void ShowGainRows(ListCtrl& list, const std::vector<Step::Gain>& gains) {
  ShowGainRows(list, std::vector<GainRow>(gains.begin(), gains.end()));
}
