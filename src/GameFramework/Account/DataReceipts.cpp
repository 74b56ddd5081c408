/*
 * Keeps the payments that the server has not answered for yet, and hands out what was bought. A
 * payment comes in through OnPlatformPay, is stored, and the first of the list is sent to the
 * server. OnVerifyReceipt takes the answer, removes the receipt, credits the product, saves, and
 * sends the next. A delayed call repeats the request while no answer settles it, and
 * InitPayReceipt brings back what an earlier session left.
 */
#include "Engine/Core/Json.h"
#include "Framework/Common/AntiAddict.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "GameFramework/Account/DataSystem.h"
#include "GameFramework/Net/NetHandler.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
constexpr float kPatience = 20;  // seconds until the server is asked again

// The order is unknown, belongs to another product, was given already, or its proof is none.
bool IsRefusal(int code) { return code >= 401 && code <= 404; }

// Matches the pid column, not the id of the row; null when no row has it.
Ref<JsonObject> FindProduct(const std::string& product) {
  if (auto rows = C::Table("pay"))
    for (auto [id, row] : rows->Each())
      if (row["pid"].ToStr() == product) return row.To<JsonObject>();
  return nullptr;
}
}  // namespace

void DataSystem::OnPlatformPay(const std::string&, const std::string& receipt, const std::string& payid,
                               Value payType) {
  log("on pay check: payid:{0}", {payid});
  VerifyReceipt(payid, receipt, payType.IsNull() ? -1 : payType.ToInt());
}

void DataSystem::VerifyReceipt(const std::string& payid, const std::string& receipt, int payType) {
  // A payment known already is not written again, but the check is started all the same.
  if (AddPayReceipt({payid, receipt, payType})) SavePayReceipt();
  DoVerifyReceipt();
}

// The payid alone decides: a second receipt with the same one is dropped, whatever else it holds.
bool DataSystem::AddPayReceipt(PayReceipt receipt) {
  for (auto& known : receipts)
    if (known.payid == receipt.payid) return false;
  receipts.push_back(std::move(receipt));
  return true;
}

bool DataSystem::RemovePayReceipt(const std::string& payid) {
  return std::erase_if(receipts, [&](const PayReceipt& r) { return r.payid == payid; }) > 0;
}

// On the disk when it returns: a payment must outlive whatever comes next.
void DataSystem::SavePayReceipt() {
  auto stored = Make<JsonArray>();
  for (auto& r : receipts) stored->Add(Make<JsonObject>({{"payid", r.payid}, {"r", r.receipt}, {"p", r.payType}}));
  EncryptedPrefs::SetString("receipt", receipts.empty() ? "" : Json::Write(stored));
  EncryptedPrefs::Save();
  log("save receipt:{0}", {receipts.size()});
}

void DataSystem::LoadPayReceipt() {
  receipts.clear();
  const std::string stored = EncryptedPrefs::GetString("receipt");
  if (auto list = stored.empty() ? nullptr : Json::Parse(stored, "receipt").To<JsonArray>())
    for (const Value& r : *list) AddPayReceipt({r["payid"].ToStr(), r["r"].ToStr(), r["p"].ToInt()});
  if (const std::string begun = lastPayid(); !begun.empty()) {
    // A payment that was only begun has no receipt, so its id stands in for one. If a stored
    // receipt has this payid, that one stays. The note is emptied before SavePayReceipt, so one
    // write covers both.
    AddPayReceipt({begun, begun, -1});
    EncryptedPrefs::SetString("lastpayid", "");
    SavePayReceipt();
  }
  log("load receipt:{0}", {receipts.size()});
}

void DataSystem::SetLastPayid(const std::string& payid) {
  EncryptedPrefs::SetString("lastpayid", payid);
  EncryptedPrefs::Save();
}

void DataSystem::InitPayReceipt() {
  if (std::exchange(receiptsInited, true)) return;
  LoadPayReceipt();
  DoVerifyReceipt();
}

// One at a time, the oldest first.
void DataSystem::DoVerifyReceipt() {
  // Without a server nothing is sent and the list simply waits.
  if (receipts.empty() || server.empty()) return;
  NetHandler::SendPayVerify(receipts[0].payid, receipts[0].receipt, receipts[0].payType);
  CheckVerifyTimeout(kPatience);
}

void DataSystem::CheckVerifyTimeout(float seconds) {
  // Cancelling first keeps at most one repeat pending. With 0 seconds nothing new is set.
  CancelCalls("DoVerifyReceipt");
  if (seconds > 0) CallLater("DoVerifyReceipt", seconds);
}

void DataSystem::OnVerifyReceipt(int code, const std::string& product, const std::string& payid) {
  // A code such as 500 leaves the receipt in the list, and it is sent again after 20 seconds.
  if (code != 0 && !IsRefusal(code)) return CheckVerifyTimeout(kPatience);  // says nothing about the payment
  CheckVerifyTimeout(0);
  // Removal comes first in the condition so that a refused receipt goes too. A second answer for
  // the same payid finds nothing to remove, so the product is not credited twice.
  const bool paid = RemovePayReceipt(payid) && code == 0;
  // Product and receipt reach the disk together. Only then the server may forget the order.
  if (paid) SDKSystem::EmitPay(product);
  SavePayReceipt();
  if (paid) NetHandler::SendPayBack(product, payid);
  DoVerifyReceipt();
}

void DataSystem::OnPay(const std::string& product) {
  log("on pay:{0}", {product});
  auto row = FindProduct(product);
  if (!row) return logWarning("pay product not found for: {0}", {product});
  UITip::ShowTip(C::Format(14, {ConfigRowUtil::GetName(row)}));

  if (row->Int("forever") == 1) {
    if (product == "net.record") SetUserRecTimes(UserRecTimes() + 2);
    if (row->Int("vip") == 1)
      SetUserVip(true);
    else
      AddItems(row->Text("item"));
  }
  if (product == "noads") SDKSystem::NoAds(true);
  if (product == "money") {
    SetMoney(GameUtil::AddClamp(Money(), moneyBuy));
    Common::Emit(Event::PayMoney, {Money()});
  }
  auto game = GameUtil::CurGame();
  // This goes to the player of the running life, while "money" above goes to the account.
  if (product == "money.once" && game && game->player) game->player->AddMoney(moneyBuy);
  AntiAddict::AddPay(static_cast<int>(row->Float("price")));
}
