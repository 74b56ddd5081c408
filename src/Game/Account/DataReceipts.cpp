#include "Engine/Core/Json.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"

namespace {
constexpr float kPatience = 20;  // seconds until the server is asked again

// The order is unknown, belongs to another product, was given already, or its proof is none.
bool IsRefusal(int code) { return code >= 401 && code <= 404; }

Ref<JsonObject> FindProduct(const std::string& product) {
  if (auto rows = C::Table("pay"))
    for (auto [id, row] : rows->Each())
      if (row["pid"].ToStr() == product) return row.To<JsonObject>();
  return nullptr;
}

// What is had for good can't be had twice.
bool IsSoldOnce(const std::string& product) {
  auto row = FindProduct(product);
  return product == "noads" || (row && row->Int("vip") == 1);
}

// The orders whose products came last.
constexpr char kGiven[] = "receipt_given";
constexpr size_t kRemembered = 50;

bool WasGiven(const std::string& payid) {
  return std::ranges::count(Split(EncryptedPrefs::GetString(kGiven), "\n"), payid) > 0;
}

void RememberGiven(const std::string& payid) {
  auto given = Split(EncryptedPrefs::GetString(kGiven), "\n");
  given.push_back(payid);
  if (given.size() > kRemembered) given.erase(given.begin());
  EncryptedPrefs::SetString(kGiven, Join("\n", given));
}
}  // namespace

// --- Orders that the platform knows of

// An old customer sees no advertisements anyway.
bool DataSystem::IsHad(const std::string& product) {
  return IsSoldOnce(product) && (UserVip() || (product == "noads" && SDKSystem::NoAds()));
}

std::string DataSystem::WhyNotSold(const std::string& product) {
  constexpr int kHad = 19008;
  if (IsHad(product)) return C::Text(kHad);
  const bool ordered =
      std::ranges::any_of(receipts, [&](auto& r) { return !r.unpaid && r.product == product && IsOurs(r); });
  return ordered && IsSoldOnce(product) ? NetHandler::CodeText(PAY_VERIFYING) : "";
}

void DataSystem::AskForUnreported() {
  for (auto& r : receipts)
    if (r.begun && IsOurs(r)) Verify(r);
}

bool DataSystem::AskForOrder(const std::string& product) {
  if (buyer_) return false;
  buyer_ = rid(), ordered_ = product;
  return true;
}

// On the disk before anybody can pay it.
void DataSystem::OrderBegun(const std::string& product, const std::string& order) {
  InitPayReceipt();
  if (WasGiven(order) || FindReceipt(order)) return;
  receipts.push_back({.payid = order, .account = buyer_.value_or(rid()), .product = product, .begun = true});
  SavePayReceipt();
}

void DataSystem::OrderRefused() {
  const auto latest = std::ranges::find(receipts.rbegin(), receipts.rend(), true, &PayReceipt::begun);
  if (latest == receipts.rend()) return;
  receipts.erase(std::next(latest).base());
  SavePayReceipt();
}

void DataSystem::OnPlatformPay(const std::string&, const std::string& receipt, const std::string& payid,
                               Value payType) {
  log("on pay check: payid:{0}", {payid});
  VerifyReceipt(payid, receipt, payType.IsNull() ? -1 : payType.ToInt());
}

// What the platform tells twice, or once more after it was given, changes nothing.
void DataSystem::VerifyReceipt(const std::string& payid, const std::string& receipt, int payType) {
  if (WasGiven(payid)) return;
  InitPayReceipt();
  auto known = FindReceipt(payid);
  if (known && !known->receipt.empty()) return;
  if (!known) known = &receipts.emplace_back(PayReceipt{.payid = payid, .account = rid()});
  known->receipt = receipt, known->payType = payType, known->begun = known->unpaid = false;
  SavePayReceipt();
  DoVerifyReceipt();
}

DataSystem::PayReceipt* DataSystem::FindReceipt(const std::string& payid) {
  const auto at = std::ranges::find(receipts, payid, &PayReceipt::payid);
  return at == receipts.end() ? nullptr : &*at;
}

// --- On the disk, when these return: a payment must outlive whatever comes next

void DataSystem::SavePayReceipt() {
  StorePayReceipt();
  EncryptedPrefs::Save();
}

void DataSystem::StorePayReceipt() {
  auto stored = Make<JsonArray>();
  for (auto& r : receipts)
    stored->Add(Make<JsonObject>(
        {{"payid", r.payid}, {"r", r.receipt}, {"p", r.payType}, {"acc", r.account}, {"pid", r.product}}));
  EncryptedPrefs::SetString("receipt", receipts.empty() ? "" : Json::Write(stored));
  log("save receipt:{0}", {receipts.size()});
}

void DataSystem::LoadPayReceipt() {
  receipts.clear();
  const std::string stored = EncryptedPrefs::GetString("receipt");
  if (auto list = stored.empty() ? nullptr : Json::Parse(stored, "receipt").To<JsonArray>())
    for (const Value& r : *list) {
      const std::string payid = r["payid"].ToStr();
      if (!FindReceipt(payid))
        receipts.push_back({payid, r["r"].ToStr(), r["acc"].ToStr(), r["pid"].ToStr(), r["p"].ToInt()});
    }
  log("load receipt:{0}", {receipts.size()});
}

