// What a phone's services bring into the game, as a player meets them, in both languages.
#include <gtest/gtest.h>

#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Meetings.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Game/BeginLife.h"
#include "tests/GameServer.h"
#include "tests/OperatorSettings.h"
#include "tests/TestPlatform.h"
#include "tests/TestServer.h"

namespace {
// Each test runs against its own data folder, game server, web server and platform. The driver
// stays null until Start, so a test can first lay out pages, answers and verdicts that the program
// meets on its way up. A further Start in the same test is a program that was closed and opened
// again over the same data.
struct PlatformTest : testing::TestWithParam<const char*> {
  void SetUp() override {
    // Written before any driver exists, because the program takes these addresses up as it starts.
    // Ports and URL come from the servers that this fixture already runs, so the game talks to
    // nobody outside the test.
    LaySettings(folder, {{"NetSystem", R"({"host": "127.0.0.1", "port": )" + std::to_string(server.port) + "}"},
                         {"DataSystem", R"({"server": ")" + web.url + "\"}"},
                         {"SDKSystem", R"({"adsConfig": [{"sdk": 12, "inter": "i1", "video": "v1"}]})"}});
    // Two steps make a player here: the channel names the user u9, then the server answers request
    // 106 with the rid 77 that stands for u9, and 101 with the token. Tests that change who sits
    // at the device change both ends.
    platform.answers["login"] = {{platform.kChannel, "login;u9;t;9"}};
    server.answers["106"] = R"({"rid": "77", "pwd": "p", "type": "quick", "uid": "u9"})";
    server.answers["101"] = R"({"rid": "77", "token": "t1", "rec_times": 2, "loginTime": 1767225600})";
  }
  void Start() {
    // The old driver goes first. Assigning straight from make_unique would build the second one
    // while the first still had the same data folder open.
    driver.reset();
    driver = std::make_unique<Driver>(Driver::Options{folder / "data", GetParam()});
    // The rest of a test counts on advertisements being on, so whoever replaces the common page
    // keeps "ads" at 1 in it.
    Await([] { return App::Data()->AdsEnabled; });
  }
  // For what the server says while nobody sits and waits.
  void Await(std::function<bool()> told) {
    // The sleep gives the servers' threads real time and the step lets the game take up what came.
    // 500 rounds are at least one second on the clock and up to ten in the game. Running out of
    // rounds is no failure in itself, so a caller has to check the outcome afterwards.
    for (int i = 0; i < 500 && !told(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      driver->Step(0.02);
    }
  }
  void Picture(const std::string& name) {  // for whoever wants to look: PICTURES names a folder
    const char* pictures = getenv("PICTURES");
    // Leaves before the step below, so a run that takes pictures lets half a second more pass in
    // the game at each call than a run that does not.
    if (!pictures) return;
    driver->Step(0.5);
    driver->Shot(std::string(pictures) + "/" + name + "-" + GetParam() + ".png");
  }
  static bool Showing(const std::string& window) { return App::UI()->IsShowing(window); }

  // Both maps stand above the web server that uses them: members are destroyed in reverse order,
  // so the server is gone before its maps are. A test may swap a page at any time, and the next
  // request gets the new one.
  std::map<std::string, std::string> pages{{"/config/common/", R"({"ads": 1, "addict": 0})"}}, asked;
  TestFolder folder;
  GameServer server;
  TestServer web{[this](const std::string& request) {
    // "POST " takes five characters. For "POST /addict/check/ HTTP/1.1" the next blank is at 19,
    // and 19 - 5 = 14 characters give "/addict/check/". A path without a page is answered with an
    // empty body.
    const std::string path = request.substr(5, request.find(' ', 5) - 5);
    asked[path] = request;
    return TestServer::Reply("200 OK", pages[path]);
  }};
  TestPlatform platform;
  std::unique_ptr<Driver> driver;
};
constexpr int kInter = 1, kVideo = 2;
// A video seen to its end reports kRewarded and then kClosed; kClosed alone means that it was left
// early. The order in which a test sends them decides what the player gets.
constexpr int kLoaded = 1, kFailed = 2, kClosed = 3, kRewarded = 5;
}  // namespace

// The callback writes a word into one string at each end, so the later comparisons show the order
// of the outcomes and also that none was told twice.
TEST_P(PlatformTest, ShowsVideos) {
  Start();
  EXPECT_EQ(platform.Last("vivoLoadVideo"), Services::Texts{"v1"});
  EXPECT_FALSE(SDKSystem::IsAdsReady(AdsType::Video));
  std::string heard;
  const GameCallback ended = {App::Instance(), [&](bool watched) { heard += watched ? "watched " : "left "; }};
  // With nothing loaded, no window opens and the callback stays silent: the first word in the
  // string further down belongs to the next offer.
  SDKSystem::OfferVideo(ended);  // there is none
  EXPECT_FALSE(Showing("UIShowAds"));

  // Seen to its end: the close that follows means nothing more.
  platform.Advertise(kVideo, kLoaded);
  driver->Step(0.1);
  SDKSystem::OfferVideo(ended);
  EXPECT_EQ(platform.Count("vivoShowVideo"), 1);
  EXPECT_TRUE(Showing("UIShowAds"));
  Picture("offer");
  platform.Advertise(kVideo, kRewarded);
  // Told twice on purpose. The reward may count once, so the string gets a single "watched ".
  platform.Advertise(kVideo, kRewarded);
  platform.Advertise(kVideo, kClosed);
  driver->Step(0.5);
  EXPECT_FALSE(Showing("UIShowAds"));

  // Left early.
  platform.Advertise(kVideo, kLoaded);
  driver->Step(0.1);
  SDKSystem::OfferVideo(ended);
  platform.Advertise(kVideo, kClosed);
  driver->Step(0.5);
  EXPECT_FALSE(Showing("UIShowAds"));
  EXPECT_EQ(heard, "watched left ");

  // A network that fails is asked ever more seldom; one that says nothing has failed.
  const int asked = platform.Count("vivoLoadVideo");
  platform.Advertise(kVideo, kFailed);
  // The first retry falls between 9 and 11 seconds after the failure. The load it starts gets no
  // answer at all: 50 + 19 = 69 more seconds bring no third request, and two further seconds do.
  // Silence thus has to run out first, and a longer wait follows it.
  driver->Step(9);
  EXPECT_EQ(platform.Count("vivoLoadVideo"), asked);
  driver->Step(2);
  EXPECT_EQ(platform.Count("vivoLoadVideo"), asked + 1);
  driver->Step(50 + 19);
  EXPECT_EQ(platform.Count("vivoLoadVideo"), asked + 1);
  driver->Step(2);
  EXPECT_EQ(platform.Count("vivoLoadVideo"), asked + 2);

  // Whoever has bought them away gets what they would have brought, and the switch of the server ends it all.
  App::Data()->SetUserVip(true);
  // No video is shown here, yet the callback hears true, so callers need no case of their own for
  // players who paid.
  SDKSystem::OfferVideo(ended);
  driver->Step(0.5);
  EXPECT_EQ(heard, "watched left watched ");
  App::Data()->AdsEnabled = false;
  EXPECT_FALSE(SDKSystem::IsAdsReady(AdsType::Video));
  EXPECT_FALSE(SDKSystem::ShowAd(AdsType::Video));
}

