/*
 * Works out pay, room and growth for the common people, whose number is the count of the role that
 * owns the house. That role's power is the worth of one person, on which both pay and the price of
 * word of mouth rest. Each year Work pays first, then spends on newcomers, and last lets some
 * leave if there are too many.
 */
#include "Game/Entity/Place/House.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"

int House::Worth() { return owner ? owner->Power() : 0; }

std::vector<Building::Cost> House::Costs() {
  auto costs = Building::Costs();
  costs.push_back({4333, HousePay()});
  costs.push_back({4334, AdBudget()});
  return costs;
}

int House::MainValue() {
  auto place = Home();
  return place ? place->PeopleIncome() : 0;
}

std::string House::ExtraText() { return C::Format(4337, {C::Text(4339), GameUtil::BigNumText(MainValue())}); }

// Pay.

float House::PayRate() { return param1.empty() ? Place::BuildingParamDefault() : Value(param1).ToFloat(); }

void House::SetPayRate(float rate) {
  // A rate of 0 is written down too, because an empty param1 means the default rate.
  param1 = NumberText(std::max(0.0f, rate));
  needSave = true;
}

int House::PayAt(float rate) {
  return owner ? GameUtil::CapToInt(TruncateLong(Widen(rate) * Worth() * owner->count), false) : 0;
}

// Word of mouth.

void House::SetAdBudget(int n) {
  param2 = n > 0 ? std::to_string(std::min(n, MostWords)) : "";
  needSave = true;
}

int House::ScaledValue(int budget) {
  const double price = Widen(Place::HouseValueUnit()) * Worth();
  // With a unit of 50 and a worth of 20 one person costs 1000, so 3500 brings 3. The test for a
  // price above 0 keeps a house without an owner from dividing by zero.
  return price > 0 ? ClampToInt(TruncateLong(std::floor(std::abs(static_cast<double>(budget)) / price))) : 0;
}

int House::RoomLeft() { return owner ? std::max(0, Capacity() - owner->count) : 0; }

int House::BudgetToFill() {
  // The reverse of ScaledValue, rounded up so that the last person is paid in full; MostWords can
  // still hold it below what filling the house takes.
  return std::min(
      MostWords,
      GameUtil::CapToInt(TruncateLong(std::ceil(Widen(Place::HouseValueUnit()) * Worth() * RoomLeft())), false));
}

// Its year.

void House::Work(Place& place, Role& folk) {
  // Pay comes out of the same purse as word of mouth, so SpreadTheWord can spend only what is left
  // after it.
  if (const int pay = HousePay(); pay > 0) place.SpendMoney(pay);
  if (RecruitCount() > 0)
    SpreadTheWord(place, folk);
  else if (place.People() < Capacity() / 4)
    Tell(C::Text(27152), Lack::People);
  const int missing = place.People() - Capacity();
  // The share is of all the people, not of those without a bed: with 1000 people and room for 900,
  // 40 to 80 leave. In a small place it can come to less than one, and nobody goes.
  const int leaving = missing > 0 ? Truncate(static_cast<float>(place.People()) * Common::Rand(0.04f, 0.08f)) : 0;
  if (leaving < 1) return;
  Tell(C::Format(4071, {leaving}), Lack::Beds);
  place.SetPeople(place.People() - leaving);
}

void House::SpreadTheWord(Place& place, Role& folk) {
  const int budget = std::min(folk.Money(), AdBudget());
  if (budget < 1) return Tell(C::Text(3844), Lack::Money);
  // Luck brings 30 to 85 percent of what the budget is worth: for 10 people that is 3 to 8.
  const int coming = Truncate(static_cast<float>(ScaledValue(budget)) * Common::Rand(0.3f, 0.85f));
  if (coming < 1) return Tell(C::Text(3738));
  const int room = RoomLeft(), housed = std::min(room, coming);
  // Returns before the payment, so a full house costs nothing. If only some find room, the whole
  // budget is still spent.
  if (housed < 1) return Tell(C::Format(3737, {coming}), Lack::Beds);
  place.SpendMoney(budget);
  place.SetPeople(place.People() + housed);
  Tell(C::Format(3736, {housed, GameUtil::BigNumText(-budget, 1, true)}));
}
