// What the game and its server say to each other. Each message is declared once: its number, what it goes with, and
// its fields, which are written and read by these very names.
//
// AccountReplies.cpp, GiftReplies.cpp and ServiceReplies.cpp hold what answers do; NetHandler.h builds the requests.
#pragma once
#include "Framework/System/Net/NetPackage.h"

class ThingGetEntry;

// --- What messages have in common

struct CMsgBase : PJson {  // from somebody who is logged in
  // Copies token and rid when the message is made, so one that is built before a login and sent
  // after it still carries the old ones.
  CMsgBase();
  std::string token, rid;
};
struct CMsgAppBase : CMsgBase {
  CMsgAppBase();
  std::string app_id;
};

// An answer. When the server refuses, `refusal` is what the player hears, with the server's reason in it.
struct Reply : PJsonRet {
  // Player makes Handle look for a token error before anything else. Logging in itself must be
  // Anybody, since nobody is logged in yet.
  enum class To { Anybody, Player };  // who must be logged in: to them "log in again" may be the answer
  Reply(To to, int refusalText) : to_(to), refusal(refusalText) {}
  // Final, so that the order of the checks is the same for every answer; the others differ in
  // OnRefused, OnDone and OnLost.
  void Handle() final;
  virtual void OnRefused();
  virtual void OnDone() {}

 private:
  To to_;

 protected:
  // The number of a text, or 0 for none. Open to derived answers because some show it in a dialog
  // of their own instead of a tip.
  int refusal;
};

// SID(101) makes the text "101". It is static, one for the whole type, and inline, so that a
// header may define it.
#define SID(number) static inline std::string sid = #number;

// --- The account and its stored life

struct CAccountLogin : PJson {
  SID(101)
  std::string app_id, rid, device_id, device_uid, platform, channel, pwd, version, code, name, icon, vip, sdk_type,
      sdk_uid, rname, id, pi;
};
struct SAccountLogin : Reply {
  SAccountLogin() : Reply(To::Anybody, 3118) {}
  // With ACC_VERSION_LIMIT msg is the page of the new version; after a successful login it is a
  // notice to show.
  std::string rid, device_id, token, msg, name, icon, recVersion, vip, item, rname, id, pi;
  // How often a life may still be stored or fetched: SAccountRecSet and SAccountRecGet each take
  // one off.
  int rec_times = 0, mod = 0;
  int64_t loginTime = 0;
  void OnRefused() override;
  void OnDone() override;
  void OnLost() override;

 private:
  // Runs at once, or from the main thread's queue when a life had to be saved and left first.
  void Take();
  // First means that no account was known here, so what the device holds is merged and not
  // replaced.
  void TakeAccount(bool first);
};

struct CAccountSetInfo : CMsgBase {
  SID(102)
  std::string name, icon;
};
struct SAccountSetInfo : Reply {
  SAccountSetInfo() : Reply(To::Player, 3119) {}
  // An empty one was not changed, and OnDone leaves the account's own as it is.
  std::string name, icon;
  void OnDone() override;
};

struct CAccountCheck : PJson {
  SID(103)
  std::string device_id, device_uid;
  bool OnlyReads() const override { return true; }
  bool Quiet() const override { return true; }
};
// Both outcomes go out as EVENT_CHECK with true or false, and no tip is shown, so it needs no
// refusal text.
struct SAccountCheck : Reply {
  SAccountCheck() : Reply(To::Anybody, 0) {}
  void OnRefused() override;
  void OnDone() override;
};

// Not marked OnlyReads, unlike CAccountRecRankGet: a fetch uses up one of the account's rec_times.
struct CAccountRecGet : CMsgBase {
  SID(104)
  std::string name;
};
struct SAccountRecGet : Reply {
  SAccountRecGet() : Reply(To::Player, 3887) {}
  // Goes to StoredLife::Keep, whose result decides which tip is shown.
  std::string rec;
  void OnDone() override;
};

struct CAccountRecSet : CMsgBase {
  SID(105)
  std::string name, rec;
};
struct SAccountRecSet : Reply {
  SAccountRecSet() : Reply(To::Player, 3889) {}
  void OnDone() override;
};

struct CAccountLoginPlatform : CMsgBase {
  SID(106)
  std::string type, json;
};
// What comes back is handed to NetHandler::Login. A refusal or a lost answer ends the login here,
// since no second step follows.
struct SAccountLoginPlatform : Reply {
  SAccountLoginPlatform() : Reply(To::Anybody, 3118) {}
  std::string rid, pwd, type, uid;
  void OnRefused() override;
  void OnDone() override;
  void OnLost() override;
};