// Once a life, for a film that was watched to its end; old age asks nobody.
TEST_P(PlatformTest, WinsALifeBackOnce) {
  Start();
  BeginLife(*driver);
  auto game = GameUtil::CurGame();
  // A video is loaded before each death, so a missing offer can't be blamed on a missing film.
  // Health is put at half, with at least 1 left (a maximum of 1 would give 0), so that full health
  // afterwards can come only from being revived.
  const auto die = [&](const char* reason) {
    platform.Advertise(kVideo, kLoaded);
    driver->Step(0.1);
    game->player->SetHp(std::max(1, game->player->HpMax() / 2));
    game->GameOver(reason);
    driver->Step(0.5);
  };
  die("hp");
  ASSERT_TRUE(Showing("UIRevive"));
  Picture("revive");
  EXPECT_TRUE(game->Over());
  driver->Tap("UIRevive/btnPositive");
  platform.Advertise(kVideo, kRewarded);
  platform.Advertise(kVideo, kClosed);
  driver->Step(0.5);
  EXPECT_FALSE(Showing("UIRevive"));
  EXPECT_FALSE(game->Over());
  EXPECT_EQ(game->player->Hp(), game->player->HpMax());
  // The same life dies again with a film ready: the one chance is used up, and the result comes at
  // once. RestartGame below begins a life that has its own chance.
  die("hp");
  EXPECT_FALSE(Showing("UIRevive"));
  EXPECT_TRUE(Showing("UIResult"));

  // A film that is left ends the life.
  game->RestartGame();
  die("hp");
  ASSERT_TRUE(Showing("UIRevive"));
  driver->Tap("UIRevive/btnPositive");
  platform.Advertise(kVideo, kClosed);
  driver->Step(0.5);
  EXPECT_TRUE(Showing("UIResult"));
  game->RestartGame();
  die("age");
  EXPECT_FALSE(Showing("UIRevive"));
}

