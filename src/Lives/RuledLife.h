// One life, lived by the rules of the game and somebody's habits, without looking at it. It decides what a player
// decides: whom to fight and to see, what to practise and buy, and where to spend the next year on what.
#pragma once
#include <vector>

#include "Engine/Core/Dice.h"
#include "Game/Entity/Skill/Skill.h"
#include "Lives/Habits.h"

class Driver;
class GameSmall;

class RuledLife {
 public:
  struct Year {
    int age = 0, power = 0, money = 0, level = 0, star = 0, skill = 0, skillStar = 0, grade = 0, health = 0, effort = 0,
        friends = 0, fights = 0, won = 0, fame = 0;
  };

  // In the life that has just begun.
  RuledLife(const Habits& habits, uint64_t seed);
  void LiveYear();
  Year Now() const;
  bool Over() const;

 private:
  void TakeRewards();
  void PutBy();
  int Answer(const std::vector<std::string>& answers);
  bool Happens(double chance) { return dice_.Unit() < chance; }
  int Purse() const;  // what may be spent

  void Mend();
  void Fight();
  void ArrangeFights();
  void SeePeople();
  void GoOut();
  void Join();
  void JoinAndRise();
  void RaiseOwnStar();

  void Shop();
  struct Ware {
    Ref<Role> seller;
    Ref<Thing> thing;
    int price = 0;
  };
  std::vector<Ware> Wares(int types) const;
  Ref<Thing> Buy(const Ware& ware);
  int PriceOf(const std::string& tid) const;
  int Buy(const std::string& tid, int count);  // how many came
  void BuySkill();
  int Promise(const Ware& ware) const;
  void Change(Skill* old, Skill& better);
  bool ChangeWeapon(int flag);
  void BuyGear();
  void WorkOnGear(int kind);

  void WorkOnBreath();
  void Practise();
  bool RaiseStar(Skill& skill);
  void OpenPassages();

  void ChooseYear();
  int MoneyNeeded() const;

  const Habits& habits_;
  Dice dice_;
  Ref<GameSmall> game_;
  Ref<Role> me_;
  int fights_ = 0, won_ = 0;
  int savings_ = 0, before_ = 0;  // put by; what there was a year ago
  double effortLeft_ = 0;         // of a year
  OrderedMap<int> beaten_;        // when
};

using LivedYears = std::vector<RuledLife::Year>;

// A whole life, or so many years of it, begun from the title. Equal seeds give equal lives. An heir has what a good
// life left.
LivedYears LiveByRule(Driver& driver, const Habits& habits, uint64_t seed, int years, bool asHeir = false);
