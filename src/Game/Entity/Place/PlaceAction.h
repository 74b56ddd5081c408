// What the player can do at a place for a year: beg, teach, make music.
#pragma once
#include <optional>

#include "Game/Entity/BaseObject.h"

class Role;

class PlaceAction : public BaseObject {
 public:
  std::string TableName() override { return "place_action"; }
  static Found<Role> Player();

  // Conditions and costs.
  int Star() { return Column("star").ToInt(); }
  bool InClass() { return Column("class").ToStr() == "1"; }  // only at the player's own place
  int MoneyCost();
  // Where the player is, when no place is given; with so many stars more.
  bool CanDo(const std::string& placeId = "", int moreStars = 0);
  bool CanAfford();
  bool Allowed(const std::string& placeId = "") { return CanDo(placeId) && CanAfford(); }

  // Chance and gains; each list holds the least and the most.
  float Rate() { return Column("rate").ToFloat(); }
  bool Roll();
  int64_t MindMax();
  const std::vector<int>& FameCost();
  const std::vector<float>& MindGain();
  const std::vector<float>& MoneyGain();

  double UsualGain(bool inMoney);  // of the player's next year, in coppers or in effort: the middle of what is told

  std::string GetNeedText();
  std::string GetCostText();
  std::string GetResultText();

  void Run();

 private:
  std::optional<std::vector<int>> fameCost;  // once they are read
  std::optional<std::vector<float>> mindGain, moneyGain;
};