// Where there is something to agree with; until then the platform sleeps.
TEST_P(PlatformTest, AsksToAgreeFirst) {
  const bool asks = GetParam() == std::string("zh");
  Start();
  driver->Tap("start");
  EXPECT_FALSE(SDKSystem::agreed());  // there was nothing to read
  // Forgets the calls of the first start, so the counts below speak of the second one alone.
  platform.calls.clear();
  LaySettings(folder, {{"NetSystem", R"({"host": "127.0.0.1", "port": )" + std::to_string(server.port) + "}"},
                       {"DataSystem", R"({"server": ")" + web.url + "\"}"},
                       {"SDKSystem", R"({"site": "https://example.org", "adsConfig": [{"sdk": 12, "video": "v1"}]})"}});
  Common::SetLanguage(Language::English);  // no button changes where one is
  Start();
  // A number is compared with a bool: no load where the player still has to agree, exactly one
  // where nobody is asked.
  EXPECT_EQ(platform.Count("vivoLoadVideo"), !asks);
  if (asks) {
    Picture("agree");
    // Pressing start without the tick only brings the reminder. The tick and a second press let
    // the player in, and only then does the load go out, so that the count is 1 in both languages
    // from here on.
    driver->Tap("start");
    driver->Expect(C::Text(83));
    driver->Tap("togAgree");
  }
  driver->Tap("start");
  EXPECT_TRUE(Showing("UIRecord"));
  EXPECT_EQ(platform.Count("vivoLoadVideo"), 1);
  EXPECT_EQ(SDKSystem::agreed(), asks);
}

// Whoever reviews the game gets a sweetheart, but none that nobody may have.
TEST_P(PlatformTest, ReviewersKeepToTheRules) {
  Start();
  BeginLife(*driver);
  Role& player = *GameUtil::Player();
  player.SetAge(20);
  auto relations = RelationSystem::active.Get();
  const std::string other = player.Sex() ? "109024" : "109026";
  // The two are made siblings before the reviewer's life is set up, which is what has to keep the
  // Lover flag away. The check masks that one flag, since the sibling flag is set as well.
  relations->GetRelation(player.id, true)->GetFeel(other, true)->AddRelationFlag(RoleFeel::RelativeBro, 0);
  App::Data()->InitPlayerISBN(3);
  EXPECT_FALSE(relations->GetSpecialRelation(player.id, other) & RoleFeel::Lover);
}

TEST_P(PlatformTest, AStoryGoesOnForWhoeverWatches) {
  Start();
  BeginLife(*driver);
  // Puts a row into the table in memory. The id is stored both as the key and as a cell of the
  // row, so that the row can be found by it and also knows it.
  auto row = [](const char* id, JsonObject::Literal cells) {
    auto made = Make<JsonObject>(cells);
    made->Set("id", id);
    C::Table("event")->Set(std::string_view(id), made);
  };
  // The first event shows a video and names the second as what follows; the second hands out two
  // of thing 3001.
  row("99901", {{"type", 7}, {"sub_type", 6}, {"param1", "99902"}});
  row("99902", {{"type", 1}, {"param0", "3001,2"}, {"param1", "0"}});
  const int had = GameUtil::Player()->CountOf("3001");
  // Left early first, then watched. The count is checked again at the start of the second round,
  // before its reward, which proves that the first round gave nothing; after both there are had +
  // 2, not had + 4.
  for (int event : {kClosed, kRewarded}) {
    platform.Advertise(kVideo, kLoaded);
    driver->Step(0.1);
    GameEventSystem::active->DoEvent("99901", false);
    EXPECT_EQ(GameUtil::Player()->CountOf("3001"), had);
    platform.Advertise(kVideo, event);
    driver->Step(0.5);
  }
  EXPECT_EQ(GameUtil::Player()->CountOf("3001"), had + 2);
}

TEST_P(PlatformTest, HearsHowAnAdvertisementEnded) {
  Start();
  std::vector<std::pair<int, bool>> heard;
  const GameCallback ended = {App::Instance(), [&](int how, bool watched) { heard.emplace_back(how, watched); }};
  // An advertisement that can't be shown still answers its caller, with 0 and false. Without that
  // answer, whoever waits for the callback would wait for good.
  SDKSystem::ShowAd(AdsType::Inter, ended);  // nothing is loaded
  platform.Advertise(kInter, kLoaded);
  driver->Step(0.1);
  SDKSystem::ShowAd(AdsType::Inter, ended);
  // Event 4 ends nothing, and of the two closes that follow only the first is heard: the list
  // holds one entry for this showing, {3, true}.
  platform.Advertise(kInter, 4);
  driver->Step(2);
  platform.Advertise(kInter, kClosed);
  platform.Advertise(kInter, kClosed);
  driver->Step(0.1);
  using Heard = std::vector<std::pair<int, bool>>;
  EXPECT_EQ(heard, (Heard{{0, false}, {3, true}}));

  // One between two lives is worth something in the next.
  BeginLife(*driver);
  App::Data()->maxAdsScore = 0;
  platform.Advertise(kInter, kLoaded);
  driver->Step(0.1);
  App::UI()->Show("UIResult", "Once there was somebody.");
  driver->Step(0.3);
  // The bonus is kept with the family and not with the life that has ended, so the next life can
  // inherit it. The window has to name the same number that was stored.
  const int more = InheritSystem::active->family.bonusMoney;
  EXPECT_GE(more, 50);
  driver->Expect(C::Format(4497, {more}));
  driver->Tap("btnNeutral");
  App::UI()->Hide("UIResult");
  platform.Advertise(kInter, kClosed);

  // Below a video stands a question, in case it comes to nothing.
  platform.Advertise(kVideo, kLoaded);
  driver->Step(0.1);
  // Starts as true, so that false can come only from the callback. The player's answer to the
  // question settles the outcome here, not the close that came too early.
  bool watched = true;
  SDKSystem::showAdCallback(AdsType::Video, {App::Instance(), [&](bool seen) { watched = seen; }});
  platform.Advertise(kVideo, kClosed);  // at once: it was none
  driver->Step(0.3);
  driver->Expect(C::Text(30));
  driver->Tap("btnNegative");
  EXPECT_FALSE(watched);
  driver->Refuse(C::Text(30));
}

TEST_P(PlatformTest, SellsThings) {
  std::map<std::string, int> verdicts;  // of the server, by order; 0 unless it says something else
  int orders = 0;
  server.answer = [&](const std::string& id, const std::string& request) -> std::string {
    const std::string order = GameServer::Member(request, "payid"), product = R"("pid": "purse.forever", )";
    if (id == "401") return "{" + product + R"("payid": "o)" + std::to_string(++orders) + "\"}";
    // An empty answer leaves the request to the fixed answers of the fixture, which is how logins
    // go on working while a test handles only the orders.
    if (id != "402") return "";
    return "{" + product + R"("payid": ")" + order + R"(", "code": )" + std::to_string(verdicts[order]) + "}";
  };
  Start();
  BeginLife(*driver);
  // A purse adds 5000 of item 5001, so the division counts purses: 10000 / 5000 = 2.
  auto purses = [] { return App::Data()->GetItem("5001") / 5000; };
  auto buy = [&] { driver->Tap("UIPay/list/viewport/content/2/use"); };

  // Paid at once, through the channel's login, and told twice.
  GameUtil::OpenPay();
  Picture("pay");
  // One payment that is reported twice. The purse must come once all the same, and the server must
  // be told once, by 403, that it was handed over.
  platform.answers["pay"] = {{platform.kChannel, "paid;o1"}, {platform.kChannel, "paid;o1"}};
  buy();
  Await([&] { return purses() == 1; });
  // Nobody had logged in before: the purchase itself brings the login about, and the order then
  // goes under the account's 77 and not under the channel's u9.
  EXPECT_EQ(platform.Count("login"), 1);
  EXPECT_NE(server.Asked("106")[0].find("u9"), std::string::npos);
  EXPECT_NE(platform.Last("pay")[0].find(R"("order":"o1")"), std::string::npos);
  EXPECT_EQ(GameServer::Member(server.Asked("402")[0], "acc"), "77");
  Await([&] { return !server.Asked("403").empty(); });
  EXPECT_EQ(server.Asked("403").size(), 1u);
  // A third report, long after the order is closed. It leads to no new question to the server,
  // hence still one 402 after 30 seconds.
  platform.Channel("paid;o1");
  driver->Step(30);
  EXPECT_EQ(purses(), 1);
  EXPECT_EQ(server.Asked("402").size(), 1u);

  // Late, from another thread; the server takes its time as well, and says so once.
  platform.answers.clear();
  // The server's code shows up as a text at 105000 plus the code: 405 is text 105405, and 404 is
  // 105404. 405 keeps the order open and the game asks again by itself; 404 closes it.
  verdicts["o2"] = 405;
  buy();
  driver->Step(60);
  EXPECT_EQ(purses(), 1);
  // The report comes in on a thread that has ended before the game takes its next step, so the
  // news has to be kept until the game's own thread picks it up.
  std::thread([&] { platform.Channel("paid;o2"); }).join();
  Await([&] { return driver->Shows(C::Text(105405)); });
  driver->Expect(C::Text(105405));
  verdicts["o2"] = 0;
  driver->Step(20);
  Await([&] { return purses() == 2; });
  EXPECT_EQ(purses(), 2);

  // Cancelled: the player hears why, and that is all.
  buy();
  platform.Channel("payCancelled");
  driver->Step(0.1);
  driver->Expect(C::Text(19501));
  // A cancelled order leaves no receipt behind, so it is not asked about at the next start.
  EXPECT_TRUE(App::Data()->Receipts().empty());

  // The program ends before anybody has paid: one order was paid all the same, one never.
  buy();
  buy();
  // The orders so far are o1 to o3, the last of them cancelled, so these two are o4 and o5. o4 has
  // no verdict and therefore counts as paid with 0, while o5 is refused. Both receipts must
  // outlive the restart to be settled, and the purses go from 2 to 3.
  verdicts["o5"] = 404;
  Start();
  driver->Tap("start");
  driver->Tap("ok");
  Await([] { return App::Data()->Receipts().empty(); });
  EXPECT_TRUE(App::Data()->Receipts().empty());
  EXPECT_EQ(purses(), 3);
}

// Whoever has paid gets it: on the title as well, and no other account. What is had for good is sold once.
TEST_P(PlatformTest, WhatIsPaidFindsItsOwner) {
  std::map<std::string, std::string> products;  // by order
  int verdict = 0;
  server.answer = [&](const std::string& id, const std::string& request) -> std::string {
    if (id == "401") {
      const std::string order = "o" + std::to_string(products.size() + 1);
      products[order] = GameServer::Member(request, "pid");
      return R"({"pid": ")" + products[order] + R"(", "payid": ")" + order + "\"}";
    }
    if (id != "402") return "";
    const std::string order = GameServer::Member(request, "payid");
    return R"({"pid": ")" + products[order] + R"(", "payid": ")" + order + R"(", "code": )" + std::to_string(verdict) +
           "}";
  };
  Start();
  App::Data()->SetGuideStep(9);
  BeginLife(*driver);
  GameUtil::OpenPay();
  // Holds the order open until the player is back on the title, so that it is settled where no
  // life is running.
  verdict = 405;
  platform.answers["pay"] = {{platform.kChannel, "paid;o1"}};
  driver->Tap("UIPay/list/viewport/content/1/use");
  Await([&] { return driver->Shows(C::Text(105405)); });
  GameUtil::CurGame()->SaveCurrent();
  App::ChangeScene("login");
  driver->Step(1);
  verdict = 0;
  driver->Step(20);
  Await([] { return App::Data()->Money() > 0; });
  // Without a life to put it into, the money stays with the account.
  EXPECT_EQ(App::Data()->Money(), App::Data()->moneyBuy);

  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  App::UI()->Show("UIPay", "1");
  platform.answers["pay"] = {{platform.kChannel, "paid;o2"}};
  driver->Tap("UIPay/list/viewport/content/0/use");
  Await([] { return App::Data()->UserVip(); });
  driver->Step(0.5);
  EXPECT_EQ(driver->Find("UIPay/list/viewport/content/0/use"), nullptr);
  // Both are covered by what was just bought. They are turned down before an order is made, which
  // is why the server has still seen two requests 401, o1 and o2.
  for (auto* product : {"vip.forever", "noads"}) GameUtil::Buy(product);
  Await([&] { return driver->Shows(C::Text(19008)); });
  driver->Expect(C::Text(19008));
  EXPECT_EQ(server.Asked("401").size(), 2u);

  // Refused: whoever has paid hears why.
  verdict = 404;
  platform.answers["pay"] = {{platform.kChannel, "paid;o3"}};
  GameUtil::Buy("money");
  Await([&] { return driver->Shows(C::Text(105404)); });
  driver->Expect(C::Text(105404));

  // Somebody else at the same device, and back.
  verdict = 0;
  server.Set("106", R"({"rid": "88", "pwd": "p", "type": "quick", "uid": "u10"})");
  server.Set("101", R"({"rid": "88", "token": "t2"})");
  platform.Channel("switched;u10;t");
  Await([] { return App::Data()->rid() == "88"; });
  // Neither part can be below zero, and the bool counts as 0 or 1, so a sum of 0 means no money
  // and no membership.
  EXPECT_EQ(App::Data()->Money() + App::Data()->UserVip(), 0);
  server.Set("106", R"({"rid": "77", "pwd": "p", "type": "quick", "uid": "u9"})");
  server.Set("101", R"({"rid": "77", "token": "t3"})");
  platform.Channel("switched;u9;t");
  Await([] { return App::Data()->rid() == "77"; });
  EXPECT_EQ(App::Data()->Money(), App::Data()->moneyBuy);
  EXPECT_TRUE(App::Data()->UserVip());
}

