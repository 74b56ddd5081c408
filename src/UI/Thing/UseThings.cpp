/*
 * Runs the use of a thing and tells the player what came of it. For an item of the Property kind
 * it notes the owner's figures, runs the use with the event log off and shows the changes in one
 * tip. Everything else is left to OnOnePage.
 */
#include "UI/Thing/UseThings.h"

#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/SeenChange.h"
#include "Game/System/Event/OnePage.h"

namespace {
constexpr int kSoMany = 26002, kEffect = 26028, kNothing = 28571;

Found<Item> FigureItem(Thing& thing) {
  auto* item = dynamic_cast<Item*>(&thing);
  return item && item->Param0() == ItemKind::Property ? item : nullptr;
}
}  // namespace

void UseThings::Told(Thing& thing, const std::function<int()>& use) {
  auto item = FigureItem(thing);
  if (!item) return OnOnePage("the use of things", use);
  const auto effects = item->Effects();
  // Made before the use, so that each can compare with the state before it; seen[i] belongs to
  // effects[i].
  std::vector<SeenChange> seen;
  for (auto& effect : effects) seen.emplace_back(*thing.owner, effect.key);
  int used = 0;
  EventLog::SetDisabled(true);
  Guarded([&] { used = use(); }, "the use of things");
  EventLog::SetDisabled(false);
  if (used < 1) return;
  const std::string name = thing.DisplayName(), what = used > 1 ? C::Format(kSoMany, {name, used}) : name;
  std::vector<std::string> gains;
  for (size_t i = 0; i < effects.size(); ++i) {
    const auto& [key, amount, percent] = effects[i];
    // Widened before multiplying, so a large amount times many uses does not overflow an int. An
    // amount of 5 used 3 times hands over 15.
    const int64_t change = seen[i].Of(int64_t{amount} * used);
    const bool share = percent && !seen[i].bounded;
    // Figures that did not change are left out; if none did, the tip says so with kNothing.
    if (change) gains.push_back(Thing::GetPropName(key) + " " + StringUtil::SignedText(change) + (share ? "%" : ""));
  }
  UITip::ShowTip(gains.empty() ? C::Format(kNothing, {what}) : C::Format(kEffect, {what, C::List(gains)}));
}
