// The windows that speak with a server, as a player uses them, in both languages.
#include <gtest/gtest.h>

#include "Engine/UI/Dropdown.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Toggle.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Net/NetHandler.h"
#include "Game/Net/StoredLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Achieve/UIRank.h"
#include "UI/Pay/UICloudPay.h"
#include "tests/Game/BeginLife.h"
#include "tests/GameServer.h"
#include "tests/OperatorSettings.h"

namespace {
// The program as an operator ships it.
struct ServerTest : testing::TestWithParam<const char*> {
  // The settings must lie in the folder and the login must have its answer before Start builds the
  // driver, which runs on both. A test that needs another login answer replaces 101 later.
  void SetUp() override {
    LaySettings(folder, {{"NetSystem", R"({"host": "127.0.0.1", "port": )" + std::to_string(server.port) + "}"}});
    server.answers["101"] = kAccount;
    Start();
  }
  // Also serves as a restart in the middle of a test: the new driver gets the same data folder, so
  // it finds what the old one stored. The old one is destroyed first, since make_unique alone
  // would build the second while the first still lives. Whatever a test took from App::Data() or
  // CurGame() before has to be fetched again afterwards.
  void Start() {
    driver.reset();
    driver = std::make_unique<Driver>(Driver::Options{folder / "data", GetParam()});
    driver->patience = 5;
  }
  // For whoever wants to look: PICTURES names a folder.
  void Picture(const std::string& name) {
    // Without PICTURES nothing is stepped either, so a run with pictures is half a second further
    // on after each call. What a test expects has to hold both ways.
    const char* folder = getenv("PICTURES");
    if (!folder) return;
    driver->Step(0.5);
    driver->Shot(std::string(folder) + "/" + name + "-" + GetParam() + ".png");
  }
  static bool Showing(const std::string& window) { return App::UI()->IsShowing(window); }

  static constexpr const char* kAccount =
      R"({"rid": "77", "token": "t1", "rec_times": 2, "recVersion": "9", "loginTime": 1767225600, "item": "5006-3"})";
  // Members are destroyed from the last to the first: the driver goes while its server and its
  // folder are still there.
  TestFolder folder;
  GameServer server;
  std::unique_ptr<Driver> driver;
};
}  // namespace