// Somebody else sits down while a login, an order or a present is on its way.
TEST_P(PlatformTest, WhatBelongsToAnAccountWaitsForIt) {
  // The account is read out of the request: the two characters after the user's key become the
  // rid, so the users in this test have names of exactly two characters. Requests 401 and 402
  // speak of the same order o1, and without a code it counts as paid.
  server.answer = [](const std::string& id, const std::string& request) -> std::string {
    constexpr std::string_view kUser = R"(uid\":\")";
    if (id == "106") return R"({"pwd": "p", "rid": ")" + request.substr(request.find(kUser) + kUser.size(), 2) + "\"}";
    if (id == "101") return R"({"token": "t", "rid": ")" + GameServer::Member(request, "rid") + "\"}";
    if (id == "305") return R"({"data": "30"})";
    if (id == "401" || id == "402") return R"({"pid": "money", "payid": "o1"})";
    return "";
  };
  auto comes = [&](const std::string& user) {
    platform.answers["login"] = {{platform.kChannel, "login;" + user + ";t"}};
    GameUtil::CheckLoginVerified();
    Await([&] { return App::Data()->HasLogin(); });
    EXPECT_EQ(App::Data()->rid(), user);
  };
  // The refusal is put in place before the logout is reported, so that a login which the game
  // tries on its own brings nobody back.
  auto leaves = [&] {
    platform.answers["login"] = {{platform.kChannel, "loginFailed"}};
    platform.Channel("loggedOut");
    driver->Step(0.1);
  };
  Start();
  BeginLife(*driver);
  auto data = App::Data();
  comes("71");
  data->SetMoney(500);
  leaves();
  platform.answers["login"] = {{platform.kChannel, "login;71;t"}};
  GameUtil::CheckLoginVerified();
  // The switch overtakes the login of 71 that was just asked for. The last one named has to win,
  // and the 500 stay with 71.
  platform.Channel("switched;72;t");
  Await([&] { return data->HasLogin(); });
  EXPECT_EQ(data->rid(), "72");
  EXPECT_EQ(data->Money(), 0);

  GameUtil::Buy("money");
  GameUtil::Buy("money");  // tapped twice
  platform.Channel("loggedOut");
  Await([&] { return platform.Count("pay") > 0; });
  leaves();
  // Asked for after 72 has left, so it is still owed to 72. 71 then logs in and even sees the
  // payment come in, but gets only the 500 of their own; the present and the money wait until 72
  // is back.
  data->AskForSouls(30);
  comes("71");
  platform.Channel("paid;o1");
  driver->Settle();
  EXPECT_EQ(data->Money(), 500);
  EXPECT_EQ(server.Asked("305").size(), 0u);
  leaves();
  comes("72");
  Await([&] { return data->Diamond() > 0 && data->Money() > 0; });
  EXPECT_EQ(data->Diamond(), 30);
  EXPECT_EQ(data->Money(), data->moneyBuy);
  EXPECT_EQ(server.Asked("401").size(), 1u);

  data->SetUserVip(true);
  // Removing the account takes its money and its membership along, and from then on there is no
  // last owner to whom a new present could belong.
  NetHandler::SendAccountRemove();
  Await([&] { return data->rid().empty(); });
  leaves();
  data->AskForSouls(30);
  comes("73");
  EXPECT_EQ(data->Money() + data->UserVip(), 0);
  Await([&] { return data->Diamond() > 0; });  // whoever comes first has what is nobody's
  EXPECT_EQ(data->Diamond(), 30);
}

