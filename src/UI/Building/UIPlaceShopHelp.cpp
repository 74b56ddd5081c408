/*
 * Lists the goods a shop deals in and, for the chosen one, the things that recipes tie to it.
 * OnShow finds the shop from windowParam, loads its goods and shows the first; a tap goes through
 * OnGoodSel to ShowMaterials. That asks MadeOf what a wanted good is made of, or MadeFrom what can
 * be made of a good for sale. The list of goods keeps the order of "goods", so the index of an
 * item also finds its entry.
 */
#include "UI/Building/UIPlaceShopHelp.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Place/PlaceShop.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Place/PlaceSystem.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(UIPlaceShopHelp, UIWindow, listItem, listMat, textItemType)

namespace {
// Creates a thing just to read its recipe. The result can be null, so callers check it.
Ref<Item> Recipe(const std::string& id) { return As<Item>(ThingFactory::Create(id)); }
// Type 0 is a good the shop sells; any other type is one it looks for.
bool IsWanted(JsonObject& good) { return good.Int("type") != 0; }
}  // namespace

void UIPlaceShopHelp::OnAwake() {
  UIWindow::OnAwake();
  handle("item_sel", {this, &UIPlaceShopHelp::OnGoodSel}, listItem.Get());
  handle("item_sel", {this, &UIPlaceShopHelp::OnMatSel}, listMat.Get());
}

// "place;key" of the shop.
void UIPlaceShopHelp::OnShow() {
  UIWindow::OnShow();
  PopIn();
  const auto parts = Split(windowParam, ";");
  auto place = PlaceSystem::active->GetPlace(parts[0]);
  auto own = place ? place->PlaceRole() : nullptr;
  // The cast also turns away a key that belongs to some other thing, and the window closes.
  shop = own && parts.size() > 1 ? dynamic_cast<PlaceShop*>(own->GetThing(parts[1]).Get()) : nullptr;
  if (!shop) return Hide();
  goods = shop->Goods();
  std::vector<std::string> ids;
  for (auto& good : goods) ids.push_back(good->Text("tid"));
  listItem->UpdateData(ids);
  for (int i = 0; i < listItem->ItemCount(); ++i)
    listItem->Get<UIThingSelItem>(i)->NameColor(
        Color::Named(IsWanted(*goods[static_cast<size_t>(i)]) ? "lime" : "red"));
  if (!goods.empty()) ShowMaterials(0);
}

void UIPlaceShopHelp::OnGoodSel(Ref<UIThingSelItem> item, bool) { ShowMaterials(item->Index()); }

void UIPlaceShopHelp::ShowMaterials(int chosen) {
  for (int i = 0; i < listItem->ItemCount(); ++i) listItem->Get<UIThingSelItem>(i)->SetSel(i == chosen);
  const auto& good = goods.at(static_cast<size_t>(chosen));
  const std::string thing = good->Text("tid");
  const bool wanted = IsWanted(*good);
  const auto counts = wanted ? MadeOf(thing) : MadeFrom(thing);
  // With nothing to list, the text says so whichever way the good is traded.
  textItemType->SetText(counts.Empty() ? 27110 : wanted ? 4462 : 4463);
  std::vector<std::string> ids;
  for (auto [id, count] : counts.Each()) ids.push_back(id.Str());
  listMat->UpdateData(ids);
  for (int i = 0; i < listMat->ItemCount(); ++i) {
    auto item = listMat->Get<UIThingSelItem>(i);
    const std::string& id = ids[static_cast<size_t>(i)];
    // For a wanted good this is the stock of each material. For a good on sale it is the stock of
    // the good itself, set against what each recipe takes: with 4 in store, a product that takes 5
    // is red and one that takes 2 is lime.
    const int have = shop->owner->CountOf(wanted ? id : thing), need = counts.Get(id);
    item->SetNumberString(GameUtil::BigNumText(have) + " / " + GameUtil::BigNumText(need));
    item->NumberColor(Color::Named(have < need ? "red" : "lime"));
  }
}

// Of the first recipe that makes it.
OrderedMap<int> UIPlaceShopHelp::MadeOf(const std::string& thing) {
  const Ids recipes = Item::RecipesMaking(thing);
  auto recipe = recipes.empty() ? nullptr : Recipe(recipes[0]);
  OrderedMap<int> counts;
  // Without a recipe the result stays empty. Effort is left out, being no thing to list.
  if (recipe)
    for (auto [id, count] : recipe->Materials().Each())
      if (id.View() != Counter::Effort) counts[id] = count;
  return counts;
}

// It is traded here, or somebody makes of it what is.
bool UIPlaceShopHelp::IsRelated(const std::string& thing) {
  // Looks back one step and no further. If the shop trades bread, then flour is related when a
  // recipe for bread takes it, but the grain for the flour is not, unless it is traded too or goes
  // into a traded good directly.
  return std::ranges::any_of(goods, [&](auto& good) {
    const std::string traded = good->Text("tid");
    return traded == thing || std::ranges::any_of(Item::RecipesMaking(traded), [&](auto& id) {
             auto recipe = Recipe(id);
             return recipe && recipe->Materials().Has(thing);
           });
  });
}

// What its recipes make first, as far as that matters to this shop, and how much of the thing each takes.
OrderedMap<int> UIPlaceShopHelp::MadeFrom(const std::string& thing) {
  OrderedMap<int> counts;
  for (auto& id : Item::RecipesUsing(thing)) {
    auto recipe = Recipe(id);
    // A recipe that cannot be created or makes nothing has no product to show.
    if (!recipe || recipe->Products().Empty()) continue;
    for (auto [product, n] : recipe->Products().Each()) {
      if (IsRelated(product.Str())) counts[product] = recipe->Materials().Get(thing);
      // Ends after the first product whether or not it was related, so a by-product does not bring
      // a recipe into the list.
      break;
    }
  }
  return counts;
}

void UIPlaceShopHelp::OnMatSel(Ref<UIThingSelItem> item) {
  // A tap here just opens the description, so the mark it leaves is taken off again.
  item->SetSel(false);
  UIThingInfo::ShowThing(item->data.ToStr());
}
