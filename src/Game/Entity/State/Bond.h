// The strength that somebody draws from another: from a master, a lover, a friend. It counts while both travel
// together.
//
// Its own `param1` names the other, `param2` is the kind of the relation.
#pragma once
#include "Game/Entity/State/YearlyState.h"

class Bond : public YearlyState {
 public:
  std::string Icon() override;
  std::string GetDesc() override;
  bool IsEquipKind() override { return true; }
  void SetEquipped(bool value) override;

  bool IsWith(const std::string& roleId) { return param1 == roleId; }
  std::string RelationProp();  // what it strengthens: the main property of the other
  void Renew();                // the other has grown

  // What a bond of the kind with that role gives its holder (the player when none is given).
  static int RelationBonus(const std::string& roleId, int kind, bool randomise, Role* holder = nullptr);

 protected:
  void LiveYear(bool first) override;

 private:
  void Start();
};