// Whoever presses "buy" again while the server takes its time asks about the first order each time; then it is paid.
TEST_P(PlatformTest, WhatWasAskedBeforeItWasPaidRefusesNothing) {
  constexpr int kAsked = 3;
  // Shared, because the server keeps the handler beyond the end of this function, and atomic,
  // because the handler counts on another thread than the test.
  auto refusals = std::make_shared<std::atomic<int>>();
  server.answer = [refusals](const std::string& id, const std::string& request) -> std::string {
    if (id == "401") return R"({"pid": "vip.forever", "payid": "o1"})";
    if (id != "402") return "";
    // Counts down after comparing: with 3 in it, the answers are 404, 404, 404 and then 0.
    return R"({"pid": "vip.forever", "payid": "o1", "code": )" + std::string((*refusals)-- > 0 ? "404}" : "0}");
  };
  Start();
  BeginLife(*driver);
  // With 100 each question is refused, and the order ends without goods. With 3 the refusals are
  // used up by the questions from before the payment, so the one asked after it decides. The
  // receipt goes in both rounds, but only the second gives the membership.
  for (int refused : {100, kAsked}) {
    GameUtil::Buy("vip.forever");
    Await([] { return !App::Data()->Receipts().empty(); });
    *refusals = refused;
    // Keeps the answers back until the repeated orders and the news of the payment are out;
    // otherwise a refusal could arrive before there was a payment for it to contradict.
    server.delay = 50;
    for (int i = 0; i < kAsked; ++i) GameUtil::Buy("vip.forever");
    platform.Channel("paid;o1");
    Await([] { return App::Data()->Receipts().empty(); });
    server.delay = 0;
    EXPECT_TRUE(App::Data()->Receipts().empty());
    EXPECT_EQ(App::Data()->UserVip(), refused == kAsked);
  }
  Await([&] { return !server.Asked("403").empty(); });
  driver->Step(30);
  EXPECT_EQ(server.Asked("403").size(), 1u);
}

// The server looks into an order, and knows of no payment: it is struck out. Then it is paid after all, while one more
// question from before waits for its answer.
TEST_P(PlatformTest, WhatIsPaidAfterItWasStruckOutIsGiven) {
  constexpr int kAsked = 3;
  // "answers" is a stock of permits: the handler waits for one before it replies, so the test
  // decides how many replies are out at each point.
  auto asked = std::make_shared<std::atomic<int>>(0), answers = std::make_shared<std::atomic<int>>(0);
  server.answer = [=](const std::string& id, const std::string&) -> std::string {
    if (id == "401") return R"({"pid": "vip.forever", "payid": "o1"})";
    if (id != "402") return "";
    while (*answers < 1) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    --*answers;
    // Question 1 gets 405, questions 2 and 3 get 404, later ones 0. The first two permits let 405
    // and 404 through, and the order is struck out. The payment is reported next, then question 3
    // still gets its 404, and only question 4, asked because of the payment, brings 0.
    const int number = ++*asked, code = number == 1 ? 405 : number <= kAsked ? 404 : 0;
    return R"({"pid": "vip.forever", "payid": "o1", "code": )" + std::to_string(code) + "}";
  };
  Start();
  BeginLife(*driver);
  GameUtil::Buy("vip.forever");
  Await([] { return !App::Data()->Receipts().empty(); });
  for (int i = 0; i < kAsked; ++i) GameUtil::Buy("vip.forever");
  *answers = kAsked - 1;
  Await([] { return App::Data()->Receipts().empty(); });
  platform.Channel("paid;o1");
  driver->Step(0.1);
  *answers = 9;
  Await([] { return App::Data()->UserVip(); });
  EXPECT_TRUE(App::Data()->UserVip());
}