TEST_P(ServerTest, KnowsAnAccount) {
  BeginLife(*driver);
  auto data = App::Data();
  const std::string lived = GameUtil::CurGame()->PlayerName();
  data->SetGuideStep(9);
  data->SetMoney(500);
  data->AddItem("5006", 10);

  // Somebody new gets an id and a password, and sees them once. What one has stays.
  GameUtil::OpenRankNet();
  Picture("login");
  driver->Tap("UILogin/ok");
  EXPECT_TRUE(Showing("UIRankNet"));
  Picture("new");
  EXPECT_FALSE(Showing("UILogin"));
  ASSERT_EQ(server.Asked("101").size(), 1u);
  // The password leaves only as a digest, and that same digest is what the account keeps.
  const std::string digest = GameServer::Member(server.Asked("101")[0], "pwd");
  EXPECT_EQ(digest, data->pwd());
  EXPECT_EQ(data->rid(), "77");
  driver->Expect("77");
  EXPECT_EQ(data->Money(), 500);
  // Diamond counts thing 5006. The login's answer says 5006-3, yet the ten from before neither
  // become three nor thirteen.
  EXPECT_EQ(data->Diamond(), 10);
  driver->Key("Enter");
  EXPECT_EQ(GameUtil::CurGame()->PlayerName(), lived);

  // Picture and name.
  server.Set("102", R"({"name": "Reed", "icon": "5"})");
  GameUtil::ShowWindow("UIAccountInfo");
  Picture("account");
  driver->Fill("UIAccountInfo/name", "Reed");
  driver->Tap("UIAccountInfo/ok");
  EXPECT_EQ(GameServer::Member(server.Asked("102")[0], "name"), "Reed");
  EXPECT_EQ(data->UserName(), "Reed");
  // The account's name and the name in the life are separate: Reed is the account, and the life
  // keeps the name it had.
  EXPECT_EQ(GameUtil::CurGame()->PlayerName(), lived);

  // After a restart it logs in by itself, without a word.
  GameUtil::CurGame()->SaveCurrent();
  Start();
  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  GameUtil::OpenRankScore();
  driver->Settle();
  EXPECT_TRUE(Showing("UIRankScore"));
  // The stored digest goes out as it is. Hashing it once more would make another password of it.
  EXPECT_EQ(GameServer::Member(server.Asked("101").back(), "pwd"), digest);
  EXPECT_EQ(GameServer::Member(server.Asked("101").back(), "rid"), "77");
  driver->Key("Escape");

  // Somebody else: nothing goes before the server has said yes, and the life stays in its slot. What was bought belongs
  // to who paid.
  App::Data()->SetUserVip(true);
  SDKSystem::logout();
  EXPECT_EQ(App::Data()->rid(), "");
  // One sum checks both: money and the bought mark have to be gone. They are kept under the
  // account's id, which is why ChangeAccount brings the 500 back.
  EXPECT_EQ(App::Data()->Money() + App::Data()->UserVip(), 0);
  App::Data()->ChangeAccount("77");
  EXPECT_EQ(App::Data()->Money(), 500);
  server.Set("101", R"({"code": 102})");
  App::UI()->Show("UILogin", "show");
  driver->Fill("inputRid", "88");
  driver->Fill("inputPwd", "secret");
  driver->Tap("UILogin/ok");
  Picture("else");
  // The question names the account that is about to be left, 77. After the refusal with code 102
  // the login window is still open and the money is still that of 77.
  driver->Expect(C::Format(28581, {"77"}));
  driver->Tap("btnPositive");
  EXPECT_TRUE(Showing("UILogin"));
  EXPECT_EQ(App::Data()->Money(), 500);
  server.Set("101", R"({"rid": "88", "token": "t2", "name": "Heron"})");
  driver->Tap("UILogin/ok");
  driver->Tap("btnPositive");
  driver->Step(1);
  // A password that was typed is hashed on its way out, unlike the stored digest above.
  EXPECT_EQ(GameServer::Member(server.Asked("101").back(), "pwd"), CryptoUtility::Md5Hex("secret"));
  // The bought mark was set while 77 was in use, so the login for 88 must not carry it.
  EXPECT_EQ(GameServer::Member(server.Asked("101").back(), "vip"), "0");
  EXPECT_EQ(App::Data()->Money() + App::Data()->UserVip(), 0);
  EXPECT_EQ(App::Data()->UserName(), "Heron");
  // The change of account ends the running life, but the list behind "start" still shows it by
  // name.
  EXPECT_FALSE(GameUtil::CurGame());
  driver->Tap("start");
  driver->Expect(lived);
  driver->Key("Escape");
  server.Set("101", R"({"rid": "77", "token": "t3"})");
  NetHandler::Login("p", "77");
  driver->Settle();
  EXPECT_EQ(GameServer::Member(server.Asked("101").back(), "vip"), "1");
  // 500 money and 1 for the bought mark: both came back with 77.
  EXPECT_EQ(App::Data()->Money() + App::Data()->UserVip(), 501);

  // Somebody new, without an id: told with the password, though another scene has begun.
  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  server.Set("101", R"({"rid": "99", "token": "t4"})");
  App::UI()->Show("UILogin", "show");
  driver->Settle();
  driver->Fill("inputRid", "");
  driver->Tap("UILogin/ok");
  driver->Tap("btnPositive");
  driver->Step(1);
  EXPECT_FALSE(GameUtil::CurGame());
  Picture("told");
  // Only the first line of the text is looked for. If it had no line break, find would give npos
  // and substr would take it whole.
  driver->Expect(C::Text(3114).substr(0, C::Text(3114).find('\n')));
  driver->Expect("99");
  driver->Key("Enter");

  // The end of an account.
  GameUtil::ShowWindow("UIAccountInfo");
  driver->Tap("btnAccRemove");
  driver->Key("Right");  // away from "not now"
  driver->Key("Enter");
  driver->Expect(C::Text(425));
  // The three strings are joined, so a single one left behind makes the check fail.
  EXPECT_EQ(App::Data()->rid() + App::Data()->pwd() + App::Data()->token, "");
}

