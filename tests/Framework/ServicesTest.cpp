// What stands between the game and the services of a platform.
#include <gtest/gtest.h>

#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/IdentityNumber.h"
#include "Framework/System/SDK/SDKData.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "tests/Expected.h"
#include "tests/TestPlatform.h"

namespace {
// Launches the app against a test platform and steps the main loop until it has started, so a test
// body finds its systems running. The platform is a member, so it exists before SetUp and outlives
// TearDown.
struct ServicesTest : testing::Test {
  void SetUp() override {
    // Taken away before the launch, so that nothing which starts with the app can find it.
    platform.services.erase(platform.kNetwork);  // the game itself shows none
    App::Launch()->testOpenScene = true;
    while (!App::Started()) MainLoop::Step(0.02);
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  // Reports an event as a plugin would, in one line of fields parted by semicolons with the enums
  // as plain numbers and the last two fields empty. The step after it gives the game a frame to
  // take the report in.
  void Say(AdsSdk network, AdsType type, AdsEvent event) {
    const auto number = [](auto value) { return std::to_string(static_cast<int>(value)); };
    platform.Plugin("ads_event;" + number(network) + ";" + number(type) + ";" + number(event) + ";;");
    MainLoop::Step(0.02);
  }
  TestPlatform platform;
};
}  // namespace

TEST_F(ServicesTest, EachNetworkHasItsService) {
  // The order must match the names in the loop below, for each round takes the front one off.
  std::vector<Ref<IAdsSDK>> all{Make<AdsUnion>(), Make<AdsGdt>(),  Make<AdsXiaomi>(), Make<AdsOppo>(),
                                Make<AdsQh360>(), Make<AdsVivo>(), Make<AdsHuawei>()};
  for (const char* name : {"union", "gdt", "xiaomi", "oppo", "qh360", "vivo", "huawei"}) {
    const Ref<IAdsSDK> network = all[0];
    all.erase(all.begin());
    platform.services.insert("com.lm.sdk." + std::string(name));
    network->Init({.inter = "i", .video = "v"});
    network->Load(AdsType::Banner);
    network->Load(AdsType::Video);
    // The id given to Init for videos is what the platform is handed, and nothing besides.
    EXPECT_EQ(platform.Last(name + std::string("LoadVideo")), Services::Texts{"v"});
    Say(network->GetSdk(), AdsType::Video, AdsEvent::Loaded);
    platform.Plugin("ads_event;7");  // no report
    // The short line before this has too few fields, and must neither fail nor change what is
    // ready.
    EXPECT_TRUE(network->IsReady(AdsType::Video));
    EXPECT_FALSE(network->IsReady(AdsType::Inter));
    // A video is already there, so this asks the platform for nothing. The second Show does not
    // reach the platform either, and both counts stay at 1.
    network->Load(AdsType::Video);
    network->Show(AdsType::Video, true);
    network->Show(AdsType::Video, true);
    EXPECT_EQ(platform.Count(name + std::string("LoadVideo")), 1);
    EXPECT_EQ(platform.Count(name + std::string("ShowVideo")), 1);
  }
  Expected::Error("not supported");
  EXPECT_FALSE(AdsUtil::CreateAds(AdsSdk::Gdt));
}

TEST_F(ServicesTest, ANetworkGivesUpWhatFailsTwice) {
  platform.services.insert("com.lm.sdk.huawei");
  auto network = Make<AdsHuawei>();
  network->Init({});
  // Each call tries a load itself and then returns the count since the test began, so an unchanged
  // number means that the network no longer asks.
  auto asked = [&] {
    network->Load(AdsType::Video);
    return platform.Count("huaweiLoadVideo");
  };
  Say(AdsSdk::Huawei, AdsType::Video, AdsEvent::FailedToLoad);
  EXPECT_EQ(asked(), 1);
  Say(AdsSdk::Huawei, AdsType::Video, AdsEvent::FailedToLoad);
  EXPECT_EQ(asked(), 1);
  // Failures are counted for each kind of ad apart: two failed videos do not keep an inter from
  // being asked for.
  network->Load(AdsType::Inter);
  EXPECT_EQ(platform.Count("huaweiLoadInter"), 1);
  // A video that arrives after all ends the giving up, and once it is shown the next load goes
  // out: 1 becomes 2.
  Say(AdsSdk::Huawei, AdsType::Video, AdsEvent::Loaded);
  network->Show(AdsType::Video, true);
  EXPECT_EQ(asked(), 2);
}

// Within the question, or not at all.
TEST_F(ServicesTest, AnswersWhoItIs) {
  EXPECT_EQ(Common::DeviceId(), "");
  EXPECT_EQ(Common::VersionCode(), 0);
  // From here on the platform replies to the question with this plugin message. The empty results
  // above must not have been kept, or the same calls would go on returning them.
  platform.answers["device_id"] = {{platform.kPlugin, "device_id_ret;ABC"}};
  platform.answers["version_code"] = {{platform.kPlugin, "version_code_ret;37"}};
  EXPECT_EQ(Common::DeviceId(), "ABC");
  EXPECT_EQ(Common::VersionCode(), 37);
}

TEST(SDKData, TellsWhatABuildCarries) {
  auto data = SDKData::Load();
  auto here = data->GetPlatformData("linux");
  ASSERT_TRUE(here);
  EXPECT_EQ(SDKData::GetMacros(*here), std::vector<std::string>{"CHANNEL_LINUX"});
  here->payPlatforms = {PayPlatform::Quick};
  here->adsPlatforms = {AdsSdk::Vivo};
  here->statPlatform = StatPlatform::Umeng;
  // An empty channel gives no CHANNEL macro. The data is also looked up by it, and this is the
  // entry held by data itself, so "linux" is no longer found at the end.
  here->channel = "";
  EXPECT_EQ(SDKData::GetMacros(*here), (std::vector<std::string>{"PAY_QUICK", "ADS_VIVO", "STAT_UMENG"}));
  EXPECT_FALSE(data->GetPlatformData("linux"));
}

TEST(IdentityNumber, FollowsTheStandard) {
  // The last sign of 18 is a check over the others. For the first number the weighted sum is 167,
  // and 167 mod 11 is 2, which is written X, so the same number ending in 1 is refused. Others
  // fail by 30 February, an unknown region 99, a month 13, or a length of 16. The last has 18
  // characters, but one of them is no ASCII digit.
  const std::pair<const char*, bool> kNumbers[] = {
      {"11010519491231002X", true},   {"11010519491231002x", true},
      {"440524188001010014", true},   {"110105194912310021", false},
      {"11010519490230002X", false},  {"99010519491231002X", false},
      {"110105491231002", true},      {"110105491331002", false},
      {"1101054912310021", false},    {"", false},
      {"1101051949123100二X", false},
  };
  for (auto [number, valid] : kNumbers) EXPECT_EQ(IdentityNumber::IsValid(number), valid) << number;
  // The old form of 15 digits has only two for the year, so 49 must be read as 1949.
  EXPECT_EQ(IdentityNumber::BirthOf("110105491231002")->year, 1949);
}