// Whoever leaves a battle is back where they were before it: what is given once waits until it is over.
TEST_P(PlatformTest, WhatIsGivenOnceWaitsForABattle) {
  server.answer = [](const std::string& id, const std::string& request) -> std::string {
    if (id != "402") return "";
    return R"({"pid": "money.once", "payid": ")" + GameServer::Member(request, "payid") + "\"}";
  };
  Start();
  BeginLife(*driver);
  Role& player = *GameUtil::Player();
  player.SetAge(30);
  GameUtil::CheckLoginVerified();
  Await([] { return App::Data()->HasLogin(); });
  const int money = player.Money();
  App::Data()->SetMoney(700);
  std::vector<Ref<Role>> sides{GameUtil::CurGame()->player, RoleSystem::active->GetRole("100001")};
  EventLog::Choice("Do you hear the ducks?", "", {"Yes", "No"}, {});  // the battle comes after it
  // The question above is still open, so the battle has not come up yet; the gifts must wait from
  // this call on all the same.
  BattleSystem::active->StartBattle({nullptr, [] {}}, Make<BattleInfo>(BattleInfo::Params(), sides));
  // No order was made in this test. A payment that the game knows nothing of is still taken to the
  // server, whose answer names the product.
  platform.Channel("paid;o1");
  Await([&] { return !server.Asked("402").empty(); });
  driver->Settle();
  EXPECT_EQ(player.Money(), money);
  // Taking money out of the account also waits: 0 means that nothing was moved, and the 700 stay
  // where they are.
  EXPECT_EQ(App::Data()->TakeMoney(700), 0);
  Await([&] { return driver->Shows(C::Text(28580)); });
  driver->Expect(C::Text(28580));
  GameUtil::RequestExchange("DUCK");
  driver->Settle();
  // A sum of zero covers both: the code was not sent in, and the payment was not reported as
  // handed over.
  EXPECT_EQ(server.Asked("301").size() + server.Asked("403").size(), 0u);

  BattleSystem::active->_Stop();
  // Long enough for the open order to be looked at again. The player then has the bought sum and
  // nothing of the account's 700.
  driver->Step(21);
  Await([&] { return !server.Asked("403").empty(); });
  EXPECT_EQ(player.Money(), money + App::Data()->moneyBuy);
}

// Only where the law asks: in simplified Chinese.
TEST_P(PlatformTest, TheChannelSaysWhoIsOfAge) {
  const bool asks = GetParam() == std::string("zh");
  pages["/config/common/"] = R"({"ads": 1, "addict": 1})";
  platform.answers["quick_realname"] = {{platform.kPlugin, R"(quick_realname_ret;0;{"age": 30})"}};
  platform.answers["login"].clear();
  Start();
  // The login is asked for once where age matters and not at all elsewhere. It gets no answer yet,
  // so the question about age stands in the way below.
  EXPECT_EQ(platform.Count("login"), asks);
  BeginLife(*driver);
  App::UI()->Show("UIGame");
  driver->Step(0.5);
  EXPECT_EQ(driver->Shows(C::Text(19502)), asks);
  if (!asks) return;
  Picture("adults");
  platform.answers["login"] = {{platform.kChannel, "loginFailed"}};
  driver->Tap("btnPositive");  // there is no way around it
  driver->Expect(C::Text(19502));
  platform.answers["login"] = {{platform.kChannel, "login;u9;t"}};
  driver->Tap("btnPositive");
  driver->Refuse(C::Text(19502));
  EXPECT_EQ(AntiAddict::GetAgeGroup(), AgeGroup::Adult);
  driver->Step(6);
  driver->Refuse(C::Text(4768));

  // Zero stands for an age that is not known, so the check begins anew without a restart.
  AntiAddict::SetAge(0);  // somebody else sits down
  platform.answers["quick_realname"] = {{platform.kPlugin, R"(quick_realname_ret;0;{"age": 17})"}};
  driver->Step(6);
  driver->Tap("btnPositive");
  driver->Step(6);
  driver->Expect(C::Text(4768));

  driver->Tap("btnNeutral");

  // The same one, a year later: closing the check, or leaving it, is no way around it.
  Start();
  EXPECT_EQ(AntiAddict::GetAgeGroup(), AgeGroup::Young);
  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  // A check that was called off, one without an age and one that can't be read at all: each has to
  // leave the question standing, since none of them proves an age.
  for (const char* answer : {"quick_realname_ret;1;cancelled", "quick_realname_ret;0;{}", "nothing"}) {
    platform.answers["quick_realname"] = {{platform.kPlugin, answer}};
    driver->Tap("btnPositive");
    driver->Step(6);
    driver->Expect(C::Text(19502));
  }
  // 18 is the first age that counts as grown up; 17 was still stopped above.
  platform.answers["quick_realname"] = {{platform.kPlugin, R"(quick_realname_ret;0;{"age": 18})"}};
  driver->Tap("btnPositive");
  driver->Step(6);
  EXPECT_EQ(AntiAddict::GetAgeGroup(), AgeGroup::Adult);
  driver->Refuse(C::Text(4768));
}

