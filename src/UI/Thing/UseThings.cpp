#include "UI/Thing/UseThings.h"

#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Entity/Item.h"
#include "Game/System/Event/OnePage.h"

namespace {
constexpr int kSoMany = 26002, kEffect = 26028;

Found<Item> FigureItem(Thing& thing) {
  auto* item = dynamic_cast<Item*>(&thing);
  return item && item->Param0() == ItemKind::Property ? item : nullptr;
}
}  // namespace

void UseThings::Told(Thing& thing, const std::function<int()>& use) {
  auto item = FigureItem(thing);
  if (!item) return OnOnePage("the use of things", use);
  int used = 0;
  EventLog::SetDisabled(true);
  Guarded([&] { used = use(); }, "the use of things");
  EventLog::SetDisabled(false);
  if (used < 1) return;
  const std::string name = thing.DisplayName(), what = used > 1 ? C::Format(kSoMany, {name, used}) : name;
  UITip::ShowTip(C::Format(kEffect, {what, item->EffectText(used)}));
}
