/*
 * Hands out what the server grants: things go to the player, mentions to the account's data and
 * the share bonus to the inheritance. Things that enter the life are followed by Keep, so that
 * they are saved along with it. Answers that bring mentions first report through Answered whether
 * the server spoke, and only then give anything. Purchases and achievements are mostly passed on
 * as events.
 */
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"

namespace {
std::string Counted(const std::string& thingId, int count) {
  return StringUtil::Counted(Thing::GetShowName(thingId), count);
}

void ShowGifts(const std::vector<std::string>& gifts) {
  if (!gifts.empty()) UIDialog::ShowDialog1(C::Format(3596, {C::List(gifts)}));
}

// What the server has given it gives once: the life keeps it from now on.
void Keep() {
  if (auto game = GameUtil::CurGame()) game->SaveCurrent();
}

// "3001-2-5": so many of a thing, or so many up to so many.
std::string GiveOption(const std::string& option) {
  const auto parts = Split(option, "-");
  int count = parts.size() > 1 ? Value(parts[1]).ToInt() : 1;
  // For "3001-2-5" count is 2 and most is 5, so Rand gets a span of 4 from 2, which is 2 to 5. A
  // missing count is 1, and a most that is not above count changes nothing.
  if (const int most = parts.size() > 2 ? Value(parts[2]).ToInt() : 0; most > count)
    count = Common::Rand(most - count + 1, count);
  // Needs a player, which the caller checks. The text is empty when the thing was not added, so it
  // is not listed as a gift.
  return GameUtil::Player()->AddThing(parts[0], count) ? Counted(parts[0], count) : "";
}

void GiveDiamonds(int count) { App::Data()->AddItem(Counter::Mention, count); }

// Codes of these kinds give one thing; of two others, a product as if it had been paid.
struct ExchangeReward {
  int type;
  const char* thing;
  int count;
};
// One row for each type: the search in SExchange does not stop at a match, so a second row would
// be given too, but only the last would be named.
constexpr ExchangeReward kExchangeRewards[] = {
    {1, Counter::Money, 100000},
    {2, Counter::Money, 1000000},
    {3, Counter::Money, 5000000},
    {4, Counter::Money, 10000000},
    {11, "2023", 1},
    {12, "2004", 1},
    {21, "1011", 1},
    {22, "1098", 1},
};
}  // namespace

void SExchange::OnDone() {
  constexpr int kTooNew = 19054;
  auto player = GameUtil::Player();
  // Without a player nothing is given and nothing is said.
  if (!player) return;
  constexpr int kProduct = 4;  // and its number among the products
  const auto& products = App::SDK()->products;
  if (type == 5 || type == 6) {
    // Type 5 is products[1] and type 6 is products[2]; a number past the end of the list pays out
    // nothing.
    if (const auto at = static_cast<size_t>(type - kProduct); at < products.size()) SDKSystem::EmitPay(products[at].id);
    return Keep();
  }
  if (type) {
    std::string given;
    int count = 0;
    for (auto& reward : kExchangeRewards)
      if (reward.type == type && player->AddThing(reward.thing, reward.count))
        given = Thing::GetShowName(reward.thing), count = reward.count;
    Keep();
    // The counts in the table are all above 0, so 0 here means that the type has no row or the
    // thing was not added.
    return count ? UITip::ShowTip(C::Format(3135, {given, count})) : UITip::ShowTip(kTooNew);
  }
  Role::Gifts gifts;
  player->AddThingsByText(Thing::KnownOf(item), &gifts);
  std::vector<std::string> names;
  // Named from the gifts that were filled in, not from the text the server sent.
  for (auto& gift : gifts) names.push_back(Counted(gift->id, gift->Count()));
  if (diam > 0) {
    GiveDiamonds(diam);
    names.push_back(Counted(Counter::Mention, diam));
  }
  if (names.empty()) return UITip::ShowTip(kTooNew);
  EventLog::Good(C::Format(4207, {C::List(names)}), C::Text(4208));
  Keep();
}

void SActDayLogin::OnRefused() { UIDialog::ShowDialog1(C::Format(refusal, {NetHandler::CodeText(code)})); }
void SActDayLogin::OnDone() {
  if (!GameUtil::Player()) return;
  std::vector<std::string> gifts;
  // Groups are split by ";" and one option is drawn from each: "3001-2,3002;3003" gives either of
  // the first two, and 3003 as well.
  for (auto& group : Split(C::Global(Constant::DailyGifts), ";"))
    if (std::string gift = GiveOption(Common::OneOf(Split(group, ","))); !gift.empty()) gifts.push_back(gift);
  if (auto inherit = InheritSystem::active.Get()) inherit->loginBonus = true;
  Keep();
  ShowGifts(gifts);
}

void SActDayShare::OnRefused() { UIDialog::ShowDialog1(C::Format(refusal, {NetHandler::CodeText(code)})); }
void SActDayShare::OnDone() {
  auto inherit = InheritSystem::active.Get();
  // Without an active inheritance there is no bonus, no dialog and no event.
  if (!inherit) return;
  UIDialog::ShowDialog1(C::Format(3595, {inherit->AddBonusMoney(C::Global(Constant::ShareBonus))}));
  Common::Emit("net_day_share");
}

void MentionsReply::OnLost() {
  constexpr int kLater = 19053;
  UITip::ShowTip(kLater);
  // The claim stays open, so that it can be made again.
  Answered(false);
}
void MentionsReply::OnRefused() {
  // A refusal is an answer too: it settles the claim, as a gift does.
  Answered(true);
  UIDialog::ShowDialog1(C::Format(refusal, {NetHandler::CodeText(code)}));
}
void MentionsReply::OnDone() {
  Answered(true);
  const int count = Value(data).ToInt();
  // Nothing to give is no error, so the player hears nothing.
  if (count < 1) return;
  GiveDiamonds(count);
  ShowGifts({Counted(Counter::Mention, count)});
}
void SActDayAds::Answered(bool answered) { App::Data()->FilmAnswered(answered); }
void SActDayWin::Answered(bool answered) { App::Data()->SoulsAnswered(answered); }

void SShopBuy::OnDone() { Common::Emit(NetHandler::EVENT_SHOP_BUY, {pid, item}); }

void SAchGet::OnDone() {
  // Stored before the event, so that listeners find the new states in the account.
  App::Data()->SetAchieveStates(bonus);
  Common::Emit(NetHandler::EVENT_ACH_GET, {bonus});
}
