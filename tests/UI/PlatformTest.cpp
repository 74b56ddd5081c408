// What a phone's services bring into the game, as a player meets them, in both languages.
#include <gtest/gtest.h>

#include "Framework/Common/AntiAddict.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "GameFramework/Account/DataSystem.h"
#include "tests/Game/BeginLife.h"
#include "tests/GameServer.h"
#include "tests/OperatorSettings.h"
#include "tests/TestPlatform.h"
#include "tests/TestServer.h"

namespace {
struct PlatformTest : testing::TestWithParam<const char*> {
  void SetUp() override {
    LaySettings(folder, {{"NetSystem", R"({"host": "127.0.0.1", "port": )" + std::to_string(server.port) + "}"},
                         {"DataSystem", R"({"server": ")" + web.url + "\"}"},
                         {"SDKSystem", R"({"adsConfig": [{"sdk": 12, "inter": "i1", "video": "v1"}]})"}});
    platform.answers["login"] = {{platform.kChannel, "login;u9;t;9"}};
    server.answers["106"] = R"({"rid": "77", "pwd": "p", "type": "quick", "uid": "u9"})";
    server.answers["101"] = R"({"rid": "77", "token": "t1", "rec_times": 2, "loginTime": 1767225600})";
  }
  void Start() {
    driver.reset();
    driver = std::make_unique<Driver>(Driver::Options{folder / "data", GetParam()});
    for (int i = 0; i < 500 && !App::Data()->AdsEnabled; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      driver->Step(0.02);
    }
  }
  void Picture(const std::string& name) {  // for whoever wants to look: PICTURES names a folder
    const char* pictures = getenv("PICTURES");
    if (!pictures) return;
    driver->Step(0.5);
    driver->Shot(std::string(pictures) + "/" + name + "-" + GetParam() + ".png");
  }
  static bool Showing(const std::string& window) { return App::UI()->IsShowing(window); }

  std::string config = R"({"ads": 1, "addict": 0})";
  TestFolder folder;
  GameServer server;
  TestServer web{[this](const std::string& request) { return TestServer::Reply("200 OK", config); }};
  TestPlatform platform;
  std::unique_ptr<Driver> driver;
};
constexpr int kInter = 1, kVideo = 2;
constexpr int kLoaded = 1, kFailed = 2, kClosed = 3, kRewarded = 5;
}  // namespace

TEST_P(PlatformTest, ShowsVideos) {
  Start();
  EXPECT_EQ(platform.Last("vivoLoadVideo"), Services::Texts{"v1"});
  EXPECT_FALSE(SDKSystem::IsAdsReady(AdsType::Video));
  std::string heard;
  const GameCallback ended = {App::Instance(), [&](bool watched) { heard += watched ? "watched " : "left "; }};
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

TEST_P(PlatformTest, HearsHowAnAdvertisementEnded) {
  Start();
  std::vector<std::pair<int, bool>> heard;
  const GameCallback ended = {App::Instance(), [&](int how, bool watched) { heard.emplace_back(how, watched); }};
  SDKSystem::ShowAd(AdsType::Inter, ended);  // nothing is loaded
  platform.Advertise(kInter, kLoaded);
  driver->Step(0.1);
  SDKSystem::ShowAd(AdsType::Inter, ended);
  platform.Advertise(kInter, 4);
  driver->Step(2);
  platform.Advertise(kInter, kClosed);
  platform.Advertise(kInter, kClosed);
  driver->Step(0.1);
  using Heard = std::vector<std::pair<int, bool>>;
  EXPECT_EQ(heard, (Heard{{0, false}, {3, true}}));

  // Below a video stands a question, in case it comes to nothing.
  platform.Advertise(kVideo, kLoaded);
  driver->Step(0.1);
  bool watched = true;
  SDKSystem::showAdCallback(AdsType::Video, {App::Instance(), [&](bool seen) { watched = seen; }});
  platform.Advertise(kVideo, kClosed);  // at once: it was none
  driver->Step(0.3);
  driver->Expect(C::Text(30));
  driver->Tap("btnNegative");
  EXPECT_FALSE(watched);
  driver->Refuse(C::Text(30));
}

INSTANTIATE_TEST_SUITE_P(Languages, PlatformTest, testing::Values("zh", "en"));
