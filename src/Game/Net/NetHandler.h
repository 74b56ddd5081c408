// What the game asks of its server. Without a server none of it does anything. The answers act by themselves; windows
// redraw from the events below.
#pragma once
#include <string>
#include <vector>

class PJsonRet;

namespace NetHandler {
// Global events.
constexpr const char* EVENT_LOGIN = "net.login";  // (whether somebody is logged in)
constexpr const char* EVENT_CHECK = "net.check";  // (whether the server knows this device)
constexpr const char* EVENT_RANK = "net.rank";    // (list of RankData, own place from 0, session); nothing: no answer
constexpr const char* EVENT_REC_RANK = "EVENT_REC_RANK";              // (rid, its record)
constexpr const char* EVENT_EMAIL_GET = "net.email.get";              // (list of EmailData)
constexpr const char* EVENT_EMAIL_READ = "net.email.read";            // (its id): what came with it is the player's
constexpr const char* EVENT_EMAIL_REMOVE = "net.email.remove";        // (its id)
constexpr const char* EVENT_PVP_LIST = "net.pvp.list";                // (SPvpGetList); none: no answer
constexpr const char* EVENT_PVP_FIGHT_START = "net.pvp.fight.start";  // (SPvpFightStart)
constexpr const char* EVENT_PVP_FIGHT_END = "net.pvp.fight.end";      // (SPvpFightEnd)
constexpr const char* EVENT_SHOP_BUY = "EVENT_SHOP_BUY";              // (product, all that the account holds now)
constexpr const char* EVENT_ACH_GET = "EVENT_ACH_GET";                // (achievements)

// The account. The password goes as its digest.
void Login(const std::string& pwd, const std::string& rid, const std::string& sdkType = "",
           const std::string& sdkUid = "");
void LoginNew(const std::string& password);  // the server makes the id, and the player is told both once
std::string TakeNewPassword();
void LoginPlatform(const std::string& json);  // as a channel has let the player in
const std::string& LastLoginPwd();
void SendAccountCheck();
// `anew`: the player has agreed that the life starts over, since the picture is of the other sex.
void SendAccountSetInfo(const std::string& name, const std::string& icon, bool anew = false);
const std::string& AgreedPicture();  // to which it starts over, or ""
void SendAccountRemove();
void SendOnline();  // that a player whose name is known begins to play

// The life that is stored there, and those of others.
void SendRecordGet(const std::string& name);
void SendRecordSet(const std::string& record, const std::string& name);
void SendRecordRankGet(const std::string& otherRid, const std::string& board);

// Boards. A versioned one begins anew with each version of the rules.
void SendRank(int64_t score, const std::string& board, const std::string& record, int session, bool versioned);

void SendExchange(const std::string& code);
void SendDayShare();
void SendDayLogin();
void SendDayAds();
void SendDayWin(int win);
void SendShopBuy(const std::string& product);
void SendAchGet();

// Whether an order was really paid (DataSystem::OnVerifyReceipt), and that its product was given.
void RequestPayId(const std::string& product, const std::string& data, int payKind);
void SendPayVerify(const std::string& payid, const std::string& receipt, const std::string& account, int payKind);
void SendPayBack(const std::string& product, const std::string& payid);
std::string PayTypeName(int payKind);

void SendEmailGet();
void SendEmail(const std::string& to, const std::string& subject, const std::string& text,
               const std::vector<std::string>& attach, int type, const std::string& from);
void SendEmailRead(const std::string& id);
void SendEmailRemove(const std::string& id);

void SendStartCheck();
void SendStartCheckRet();

void SendPvpGetList(const std::string& board, const std::string& record, int session);
void SendPvpFightStart(const std::string& otherRid, const std::string& board);
void SendPvpFightEnd(const std::string& otherRid, int win, const std::string& board, const std::string& record);

std::string CodeText(int code);  // why the server refuses
// True when the login has run out: the player is told and has to log in again.
bool CheckTokenError(const PJsonRet& reply);
}  // namespace NetHandler