TEST_P(PlatformTest, TheServerChecksNames) {
  if (GetParam() == std::string("en")) return;
  // Without the channel's services the game has to ask for name and number itself and have them
  // checked by the web server.
  platform.services.clear();
  pages["/config/common/"] = R"({"ads": 1, "addict": 1})";
  pages["/addict/check/"] = R"({"code": 1, "ai": "a5"})";
  Start();
  BeginLife(*driver);
  App::UI()->Show("UIGame");
  driver->Step(0.5);
  ASSERT_TRUE(Showing("UIRealName"));
  Picture("name");
  auto answer = [&](const char* name, const char* number) {
    driver->Fill("inputName", name);
    driver->Fill("inputID", number);
    driver->Tap("UIRealName/ok");
  };
  driver->Key("Escape");  // asks whether to stop for today
  driver->Key("Escape");
  EXPECT_TRUE(Showing("UIRealName"));
  // The check digit follows from the other seventeen: their weighted sum is 167, 167 mod 11 = 2,
  // and 2 is written as X. A number that ends in 1 is therefore turned down on the device, and no
  // request goes out.
  answer("林风", "110105194912310021");  // the last digit is wrong
  driver->Expect(C::Text(4436));
  EXPECT_EQ(asked["/addict/check/"], "");
  // Lets the last notice go. The same text is expected again later, and one that still stood there
  // would satisfy that check too early.
  driver->Step(4);
  answer("林风", "11010519491231002X");
  driver->Expect(C::Text(4600));
  driver->Step(4);

  // It asks about the check that is under way; what says nothing proves nothing.
  pages["/addict/check/"] = "{}";
  driver->Tap("UIRealName/ok");
  driver->Expect(C::Text(4436));
  // Pressing the button again sends the "ai" of the first answer in place of the name and leaves
  // the number empty.
  EXPECT_NE(asked["/addict/check/"].find("name=a5&id=&device_id="), std::string::npos);
  driver->Step(4);
  pages["/addict/check/"] = R"({"code": 0, "pi": "p1"})";
  driver->Tap("UIRealName/ok");
  driver->Expect(C::Text(4437));
  EXPECT_FALSE(Showing("UIRealName"));
  EXPECT_EQ(AntiAddict::GetPi(), "p1");
  EXPECT_EQ(AntiAddict::GetAgeGroup(), AgeGroup::Adult);
  // Once the check is passed, neither name nor number stays on the device; what remains is the
  // "pi" and what the age is worked out from.
  EXPECT_EQ(EncryptedPrefs::GetString("RealName_Name") + EncryptedPrefs::GetString("RealName_Id"), "");

  EncryptedPrefs::SetString("RealName_Birth", "");  // somebody else sits down
  driver->Step(6);
  // Digits 7 to 10 hold the year of birth: 2015 here, 1949 in the number before. The name passes,
  // and the age is what brings the limit.
  answer("路小", "110105201503050012");
  driver->Step(6);
  driver->Expect(C::Text(4768));
  Picture("minors");

  // The program ends, and the life goes on another day.
  GameUtil::Player()->SetMoney(4321);
  // The way out of the limit has to save the life. The money was set just before it, so 4321 after
  // the restart proves that nothing was lost.
  driver->Tap("btnNeutral");
  pages["/config/common/"] = R"({"ads": 1, "addict": 0})";
  Start();
  driver->Tap("start");
  driver->Tap("ok");
  driver->Step(1);
  EXPECT_EQ(GameUtil::Player()->Money(), 4321);
}

// The server is told of everybody whose name is known, and nobody is locked out by one that is silent. Reviewers go by
// names of their own.
TEST_P(PlatformTest, ASilentServerLocksNobodyOut) {
  if (GetParam() == std::string("en")) return;
  platform.services.clear();
  pages["/config/common/"] = R"({"ads": 1, "addict": 1, "test_isbn": 1})";
  pages["/addict/check/"] = "<html>";
  Start();
  BeginLife(*driver);
  App::UI()->Show("UIGame");
  driver->Step(0.5);
  driver->Fill("inputName", "林风");
  driver->Fill("inputID", "11010519491231002X");
  driver->Tap("UIRealName/ok");
  // An answer that can't be read counts as a server that is out of order: here Escape closes the
  // window, which it does not do while the server is working.
  driver->Expect(C::Text(19000));
  driver->Key("Escape");
  EXPECT_FALSE(Showing("UIRealName"));

  pages["/addict/check/"] = R"({"code": 0, "pi": "p1"})";
  AntiAddict::testIdentities["11010519491231002X"] = {"林风", 2};
  AntiAddict::reviewName = "reviewer", AntiAddict::reviewNumber = "440524188001010014";
  const int money = GameUtil::Player()->Money();
  bool known = false;
  AntiAddict::CheckRealName("林风", "11010519491231002X", {App::Instance(), [&] { known = true; }});
  Await([&] { return known; });
  // These belong to the class and not to the test, so they would still stand in for the same
  // number in tests that run later.
  AntiAddict::testIdentities.clear();
  AntiAddict::reviewName.clear();
  EXPECT_NE(asked["/addict/check/"].find("name=reviewer&id=440524188001010014"), std::string::npos);
  EXPECT_EQ(GameUtil::Player()->Money(), money + 5000000);

  AntiAddict::SetRealName("", "11010519491231002X", "p1");
  // The name is reported when a connection is made, so a new one is needed after the change.
  App::Net()->Close();
  App::Net()->Connect();
  const auto told = [&] {
    // The last report is the one that counts, as earlier connections made theirs before the "pi"
    // was known. The check for an empty list comes first because back() needs an element.
    const auto all = server.Asked("1");
    return !all.empty() && GameServer::Member(all.back(), "pi") == "p1";
  };
  Await(told);
  EXPECT_TRUE(told());
}

TEST_P(PlatformTest, MinorsPayLittle) {
  if (GetParam() == std::string("en")) return;
  pages["/config/common/"] = R"({"ads": 1, "addict": 1})";
  Start();
  BeginLife(*driver);
  // At 7 nothing can be bought at all, and it is refused before an order reaches the server.
  AntiAddict::SetAge(7);
  GameUtil::OpenPay();
  driver->Settle();
  driver->Tap("UIPay/list/viewport/content/0/use");
  driver->Expect(C::Text(4588));
  EXPECT_TRUE(server.Asked("401").empty());
  AntiAddict::SetAge(12);
  AntiAddict::AddPay(195);
  // With 195 spent this month, 5 more make 200 and are allowed, while 6 would make 201.
  EXPECT_FALSE(AntiAddict::CanPay(6));
  EXPECT_TRUE(AntiAddict::CanPay(5));
  EncryptedPrefs::SetInt("RealName_Month", 1);  // that was in another month
  driver->Tap("UIPay/list/viewport/content/0/use");
  EXPECT_EQ(server.Asked("401").size(), 1u);
}

