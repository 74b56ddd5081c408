/*
 * Runs the account's data system inside a launched App, with its preferences in a temporary
 * folder. The tests play the outside world themselves: they emit the platform's payment events,
 * pass the server's verdicts to OnVerifyReceipt, or let a local TestServer answer a real request.
 * Calling Start again in the middle of a test drops the running scenes and launches anew on the
 * same folder, so what is still there afterwards must have been written to disk.
 */
#include "Game/Account/DataSystem.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Net/Messages.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"
#include "tests/TestServer.h"

namespace {
struct DataSystemTest : testing::Test {
  void SetUp() override { Start(); }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  // A new start of the program, with what was on the disk.
  void Start() {
    Scenes::Clear();
    Preferences::Open(folder.path);
    // Launch only begins the start. The loop turns frames until App reports that it has started,
    // and the data system is fetched after that, because the weak handle from an earlier start
    // doesn't follow the new one.
    App::Launch()->testOpenScene = true;
    while (!App::Started()) MainLoop::Step(0.02);
    data = App::Data();
  }
  static void Pass(double seconds) {
    for (; seconds > 0; seconds -= 0.5) MainLoop::Step(0.5);
  }
  TestFolder folder;
  Weak<DataSystem> data;
};
}  // namespace

TEST_F(DataSystemTest, KeepsWhatTheAccountHolds) {
  data->AddItem("5006", 30);
  // The diamonds are the count of item 5006, so one call shows up in both views.
  EXPECT_EQ(data->Diamond(), 30);
  EXPECT_EQ(data->UserItem(), "5006-30");
  // Items are written as id-count, joined by semicolons. A bare id counts as 1 and a count of 0 is
  // dropped, so this leaves a-1;b-3. Adding b-2;d-1 then makes b 5 and appends d.
  data->SetUserItem("a;b-3;c-0");
  EXPECT_EQ(data->GetItem("a"), 1);
  data->AddItems("b-2;d-1");
  EXPECT_EQ(data->UserItem(), "a-1;b-5;d-1");
  data->SetItem("b", 0);
  EXPECT_EQ(data->UserItem(), "a-1;d-1");
  // With the 1 already there the sum would be 6000000001, more than 32 bits hold. The count must
  // stay high instead of wrapping round to something small or negative.
  for (int i = 0; i < 3; ++i) data->AddItem("d", 2000000000);
  EXPECT_GE(data->GetItem("d"), 2000000000);
}

TEST_F(DataSystemTest, ForgetsScoresWithANewVersion) {
  data->SetUserVersion(2);
  data->SetScore(250, "0");
  data->SetUserStat(11, "x");
  // The same version as the stored one keeps scores and stats; the 3 below differs from it and
  // clears both.
  data->CheckUserVersion(2);
  EXPECT_EQ(data->GetScore("0"), 250);
  data->CheckUserVersion(3);
  EXPECT_EQ(data->GetScore("0"), 0);
  EXPECT_EQ(data->GetUserStat(11), "");
  EXPECT_TRUE(data->CheckVersion(data->version));  // the account's version concerns no life
  EXPECT_FALSE(data->CheckVersion(data->version - 1));
}

TEST_F(DataSystemTest, LimitsAdvertisementsByTheDay) {
  EXPECT_EQ(data->GetAdsTimesDay("2"), 6);
  data->SetAdsTimesDay("2", 0);
  // The answer is the reason for a refusal, and an empty text means ready.
  EXPECT_EQ(data->IsAdsDayReady("2"), Common::GetText(4116));
  // An advertisement seen just now makes 1 wait, although the time was noted under 2, while 0 is
  // exempt.
  data->SetAdsTime(2, Common::UnixTime());
  EXPECT_NE(data->IsAdsDayReady("1"), "");
  EXPECT_EQ(data->IsAdsDayReady("0"), "");

  const int64_t noon = 1700000000, day = 86400;
  // The first login fixes the stored day, so that the second falls on the same one and leaves the
  // 1 alone. Only the login a year later brings back the 6.
  data->SetLoginTime(noon);
  data->SetAdsTimesDay("2", 1);
  data->SetLoginTime(noon);
  EXPECT_EQ(data->GetAdsTimesDay("2"), 1);
  data->SetLoginTime(noon + 365 * day);
  EXPECT_EQ(data->GetAdsTimesDay("2"), 6);
}

TEST_F(DataSystemTest, ObeysTheServer) {
  std::string asked;
  TestServer server([&](const std::string& request) {
    asked = request;
    return TestServer::Reply("200 OK", R"({"holiday": 1, "test_isbn": "1", "app": "The bridge is mended"})");
  });
  EXPECT_FALSE(data->AdsEnabled);
  data->server = server.url;
  auto ask = [&] {
    // The reply sets this flag again, which is how the loop below knows that the answer has been
    // taken in. On the second call AdsEnabled is still true from the first reply, so the check
    // right after StartRoutine shows that asking switches it off until the answer comes.
    data->TestISBN = false;
    data->StartRoutine(data->Prepare());
    EXPECT_FALSE(data->AdsEnabled);
    while (!data->TestISBN) MainLoop::Step(0.01);
    EXPECT_TRUE(data->AdsEnabled);  // it says nothing of them
    EXPECT_TRUE(AntiAddict::holiday);
    Common::Emit("game_start");
    return App::UI()->ShowingWindows().size();
  };
  const size_t before = App::UI()->ShowingWindows().size();
  EXPECT_EQ(ask(), before + 1);
  EXPECT_TRUE(asked.starts_with("POST /config/common/ HTTP"));
  EXPECT_TRUE(asked.ends_with("&m=0&a=16&cm=0")) << asked;
  EXPECT_EQ(ask(), before + 1);  // the notice comes once
}

