#include "Game/Entity/Item.h"

#include "Framework/Common/NotBuilt.h"

std::string Item::Icon() {
  NotBuilt();
  return Thing::Icon();
}

std::string Item::GetDesc() {
  NotBuilt();
  return Thing::GetDesc();
}

std::string Item::Save(Ref<JsonObject> json) {
  NotBuilt();
  return Thing::Save(json);
}

void Item::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  Thing::Load(text, json);
}

void Item::OnOwnerSet() {
  NotBuilt();
  Thing::OnOwnerSet();
}

void Item::UpdateRound() {
  NotBuilt();
  Thing::UpdateRound();
}

void Item::Use(Role* user) {
  NotBuilt();
  Thing::Use(user);
}

float Item::Progress() {
  NotBuilt();
  return {};
}

bool Item::HoldsPoison() {
  NotBuilt();
  return {};
}

const OrderedMap<int>& Item::Materials() {
  NotBuilt();
  static OrderedMap<int> none;
  return none;
}

const OrderedMap<int>& Item::Products() {
  NotBuilt();
  static OrderedMap<int> none;
  return none;
}

int Item::MakeCount() {
  NotBuilt();
  return {};
}

Ids Item::RecipeIds(Ids into) {
  NotBuilt();
  return {};
}

Ids Item::RecipesMaking(const std::string& tid) {
  NotBuilt();
  return {};
}

Ids Item::RecipesUsing(const std::string& tid) {
  NotBuilt();
  return {};
}

bool Item::UseProperty(Role* user) {
  NotBuilt();
  return {};
}

bool Item::UseReward() {
  NotBuilt();
  return {};
}

bool Item::UseProgress() {
  NotBuilt();
  return {};
}

bool Item::UseSpecial(Role* user) {
  NotBuilt();
  return {};
}

void Item::GiveRewards(int textId, int autoTextId, const std::string& extra) { NotBuilt(); }

void Item::GiveReward(const std::vector<std::string>& entry, int textId, int autoTextId, const std::string& extra) {
  NotBuilt();
}

void Item::RaiseFeelings(int index) { NotBuilt(); }

void Item::RaiseFeeling(const std::string& entry) { NotBuilt(); }

void Item::ApplyFates(const std::string& ids) { NotBuilt(); }

void Item::ChooseFates(std::vector<Ref<ThingRequirement>> candidates, int roleNum, Ids taken, GameCallback next) {
  NotBuilt();
}
