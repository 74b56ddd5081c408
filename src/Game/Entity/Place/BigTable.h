// Where a place sits down together: it has room for so many members beside the leader, and takes on new ones.
#pragma once
#include "Game/Entity/Place/Building.h"

class BigTable : public Building {
 public:
  static constexpr int Most = 5;  // who can be taken on in a year

  int CapacityAt(int atLevel) override;
  std::vector<Cost> Costs() override;
  int MainValue() override;
  std::string ExtraText() override;

  // Once a year the table asks around. Who comes depends on how the place stands; relatives of the player always do.
  // With `coax` the best are more likely to come, and whoever hesitates is talked into it for a price. With `replace`
  // the weakest makes room when the table is full. The refusal says why nobody can be asked, or "".
  std::string AskRefusal(bool replace);
  std::vector<Ref<Role>> AskAround(bool coax);
  int Fee(Role& newcomer);
  int CoaxPrice(Role& newcomer);
  int UsualFee(bool coax);                                                    // of somebody like those who are here
  int TakeOn(const std::vector<Ref<Role>>& chosen, bool coax, bool replace);  // how many came
  int Seated();

 protected:
  float Upkeep() override { return static_cast<float>(Place::CenterUpkeep()); }

 private:
  void LetTheWeakestGo();
};