TEST_F(DataSystemTest, AsksAgainForWhatWasPaidAndGivesItOnce) {
  data->InitPayReceipt();
  data->OrderBegun("vip.forever", "order0");  // begun, never reported
  // The platform may report an order twice. The order number tells them apart, so order1 is kept
  // once beside order0.
  Common::Emit("on_sdk_pay", {"", "proof", "order1"});
  Common::Emit("on_sdk_pay", {"", "proof", "order1"});
  EXPECT_EQ(data->Receipts().size(), 2u);

  Start();
  data->server = "https://localhost";
  data->InitPayReceipt();
  ASSERT_EQ(data->Receipts().size(), 2u);
  EXPECT_EQ(data->Receipts()[1].receipt, "proof");
  EXPECT_TRUE(data->CallWaits("DoVerifyReceipt"));

  data->OnVerifyReceipt(1, "", "order1");  // the server is in trouble
  EXPECT_EQ(data->Receipts().size(), 2u);
  // Code 0 gives the goods and removes the receipt, so the repeated answer finds nothing left to
  // give: 5000 and not 10000. Code 401 below removes order0 and gives nothing.
  data->OnVerifyReceipt(0, "purse.forever", "order1");
  data->OnVerifyReceipt(0, "purse.forever", "order1");
  EXPECT_EQ(data->UserItem(), "5001-5000");
  data->OnVerifyReceipt(401, "", "order0");

  Start();
  data->InitPayReceipt();
  EXPECT_TRUE(data->Receipts().empty());
  EXPECT_EQ(data->UserItem(), "5001-5000");
}

// Nor does the server hear of it before; what it says without a product is about the one that was ordered.
TEST_F(DataSystemTest, WhatIsPaidIsNotDoneWithBeforeItIsKept) {
  data->InitPayReceipt();
  data->OrderBegun("money", "order1");
  Common::Emit("on_sdk_pay", {"", "proof", "order1"});
  // With the folder away nothing can be written, so a good answer must leave the receipt where it
  // is, to be asked about again.
  std::filesystem::rename(folder.path, folder.path + "-away");
  Expected::Error("a preference cannot be written");
  for (int i = 0; i < 2; ++i) data->OnVerifyReceipt(0, "", "order1");
  EXPECT_EQ(data->Receipts().size(), 1u);
  // A folder made in the meantime would stand in the way of the rename. If there is none,
  // remove_all does nothing.
  std::filesystem::remove_all(folder.path);
  std::filesystem::rename(folder.path + "-away", folder.path);

  Start();
  EXPECT_EQ(data->Money(), 0);
  data->InitPayReceipt();
  data->OnVerifyReceipt(0, "", "order1");
  Start();
  data->InitPayReceipt();
  EXPECT_TRUE(data->Receipts().empty());
  EXPECT_EQ(data->Money(), data->moneyBuy);

  data->OrderBegun("", "order2");
  // A product this program doesn't know can't be given, so its receipt stays.
  data->OnVerifyReceipt(0, "of a later version", "order2");
  EXPECT_EQ(data->Receipts().size(), 1u);
}

// What is sold once waits for the first order, unless the server hasn't seen it paid. That one may still be.
TEST_F(DataSystemTest, AnOrderWithoutAWordFromThePlatform) {
  data->OrderBegun("vip.forever", "order1");
  EXPECT_NE(data->WhyNotSold("vip.forever"), "");
  // Code 404 lets the product be sold again but keeps the order, which goes only when the platform
  // refuses it.
  data->OnVerifyReceipt(404, "", "order1");
  EXPECT_EQ(data->WhyNotSold("vip.forever"), "");
  EXPECT_EQ(data->Receipts().size(), 1u);
  data->OrderRefused();
  EXPECT_TRUE(data->Receipts().empty());

  SPayId late;
  late.pid = "vip.forever", late.payid = "order2";
  late.Handle();  // nobody waits for it
  data->AskForOrder("money");
  late.Handle();
  EXPECT_TRUE(data->Receipts().empty());
  EXPECT_TRUE(data->AwaitsOrder("money"));
  // Ends the waiting for money, which the late answer for another product has left standing.
  data->OrderAnswered();

  // What the server looks into may be paid, and stays when another order is cancelled.
  for (auto [product, order] : {std::pair{"vip.forever", "order3"}, {"money", "order4"}})
    data->OrderBegun(product, order);
  data->OnVerifyReceipt(PAY_VERIFYING, "", "order3");
  data->OrderRefused();
  ASSERT_EQ(data->Receipts().size(), 1u);
  EXPECT_EQ(data->Receipts()[0].payid, "order3");
  // The proof is put into the entry that is already there for order3.
  Common::Emit("on_sdk_pay", {"", "proof", "order3"});
  EXPECT_EQ(data->Receipts()[0].receipt, "proof");
}

TEST_F(DataSystemTest, MentionsWaitForWhoEarnedThem) {
  // Signing out with an empty name leaves 77 as the one who earned what is asked for next.
  for (const char* who : {"77", ""}) data->ChangeAccount(who);
  data->AskForSouls(30);
  data->ChangeAccount("88");
  EXPECT_EQ(EncryptedPrefs::GetInt("souls_waiting"), 0);
  data->RemoveAccount();
  data->ChangeAccount("77");
  EXPECT_EQ(EncryptedPrefs::GetInt("souls_waiting"), 30);
}

TEST_F(DataSystemTest, GivesProducts) {
  SDKSystem::EmitPay("money");
  SDKSystem::EmitPay("money");
  EXPECT_EQ(data->Money(), 2 * data->moneyBuy);
  SDKSystem::EmitPay("nothing of ours");
  // Money is no item, and an unknown product adds none, so the list stays empty.
  EXPECT_EQ(data->UserItem(), "");
}
