// Somebody of thirty, and people whom they may come to know.
#pragma once
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "tests/Game/Country.h"

// Adds relations and a grown player to the country. The ids are shared constants, while the
// relations and the player are set afresh for each test.
struct Acquaintances : CountryTest {
  static inline const std::string Player = GameUtil::PlayerId, Ann = "100001", Bo = "100002", Child = "100007",
                                  Sect = "99201", Goat = "99106";

  void SetUp() override {
    RealTables();
    Begin();
    relations = Start<RelationSystem>();
    player = roles->GetRole(Player);
    player->SetAge(30);
  }
  // What a holds of b, not the other way round. Both lookups make the record if there is none, so
  // a test can write to it at once.
  Ref<RoleFeel> Record(const std::string& a, const std::string& b) {
    return relations->GetRelation(a, true)->GetFeel(b, true);
  }
  int Kinds(const std::string& a, const std::string& b) { return relations->GetSpecialRelation(a, b); }

  Ref<RelationSystem> relations;
  Ref<Role> player;
};
