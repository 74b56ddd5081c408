/*
 * Lists the fields by which messages are written and read, fills in the sender of a request, and
 * decides what becomes of an answer. Each MEMBERS line names a type, the base whose fields it
 * takes over, and its own fields. Handle then leads an answer to exactly one of OnLost, OnRefused
 * and OnDone.
 */
#include "Game/Net/Messages.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Net/NetHandler.h"

// A field added to a struct in the header needs its name here too, or it is neither sent nor
// filled. Requests list sid, answers do not. Answers name PJsonRet as their base although they
// derive from Reply, whose own two fields are never sent.
MEMBERS(CMsgBase, PJson, token, rid)
MEMBERS(CMsgAppBase, CMsgBase, app_id)

MEMBERS(CAccountLogin, PJson, sid, app_id, rid, device_id, device_uid, platform, channel, pwd, version, code, name,
        icon, vip, sdk_type, sdk_uid, rname, id, pi)
MEMBERS(SAccountLogin, PJsonRet, rid, device_id, token, msg, name, icon, recVersion, vip, item, rname, id, pi,
        rec_times, mod, loginTime)
MEMBERS(CAccountSetInfo, CMsgBase, sid, name, icon)
MEMBERS(SAccountSetInfo, PJsonRet, name, icon)
MEMBERS(CAccountCheck, PJson, sid, device_id, device_uid)
MEMBERS(SAccountCheck, PJsonRet)
MEMBERS(CAccountRecGet, CMsgBase, sid, name)
MEMBERS(SAccountRecGet, PJsonRet, rec)
MEMBERS(CAccountRecSet, CMsgBase, sid, name, rec)
MEMBERS(SAccountRecSet, PJsonRet)
MEMBERS(CAccountLoginPlatform, CMsgBase, sid, type, json)
MEMBERS(SAccountLoginPlatform, PJsonRet, rid, pwd, type, uid)
MEMBERS(CAccountRecRankGet, CMsgAppBase, sid, other, type)
MEMBERS(SAccountRecRankGet, PJsonRet, other, rec)
MEMBERS(CAccountRemove, CMsgBase, sid)
MEMBERS(SAccountRemove, PJsonRet)
MEMBERS(COnline, PJson, sid, app_id, rid, device_id, pi)
MEMBERS(SOnline, PJsonRet, msg)

MEMBERS(RankData, Object, rid, score, name, icon)
MEMBERS(CRank, CMsgBase, sid, type, score, rec, session)
MEMBERS(SRank, PJsonRet, ranks, my, session)

MEMBERS(CExchange, CMsgBase, sid, id)
MEMBERS(SExchange, PJsonRet, id, item, type, diam)
MEMBERS(CActDayShare, PJson, sid, device_id)
MEMBERS(SActDayShare, PJsonRet)
MEMBERS(CActDayLogin, PJson, sid, device_id)
MEMBERS(SActDayLogin, PJsonRet)
MEMBERS(CActDayAds, CMsgBase, sid, device_id)
MEMBERS(SActDayAds, PJsonRet, data)
MEMBERS(CActDayWin, CMsgBase, sid, device_id, win)
MEMBERS(SActDayWin, PJsonRet, data)
MEMBERS(CShopBuy, CMsgAppBase, sid, pid)
MEMBERS(SShopBuy, PJsonRet, pid, item)
MEMBERS(CAchGet, CMsgAppBase, sid)
MEMBERS(SAchGet, PJsonRet, bonus)

MEMBERS(CPayId, PJson, sid, appid, type, acc, device, pid, data)
MEMBERS(SPayId, PJsonRet, pid, payid, type, data)
MEMBERS(CPay, PJson, sid, appid, type, acc, device, payid, receipt)
MEMBERS(SPay, PJsonRet, pid, payid)
MEMBERS(CPayBack, PJson, sid, pid, payid)
MEMBERS(SPayBack, PJsonRet)

MEMBERS(EmailData, Object, from, to, subject, text, id, attach, createTime, expireTime, got, type)
MEMBERS(EmailOption, Object, from, to, subject, text, attach, type)
MEMBERS(CEmailGet, CMsgBase, sid)
MEMBERS(SEmailGet, PJsonRet, data)
MEMBERS(CEmailSend, CMsgBase, sid, obj)
MEMBERS(SEmailSend, PJsonRet)
MEMBERS(CEmailRead, CMsgBase, sid, email_id)
MEMBERS(SEmailRead, PJsonRet, email_id)
MEMBERS(CEmailRemove, CMsgBase, sid, email_id)
MEMBERS(SEmailRemove, PJsonRet, email_id)

MEMBERS(CStartCheck, PJson, sid, device_id)
MEMBERS(SStartCheck, PJsonRet, version)
MEMBERS(CStartCheckRet, PJson, sid, device_id)
MEMBERS(SStartCheckRet, PJsonRet)

MEMBERS(PvpData, RankData, rank, power)
MEMBERS(CPvpGetList, CMsgBase, sid, type, rec, device_id, session)
MEMBERS(SPvpGetList, PJsonRet, arr, my, session, times, formation)
MEMBERS(CPvpFightStart, CMsgBase, sid, type, device_id, other)
MEMBERS(SPvpFightStart, PJsonRet, formation, other)
MEMBERS(CPvpFightEnd, CMsgBase, sid, type, other, rec, win)
MEMBERS(SPvpFightEnd, PJsonRet, other, item, up)

CMsgBase::CMsgBase() {
  // Before there is any account data both stay empty.
  if (auto data = App::Data()) token = data->token, rid = data->rid();
}

CMsgAppBase::CMsgAppBase() : app_id(Common::AppId()) {}

void Reply::Handle() {
  // Comes before the look at code, so a login that no longer holds counts as no answer and not as
  // a refusal. For SActDayWin this means Answered(false): the mentions are kept waiting instead of
  // being settled.
  if (to_ == To::Player && NetHandler::CheckTokenError(*this)) return OnLost();
  // Code 0 is success, anything else a refusal.
  if (code)
    OnRefused();
  else
    OnDone();
}

void Reply::OnRefused() {
  const std::string reason = NetHandler::CodeText(code);
  // With refusal 0 the server's reason stands alone, as for SExchange; otherwise it is put into
  // that text.
  UITip::ShowTip(refusal ? C::Format(refusal, {reason}) : reason);
}
