/*
 * Says what each answer of the server sets off: OnDone applies a result, OnRefused deals with a
 * refusal and OnLost with an answer that never came. Many results simply go out as NetHandler
 * events. Letters and opponents are also remembered between replies, because a later answer brings
 * only an id, from which the gifts or the name must be found again. Things are imported into the
 * life only once the server has answered, and the life is saved straight afterwards.
 */
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Names.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"

std::string RankData::ShownName() const { return GameUtil::CleanName(std::string(Trimmed(name))); }
// An icon that is not made of digits is shown as none.
std::string RankData::ShownIcon() const { return Common::IsDigits(icon) ? icon : ""; }

void SRank::OnDone() { Common::Emit(NetHandler::EVENT_RANK, {ToValue(ranks), my, session}); }
void SRank::OnRefused() {
  Reply::OnRefused();
  OnLost();
}
// The event without arguments lets a waiting window know that no list will come, be it refused or
// lost.
void SRank::OnLost() { Common::Emit(NetHandler::EVENT_RANK); }

// --- Orders

// One that comes when nobody waits for it any more is never paid.
void SPayId::OnDone() {
  Log::Info("{0} pay id: {1}", {pid, payid});
  if (!App::Data()->AwaitsOrder(pid)) return;
  App::SDK()->Buy(pid, payid);
  // Refusal and loss below make the same call, so the wait for an order ends in all three cases.
  App::Data()->OrderAnswered();
}
void SPayId::OnRefused() {
  App::Data()->OrderAnswered();
  Reply::OnRefused();
}
void SPayId::OnLost() { App::Data()->OrderAnswered(); }

// A refusal goes the same way as a success, without the handling of the base class; `code` goes
// along, so OnVerifyReceipt can tell the two apart.
void SPay::OnRefused() { OnDone(); }
void SPay::OnDone() { App::Data()->OnVerifyReceipt(code, pid, payid); }

// --- Letters

std::vector<Ref<ThingGetEntry>> EmailData::BonusItems() const {
  return ThingGetEntry::ListOf(Thing::KnownOf(Join(";", attach)));
}

// Only asks for the gifts. They are given in SEmailRead::OnDone, when the server has agreed.
void EmailData::Get() {
  constexpr int kCounted = 0;  // letters of this type bring what a life may take only so much of
  constexpr int kTooNew = 19007;
  auto inherit = InheritSystem::active.Get();
  if (!inherit) return;  // nobody lives who could take it
  const auto things = BonusItems();
  // KnownOf leaves out what this game does not know. If 3 things are attached and 2 are known, the
  // claim stops before the server hears of it, and the letter keeps its gifts.
  if (things.size() < ThingGetEntry::ListOf(Join(";", attach)).size()) return UITip::ShowTip(kTooNew);
  const std::string refusal = type == kCounted ? inherit->CheckAddThings(things) : "";
  if (!refusal.empty()) return UITip::ShowTip(refusal);
  if (GameUtil::CanKeep()) NetHandler::SendEmailRead(id);
}
void EmailData::Remove() { NetHandler::SendEmailRemove(id); }

namespace {
// The letters that came last: what was claimed is given also when their window is closed by then.
std::vector<Ref<EmailData>>& Letters() {
  // Created on first use and never destroyed, so the reference stays good even while the program
  // shuts down.
  static auto& letters = *new std::vector<Ref<EmailData>>;
  return letters;
}
}  // namespace

void SEmailGet::OnDone() {
  // Replaces the earlier list entirely; a letter that is not in the newest answer can no longer be
  // found by SEmailRead.
  Letters() = data;
  Common::Emit(NetHandler::EVENT_EMAIL_GET, {ToValue(data)});
}
void SEmailSend::OnDone() { UITip::ShowTip(19002); }

void SEmailRead::OnDone() {
  for (auto& letter : Letters()) {
    // Get has looked for a life already, but the answer comes later and the life may have ended
    // meanwhile, so it is looked for again.
    if (letter->id != email_id || !letter->HasGifts() || !GameUtil::Player() || !InheritSystem::active) continue;
    ++letter->got;
    // ImportThings does the giving, and what it returns fills the text: without this entry in the
    // log there would be no gifts either.
    EventLog::Good(C::Format(3251, {InheritSystem::active->ImportThings(letter->BonusItems())}), C::Text(3337));
    GameUtil::CurGame()->SaveCurrent();  // the server gives them once
  }
  Common::Emit(NetHandler::EVENT_EMAIL_READ, {email_id});
}

void SEmailRemove::OnDone() { Common::Emit(NetHandler::EVENT_EMAIL_REMOVE, {email_id}); }

// --- The check at the start of a life

void SStartCheck::OnDone() {
  // The number set is one above the server's, 7 after an answer of 6, and it is set before the
  // server is told that the check is done.
  App::Data()->SetSaveVersion(version + 1);
  NetHandler::SendStartCheckRet();
}

// Whoever cannot ask plays on.
void SStartCheck::OnLost() { App::Data()->EmitEvent(DataSystem::EVENT_START_CHECK, {true}); }

// --- Bouts

namespace {
// Whoever stood on a list, by account.
OrderedMap<Ref<PvpData>>& Opponents() {
  static auto& opponents = *new OrderedMap<Ref<PvpData>>;
  return opponents;
}
}  // namespace

void SPvpGetList::OnDone() {
  // Later lists add to the earlier ones and replace only the same accounts, so an opponent from an
  // older list can still be named after the bout.
  for (auto& one : arr) Opponents()[one->rid] = one;
  Common::Emit(NetHandler::EVENT_PVP_LIST, {this});
}
void SPvpGetList::OnRefused() {
  Reply::OnRefused();
  OnLost();
}
void SPvpGetList::OnLost() { Common::Emit(NetHandler::EVENT_PVP_LIST); }
void SPvpFightStart::OnDone() { Common::Emit(NetHandler::EVENT_PVP_FIGHT_START, {this}); }

void SPvpFightEnd::OnDone() {
  // Comes before the event, so that windows which redraw on it find the things already given.
  Reward();
  Common::Emit(NetHandler::EVENT_PVP_FIGHT_END, {this});
}

void SPvpFightEnd::Reward() {
  constexpr int kNone = 2066, kPlace = 3908, kWon = 3907, kLost = 3909, kTitle = 3899, kDefeat = -2;
  auto inherit = InheritSystem::active.Get();
  if (!inherit || !GameUtil::Player()) return;
  const auto things = ThingGetEntry::ListOf(Thing::KnownOf(item));
  // A refusal ends it here: nothing is imported, logged or saved, though OnDone still sends its
  // event.
  if (const std::string refusal = inherit->CheckAddThings(things); !refusal.empty()) return UITip::ShowTip(refusal);
  const Ref<PvpData> opponent = Opponents().Get(other);
  // The things are imported while this list is built, before the entry is logged. `up` counts
  // places from 0, so 4 is shown as 5, and a negative one shows no place.
  const Args what = {opponent ? opponent->ShownName() : C::Text(kNone),
                     things.empty() ? C::Text(kNone) : inherit->ImportThings(things),
                     up < 0 ? "" : C::Format(kPlace, {up + 1})};
  // Only -2 is a defeat. Any other value, -1 included, is logged as won.
  if (up == kDefeat)
    EventLog::Bad(C::Format(kLost, what), C::Text(kTitle));
  else
    EventLog::Good(C::Format(kWon, what), C::Text(kTitle));
  GameUtil::CurGame()->SaveCurrent();  // the server gives them once
}