// Though the account has a man's picture from another life.
TEST_P(ServerTest, ALifeStartsOverOnlyWhenAgreed) {
  BeginLife(*driver);
  auto game = GameUtil::CurGame();
  game->SetPlayerSex(1);
  App::Data()->SetUserSex(1);
  server.Set("101", R"({"rid": "77", "token": "t1", "icon": "5", "name": "Reed"})");
  GameUtil::LoginAccount();
  driver->Tap("UILogin/ok");
  driver->Key("Enter");
  // The seed tells whether this is still the same life: starting over draws a new one in the same
  // game object, so comparing it is enough.
  const uint64_t seed = game->seed;
  server.Set("102", R"({"icon": "5", "name": "Heron"})");
  GameUtil::ShowWindow("UIAccountInfo");
  driver->Fill("UIAccountInfo/name", "Heron");
  driver->Tap("UIAccountInfo/ok");
  EXPECT_EQ(App::Data()->UserName(), "Heron");
  EXPECT_EQ(game->seed, seed);

  game->SetPlayerSex(0);
  // The answer has to name the icon that the window just asked for, so it is copied from the
  // request instead of being written down beforehand.
  server.answer = [](const std::string& id, const std::string& request) {
    return id == "102" ? R"({"icon": ")" + GameServer::Member(request, "icon") + "\"}" : "";
  };
  GameUtil::ShowWindow("UIAccountInfo");
  // The life has sex 0 and the account is now set to 1. That mismatch is what brings up the
  // question; a new name alone, as above, did not.
  driver->Find("UIAccountInfo/sex")->Get<Dropdown>()->SetValue(1);
  driver->Tap("UIAccountInfo/ok");
  driver->Expect(C::Text(3133));
  // Asking has changed nothing yet. Only btnPositive gives the life its new seed and sex.
  EXPECT_EQ(game->seed, seed);
  driver->Tap("btnPositive");
  EXPECT_NE(game->seed, seed);
  EXPECT_EQ(game->PlayerSex(), 1);
}

TEST_P(ServerTest, ShowsBoards) {
  BeginLife(*driver);
  App::Data()->SetRid("77");
  App::Data()->token = "t1";
  server.Set("201", R"({"ranks": [{"rid": "5", "score": "12345", "name": "Lin;<b>", "icon": "7"},
                                  {"rid": "77", "score": "99", "name": "Me", "icon": "8"}], "my": 1})");
  // Boards are answered by this function, because each answer repeats the session number of its
  // request. Other ids, such as 107 below, still get what Set laid down.
  server.answer = [](const std::string& id, const std::string& request) {
    if (id != "201") return std::string();
    // Ten is the length of "session": with its quotes and colon, so the copy starts at the number
    // and ends before the next comma or brace.
    const size_t at = request.find("\"session\":") + 10;
    return R"({"ranks": [{"rid": "5", "score": "12345", "name": "Lin", "icon": "7"},
                         {"rid": "77", "score": "99", "name": "Me", "icon": "8"}], "my": 1, "session": )" +
           request.substr(at, request.find_first_of(",}", at) - at) + "}";
  };
  server.Set("107", R"({"other": "5", "rec": "{\"age\": 61, \"dieReason\": \"fight\", \"killer\": \"Old Shen\"}"})");
  GameUtil::OpenRankNet();
  driver->Settle();
  for (const char* tab : {"1", "2", "3", "4", "5", "6", "7", "8", "9"}) {
    driver->Tap(std::string("UIRankNet/tab/") + tab);
    // "my" counts from zero: 1 is the second row, where 77 stands, and is shown as 2.
    driver->Expect(C::Format(19011, {2}));
  }
  Picture("board");
  // One request for opening the window and one for each of the nine taps. Index 9 is therefore the
  // last tab.
  EXPECT_EQ(server.Asked("201").size(), 10u);
  EXPECT_EQ(GameServer::Member(server.Asked("201")[9], "type"), ".1.1.1.skill");

  // Another's life is read, and closed again.
  driver->Tap("UIRankNet/list/viewport/content/0/bg");
  driver->Expect("Old Shen");
  Picture("life");
  driver->Key("Escape");
  driver->Refuse("Old Shen");
  driver->Key("Escape");
  EXPECT_FALSE(Showing("UIRankNet"));

  GameUtil::OpenRankScore();
  driver->Settle();
  driver->Expect(C::Text(4417));
  Picture("scores");
  driver->Tap("UIRankScore/tab/1");
  driver->Tap("UIRankScore/tab/2");
  // The board window made requests 0 to 9, so 10 is the one from opening the scores. With the two
  // taps that makes 13.
  EXPECT_EQ(GameServer::Member(server.Asked("201")[10], "type"), ".score.all");
  EXPECT_EQ(server.Asked("201").size(), 13u);

  // A server that breaks off: the player hears of it, and the window stays usable.
  server.breaksWhenAsked = true;
  driver->Tap("UIRankScore/tab/1");
  driver->Expect(C::Text(3123));
  driver->Refuse("Lin");  // who stood on the other board
  driver->Key("Escape");
  EXPECT_FALSE(Showing("UIRankScore"));
}

