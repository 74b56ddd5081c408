// Medicine, books, gifts, materials and recipes. SpecialItem.cpp has those that do something of their own.
#pragma once
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Common/Cells.h"
#include "Game/Entity/Thing.h"

struct ItemKinds {
  enum Kind : int { Property = 0, Reward = 1, Progress = 2, Special = 3, Recipe = 4 };
};
using ItemKind = ItemKinds::Kind;

class Item : public Thing {
 public:
  enum ItemSubKind : int { Default = 0, Baby = 1 };

  std::string param3;  // of a baby, the id of the role it stands for

  std::string Icon() override;
  std::string GetDesc() override;
  std::string EffectText(int count = 1);  // on the values of who uses so many
  void Fields(Record& r) override;
  void OnOwnerSet() override;
  void UpdateRound() override;
  bool CanLock() override { return true; }

  // On nobody it works on its owner.
  void Use(Role* user) override;
  bool Helps(Role& who) override;

  int SubKind() { return Column("param6").ToInt(); }
  float Progress();    // of what ripens over the years; 1 when complete
  bool HoldsPoison();  // it gives or cures one

  // What a property item changes: all of it, and then the first.
  struct Effect {
    std::string key;
    int amount;
    bool percent;
  };
  std::vector<Effect> Effects();
  std::string Prop() { return Column("param1").ToStr(); }
  int Amount() { return Column("param2").ToInt(); }
  bool IsPercent() { return Column("param3").ToInt() == 1; }

  // Recipes.
  bool IsRecipe() { return Param0() == ItemKind::Recipe; }
  int DesignType() { return Column("param3").ToInt(); }
  std::string ProductText() { return Column("param2").ToStr(); }
  const OrderedMap<int>& Materials();  // "param1": thing id to count
  const OrderedMap<int>& Products();   // "param2"
  int MakeCount();                     // how often the owner has the materials for it
  static Ids RecipeIds(Ids into = {});
  static Ids RecipesMaking(const std::string& tid);
  static Ids RecipesUsing(const std::string& tid);

 private:
  friend class SpecialUse;
  // Each kind of item; false while it is to be kept: a choice is still to be made, or nobody took what it gives.
  bool UseKind(Role* user);
  bool UseProperty(Role* user);
  bool UseReward();
  bool UseProgress();
  bool UseSpecial(Role* user);
  void UseUp();
  bool GiveRipe();
  bool GiveRewards(int textId, int autoTextId, const std::string& extra);
  bool GiveReward(const C::Entry& entry, int textId, int autoTextId, const std::string& extra);
  static Ids RecipesWith(const std::string& tid, const Name& column);

  // The columns, by kind. Property: perhaps a second effect, "atk;5;1", with 1 as much as the first gave.
  C::Entry SecondEffect() { return C::Fields(Column("param4"), ';'); }
  // Reward, and Progress when it is ripe: "3001=2;1005=1=3=5=1" is id, count, the most, level, star.
  std::vector<C::Entry> Gifts() { return C::Entries(Column("param1"), '='); }
  bool IsBurden() { return Column("param2").ToInt() == 1; }                     // who gets it has bad luck
  std::vector<int> GiftWeights() { return C::Numbers<int>(Column("param3")); }  // to draw one; else all are given
  bool LetsChoose() { return Column("param4").ToInt() == 1; }                   // Reward only
  // Progress: "0.3 0.5" grows by 0.3 a year, give or take half of it, and takes "3001-2".
  C::Entry Growth() { return C::Fields(Column("param4"), ' '); }
  OrderedMap<int> GrowthCost();

  std::optional<OrderedMap<int>> materials, products;  // once they are read
  bool loaded = false;                                 // from a record
};
