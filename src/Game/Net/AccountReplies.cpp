/*
 * Carries out what the server answers about logging in, the account and stored lives. A login runs
 * from OnDone to Take, which puts the new account in place, and on to TakeAccount, which merges or
 * replaces what the device holds; EndLogin then tells the rest of the game. A platform login comes
 * first where it is used and leads into the ordinary one. The order matters: the old life is saved
 * before the account changes, and events go out after the data is set.
 */
#include "Engine/Platform/Device.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Loom.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Names.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"
#include "Game/Net/StoredLife.h"
#include "Game/System/Event/EventLog.h"

namespace {
// The program is too old for the server. Playing goes on.
void OfferNewVersion(const std::string& page) {
  const std::string text = NetHandler::CodeText(ACC_VERSION_LIMIT);
  if (page.empty())
    UIDialog::ShowDialog1(text, "", "", {}, WindowLevel::TopMost);
  else
    UIDialog::ShowDialog2(text, "", "", {}, "", {nullptr, [page] { Device::OpenAddress(page); }}, WindowLevel::TopMost);
}

// The picture says which sex it is.
void TakePicture(const std::string& icon) {
  // Picture 99 still sets the sex to false, 100 is the first that sets it to true.
  constexpr int kLastMale = 99;
  if (icon.empty()) return;
  App::Data()->SetUserIcon(icon);
  App::Data()->SetUserSex(Value(icon).ToInt() > kLastMale);
}

// Who was refused in the login window may try again there; its closing is the end then.
void EndLogin(bool in) {
  if (in || !App::UI()->IsShowing("UILogin")) SDKSystem::LoginEnded(in ? 0 : 1);
  Common::Emit(NetHandler::EVENT_LOGIN, {in});
  if (in) App::Data()->SendWaiting();
}
}  // namespace

// --- Logging in

void SAccountLogin::OnRefused() {
  // CMsgBase copies this token into requests, so a refused one must not stay behind.
  App::Data()->token.clear();
  if (code == ACC_VERSION_LIMIT)
    OfferNewVersion(msg);
  else
    Reply::OnRefused();
  EndLogin(false);
}

// Without an answer the token is kept, unlike after a refusal.
void SAccountLogin::OnLost() { EndLogin(false); }

// Somebody else: the life that is being lived stays in its slot, untouched by what the other account holds.
void SAccountLogin::OnDone() {
  // When this says yes, nothing of the answer is taken and the login is not ended here.
  if (App::Data()->LogInAnew()) return;
  const std::string known = App::Data()->rid();
  auto game = GameUtil::CurGame();
  // There is nothing to put away if no account was known, it is the same one, or no life has
  // started.
  if (known.empty() || known == rid || !game || !game->Started) return Take();
  // Saved while the old account is still in place, since Take changes the rid and may clear the
  // user.
  game->SaveCurrent();
  App::ChangeScene("login");
  // Queued to run after this handler; the Ref keeps the answer alive until then.
  Loom::QueueOnMainThread([reply = Ref<SAccountLogin>(this)] { reply->Take(); });
}

void SAccountLogin::Take() {
  auto data = App::Data();
  // Copied before ChangeAccount: the clearing, the merge and the UserChange event all depend on
  // who was known before.
  const std::string known = data->rid();
  // What was gathered with no account is not cleared, because TakeAccount merges it into the new
  // one.
  if (!known.empty() && known != rid) data->ClearUser();
  data->token = token;
  data->ChangeAccount(rid);
  // The answer has no password field, so it comes from the request that was sent last.
  data->SetPwd(NetHandler::LastLoginPwd());
  TakeAccount(known.empty());
  EncryptedPrefs::Save();  // somebody new sees the password once
  UITip::ShowTip(3129);
  if (known != rid) Common::Emit(Event::UserChange);
  if (mod == 1 && GameBase::GameStarted()) EventLog::Bad(C::Text(4392), C::Text(3111));
  if (!msg.empty()) UIDialog::ShowDialog1(PlainText(msg), C::Text(4391), "", {}, WindowLevel::Front2);
  EndLogin(true);
  if (const std::string password = NetHandler::TakeNewPassword(); !password.empty())
    UIDialog::ShowDialog1(C::Format(3114, {rid, password}), "", "", {}, WindowLevel::Front3);
}

// Logging in takes nothing away that this device holds already, and logging out and in again gives nothing.
void SAccountLogin::TakeAccount(bool first) {
  auto data = App::Data();
  if (!name.empty()) data->SetUserName(GameUtil::CleanName(name));
  TakePicture(icon);
  // An answer without vip does not take away one that is already held.
  data->SetUserVip(vip == "1" || data->UserVip());
  // On a first login the device's things and the account's are merged; after that the server's
  // list replaces the device's.
  data->SetUserItem(first ? GameUtil::MoreOfEach(data->UserItem(), item) : item);
  data->SetUserRecTimes(rec_times);
  // On a first login the higher version wins: with 3 from the server and 5 here, 5 stays. Later
  // the server's is only checked.
  const int version = Value(recVersion).ToInt();
  if (first)
    data->SetUserVersion(std::max(version, data->UserVersion()));
  else
    data->CheckUserVersion(version);
  data->SetLoginTime(loginTime);
  if (!rname.empty()) AntiAddict::SetRealName(rname, id, pi);
}

void SAccountLoginPlatform::OnRefused() {
  Reply::OnRefused();
  EndLogin(false);
}
void SAccountLoginPlatform::OnDone() {
  // Only half of a login: the rid and password received here go into an ordinary one, so EndLogin
  // is not called yet.
  if (!App::Data()->LogInAnew()) NetHandler::Login(pwd, rid, type, uid);
}
void SAccountLoginPlatform::OnLost() { EndLogin(false); }

void SOnline::OnRefused() {
  if (code == ACC_VERSION_LIMIT)
    OfferNewVersion(msg);
  else
    Reply::OnRefused();
}

void SAccountCheck::OnRefused() { Common::Emit(NetHandler::EVENT_CHECK, {false}); }
void SAccountCheck::OnDone() { Common::Emit(NetHandler::EVENT_CHECK, {true}); }

// --- The account itself

void SAccountSetInfo::OnDone() {
  auto data = App::Data();
  if (!name.empty()) data->SetUserName(name);
  TakePicture(icon);
  UITip::ShowTip(3120);
  Common::Emit(Event::UserEdit);
  if (icon.empty() || icon != NetHandler::AgreedPicture()) return;
  // TakePicture has already set the new sex, so this compares it with that of the player in the
  // running life.
  if (auto game = GameUtil::CurGame(); game && game->Started && game->PlayerSex() != data->UserSex())
    game->RestartGame();
}

void SAccountRemove::OnDone() {
  auto data = App::Data();
  data->token.clear();
  data->RemoveAccount();
  data->SetPwd("");
  Common::Emit(NetHandler::EVENT_LOGIN, {false});
  UIDialog::ShowDialog1(425);
}

// --- Stored lives

void SAccountRecSet::OnDone() {
  UITip::ShowTip(3890);
  // The answer brings no count, so it is taken down here; the next login sets it from rec_times.
  App::Data()->SetUserRecTimes(App::Data()->UserRecTimes() - 1);
}

void SAccountRecGet::OnDone() {
  auto data = App::Data();
  // Counted before Keep is tried, so one is gone whichever tip follows.
  data->SetUserRecTimes(data->UserRecTimes() - 1);
  UITip::ShowTip(StoredLife::Keep(rec) ? 3888 : 20420);
}

void SAccountRecRankGet::OnDone() { Common::Emit(NetHandler::EVENT_REC_RANK, {other, rec}); }