TEST_P(ServerTest, BringsLetters) {
  BeginLife(*driver);
  App::Data()->SetRid("77");
  App::Data()->token = "t1";
  // The first subject carries markup that must not be seen: it reads "For you". The second is only
  // a number and is shown as the text with that number.
  server.Set("501", R"({"data": [
    {"id": "a", "subject": "For <b>you</b>", "text": "Eat well.", "attach": ["3001-2", "5001-70"], "expireTime": 1767398400},
    {"id": "b", "subject": "4391", "text": "Nothing else.", "expireTime": 1}]})");
  server.Set("503", R"({"email_id": "a"})");
  server.Set("504", R"({"email_id": "b"})");
  GameUtil::OpenEmail();
  driver->Settle();
  driver->Expect("For you");
  driver->Expect(C::Text(4391));
  driver->Expect(C::Format(20031, {1}));
  Picture("letters");

  Role& player = *GameUtil::Player();
  const int money = player.Money();
  driver->Tap("UIEmail/list/viewport/content/0/use");
  // The same answer arrives a second time without a request. The 70 from "5001-70" must be added
  // once, not twice.
  server.Say(R"({"_id": "503", "email_id": "a"})");  // once more
  driver->Step(1);
  EXPECT_EQ(player.Money(), money + 70);
  EXPECT_FALSE(driver->Find("UIEmail/list/viewport/content/0/use"));
  // What was received is announced in windows. They are tapped away until none is left, so that
  // the next tap reaches the list.
  driver->Step(3);
  while (driver->Find("btnNeutral")) driver->Tap("btnNeutral");

  driver->Tap("UIEmail/list/viewport/content/1/bg");
  driver->Key("Enter");
  driver->Refuse("Nothing else.");
}

TEST_P(ServerTest, KeepsALife) {
  BeginLife(*driver);
  auto data = App::Data();
  data->SetRid("77");
  data->token = "t1";
  // No times for storing have been set here, so this ends with text 19001. That nothing was sent
  // shows below: after two calls, 105 was asked once.
  StoredLife::Send();
  driver->Settle();
  driver->Expect(C::Text(19001));
  data->SetUserRecTimes(4);
  const std::string name = GameUtil::CurGame()->PlayerName();
  StoredLife::Send();
  driver->Settle();
  ASSERT_EQ(server.Asked("105").size(), 1u);
  // Sending uses up one time, 4 to 3, and fetching another, 3 to 2.
  EXPECT_EQ(data->UserRecTimes(), 3);
  std::string sent = server.Asked("105")[0];
  // Cuts the record out of the request: from behind "rec":, which is six characters long, up to
  // the last token member, with a brace to close the object again. Both positions are taken from
  // the uncut string, and they still fit because the first cut only shortens the end.
  sent = sent.substr(0, sent.rfind(",\"token\":")).substr(sent.find("\"rec\":") + 6) + "}";

  // It comes back into a free slot, also on another device. One that is damaged changes nothing.
  server.Set("104", "{\"rec\": " + Replace(sent, "\\\"device\\\":\\\"", "\\\"device\\\":\\\"another"));
  StoredLife::Fetch();
  driver->Settle();
  EXPECT_EQ(data->UserRecTimes(), 2);
  // Slot 0 holds the life being played, so the fetched one goes to slot 1 and slot 0 stays as it
  // was.
  ASSERT_TRUE(GameSmall::getRecordInfo(1));
  EXPECT_EQ(GameSmall::getRecordInfo(1)->Text("name"), name);
  EXPECT_FALSE(GameSmall::GetRecord(0).empty());
  // A record with version 0 is not accepted, and slot 2 stays empty.
  server.Set("104", R"({"rec": "{\"version\": 0}"})");
  StoredLife::Fetch();
  driver->Settle();
  EXPECT_FALSE(GameSmall::getRecordInfo(2));

  App::ChangeScene("login");
  driver->Step(1);
  driver->Tap("start");
  driver->Tap("UIRecord/viewport/content/1/ok");
  driver->Step(1);
  EXPECT_EQ(GameUtil::CurGame()->PlayerName(), name);
  EXPECT_TRUE(GameUtil::CurGame()->Loaded);

  // With every slot taken there is no room for a life, so Fetch gives up before it asks the
  // server: the count of requests does not move.
  for (int slot = 0; slot < GameSmall::kSlots; ++slot) GameSmall::SetRecord("{}", slot);
  const size_t asked = server.Asked("104").size();
  StoredLife::Fetch();
  driver->Settle();
  EXPECT_EQ(server.Asked("104").size(), asked);
}