TEST_P(PlatformTest, BringsPresents) {
  Start();
  BeginLifeAtHome(*driver);
  auto data = App::Data();
  // Stands in for a login, so that requests for presents can go out at once.
  data->SetRid("77");
  data->token = "t1";
  Picture("records");
  // Quotation marks make the driver look for the text on the button and not for the name of a
  // control.
  driver->Tap("\"" + C::Text(21056) + "\"");
  driver->Tap("UIPageSystem/tabs/1");
  Picture("others");
  driver->Step(0.3);
  Picture("others");

  // What is kept with the account, for any life.
  const int money = GameUtil::Player()->Money();
  data->SetMoney(1700);
  driver->Step(0.1);
  driver->Tap("moneyItem/use");
  Picture("take");
  driver->Tap("UIDialogMoney/btnPositive");
  // The dialog offers 1000 of the 1700 unless the player changes it, and the other 700 stay with
  // the account.
  EXPECT_EQ(GameUtil::Player()->Money(), money + 1000);
  EXPECT_EQ(data->Money(), 700);

  // Today's, once in a life.
  driver->Tap("others/day");
  driver->Tap("btnNeutral");
  driver->Tap("others/day");
  driver->Expect(C::Text(4195));
  EXPECT_EQ(server.Asked("303").size(), 1u);

  // For a film: things three times a life, mentions as often as the day has them, and a minute apart.
  platform.Advertise(kVideo, kLoaded);
  driver->Step(2);
  Role& player = *GameUtil::Player();
  // Either of two things may come, so both are counted together.
  auto things = [&] { return player.CountOf("3001") + player.CountOf("3031"); };
  const int before = things();
  driver->Tap("adsVideo/use");
  platform.Advertise(kVideo, kClosed);
  driver->Step(0.1);
  EXPECT_EQ(things(), before);  // left early
  platform.Advertise(kVideo, kLoaded);
  driver->Step(2);
  driver->Tap("adsVideo/use");
  platform.Advertise(kVideo, kRewarded);
  platform.Advertise(kVideo, kClosed);
  driver->Step(0.1);
  EXPECT_EQ(things(), before + 3);
  EXPECT_EQ(data->GetAdsTimes(2), 2);
  driver->Tap("btnNeutral");
  platform.Advertise(kVideo, kLoaded);
  driver->Step(2);
  server.Set("304", R"({"data": "4"})");
  driver->Tap("adsDiamond/use");
  // Less than a minute has passed since the last film, so the tap shows none: the count is still
  // that of the film left early and the one watched. Setting the time back to 0 below ends the
  // wait.
  EXPECT_EQ(platform.Count("vivoShowVideo"), 2);
  data->SetAdsTime(2, 0);
  driver->Step(4);
  const int mentions = data->Diamond();
  driver->Tap("adsDiamond/use");
  platform.Advertise(kVideo, kRewarded);
  // The mentions come with the server's answer to 304 and not with the reward itself, hence the
  // wait.
  Await([&] { return data->Diamond() > mentions; });
  EXPECT_EQ(data->Diamond(), mentions + 4);
  EXPECT_EQ(data->GetAdsTimes(2), 2);
}

// What a life has earned waits for the server, and so does what a film should have brought.
TEST_P(PlatformTest, MentionsWaitForTheNextLogin) {
  Start();
  BeginLife(*driver);
  auto data = App::Data();
  server.Set("305", R"({"data": "3"})");
  platform.answers["login"] = {{platform.kChannel, "loginFailed"}};
  data->AskForSouls(3);
  driver->Settle();
  EXPECT_TRUE(server.Asked("305").empty());
  platform.answers["login"] = {{platform.kChannel, "login;u9;t"}};
  GameUtil::CheckLoginVerified();
  Await([&] { return data->Diamond() == 3; });
  EXPECT_EQ(data->Diamond(), 3);
  GameUtil::CheckLoginVerified();
  driver->Settle();
  // The debt is struck off once it is paid: the second login doesn't ask for it again.
  EXPECT_EQ(server.Asked("305").size(), 1u);

  server.Set("304", R"({"data": "4"})");
  server.silent = true;
  platform.Advertise(kVideo, kLoaded);
  driver->Step(0.1);
  data->WatchFor("2", "");
  platform.Advertise(kVideo, kRewarded);
  // Up to 120 steps of half a second, a minute of game time, until the game gives up on the silent
  // server and says so.
  for (int i = 0; i < 120 && !driver->Shows(C::Text(19053)); ++i) driver->Step(0.5);
  driver->Expect(C::Text(19053));
  EXPECT_EQ(data->Diamond(), 3);
  server.silent = false;
  server.Set("101", R"({"rid": "77", "token": "t1", "item": "5006-3"})");
  // Without a token the next call has to log in afresh, and that login settles what the film still
  // owes. The 3 in its "item" are those already held and must not come on top: 3 + 4 = 7, not 10.
  data->token.clear();
  GameUtil::CheckLoginVerified();
  Await([&] { return data->Diamond() == 7; });
  EXPECT_EQ(data->Diamond(), 7);
}

TEST(AsShipped, NothingSpeaksOfOthers) {
  // Built without the fixture and with an empty folder name, so no settings name a server, a
  // channel or a network for advertisements.
  Driver driver({"", "en"});
  BeginLifeAtHome(driver);
  GameUtil::Player()->SetAge(40);
  Meetings::Refresh();
  driver.Step(0.5);
  driver.Tap("\"" + C::Text(21056) + "\"");
  EXPECT_FALSE(driver.Find("UIPageSystem/tabs"));
  EXPECT_FALSE(driver.Find("others"));
  EXPECT_FALSE(SDKSystem::needAgree() || SDKSystem::HasAds() || SDKSystem::HasChannel());
  bool let = false;
  // Nothing is stepped between this call and the check, so the answer has to come within the call
  // itself: with no channel to ask, the player is let in at once.
  GameUtil::CheckLoginVerified({App::Instance(), [&](int result) { let = result == 0; }});
  EXPECT_TRUE(let);
  EXPECT_FALSE(App::Net()->IsConnected());

  // What concerns only oneself is answered here.
  NetHandler::SendAccountSetInfo("Reed", "5");
  EXPECT_EQ(App::Data()->UserName(), "Reed");
  NetHandler::SendExchange("DUCK");
  driver.Settle();
  driver.Expect(C::Text(105201));
  for (int text : {3596, 3594}) {  // today's present comes once
    NetHandler::SendDayLogin();
    driver.Settle();
    // Only the part before the first brace is compared, since values are filled in from there on.
    // A text without a brace is compared whole, because find then gives npos.
    driver.Expect(C::Text(text).substr(0, C::Text(text).find('{')));
    driver.Tap("btnNeutral");
  }
}

// Runs each TEST_P above once in each language. The value reaches the driver through Start and
// also ends the names of the pictures, so the two runs don't overwrite each other's.
INSTANTIATE_TEST_SUITE_P(Languages, PlatformTest, testing::Values("zh", "en"));
