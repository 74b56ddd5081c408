/*
 * Plans what a workshop makes on a copy of its orders, which goes back to the shop together with
 * the number of people when the positive button is pressed. Refresh takes the copy and fills the
 * recipe list. A tap on a recipe goes through OnProductSel to ShowMaterials, and a tap on the one
 * already chosen leads on to AskHowMany, whose callback changes the plan, redraws it and refits
 * the people. ShowMaterials sets "chosen" and ShowPlan marks it in the list, so they have to run
 * in that order.
 */
#include "UI/Building/UIPageBuildItem.h"

#include "Engine/UI/InputField.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Building/UIPlaceBuilding.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Thing/UIDialogGive.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(UIPageBuildItem, UIPageBuildBase, listTo, listFrom, nothing, textFrom, textNeed, inputPeople, btnMany,
        OnBtnMany, OnBtnFree)

void UIPageBuildItem::OnAwake() {
  UIPageBuildBase::OnAwake();
  handle("item_sel", {this, &UIPageBuildItem::OnProductSel}, listTo.Get());
  handle("item_sel", {this, &UIPageBuildItem::OnMaterialSel}, listFrom.Get());
  // The limit is asked for at the time of the edit, since the window may by then show another
  // building.
  inputPeople->onEndEdit.Add(this, [this] { Bound(*inputPeople, The<Workshop>().MostPeople()); });
}

void UIPageBuildItem::Refresh() {
  UIPageBuildBase::Refresh();
  Workshop& shop = The<Workshop>();
  TheWindow().SetPositiveButton(C::Text(27011), {this, &UIPageBuildItem::OnBtnApply});
  plan = shop.Orders();
  inputPeople->SetText(std::to_string(shop.people));
  const auto recipes = shop.Recipes();
  listTo->UpdateData(recipes);
  nothing->SetActive(recipes.empty());
  // The first recipe starts out chosen; without recipes the null clears what was chosen before and
  // hides the lower half.
  ShowMaterials(recipes.empty() ? nullptr : recipes[0].Get());
  ShowPlan();
}

std::string UIPageBuildItem::Head() { return C::Format(3726, {GameUtil::BigNumText(The<Workshop>().Capacity())}); }

// Each recipe shows what it makes, and how many are ordered.
void UIPageBuildItem::ShowPlan() {
  for (int i = 0; i < listTo->ItemCount(); ++i) {
    auto item = listTo->Get<UIThingSelItem>(i);
    const int count = plan.Get(item->Thing()->id);
    for (auto [product, made] : dynamic_cast<Item&>(*item->Thing()).Products().Each())
      item->SetName(Thing::GetShowName(product.Str()));
    // Nothing ordered leaves the number blank; three orders give "× 3".
    item->SetNumberString(count ? "× " + std::to_string(count) : "");
    item->SetSel(item->Thing()->id == chosen);
  }
  textNeed->Owner()->SetActive(!plan.Empty());
  textNeed->SetTextFormat({The<Workshop>().PeopleNeeded(plan)});
}

// A null recipe is allowed: it empties "chosen" and the list, and hides the heading and the
// button.
void UIPageBuildItem::ShowMaterials(Item* recipe) {
  chosen = recipe ? recipe->id : "";
  std::vector<std::string> ids;
  // Effort stands among the materials but is no thing to be held in store, so it gets no entry.
  if (recipe)
    for (auto [id, need] : recipe->Materials().Each())
      if (id.View() != Counter::Effort) ids.push_back(id.Str());
  textFrom->Owner()->SetActive(recipe != nullptr);
  btnMany->SetActive(recipe != nullptr);
  if (recipe) {
    std::vector<std::string> products;
    for (auto [id, count] : recipe->Products().Each())
      products.push_back(StringUtil::Counted(Thing::GetShowName(id.Str()), count));
    textFrom->SetTextFormat({C::List(products)});
  }
  listFrom->UpdateData(ids);
  auto folk = ThePlace().PlaceRole();
  // Item i belongs to ids[i], as the list was just filled from ids. Without a recipe ids is empty,
  // so the null is not followed. The need is that of a single making: 3 held of 5 needed is red, 5
  // of 5 is lime.
  for (int i = 0; i < listFrom->ItemCount(); ++i) {
    auto item = listFrom->Get<UIThingSelItem>(i);
    const std::string& id = ids[static_cast<size_t>(i)];
    const int have = folk->CountOf(id), need = recipe->Materials().Get(id);
    item->SetNumberString(GameUtil::BigNumText(have) + " / " + GameUtil::BigNumText(need));
    item->NumberColor(Color::Named(have < need ? "red" : "lime"));
  }
}

// A first tap shows what a recipe needs, a second one asks how often.
void UIPageBuildItem::OnProductSel(Ref<UIThingSelItem> item) {
  auto* recipe = dynamic_cast<Item*>(item->Thing().Get());
  if (!recipe) return;
  // Has to be read before ShowMaterials overwrites "chosen", or a first tap would count as a
  // second. As Refresh chooses the first recipe, one tap on that one is enough to be asked.
  const bool again = recipe->id == chosen;
  ShowMaterials(recipe);
  ShowPlan();
  if (again) AskHowMany(recipe);
}

void UIPageBuildItem::OnBtnMany() {
  for (auto& recipe : The<Workshop>().Recipes())
    if (recipe->id == chosen) return AskHowMany(recipe);
}

void UIPageBuildItem::AskHowMany(Ref<Item> recipe) {
  const int most = recipe->MakeCount();
  if (most < 1) return UITip::ShowTip(3730);
  auto dialog = UIDialogGive::ShowNum(recipe->id + ";" + ThePlace().PlaceRoleId(), most, C::Text(3728),
                                      {this, [this, recipe](int count) {
                                         // Zero takes the recipe out instead of storing a 0, so
                                         // that the plan can become empty again and ShowPlan hides
                                         // the line about people.
                                         if (count > 0)
                                           plan[recipe->id] = count;
                                         else
                                           plan.Remove(Name(recipe->id));
                                         ShowPlan();
                                         OnBtnFree();
                                       }});
  if (!dialog) return;
  // Zero must be allowed, as it is the way to cancel an order. The dialog starts at what is
  // ordered, but at 1 or more and within the most: with a most of 4, no orders start at 1 and 6
  // orders at 4.
  dialog->SetMinNum(0);
  dialog->textMoney->SetTextFormatId(3729, {most});
  dialog->SetNum(std::min(most, std::max(1, plan.Get(recipe->id))));
}

void UIPageBuildItem::OnMaterialSel(Ref<UIThingSelItem> item) {
  item->SetSel(false);
  UIThingInfo::ShowThing(item->data.ToStr());
}

void UIPageBuildItem::OnBtnFree() {
  Workshop& shop = The<Workshop>();
  // If 12 are needed and 8 can be had, the field gets 8 and the tip names the 4 that lack. The tip
  // differs by whether the building is too small for them or has the room but not the people.
  const int needed = shop.PeopleNeeded(plan), people = std::min(needed, shop.MostPeople());
  inputPeople->SetText(std::to_string(people));
  if (people < needed) UITip::ShowTip(C::Format(needed > shop.Capacity() ? 4455 : 4185, {needed - people}));
}

void UIPageBuildItem::OnBtnApply() {
  Workshop& shop = The<Workshop>();
  // Bounded once more, since the limit may have moved after the field was filled.
  shop.SetPeople(Bound(*inputPeople, shop.MostPeople()));
  shop.SetOrders(plan);
  UITip::ShowTip(3688);
}