// A damaged life takes the place of the good one that is kept there: not without a question.
TEST_P(ServerTest, AsksBeforeItSendsADamagedLife) {
  BeginLife(*driver);
  App::Data()->SetRid("77");
  App::Data()->token = "t1";
  App::Data()->SetUserRecTimes(1);
  GameSmall::SaveErrorRecord("torn");
  GameUtil::ShowWindow("UIErrorRec");
  driver->Step(0.3);
  Picture("torn");
  // First no, then yes. In both rounds 105 has not been asked while the question is open, so the
  // no of the first round sent nothing, and the window is still there to be tapped again.
  for (const char* answer : {"btnNegative", "btnPositive"}) {
    driver->Tap("UIErrorRec/CmdOK");
    driver->Expect(C::Text(19003));
    EXPECT_TRUE(server.Asked("105").empty());
    driver->Tap(answer);
  }
  // The damaged record goes out unchanged. at() throws if there was no request, where [] would
  // read past the end.
  EXPECT_EQ(GameServer::Member(server.Asked("105").at(0), "rec"), "torn");
}

TEST_P(ServerTest, ListsTheStrongest) {
  BeginLife(*driver);
  // Looks for the strongest role that has a place in the table. Of equals the first one stays,
  // because only a greater power replaces it. The name is read before the role is removed, since
  // afterwards there is nobody to ask.
  std::string first;  // who is gone in this life is not among them
  int64_t most = 0;
  for (auto [id, row] : C::Table("role")->Each())
    if (row["place"].ToInt() > 0 && row["power"].ToLong() > most) first = id.Str(), most = row["power"].ToLong();
  const std::string name = RoleSystem::active->GetRole(first)->DisplayName();
  RoleSystem::active->RemoveRole(first);
  driver->Step(0.5);
  GameUtil::ShowWindow("UIRank");
  const int rows = App::UI()->GetWindow<UIRank>("UIRank")->showNum;
  EXPECT_TRUE(driver->Find("UIRank/list/viewport/content/" + std::to_string(rows)));  // the player, after the others
  Picture("strongest");
  driver->Expect(GameUtil::CurGame()->PlayerName());
  driver->Refuse(name);
  driver->Key("Escape");
  EXPECT_FALSE(Showing("UIRank"));
}