struct CAccountRecRankGet : CMsgAppBase {
  SID(107)
  std::string other, type;
  bool OnlyReads() const override { return true; }
};
struct SAccountRecRankGet : Reply {
  SAccountRecRankGet() : Reply(To::Player, 3887) {}
  // Both go out with the event, so that the listener knows whose life it received. Nothing is kept
  // here.
  std::string other, rec;
  void OnDone() override;
};

struct CAccountRemove : CMsgBase {
  SID(108)
};
struct SAccountRemove : Reply {
  SAccountRemove() : Reply(To::Player, 424) {}
  void OnDone() override;
};

struct COnline : PJson {
  SID(1)
  std::string app_id, rid, device_id, pi;
  bool Quiet() const override { return true; }
};
struct SOnline : Reply {
  SOnline() : Reply(To::Anybody, 3118) {}
  // Used only with ACC_VERSION_LIMIT, as the page of the new version; it may be empty, and then
  // the dialog has no button for it.
  std::string msg;
  void OnRefused() override;
};

// --- Boards

struct RankData : Object {
  std::string rid, score, name, icon;
  // Made harmless, since others chose them: done for those who are seen, not for a whole board.
  std::string ShownName() const;
  std::string ShownIcon() const;
};
struct CRank : CMsgBase {
  SID(201)
  std::string type, score, rec;
  int session = 0;  // comes back with the answer
};
struct SRank : Reply {
  SRank() : Reply(To::Player, 3134) {}
  std::vector<Ref<RankData>> ranks;
  int my = 0, session = 0;
  void OnDone() override;
  void OnRefused() override;
  void OnLost() override;
};

// --- Codes and gifts

struct CExchange : CMsgBase {
  SID(301)
  std::string id;
};
struct SExchange : Reply {
  SExchange() : Reply(To::Player, 0) {}
  std::string id, item;
  // The type is looked at first: 5 and 6 are products, other numbers above or below 0 are looked
  // up in a table, and only with 0 do item and diam count.
  int type = 0, diam = 0;
  void OnDone() override;
};

// Carries the device and neither token nor rid, so it can be sent without a login and its answer
// is for Anybody.
struct CActDayShare : PJson {
  SID(302)
  std::string device_id;
};
struct SActDayShare : Reply {
  SActDayShare() : Reply(To::Anybody, 3594) {}
  void OnRefused() override;
  void OnDone() override;
};

struct CActDayLogin : PJson {
  SID(303)
  std::string device_id;
};
struct SActDayLogin : Reply {
  SActDayLogin() : Reply(To::Anybody, 3594) {}
  void OnRefused() override;
  void OnDone() override;
};

// Mentions, which wait for the next login when there is no answer.
struct MentionsReply : Reply {
  MentionsReply() : Reply(To::Player, 3594) {}
  // The number of mentions as text; below 1 nothing is given.
  std::string data;
  void OnRefused() override;
  void OnDone() override;
  void OnLost() override;

 protected:
  // Told of each outcome before anything is given or shown as a gift: true once the server has
  // spoken, even to refuse, false when the answer was lost. Derived answers pass it to the
  // account, each for its own kind of claim.
  virtual void Answered(bool) {}
};

struct CActDayAds : CMsgBase {
  SID(304)
  std::string device_id;
  bool Quiet() const override { return true; }
};
struct SActDayAds : MentionsReply {
  void Answered(bool answered) override;
};

struct CActDayWin : CMsgBase {
  SID(305)
  std::string device_id;
  int win = 0;
  bool Quiet() const override { return true; }
};
struct SActDayWin : MentionsReply {
  void Answered(bool answered) override;
};

struct CShopBuy : CMsgAppBase {
  SID(901)
  std::string pid;
};
struct SShopBuy : Reply {
  SShopBuy() : Reply(To::Player, 3345) {}
  std::string pid, item;
  void OnDone() override;
};

struct CAchGet : CMsgAppBase {
  SID(1001)
  bool OnlyReads() const override { return true; }
};
struct SAchGet : Reply {
  SAchGet() : Reply(To::Player, 5419) {}
  // Replaces the achievement states of the account and then goes out with the event.
  std::string bonus;
  void OnDone() override;
};

// --- Orders

struct CPayId : PJson {
  SID(401)
  std::string appid, type, acc, device, pid, data;
};
struct SPayId : Reply {
  SPayId() : Reply(To::Anybody, 3345) {}
  std::string pid, payid, type, data;
  void OnRefused() override;
  void OnDone() override;
  void OnLost() override;
};

