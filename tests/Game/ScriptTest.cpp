// What stories and mods can ask of a life and do to it, through scripts.
#include <gtest/gtest.h>

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/System/Script/ScriptSystem.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
// Results come back as the engine's text, where a truth is True or False and null is empty. Inside
// a join the script makes the text itself, hence the small false further down.
std::string Eval(const std::string& code) { return App::Script()->Eval(code).ToStr(); }

// Cases run in order in the same script world: nobody, game and variable 3 live on from one line
// to the next, so their order matters.
void Expect(const std::vector<std::pair<std::string, std::string>>& cases) {
  for (auto& [code, result] : cases) EXPECT_EQ(Eval(code), result) << code;
}
// If nothing is thrown the plain result comes back, and a search for the message in it then fails
// the test.
std::string ErrorOf(const std::string& code) {
  try {
    return Eval(code);
  } catch (const ScriptError& error) {
    return error.what();
  }
}
}  // namespace

TEST(GameScripts, AskAndTellALife) {
  Driver driver({.language = "en"});
  BeginLife(driver);
  Role& player = *GameUtil::Player();
  player.SetMoney(77);
  player.SetStar(3);
  const std::string id = "100020";
  Role& other = *RoleSystem::active->GetRole(id);
  RelationSystem::active->GetRelation(id, true)->GetFeel(GameUtil::PlayerId, true)->SetFeelValue(12);

  // No id, 0, an empty text and 99998 all mean the player. An unknown id gives a role that is not
  // ok: reading it yields empty values, and writing to it or calling it does nothing instead of
  // throwing. Drawing with weights passes over those of 0 and takes no index twice, so only 1 and
  // 2 can come out.
  Expect({{"[_r().m, _r(0).m, _r('').m, _r('99998').m].join()", "77,77,77,77"},
          {"_r().step + ',' + _r().star", "2,3"},
          {"_r(100020).name + _r('100020').tid", other.DisplayName() + id},
          {"_r(100020).feel()", "12"},
          {"_r().feel(100020)", "0"},
          {"const nobody = _r('nobody'); [nobody.ok, nobody.tid, nobody.m, nobody.cls(), nobody.n(1)].join()",
           "false,,0,,0"},
          {"nobody.lv = 5; nobody.thing('3001'); nobody.gt('x').ok", "False"},
          {"_r().thing('3001-2'); _r().t(3001) >= 2", "True"},
          {"_t(3001).ok && _t(3001).name === _name(3001)", "True"},
          {"_s_t('3001-2;3002;3001-1', 3001) + ',' + _s_t('3002', '3001')", "3,0"},
          {"_v(3)", "0"},
          {"_v(3, 'x') + _v(3)", "x"},
          {"_v(3, 41); _v('3')", "41"},
          {"_v(3, 0); _v(3)", "0"},
          {"_randIndex(5).sort().join()", "0,1,2,3,4"},
          {"_randIndex(4, 2, [0, 5, 5, 0]).sort().join()", "1,2"},
          {"_weight([0, 0, 3])", "2"},
          {"_rand(1)", "0"},
          {"_s(114)", "Mods"},
          {"const game = new ScriptGame(); game.stat('x') + game.stat('x', 5) + game.stat('x')", "5"},
          {"game.taskOver('nothing')", ""},
          {"game.round === " + std::to_string(GameUtil::CurGame()->round), "True"},
          {"game.g === game.g && _r().role === _r().role", "True"},
          {"_r().cls(1)", "999"},
          {"ModSystem.instance.modGetPassword = null", ""}});
  // The 0 that the script wrote last has replaced the 41 for the story as well.
  EXPECT_FALSE(GameEventSystem::active->GetVar(3));
  // Wrong arguments, or a request as large as 1e9, throw an error that a script can catch, with
  // the name of the function in it.
  EXPECT_NE(ErrorOf("_rand()").find("invalid arguments to _rand"), std::string::npos);
  EXPECT_NE(ErrorOf("_randIndex(1e9)").find("invalid arguments"), std::string::npos);
  EXPECT_NE(ErrorOf("_r().betray(1)").find("invalid arguments to betray"), std::string::npos);
  EXPECT_NE(ErrorOf("EventLog.Choice('?', '', [], () => 0)").find("invalid arguments to Choice"), std::string::npos);

  // Lists go into the variables of the story, five at most.
  const auto rows = RoleSystem::active->AllHumanData();
  for (size_t i = 0; i < 7; ++i) {
    auto feel = RelationSystem::active->GetRelation(GameUtil::PlayerId, true)->GetFeel(rows[i]->Text("id"), true);
    // Relations are bits that can stand together: all seven are hated, and the first two are
    // friends as well.
    feel->relation = RoleFeel::Hatred | (i < 2 ? RoleFeel::Friend : 0);
  }
  // The two who are both friend and enemy are the ones betray finds, and their ids follow from
  // variable 2 on. After betrayThem only the hatred is left, which reads 1, so the next search
  // finds nobody.
  Expect({{"_r().n(1)", "7"},
          {"_v(5) !== '0' && _v(6) === '0'", "True"},
          {"_r().betray() + _v(1)", "22"},
          {"const first = _v(2); _r().betrayThem('4380'); _r().rela(first)", "1"},
          {"_r().betray()", "0"}});

  // A place of one's own: a new leader makes the old one step down.
  const Ref<Place> town = PlaceSystem::active->GetPlace("1");
  // Kept because the leader changes below, and the old one has to be found again as an ordinary
  // member.
  const std::string before = town->GetLeader()->tid;
  Eval("_r().enterClass('nowhere')");  // a place that nobody has heard of
  // Promotion in an unknown place gives an empty answer, and the player still belongs nowhere.
  EXPECT_EQ(Eval("_r().placePromote(300, 'nowhere')") + GameUtil::Player()->ClassId(), "");
  EXPECT_EQ(Eval("_r().placePromote(300, 1)"), town->GetLeader()->PosText());
  EXPECT_EQ(town->GetLeader()->tid, GameUtil::PlayerId);
  EXPECT_FALSE(town->GetMember(before)->IsLeader());
  // Place 1 and position 3, joined as text.
  Expect({{"_r().cls() + _r().cls(2)", "13"}});
  Eval("_r().placePromote(100, 2)");  // who goes elsewhere leaves
  EXPECT_FALSE(town->HasMember(GameUtil::PlayerId));
  EXPECT_TRUE(GameUtil::Player()->ClassPlace()->HasMember(GameUtil::PlayerId));

  // The terminal leaves out notes, but not what a mod logs.
  Log::Kind kind = Log::Kind::Info;
  const int listener = Log::Listen([&](const Log::Line& line) { kind = line.kind; });
  Eval("log('the lamp is lit')");
  // The listener writes to a local variable, so it has to be gone before the test returns.
  Log::Unlisten(listener);
  EXPECT_EQ(kind, Log::Kind::Warning);

  // How lines of a kind are coloured.
  GameUtil::ShowWindow("UIGame");
  // The kinds are changed in a script variable and then assigned back to the log. Good prints with
  // kind 2, so its line comes out in the new blue: the parts run from 0 to 1, and 1 becomes FF.
  // Print also has to take its arguments as a plain list.
  Eval(
      "const log = EventLog.Instance, kinds = log.logTypeConfigs; kinds[2].color = [0, 0, 1, 1]; "
      "log.logTypeConfigs = kinds; log.Print([0, 'a list', '']); EventLog.Good('a blue day', '')");
  driver.Step(1);
  EXPECT_NE(EventLog::Text().find("<color=#0000FF>a blue day"), std::string::npos);
  EXPECT_NE(EventLog::Text().find("a list"), std::string::npos);

  // Where others belong is nothing that the player hears of.
  driver.Tap("\"Go on\"");
  // Another role joins and leaves, and the message that would greet the player must not show up.
  Eval("_r(100005).placePromote(100, 3); _r(100005).leaveClass(0)");
  driver.Step(1);
  EXPECT_FALSE(driver.Shows("You belong here now"));
}
