// What GameUtil knows of the people of the country.
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/StoredFights.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Role/Seeking.h"
#include "tests/Game/Country.h"

namespace {
// The tables have to be there before the life begins, and the player exists only once it has
// begun, so the three steps keep this order.
struct GameRulesTest : CountryTest {
  void SetUp() override {
    RealTables();
    Begin();
    player = roles->GetRole(GameUtil::PlayerId);
  }
  Ref<Role> player;
};
}  // namespace

TEST_F(GameRulesTest, WhoCanHaveAThing) {
  Tables(R"({"role": {
    "100001": {"id": 100001, "place": 1, "age": 30, "power": 30, "thing": "+2001-1-3.5-2;3001-2"},
    "100002": {"id": 100002, "place": 1, "age": 18, "power": 9000000000, "talent": "12001;2001"},
    "100003": {"id": 100003, "place": 1, "age": 30, "power": 40, "thing": "12001-1"},
    "100004": {"id": 100004, "place": -1, "age": 30, "power": 50, "thing": "2001"},
    "100005": {"id": 100005, "place": 1, "age": 17, "power": 20, "thing": "2001"}
  }})");
  // The roles were read from the real tables in SetUp; this reads them again from the five rows
  // above.
  roles->_Init();
  auto found = [](int order) {
    std::string ids;
    for (auto& row : GameUtil::FindRolesWithThing("2001", order)) ids += row->Text("id") + " ";
    return ids;
  };
  // 100001 has the thing in its "thing" list and 100002 in its "talent" list, and both count.
  // 100003 has something else, 100004 is at place -1, and 100005 is only 17. The sign of `order`
  // turns the result round.
  EXPECT_EQ(found(1), "100001 100002 ");
  EXPECT_EQ(found(-1), "100002 100001 ");
}

TEST_F(GameRulesTest, AStoredPlayerIsSomebodyElse) {
  player->SetProp("atk", 777);
  std::string record = player->Save(nullptr);
  // The record is the player's own, yet the role made from it gets a new id, is listed among the
  // roles, and takes name and icon from the arguments. The current player stays the same object.
  Ref<Role> stranger = GameUtil::MakeRecordRole(record, "Wu Shan", "1005");
  EXPECT_NE(stranger->id, player->id);
  EXPECT_EQ(stranger->id, stranger->tid);
  EXPECT_EQ(roles->GetRole(stranger->id), stranger);
  EXPECT_EQ(game->player, player);
  EXPECT_EQ(stranger->DisplayName() + stranger->Icon(), "Wu Shan1005");
  EXPECT_EQ(stranger->GetProp("atk"), 777);
  EXPECT_EQ(stranger->Hp(), stranger->HpMax());

  auto worn = Json::ParseObject(record);
  // The lowest 32-bit number is written as a difference because 2147483648 alone doesn't fit an
  // int. Such values, and 1e300 below, have to be brought into range while the role is read.
  worn->Set("hpmax", -2147483647 - 1);
  worn->Set("roundAppointValue", 1e300);
  stranger = GameUtil::MakeRecordRole(Json::Write(worn), "Wu", "1");
  EXPECT_GE(stranger->HpMax(), 0);
  EXPECT_GT(stranger->Mind(), 0);

  // A record that can't be used throws, and the number of roles shows that no half-made one stays
  // behind.
  size_t before = roles->Roles().Size();
  for (std::string bad : {"[]", R"({"things": {"1": {"param1": "$quit"}}})"})
    EXPECT_THROW(GameUtil::MakeRecordRole(bad, "Wu", "1"), std::runtime_error);
  EXPECT_EQ(roles->Roles().Size(), before);
}

TEST_F(GameRulesTest, TextsNamePeople) {
  Ref<GameEventSystem> story = Make<GameEventSystem>();
  GameEventSystem::active = story;
  // {vr2.name} takes two steps: variable 2 holds the id 100001, and the name is that role's.
  // {r100001.name} gets there directly, and {r.name} means the player.
  story->SetVar(2, "100001");
  std::string name = roles->GetRole("100001")->DisplayName();
  EXPECT_FALSE(name.empty());
  EXPECT_EQ(StringUtil::FillTemplate("{r100001.name}, {vr2.name}, {r.name}"),
            name + ", " + name + ", " + player->DisplayName());
  // Writing follows the same path as reading, so the 12 ends up with role 100001.
  StringUtil::SetValue("vr2.atk", "12");
  EXPECT_EQ(roles->GetRole("100001")->GetProp("atk"), 12);
}