TEST_P(ServerTest, HasBouts) {
  BeginLife(*driver);
  auto data = App::Data();
  data->SetRid("77");
  data->token = "t1";
  GameSmall& game = *GameUtil::CurGame();
  App::UI()->Show("UIGame");
  GameUtil::Player()->SetAge(20);
  // Two records of the same player, before and after InitPlayerISBN. Used as opponents below, they
  // make the ends of the bouts certain: the player as he is now beats the weak one, and his stored
  // weak self loses to the strong one.
  const std::string weak = game.GetPlayerRec(GameSmall::PlayerRecKind::Single);
  data->InitPlayerISBN(3);
  const std::string strong = game.GetPlayerRec(GameSmall::PlayerRecKind::Single);
  // Turns a record into a JSON string with its quotes escaped, as the server sends it inside its
  // own JSON.
  auto quoted = [](const std::string& record) { return Json::Write(record); };
  // The weak record is what the server keeps as the player's formation. It is quoted once and held
  // by the function itself, so later answers do not depend on the local string.
  server.answer = [&, kept = quoted(weak)](const std::string& id, const std::string& request) {
    if (id != "801") return std::string();
    const size_t at = request.find("\"session\":") + 10;
    return R"({"arr": [{"rid": "5", "name": "Lin", "icon": "7", "rank": 0, "power": 900},
                       {"rid": "77", "name": "Me", "icon": "8", "rank": 1, "power": 12}],
               "my": 1, "times": 2, "formation": )" +
           kept + R"(, "session": )" + request.substr(at, request.find_first_of(",}", at) - at) + "}";
  };
  GameUtil::OpenPvp();
  driver->Settle();
  driver->Expect(C::Format(19543, {2}));
  Picture("bouts");
  // The toggle decides who fights: switched on it is the player as he is now, switched off the
  // formation stored on the server. It is set only if it is off, so the later tap is certain to
  // switch it off.
  if (auto useNow = driver->Find("toggleUseNewForm")->Get<Toggle>(); !useNow->IsOn()) useNow->SetIsOn(true);

  // Won, as one is now: that is said once, and stored.
  const std::string newer = Replace(weak, R"("tid":"1001")", R"("tid":"1999")");  // a skill that nobody knows here
  server.Set("803", R"({"other": "5", "formation": )" + quoted(newer) + "}");
  server.Set("804", R"({"other": "5", "item": "3001-2", "up": 0})");
  const int had = GameUtil::Player()->CountOf("3001");
  // Closes what follows a bout, however many windows there are: first the end of the battle, then
  // the notices. Left open, they would lie over the list.
  auto readOn = [&] {
    for (const char* button : {"UIBattleEnd/BtnGo", "btnNeutral"})
      while (driver->Find(button)) driver->Tap(button);
  };
  readOn();
  driver->Tap("UIPvp/list/viewport/content/0/use");
  if (driver->Shows(C::Text(3917))) driver->Key("Enter");  // once in a run of the program
  if (driver->Find("BtnSkip")) driver->Tap("BtnSkip");
  Picture("bout");
  ASSERT_EQ(server.Asked("804").size(), 1u);
  // In "win", 0 means won and 1 lost. After this win with the present form the record is sent
  // along as "rec"; after the loss with the stored one it stays empty.
  EXPECT_NE(server.Asked("804")[0].find("\"win\":0"), std::string::npos);
  EXPECT_NE(GameServer::Member(server.Asked("804")[0], "rec"), "");
  EXPECT_EQ(GameUtil::Player()->CountOf("3001"), had + 2);
  EXPECT_NE(EventLog::Text().find(C::Format(3908, {1})), std::string::npos);

  // Lost, as one is stored.
  data->SetShowBattle(false);
  Picture("won");
  readOn();
  server.Set("803", R"({"other": "5", "formation": )" + quoted(strong) + "}");
  server.Set("804", R"({"other": "5", "up": -2})");
  driver->Tap("toggleUseNewForm");
  driver->Tap("UIPvp/list/viewport/content/0/use");
  EXPECT_NE(server.Asked("804").back().find("\"win\":1"), std::string::npos);
  EXPECT_EQ(GameServer::Member(server.Asked("804").back(), "rec"), "");

  readOn();

  // With company there is another list, and five bouts are a life's share.
  driver->Tap("UIPvp/tab/1");
  EXPECT_EQ(GameServer::Member(server.Asked("801").back(), "type"), ".1.1.1.pvp1");
  InheritSystem::active->pvp = 5;
  driver->Tap("UIPvp/list/viewport/content/0/use");
  driver->Expect(C::Text(4195));
}

TEST_P(ServerTest, GivesForCodesAndMentions) {
  BeginLifeAtHome(*driver);
  auto data = App::Data();
  data->SetRid("77");
  data->token = "t1";
  driver->Tap("\"" + C::Text(21056) + "\"");
  driver->Tap("UIPageSystem/tabs/1");

  server.Set("301", R"({"id": "DUCK", "item": "3001-2", "diam": 5})");
  // The code's "item" goes to the player in this life, and its "diam" to the account.
  const int had = GameUtil::Player()->CountOf("3001");
  driver->Tap("others/code");
  driver->Tap("UIDialogInput/inputField");
  driver->Type("DUCK");
  driver->Tap("UIDialogInput/btnNeutral");
  EXPECT_EQ(GameServer::Member(server.Asked("301")[0], "id"), "DUCK");
  EXPECT_EQ(GameUtil::Player()->CountOf("3001"), had + 2);
  EXPECT_EQ(data->Diamond(), 5);
  // The test itself saves nothing before this restart. The two things can only be there again
  // because the code's gift was stored with the life right away.
  Start();  // it is the life's at once: the server gives it once
  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  EXPECT_EQ(GameUtil::Player()->CountOf("3001"), had + 2);
  // The old data belonged to the program that Start ended, so it is fetched anew.
  data = App::Data();
  data->token = "t1";
  GameUtil::CheckLoginVerified();
  driver->Settle();

  // The server takes the price, and tells all that is left.
  server.Set("901", R"({"pid": "101", "item": "5006-2"})");
  GameUtil::OpenSoul();
  driver->Settle();
  Picture("souls");
  driver->Tap("UISoul/viewport/content/0/use");
  EXPECT_EQ(GameServer::Member(server.Asked("901")[0], "pid"), "101");
  EXPECT_TRUE(InheritSystem::active->GetSoul("101")->Owned());
  // The answer's 5006-2 is the whole remainder. Diamond becomes 2 and is not raised by it.
  EXPECT_EQ(data->Diamond(), 2);
}