void DataSystem::InitPayReceipt() {
  if (std::exchange(receiptsInited, true)) return;
  LoadPayReceipt();
  DoVerifyReceipt();
}

// --- What the server says

// One at a time, the oldest first; those that it is still looking into come after all others. What another account has
// paid waits for that one.
DataSystem::PayReceipt* DataSystem::NextReceipt() {
  PayReceipt* next = nullptr;
  for (auto& r : receipts)
    if (!r.begun && IsOurs(r) && (!next || (next->verifying && !r.verifying))) next = &r;
  return next;
}

// One that was begun and never reported is its own receipt: the server may know more.
void DataSystem::DoVerifyReceipt() {
  auto next = server.empty() ? nullptr : NextReceipt();
  if (!next) return;
  Verify(*next);
  CheckVerifyTimeout(kPatience);
}

void DataSystem::Verify(const PayReceipt& r) {
  constexpr int kMostEarly = 99;  // nobody presses more often, and a silent server is asked for hours
  if (r.receipt.empty()) early_[r.payid] = std::min(early_[r.payid] + 1, kMostEarly);
  NetHandler::SendPayVerify(r.payid, r.receipt.empty() ? r.payid : r.receipt, r.account, r.payType);
}

void DataSystem::CheckVerifyTimeout(float seconds) {
  CancelCalls("DoVerifyReceipt");
  if (seconds > 0) CallLater("DoVerifyReceipt", seconds);
}

void DataSystem::OnVerifyReceipt(int code, const std::string& product, const std::string& payid) {
  auto known = FindReceipt(payid);
  const bool ours = known && IsOurs(*known), paid = code == 0, given = WasGiven(payid);
  const bool early = early_[payid] > 0;
  if (early) --early_[payid];
  const std::string bought = FindProduct(product) ? product : known ? known->product : product;
  // What this version doesn't know waits for one that does.
  if (ours && (code == PAY_VERIFYING || (paid && !FindProduct(bought)))) return OnStillVerifying(*known);
  if (!ours || (!paid && !IsRefusal(code))) return CheckVerifyTimeout(kPatience);  // says nothing about one of ours
  if (!paid && known->begun) return void(known->unpaid = true);  // so far; whoever left its page may still pay there
  if (!paid && early && !known->receipt.empty()) return DoVerifyReceipt();
  known->begun = false;
  auto game = GameUtil::CurGame();
  if (game && game->HasBattleAhead()) return CheckVerifyTimeout(kPatience);  // the life could lose it again
  CheckVerifyTimeout(0);
  if (!paid && !given && !known->receipt.empty()) UITip::ShowTip(NetHandler::CodeText(code));  // who paid waits for it
  if (paid && !given) {
    SDKSystem::EmitPay(bought);
    AntiAddict::AddPay(static_cast<int>(FindProduct(bought)->Float("price")));
    RememberGiven(payid);
  }
  // The product, which may be the life's, reaches the disk first. Only then the order is done with, here and there.
  if (paid && !(game ? game->SaveCurrent() : EncryptedPrefs::Save())) return CheckVerifyTimeout(kPatience);
  if (paid) NetHandler::SendPayBack(bought, payid);
  std::erase_if(receipts, [&](const PayReceipt& r) { return r.payid == payid; });
  SavePayReceipt();
  DoVerifyReceipt();
}

// Told once, and asked about until there is an answer, whatever the platform says. It goes to the end, and the next one
// has its turn.
void DataSystem::OnStillVerifying(PayReceipt receipt) {
  if (!receipt.verifying) UITip::ShowTip(NetHandler::CodeText(PAY_VERIFYING));
  receipt.verifying = true, receipt.begun = false;
  std::erase_if(receipts, [&](const PayReceipt& r) { return r.payid == receipt.payid; });
  receipts.push_back(receipt);
  CheckVerifyTimeout(kPatience);
  if (auto next = NextReceipt(); next && !next->verifying) DoVerifyReceipt();
}

void DataSystem::OnPay(const std::string& product) {
  log("on pay:{0}", {product});
  auto row = FindProduct(product);
  if (!row) return logWarning("pay product not found for: {0}", {product});
  constexpr int kBought = 14, kKept = 19009;
  auto game = GameUtil::CurGame();
  const bool lives = game && game->player && !game->Over(), forThisLife = product == "money.once";
  UITip::ShowTip(C::Format(forThisLife && !lives ? kKept : kBought, {ConfigRowUtil::GetName(row)}));

  if (row->Int("forever") == 1) {
    if (product == "net.record") SetUserRecTimes(UserRecTimes() + 2);
    if (row->Int("vip") == 1)
      SetUserVip(true);
    else
      AddItems(row->Text("item"));
  }
  if (product == "noads") SDKSystem::NoAds(true);
  if (forThisLife && lives)
    game->player->AddMoney(moneyBuy);
  else if (forThisLife || product == "money")  // what nobody lives to take is kept
    SetMoney(GameUtil::AddClamp(Money(), moneyBuy));
}
