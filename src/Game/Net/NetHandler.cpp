/*
 * Turns the game's wishes into messages for its server. The request functions fill a fresh message
 * from their arguments and from the account, device and platform data, call Send and return at
 * once; what comes back is handled by the reply types. A few requests are answered on the spot
 * when there is no server, by filling the same reply type and handling it here. Three strings at
 * file scope carry what a reply or a window needs after the request has gone. CheckTokenError is
 * the common way out when the server says that the login is over.
 */
#include "Game/Net/NetHandler.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Constants.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Net/Messages.h"

namespace {
// These outlive the request that set them: the password as Login last sent it, the plain password
// of a new account until somebody takes it, and the icon from the latest SendAccountSetInfo, empty
// unless that call had `anew`.
std::string lastLoginPwd, newPassword, agreedPicture;

std::string Versioned(const std::string& board) { return App::Data()->GetNetApiVersion(board, true); }

// Without a server what concerns only oneself is answered here, in the same way.
template <class T, class F>
bool AnswerHere(F fill) {
  // False tells the caller to go on and send the real message. After true the reply has been
  // through Handle already, so nothing more may be sent.
  if (App::Net()->HasServer()) return false;
  auto reply = Make<T>();
  fill(*reply);
  reply->Handle();
  return true;
}

// True once in each day of the player's calendar.
bool FirstToday() {
  const DateTime now = DateTime::Local(Common::UnixTime());
  // A day of the year has at most three digits, so the factor 1000 keeps the days of different
  // years apart: day 45 of 2024 becomes 2024045.
  const int day = now.year * 1000 + now.dayOfYear;
  if (EncryptedPrefs::GetInt("day_gift") == day) return false;
  // Asking uses the day up: the first call stores the number, and a second one on the same day
  // finds it and returns false.
  EncryptedPrefs::SetInt("day_gift", day);
  return true;
}

// What the account holds once a remembrance is paid for, and with it what stays with the account for good.
std::string HeldAfter(const std::string& product) {
  auto held = GameUtil::ParseCounts(App::Data()->UserItem(), '-');
  auto soul = C::FindRow("soul", product);
  // A product without a row in the table costs nothing and brings nothing, so the holding goes
  // back as it is.
  if (!soul) return App::Data()->UserItem();
  // The result is the whole new holding, not the difference. With 30 held and a price of 10, 20
  // are left, and a row marked `forever` then adds its items to the counts already there.
  held[Counter::Mention] -= soul->Int("soul");
  if (soul->Int("forever") == 1)
    for (auto& entry : C::Entries(soul->Get("item"), '-')) held[entry.Text(0)] += entry.Int(1, 1);
  return GameUtil::JoinCounts(held, '-');
}

// For messages that carry nothing but the device; T needs a `device_id` of its own.
template <class T>
void SendDevice() {
  auto m = Make<T>();
  m->device_id = Common::DeviceUid();
  m->Send();
}
}  // namespace