// The login fails, and playing goes on.
TEST_P(ServerTest, NeedsANewerVersion) {
  BeginLife(*driver);
  App::Data()->SetRid("77");
  App::Data()->SetPwd("stored");
  server.Set("101", R"({"code": 103, "msg": "https://example.org/new"})");
  GameUtil::OpenEmail();
  driver->Settle();
  driver->Expect(C::Text(105103));
  Picture("version");
  driver->Tap("btnNegative");
  server.Set("101", kAccount);
  // An empty password field means the stored one, which is sent as it is and not hashed.
  driver->Fill("inputPwd", "");
  driver->Tap("UILogin/ok");
  EXPECT_EQ(GameServer::Member(server.Asked("101").back(), "pwd"), "stored");
  // The letters were asked for before the login failed. Once it succeeds, that window opens
  // without being asked for again.
  EXPECT_TRUE(Showing("UIEmail"));
}

// What no window of the game asks by itself.
TEST_P(ServerTest, AnswersTheRest) {
  BeginLife(*driver);
  auto data = App::Data();
  data->SetRid("77");
  data->token = "t1";
  bool known = false;
  // The listener has to be there before the request goes out, and Once hears a single answer.
  Common::Once(NetHandler::EVENT_CHECK, {data.Get(), [&](bool is) { known = is; }});
  NetHandler::SendAccountCheck();
  NetHandler::SendEmail("5", "Ducks", "Three.", {"3001-1"}, 0, "77");
  driver->Settle();
  EXPECT_TRUE(known);
  EXPECT_NE(server.Asked("502")[0].find(R"("attach":["3001-1"])"), std::string::npos);
  driver->Expect(C::Text(19002));
  const int bonus = InheritSystem::active->family.bonusMoney;
  NetHandler::SendDayShare();
  driver->Settle();
  EXPECT_GT(InheritSystem::active->family.bonusMoney, bonus);
  driver->Tap("btnNeutral");

  std::string heard;
  // Collects the chosen ways in order. The wechat button gives 1. "2" alone leaves nothing to
  // choose and is reported at once. "0;2" opens the window without wechat, and ali gives 0.
  // Together that reads "120".
  UICloudPay::cb = {data.Get(), [&](int way) { heard += std::to_string(way); }};
  App::UI()->Show("UICloudPay");
  driver->Step(0.3);
  driver->Tap("UICloudPay/wechat");
  App::UI()->Show("UIMyPay", "2");  // nobody is asked
  App::UI()->Show("UIMyPay", "0;2");
  driver->Step(0.3);
  EXPECT_FALSE(driver->Find("UIMyPay/wechat"));
  driver->Tap("UIMyPay/ali");
  EXPECT_EQ(heard, "120");

  // A life that was saved before the server heard of it last is old. It stays in its slot.
  server.Set("701", R"({"version": 4})");
  App::UI()->Show("UIStartCheck");
  driver->Settle();
  EXPECT_FALSE(Showing("UIStartCheck"));
  // With a server that says nothing the check has to end by itself within this time. Answers are
  // switched on again before the next request.
  server.silent = true;
  App::UI()->Show("UIStartCheck");
  driver->Step(25);
  EXPECT_FALSE(Showing("UIStartCheck"));  // nobody is kept from playing
  server.silent = false;
  GameUtil::CurGame()->SaveCurrent();
  // The answer with version 4 let the life go on; with 7 the saved life counts as old. After the
  // restart the check ends it and asks 702, while slot 0 keeps its record.
  server.Set("701", R"({"version": 7})");
  Start();
  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  App::UI()->Show("UIStartCheck");
  driver->Settle();
  driver->Step(0.5);
  EXPECT_FALSE(GameUtil::CurGame());
  EXPECT_TRUE(GameSmall::getRecordInfo(0));
  EXPECT_FALSE(server.Asked("702").empty());
}

// A server that says what makes no sense, or knows more than this game: the player hears of it, and goes on.
TEST_P(ServerTest, OutlivesNonsense) {
  BeginLifeAtHome(*driver);
  App::Data()->SetRid("77");
  // An id that is a list cannot be used, so the login fails with text 19006. The login window
  // stays open and is used again below.
  server.Set("101", R"({"rid": [1]})");
  GameUtil::OpenEmail();
  driver->Settle();
  driver->Expect(C::Text(19006));
  server.Set("101", kAccount);
  server.Set("501", R"({"data": [
    {"id": "a", "subject": "2027", "text": "Eat well.", "attach": ["99999-2", "5001-70"], "expireTime": 1767398400}]})");
  driver->Tap("UILogin/ok");
  EXPECT_TRUE(Showing("UIEmail"));
  driver->Expect("2027");
  driver->Tap("UIEmail/list/viewport/content/0/use");
  driver->Expect(C::Text(19007));
  // One attachment is unknown to this game, so the letter is not claimed at all. Without request
  // 503 the server does not count it as taken.
  EXPECT_TRUE(server.Asked("503").empty());

  Role& player = *GameUtil::Player();
  const int had = player.CountOf("3001");
  // An unknown thing, a piece without a number and a good one. The first two are passed over, and
  // the third still arrives: one more of 3001.
  server.Set("301", R"({"item": "99999-2;abc;3001-1"})");
  GameUtil::RequestExchange("x");
  driver->Settle();
  EXPECT_EQ(player.CountOf("3001"), had + 1);
  while (driver->Find("btnNeutral")) driver->Tap("btnNeutral");

  // A score that is no number, an icon too large for 32 bits, a row without members, a null and a
  // negative place. The window has to survive them all, and its first row must still open.
  server.Set("201", R"({"ranks": [{"rid": "5", "score": "x", "icon": "99999999999"}, {}, null], "my": -7})");
  server.Set("107", R"({"other": "5", "rec": "torn"})");
  GameUtil::OpenRankNet();
  driver->Settle();
  Picture("nonsense");
  driver->Tap("UIRankNet/list/viewport/content/0/bg");
  driver->Expect(C::Text(19004));
}

