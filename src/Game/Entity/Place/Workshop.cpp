/*
 * Turns people's effort and stored materials into products, by orders kept as text in param1.
 * Orders() parses that text once and caches it; SetOrders() rewrites it and drops the cache. In
 * its year Work() passes one pool of effort from order to order, lets Make() produce what
 * materials and effort allow, and stores the remainder as the new orders. Once none remain, the
 * people are released.
 */
#include "Game/Entity/Place/Workshop.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"

std::vector<Building::Cost> Workshop::Costs() {
  auto costs = Building::Costs();
  if (people > 0) {
    const double effort = static_cast<double>(EffortOfEach()) * people;
    costs.push_back({4336, GameUtil::CapToInt(TruncateLong(Widen(Place::IncomeRatio()) * effort), false)});
  }
  return costs;
}

int64_t Workshop::EffortOfEach() { return owner ? owner->DoublePower() : 0; }

// Recipes and orders.

std::vector<Ref<Item>> Workshop::Recipes() {
  std::vector<Ref<Item>> recipes;
  const int kind = Type() == BuildingType::Equip ? 1 : 0;
  if (owner)
    for (auto& item : owner->ThingsOf<Item>())
      if (item->IsRecipe() && item->DesignType() == kind) recipes.push_back(item);
  return recipes;
}

Found<Item> Workshop::Recipe(const std::string& id) {
  return owner ? dynamic_cast<Item*>(owner->GetThing(id).Get()) : nullptr;
}

const Workshop::Plan& Workshop::Orders() {
  if (!orders) {
    orders.emplace();
    // "a;b-3" reads as a once and b three times. Ids without a config row are left out.
    for (auto& entry : C::Entries(param1, '-'))
      if (Thing::GetConfigData(entry.Text(0))) (*orders)[entry.Text(0)] = entry.Int(1, 1);
  }
  return *orders;
}

void Workshop::SetOrders(Plan plan) {
  std::vector<std::string> entries;
  for (auto [id, count] : plan.Each())
    if (count > 0) entries.push_back(count > 1 ? id.Str() + "-" + std::to_string(count) : id.Str());
  param1 = Join(";", entries);
  // References handed out by Orders() end here, and the next call parses the new text.
  orders.reset();
  needSave = true;
}

int Workshop::PeopleNeeded(const Plan& plan) {
  int64_t effort = 0;
  for (auto [id, count] : plan.Each())
    if (auto recipe = Recipe(id.Str()))
      effort += int64_t{recipe->Materials().Get(Counter::Effort)} * std::min(count, recipe->MakeCount());
  const int64_t each = EffortOfEach();
  // Rounded up: effort 250 at 100 each gives (250 + 99) / 100 = 3 people. Without an owner each is
  // 0, and so is the answer.
  return each > 0 ? ClampToInt((effort + each - 1) / each) : 0;
}

int Workshop::MostPeople() {
  auto place = Home();
  return place ? place->Hands(people, Capacity()) : 0;
}

// Its year.

void Workshop::Work(Place& place, Role& folk) {
  // Shared by all orders, so those early in the plan are served first.
  int64_t effort = folk.GetMind() * people;
  Plan left;
  const Plan plan = Orders();
  for (auto [id, wanted] : plan.Each()) {
    auto recipe = Recipe(id.Str());
    if (!recipe) Tell(C::Format(3743, {Thing::GetShowName(id.Str())}));
    // An order without its recipe counts as made 0 and so stays in the plan.
    const int made = recipe ? Make(folk, *recipe, wanted, effort) : 0;
    if (made < wanted) left[id] = wanted - made;
  }
  SetOrders(left);
  if (!left.Empty()) return;
  SetPeople(0);
  Tell(C::Format(27151, {DisplayName()}), Lack::OrdersDone);
}

int Workshop::Make(Role& folk, Item& recipe, int wanted, int64_t& effort) {
  const int64_t each = recipe.Materials().Get(Counter::Effort);
  const int possible = std::min(wanted, recipe.MakeCount());
  if (possible < 1) {
    Tell(C::Format(3744, {recipe.DisplayName()}), Lack::Material);
    return 0;
  }
  // With effort 250, 100 each and 5 possible, 2 are made; a recipe that takes no effort isn't held
  // back by it.
  const int made = each > 0 ? static_cast<int>(std::min<int64_t>(possible, effort / each)) : possible;
  if (made < 1) {
    Tell(C::Format(3745, {recipe.DisplayName()}), Lack::Hands);
    return 0;
  }
  effort -= each * made;
  Role::Gifts products;
  folk.AddThingsByText(recipe.ProductText(), &products, made);
  if (products.empty()) return 0;  // nothing is used up for what nobody takes
  // Effort stands among the materials but is no thing in store; it was taken from the pool above.
  for (auto [id, need] : recipe.Materials().Each())
    if (id.View() != Counter::Effort) folk.RemoveThing(id.Str(), need * made);
  std::vector<std::string> names;
  for (auto& product : products)
    names.push_back(StringUtil::Counted(Thing::GetShowName(product->id), product->Count()));
  Tell(C::Format(3746, {recipe.DisplayName(), C::List(names)}));
  return made;
}