namespace NetHandler {
void Login(const std::string& pwd, const std::string& rid, const std::string& sdkType, const std::string& sdkUid) {
  // Any login drops a new password that nobody took, which is why LoginNew may store its own only
  // after calling this.
  newPassword.clear();
  auto data = App::Data();
  auto m = Make<CAccountLogin>();
  m->app_id = Common::AppId();
  // `pwd` is sent just as it comes in, so the caller has to pass the digest and not the plain
  // password. The same value stays behind for LastLoginPwd.
  m->rid = rid, m->pwd = lastLoginPwd = pwd;
  m->device_id = Common::DeviceUid(), m->device_uid = Common::DeviceId();
  m->platform = Common::Platform(), m->channel = Common::Channel();
  m->version = Common::AppVersion(), m->code = std::to_string(Common::VersionCode());
  m->name = data->UserName(), m->icon = data->UserIcon();
  m->vip = data->IsVip(rid) ? "1" : "0";
  m->sdk_type = sdkType, m->sdk_uid = sdkUid;
  m->pi = AntiAddict::GetPi();
  m->Send();
}

void LoginNew(const std::string& password) {
  Login(CryptoUtility::Md5Hex(password), "");
  // Has to follow Login, which clears this string. Only the digest is sent; the plain text waits
  // here for TakeNewPassword.
  newPassword = password;
}

// Hands the password over and empties the string in one step, so a second call gets an empty one.
std::string TakeNewPassword() { return std::exchange(newPassword, ""); }

void LoginPlatform(const std::string& json) {
  auto m = Make<CAccountLoginPlatform>();
  m->type = Common::SdkType(), m->json = json;
  m->Send();
}

const std::string& LastLoginPwd() { return lastLoginPwd; }

void SendAccountCheck() {
  auto m = Make<CAccountCheck>();
  m->device_id = Common::DeviceUid(), m->device_uid = Common::DeviceId();
  m->Send();
}

void SendAccountSetInfo(const std::string& name, const std::string& icon, bool anew) {
  // Must come before AnswerHere, which may handle the reply inside this very call. Without `anew`
  // an icon agreed to earlier is forgotten.
  agreedPicture = anew ? icon : "";
  if (AnswerHere<SAccountSetInfo>([&](auto& reply) { reply.name = name, reply.icon = icon; })) return;
  auto m = Make<CAccountSetInfo>();
  m->name = name, m->icon = icon;
  m->Send();
}

const std::string& AgreedPicture() { return agreedPicture; }

void SendAccountRemove() { Make<CAccountRemove>()->Send(); }

void SendOnline() {
  auto m = Make<COnline>();
  m->app_id = Common::AppId(), m->rid = App::Data()->rid(), m->device_id = Common::DeviceUid();
  m->pi = AntiAddict::GetPi();
  m->Send();
}

void SendRecordGet(const std::string& name) {
  auto m = Make<CAccountRecGet>();
  m->name = name;
  m->Send();
}

void SendRecordSet(const std::string& record, const std::string& name) {
  auto m = Make<CAccountRecSet>();
  m->name = name, m->rec = record;
  m->Send();
}

void SendRecordRankGet(const std::string& otherRid, const std::string& board) {
  auto m = Make<CAccountRecRankGet>();
  m->other = otherRid, m->type = Versioned(board);
  m->Send();
}

void SendRank(int64_t score, const std::string& board, const std::string& record, int session, bool versioned) {
  auto m = Make<CRank>();
  m->score = std::to_string(score), m->rec = record, m->session = session;
  // Here the caller decides whether the board is versioned; the other requests that name a board
  // go through Versioned, which always asks for it.
  m->type = App::Data()->GetNetApiVersion(board, versioned);
  m->Send();
}

void SendExchange(const std::string& code) {
  // No code can be looked up without a server, so each one is answered as invalid.
  if (AnswerHere<SExchange>([](auto& reply) { reply.code = EX_ID_INVALID; })) return;
  auto m = Make<CExchange>();
  m->id = code;
  m->Send();
}

void SendDayShare() { SendDevice<CActDayShare>(); }
void SendDayLogin() {
  // FirstToday marks the day as used, so it may run only inside this lambda, that is, once it is
  // known that no server will answer.
  if (AnswerHere<SActDayLogin>([](auto& reply) { reply.code = FirstToday() ? OK : ACT_DAY_LIMIT; })) return;
  SendDevice<CActDayLogin>();
}
void SendDayAds() { SendDevice<CActDayAds>(); }
void SendDayWin(int win) {
  auto m = Make<CActDayWin>();
  m->device_id = Common::DeviceUid(), m->win = win;
  m->Send();
}

void SendShopBuy(const std::string& product) {
  // HeldAfter only works out the new holding and stores nothing; that is left to the handling of
  // the reply.
  if (AnswerHere<SShopBuy>([&](SShopBuy& reply) { reply.pid = product, reply.item = HeldAfter(product); })) return;
  auto m = Make<CShopBuy>();
  m->pid = product;
  m->Send();
}

void SendAchGet() { Make<CAchGet>()->Send(); }

void RequestPayId(const std::string& product, const std::string& data, int payKind) {
  auto m = Make<CPayId>();
  // The order is made out to the account that is logged in now, whereas SendPayVerify takes the
  // account from its caller.
  m->appid = Common::AppId(), m->type = PayTypeName(payKind), m->acc = App::Data()->rid();
  m->device = Common::DeviceUid(), m->pid = product, m->data = data;
  m->Send();
}

void SendPayVerify(const std::string& payid, const std::string& receipt, const std::string& account, int payKind) {
  auto m = Make<CPay>();
  m->appid = Common::AppId(), m->type = PayTypeName(payKind), m->acc = account;
  m->device = Common::DeviceUid(), m->payid = payid, m->receipt = receipt;
  m->Send();
}

void SendPayBack(const std::string& product, const std::string& payid) {
  auto m = Make<CPayBack>();
  m->pid = product, m->payid = payid;
  m->Send();
}

// The name under which the server knows a way to pay: -1 stands for the channel's own, 0 to 2 have
// fixed names, and any other number goes as its digits, so 7 becomes "7".
std::string PayTypeName(int payKind) {
  switch (payKind) {
    case -1: return Common::SdkType();
    case 0: return "alipay";
    case 1: return "wxpay";
    case 2: return "qqpay";
    default: return std::to_string(payKind);
  }
}

void SendEmailGet() { Make<CEmailGet>()->Send(); }

void SendEmail(const std::string& to, const std::string& subject, const std::string& text,
               const std::vector<std::string>& attach, int type, const std::string& from) {
  auto m = Make<CEmailSend>();
  m->obj = Make<EmailOption>();
  m->obj->to = to, m->obj->subject = subject, m->obj->text = text;
  m->obj->attach = attach, m->obj->type = type, m->obj->from = from;
  m->Send();
}

void SendEmailRead(const std::string& id) {
  auto m = Make<CEmailRead>();
  m->email_id = id;
  m->Send();
}

void SendEmailRemove(const std::string& id) {
  auto m = Make<CEmailRemove>();
  m->email_id = id;
  m->Send();
}

void SendStartCheck() { SendDevice<CStartCheck>(); }
void SendStartCheckRet() { SendDevice<CStartCheckRet>(); }

void SendPvpGetList(const std::string& board, const std::string& record, int session) {
  auto m = Make<CPvpGetList>();
  m->type = Versioned(board), m->rec = record, m->session = session, m->device_id = Common::DeviceUid();
  m->Send();
}

void SendPvpFightStart(const std::string& otherRid, const std::string& board) {
  auto m = Make<CPvpFightStart>();
  m->type = Versioned(board), m->device_id = Common::DeviceUid(), m->other = otherRid;
  m->Send();
}

void SendPvpFightEnd(const std::string& otherRid, int win, const std::string& board, const std::string& record) {
  auto m = Make<CPvpFightEnd>();
  m->type = Versioned(board), m->other = otherRid, m->win = win, m->rec = record;
  m->Send();
}

std::string CodeText(int code) {
  constexpr int kFirst = 105000;
  // The text for a code lies at 105000 plus the code: code 12 looks for 105012. If there is no
  // such text, 105000 itself is shown.
  const int id = kFirst + code;
  return C::Text(Common::HasTextId(std::to_string(id)) ? id : kFirst);
}

bool CheckTokenError(const PJsonRet& reply) {
  // Any other code changes nothing here, and the caller goes on to deal with it.
  if (reply.code != TOKEN_ERROR) return false;
  // Cleared before the event goes out, so whoever listens to EVENT_LOGIN already finds no token.
  App::Data()->token.clear();
  UITip::ShowTip(CodeText(TOKEN_ERROR));
  Common::Emit(EVENT_LOGIN, {false});
  return true;
}
}  // namespace NetHandler
