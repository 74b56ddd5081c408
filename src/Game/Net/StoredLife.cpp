/*
 * Carries one life between this device and its place on the server. Send, SendRecord and Fetch
 * pass through WithTransfer, which looks at the login and the transfers left before a request goes
 * out. Keep takes the text that came back, makes it a life of this device and puts it into a free
 * slot, along with the summary that the list of lives shows.
 */
#include "Game/Net/StoredLife.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/Tips.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/NetHandler.h"

namespace {
const std::string kName = "def";  // the only one that the game keeps there
constexpr char kInfo[] = "info";  // travels inside the life: what the list of lives shows

// Whoever is logged in and has a transfer left.
void WithTransfer(std::function<void()> then) {
  // The answer to the login check may come after this function has returned, so the callback owns
  // `then`. Only a result of 0 goes on. The transfers are read here but not counted down.
  GameUtil::CheckLoginVerified({App::Instance(), [then = std::move(then)](Args& result) {
                                  if (result.at(0).ToInt() != 0) return;
                                  if (App::Data()->UserRecTimes() < 1) return GameUtil::TipNoSubmitRight();
                                  then();
                                }});
}

void SendWithInfo(const std::string& record, const Ref<JsonObject>& info) {
  if (record.empty()) return UITip::ShowTip(3894);
  // The record is the text of a JSON object. Its opening brace is cut off and written anew before
  // the info, so {"a":1} becomes {"info":{...},"a":1} without being parsed.
  NetHandler::SendRecordSet(info ? "{\"info\":" + Json::Write(info) + "," + record.substr(1) : record, kName);
}
}  // namespace

void StoredLife::Send() {
  WithTransfer([] {
    // Saved first, so that the record read next holds what has happened up to now.
    if (auto game = GameUtil::CurGame()) game->SaveCurrent();
    SendWithInfo(GameSmall::GetRecord(GameSmall::recIndex), GameSmall::getRecordInfo(GameSmall::recIndex));
  });
}

void StoredLife::SendRecord(const std::string& record) {
  WithTransfer([record] {
    // Looked at here as well, so that nobody is asked to confirm sending nothing.
    if (record.empty()) return UITip::ShowTip(3894);
    UIDialog::Ask({.text = Common::GetText(19003), .forGood = true},
                  {App::Instance(), [record] { SendWithInfo(record, nullptr); }});
  });
}

void StoredLife::Fetch() {
  WithTransfer([] {
    // Seen to before the request, so that no life is fetched for which there is no room. Keep
    // looks again, since the slot may be taken by then.
    if (GameSmall::FreeSlot() < 0) return UITip::ShowTip(19005);
    NetHandler::SendRecordGet(kName);
  });
}

// It came through the player's own login, so it is the player's on this device too.
bool StoredLife::Keep(const std::string& text) {
  auto record = text.empty() ? nullptr : Serialization::Received(text, "the life from the server");
  if (!record) return false;
  auto info = record->Object(kInfo);
  record->Remove(kInfo);
  // Set before CheckRecord, which thus sees this device and not the one that sent the life.
  record->Set("device", Common::DeviceUid());
  const int slot = GameSmall::FreeSlot();
  if (slot < 0 || GameSmall::CheckRecord(record) != GameSmall::RecordFault::None) {
    GameSmall::SaveErrorRecord(text);
    return false;
  }
  // A life sent through SendRecord brings no info, so a summary is made from the account and the
  // record.
  if (!info)
    info = Make<JsonObject>({{"name", App::Data()->UserName()},
                             {"icon", App::Data()->UserIcon()},
                             {"round", record->Get("round")},
                             {"saved", Common::UnixTime()}});
  // The slot is this device's own, whatever number the info brought along.
  info->Set("i", slot);
  GameSmall::SetRecord(Json::Write(record), slot);
  GameSmall::StoreRecordInfo(info, slot);
  return EncryptedPrefs::Save();
}
