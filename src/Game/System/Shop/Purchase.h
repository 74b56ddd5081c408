// One purchase, in whatever window: so many of a thing for a price. It refuses, or gives, tells ("player_buy_thing")
// and charges, in this order, so that nobody pays for what never came.
//
//   Purchase purchase{.buyer = player, .tid = "3001", .price = 3, .purse = Purse::Money(player)};
//   if (int came = purchase.Make(5)) UITip::ShowTip(C::Format(3063, {name, came}));
//
// A place buys with its own money, and a member pays with merit:
//   .buyer = place->PlaceRole(), .purse = Purse::Money(place->PlaceRole())
//   .purse = {.held = [member] { return member->Contri(); }, .pay = [member](int merit) { member->SubContri(merit); }}
#pragma once
#include <functional>

#include "Engine/Core/Numbers.h"
#include "Game/Entity/Role/Role.h"

struct Purse {
  std::function<int64_t()> held;
  std::function<void(int)> pay;
  std::function<void()> tellShort = nullptr;  // that there isn't enough in it; the usual tip without one

  static Purse Money(Ref<Role> whose);
};

struct Purchase {
  Ref<Role> buyer;  // who gets it
  std::string tid;
  double price = 0;  // of one; the sum is rounded up
  Purse purse;
  int stock = kMaxInt;                       // so many are there
  int atOnce = kMaxInt;                      // so many are handed over in one go
  std::function<void(int)> taken = nullptr;  // so many have left the stock
  std::function<int(int)> give = nullptr;    // how the buyer gets them: answers how many came. Else as usual
  bool mayBeFree = false;                    // a shop sells nothing for 0

  int Cost(int count) const;
  int Most() const;  // that one can have now: there, and paid
  // How many came: fewer when there aren't as many, or the buyer can't have more. 0 when it was refused, which is told.
  int Make(int count);

 private:
  int Give(int count) const;
  void Refuse() const;
};
