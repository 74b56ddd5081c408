/*
 * Lets the player pick offered things for a material rule and keeps the choice as amounts by thing
 * id. Show sets the rule and fills the list, a tap works out a new choice, and both end in Choose,
 * which stores it, redraws every row and emits "chosen".
 */
#include "UI/Growth/MaterialList.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(MaterialList, BaseScript)

namespace {
constexpr int kPoints = 25660;
}

void MaterialList::OnAwake() {
  BaseScript::OnAwake();
  handle("item_sel", {this, &MaterialList::OnItemSel}, Owner()->Get<ListCtrl>().Get());
}

void MaterialList::Show(const Material& rule, Material::Given chosen) {
  // The rule and the rows must be in place before Choose, which asks the rule for each row's
  // number. Listeners hear "chosen" on showing too.
  material = &rule;
  Owner()->Get<ListCtrl>()->UpdateData(rule.Offers());
  Choose(std::move(chosen));
}

bool MaterialList::Empty() const { return Owner()->Get<ListCtrl>()->ItemCount() == 0; }

// One of something is worth so much; of several it matters how many.
std::string MaterialList::NumberOf(ThingItem& offer) const {
  const int most = material->Most(offer);
  if (most == 1) return C::Format(kPoints, {GameUtil::BigNumText(material->Points(offer, 1))});
  const int* chosen = given.Find(Name(offer.id));
  // With 3 of 10 chosen this reads "3 / 10"; with none chosen it reads "× 10".
  return C::Format(chosen ? "{0} / {1}" : "× {1}", {chosen ? *chosen : 0, most});
}

void MaterialList::Choose(Material::Given chosen) {
  given = std::move(chosen);
  auto list = Owner()->Get<ListCtrl>();
  for (int i = 0; i < list->ItemCount(); ++i) {
    auto* item = list->Get<UIThingSelItem>(i).Get();
    auto* offer = dynamic_cast<ThingItem*>(item->Thing().Get());
    if (!offer) continue;
    item->SetSel(given.Find(Name(offer->id)) != nullptr);
    item->SetNumberString(NumberOf(*offer));
  }
  EmitEvent("chosen");
}

void MaterialList::OnItemSel(Ref<UIThingSelItem> item, bool selected) {
  auto* offer = dynamic_cast<ThingItem*>(item->Thing().Get());
  if (!offer || !material) return;
  // Where the rule takes only one thing, a new pick starts from an empty choice and so replaces
  // the old one. Otherwise the tap edits a copy of the present choice.
  auto chosen = selected && material->OnlyOne() ? Material::Given() : given;
  if (selected)
    chosen[offer->id] = material->Missing(given, *offer);
  else
    chosen.Remove(Name(offer->id));
  Choose(std::move(chosen));
}