struct CPay : PJson {
  SID(402)
  std::string appid, type, acc, device, payid, receipt;
  bool Quiet() const override { return true; }
};
struct SPay : Reply {
  SPay() : Reply(To::Anybody, 0) {}
  std::string pid, payid;
  void OnRefused() override;
  void OnDone() override;
};

struct CPayBack : PJson {
  SID(403)
  std::string pid, payid;
  bool Quiet() const override { return true; }
};
struct SPayBack : Reply {
  SPayBack() : Reply(To::Anybody, 0) {}
  // A refusal is passed over in silence.
  void OnRefused() override {}
};

// --- Letters

struct EmailData : Object {
  std::string from, to, subject, text, id;
  std::vector<std::string> attach;  // "3001-2"
  int64_t createTime = 0, expireTime = 0;
  int got = 0;  // above 0 once what came with it was taken
  int type = 0;
  std::vector<Ref<ThingGetEntry>> BonusItems() const;
  // With "3001-2" attached and got at 0 this is true; once got is 1, or when nothing is attached,
  // it is false.
  bool HasGifts() const { return got < 1 && !attach.empty(); }
  void Get();  // what came with it, or says why not
  void Remove();
};
// A letter on its way out, sent inside CEmailSend. It has no id, times or got, which belong to
// letters that were received.
struct EmailOption : Object {
  std::string from, to, subject, text;
  std::vector<std::string> attach;
  int type = 0;
};
struct CEmailGet : CMsgBase {
  SID(501)
  bool OnlyReads() const override { return true; }
};
struct SEmailGet : Reply {
  SEmailGet() : Reply(To::Player, 3346) {}
  std::vector<Ref<EmailData>> data;
  void OnDone() override;
};
struct CEmailSend : CMsgBase {
  SID(502)
  Ref<EmailOption> obj;
};
struct SEmailSend : Reply {
  SEmailSend() : Reply(To::Player, 3346) {}
  void OnDone() override;
};
struct CEmailRead : CMsgBase {
  SID(503)
  std::string email_id;
};
struct SEmailRead : Reply {
  SEmailRead() : Reply(To::Player, 3346) {}
  // Says which letter was meant, since the answer holds no other link to its request.
  std::string email_id;
  void OnDone() override;
};
struct CEmailRemove : CMsgBase {
  SID(504)
  std::string email_id;
};
struct SEmailRemove : Reply {
  SEmailRemove() : Reply(To::Player, 3346) {}
  std::string email_id;
  void OnDone() override;
};

// --- The check at the start of a life

struct CStartCheck : PJson {
  SID(701)
  std::string device_id;
  bool OnlyReads() const override { return true; }
};
struct SStartCheck : Reply {
  SStartCheck() : Reply(To::Anybody, 0) {}
  int64_t version = 0;
  // A refusal counts as an answer, so the start of a life goes on the same way; version stays 0 if
  // none was sent.
  void OnRefused() override { OnDone(); }
  void OnDone() override;
  void OnLost() override;
};
struct CStartCheckRet : PJson {
  SID(702)
  std::string device_id;
  bool Quiet() const override { return true; }
};
struct SStartCheckRet : Reply {
  SStartCheckRet() : Reply(To::Anybody, 0) {}
  void OnRefused() override {}
};

// --- Bouts

struct PvpData : RankData {
  int rank = 0;
  int64_t power = 0;
};
struct CPvpGetList : CMsgBase {
  SID(801)
  std::string type, rec, device_id;
  int session = 0;
};
struct SPvpGetList : Reply {
  SPvpGetList() : Reply(To::Player, 3900) {}
  std::vector<Ref<PvpData>> arr;
  int my = 0, session = 0, times = 0;
  std::string formation;
  void OnDone() override;
  void OnRefused() override;
  void OnLost() override;
};
struct CPvpFightStart : CMsgBase {
  SID(803)
  std::string type, device_id, other;
};
struct SPvpFightStart : Reply {
  SPvpFightStart() : Reply(To::Player, 3903) {}
  std::string formation, other;
  void OnDone() override;
};
struct CPvpFightEnd : CMsgBase {
  SID(804)
  std::string type, other, rec;
  int win = 0;
};
struct SPvpFightEnd : Reply {
  SPvpFightEnd() : Reply(To::Player, 3903) {}
  std::string other, item;
  int up = 0;
  void OnDone() override;

 private:
  void Reward();
};

#undef SID