TEST_P(ServerTest, IsReachedByTaps) {
  BeginLifeAtHome(*driver);
  driver->Tap("\"" + C::Text(21056) + "\"");
  driver->Tap("UIPageSystem/tabs/1");
  driver->Expect(C::Text(3131));
  driver->Tap("account/login");
  driver->Tap("UILogin/ok");
  driver->Tap("btnNeutral");
  // Text 3131 stands on the page while nobody is logged in, and 3130 afterwards. The end of the
  // test checks the way back.
  driver->Expect(C::Text(3130));
  const std::pair<const char*, const char*> kWays[] = {{"others/rank", "UIRankNet"},
                                                       {"others/scores", "UIRankScore"},
                                                       {"others/email", "UIEmail"},
                                                       {"others/pvp", "UIPvp"},
                                                       {"account/info", "UIAccountInfo"}};
  // Each window must open by its button and close with Escape, or it would cover the next button.
  // The name after << says which way failed.
  for (auto [way, window] : kWays) {
    driver->Tap(way);
    EXPECT_TRUE(Showing(window)) << way;
    driver->Key("Escape");
    EXPECT_FALSE(Showing(window)) << way;
  }
  driver->Tap("goRec/save");
  // Saving works here without setting any times, because the login's answer brought two of them in
  // rec_times.
  EXPECT_EQ(server.Asked("105").size(), 1u);
  Picture("others-in");
  driver->Tap("account/login");  // and out
  EXPECT_EQ(App::Data()->rid() + App::Data()->token, "");
  driver->Expect(C::Text(3131));
  Picture("others-out");
}

// Runs each test of this fixture once in Chinese and once in English. The value goes to the driver
// as its language and into the names of the pictures, so the two runs do not overwrite each
// other's.
INSTANTIATE_TEST_SUITE_P(Languages, ServerTest, testing::Values("zh", "en"));
