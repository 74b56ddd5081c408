/*
 * Keeps what an account owns apart from the life that is being played: items, money, vip, scores,
 * stats and achievements. The values stored at the top level belong to whoever is here now.
 * ChangeAccount files them under the old rid through PutAway and merges those of the new one
 * through TakeOut. Gains of items, and vip when it is new, are also passed to the running life's
 * player, if there is one.
 */
#include "Game/Account/DataSystem.h"

#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"

// DoVerifyReceipt stands among the fields here; CancelCalls and CallLater refer to it by this
// name, so a new name has to change in all these places.
MEMBERS(DataSystem, BaseDataSystem, server, commonConfigPath, rankVersion, version, achieveVersion, moneyBuy,
        maxAdsScore, adsDayMax, DoVerifyReceipt)

namespace {
// The stats are stored as user_stat0 to user_stat11. Putting away, taking out and clearing all run
// up to this number.
constexpr int kStats = 12;

Found<Role> Player() {
  auto game = GameUtil::CurGame();
  return game ? game->player.Get() : nullptr;
}

std::string AchieveKey(const std::string& name, const std::string& state) {
  return state.empty() ? name : name + "_" + state;
}

void UnlockSoul(const std::string& id) {
  auto inherit = InheritSystem::active.Get();
  if (auto soul = inherit ? inherit->GetSoul(id) : nullptr) soul->SetOwned(true);
}

void ResetSouls() {
  if (auto* inherit = InheritSystem::active.Get()) inherit->ResetSoul();
}

// Adds what one copy changed to what the other has stored, item by item: with 5 before, 7 here and
// 4 there, the result is 4 + 7 - 5 = 6. The sum is made in 64 bits and then clamped to an int.
std::string JoinItems(const std::string& before, const std::string& mine, const std::string& theirs) {
  auto all = GameUtil::ParseCounts(theirs, '-');
  for (auto& [items, sign] : {std::pair(before, -1), {mine, 1}}) {
    const auto counts = GameUtil::ParseCounts(items, '-');
    for (auto [id, count] : counts.Each()) all[id] = ClampToInt(int64_t{all[id]} + sign * count);
  }
  return GameUtil::JoinCounts(all, '-');
}

std::string JoinMoney(const std::string& before, const std::string& mine, const std::string& theirs) {
  // Two copies can spend the same money: from 100, with 40 left here and 50 there, the sum is 50 +
  // 40 - 100 = -10, which becomes 0.
  return NumberText(std::max<int64_t>(0, Value(theirs).ToLong() + Value(mine).ToLong() - Value(before).ToLong()));
}
}  // namespace

// Another running copy of the game may earn and spend meanwhile, too.
void DataSystem::ShareAccountWithCopies() {
  EncryptedPrefs::Share("item", JoinItems);
  EncryptedPrefs::Share("money", JoinMoney);
}

void DataSystem::SetUserItem(const std::string& items) {
  auto gained = GameUtil::ParseCounts(items, '-');
  const auto before = GameUtil::ParseCounts(UserItem(), '-');
  // Leaves the change of each item in gained: from 3 to 5 is 2, and one that the new text leaves
  // out becomes negative.
  for (auto [id, count] : before.Each()) gained[id] -= count;
  EncryptedPrefs::SetString("item", items);
  // No change must not be passed on, because UserAddItem takes an empty text for all items of the
  // account.
  if (std::string text = GameUtil::JoinCounts(gained, '-'); !text.empty()) UserAddItem(text);
}

int DataSystem::GetItem(const std::string& id) { return GameUtil::ParseCounts(UserItem(), '-').Get(id); }

void DataSystem::SetItem(const std::string& id, int count) {
  auto all = GameUtil::ParseCounts(UserItem(), '-');
  all[id] = count;
  SetUserItem(GameUtil::JoinCounts(all, '-'));
}

void DataSystem::AddItem(const std::string& id, int amount) { SetItem(id, Common::SaturatingAdd(GetItem(id), amount)); }

void DataSystem::AddItems(const std::string& items) {
  // An empty text would make UserAddItem below give the life everything that the account has.
  if (items.empty()) return;
  auto all = GameUtil::ParseCounts(UserItem(), '-');
  const auto gained = GameUtil::ParseCounts(items, '-');
  for (auto [id, count] : gained.Each()) all[id] = GameUtil::AddClamp(all[id], count);
  // Written directly, since SetUserItem would give the life the same gain once more.
  EncryptedPrefs::SetString("item", GameUtil::JoinCounts(all, '-'));
  UserAddItem(items);
}

void DataSystem::UserAddItem(const std::string& items) {
  auto player = Player();
  if (!player) return;
  auto given = GameUtil::ParseCounts(items.empty() ? UserItem() : items, '-');
  given.Remove(Counter::Mention);  // those belong to no life
  if (!given.Empty())
    OnOnePage("the items of the account",
              [&] { player->AddThingsByText(Thing::KnownOf(GameUtil::JoinCounts(given, '-'))); });
}

void DataSystem::SetMoney(int money) {
  Store("money", money);
  Common::Emit(Event::PayMoney, {money});
}

// Life and account are saved together: the money is on one side or on the other.
int DataSystem::TakeMoney(int most) {
  auto player = Player();
  if (!player || !GameUtil::CanKeep()) return 0;
  const int before = player->Money();
  player->AddMoney(std::clamp(most, 0, Money()));
  // The account pays what really arrived: if 100 are offered and the life takes 60, it loses 60.
  const int came = player->Money() - before;  // a life may refuse some
  if (came < 1) return 0;
  SetMoney(Money() - came);
  GameUtil::CurGame()->SaveCurrent();
  return came;
}

void DataSystem::SetUserVip(bool vip) {
  // Setting the same value again ends here, so the money for becoming vip isn't paid twice in a
  // row.
  if (vip == UserVip()) return;
  Store("vip", vip);
  if (auto player = vip ? Player() : nullptr) player->AddMoney(moneyBuy);
}

void DataSystem::SetUserRecTimes(int times) {
  Store("rec_times", times);
  Common::Emit(Event::UserRecTimes, {times});
}

std::string DataSystem::GetUserStat(int index, const std::string& missing) {
  return EncryptedPrefs::GetString("user_stat" + std::to_string(index), missing);
}
void DataSystem::SetUserStat(int index, const std::string& text) {
  EncryptedPrefs::SetString("user_stat" + std::to_string(index), text);
}

void DataSystem::Guide(int step) {
  if (step != GuideStep()) return;
  auto ui = App::UI();
  if (step == 0 && ui->HasWindow("UIDialogUserEdit"))
    ui->Show("UIDialogUserEdit", ui->GetContainer(WindowLevel::Front1)->container());
  if (step == 1 && ui->HasWindow("UIGuide")) ui->Show("UIGuide");
}

// --- Whose turn it is

namespace {
// What belongs to those who aren't here now, by account, and who was here last.
constexpr char kWaiting[] = "accounts", kLast[] = "acc_last";
// Gives a newly parsed copy, so changes to it are lost unless the caller writes it back under
// kWaiting. What is missing or can't be read becomes an empty object.
Ref<JsonObject> Waiting() {
  const std::string stored = EncryptedPrefs::GetString(kWaiting);
  auto waiting = stored.empty() ? nullptr : Json::ParseObject(stored, kWaiting);
  return waiting ? waiting : Make<JsonObject>();
}
}  // namespace

bool DataSystem::IsVip(const std::string& account) {
  const bool theirs = account == rid() || rid().empty();  // what nobody's device holds goes to whoever comes first
  return (theirs && UserVip()) || Waiting()->Get(account)["vip"].ToInt() == 1;
}

void DataSystem::ChangeAccount(const std::string& id) {
  if (id == rid()) return;
  // PutAway needs the old rid and TakeOut the new one, hence the order around SetRid. What was
  // gained without an account isn't put away and is joined with that of whoever comes next.
  if (!rid().empty()) PutAway();
  SetRid(id);
  if (!id.empty()) TakeOut();
  // Receipts wait for the account that paid them, so one of the newcomer's may be due now.
  if (receiptsInited) DoVerifyReceipt();
}

void DataSystem::PutAway() {
  auto waiting = Waiting(), own = Make<JsonObject>({{"money", Money()},
                                                    {"vip", Int("vip")},
                                                    {"noads", static_cast<int>(SDKSystem::NoAds())},
                                                    {"item", UserItem()},
                                                    {"score", GetScore("0")}});
  for (int i = 0; i < kStats; ++i) own->Set("stat" + std::to_string(i), GetUserStat(i));
  waiting->Set(rid(), own);
  // Written before the values are emptied below, so what they held is already in the list.
  EncryptedPrefs::SetString(kWaiting, Json::Write(waiting));
  EncryptedPrefs::SetString(kLast, rid());
  SetMoney(0);
  SetUserVip(false);
  SDKSystem::NoAds(false);
  EncryptedPrefs::SetString("item", "");
}

// The life that runs had its share when this was new. What the server owes belongs to who was here last until somebody
// else comes: lives are lived without a login, too.
void DataSystem::TakeOut() {
  auto waiting = Waiting();
  auto own = waiting->Object(rid()), last = waiting->Object(EncryptedPrefs::GetString(kLast));
  for (const char* what : {kSoulsWaiting, kFilmsWaiting}) {
    // The comma keeps both steps under one condition. If the last account was owed 3 and the new
    // one has 2 on file, 3 are filed for the last, the count drops to 0 and then becomes 2. When
    // the same account returns, its count just stays.
    if (last && last != own) last->Set(std::string_view(what), Int(what)), Store(what, 0);
    if (own) Store(what, Common::SaturatingAdd(Int(what), own->Int(std::string_view(what))));
  }
  if (own) {
    // Money adds up, of the scores the higher one stays, and stats fill places that are empty.
    SetMoney(GameUtil::AddClamp(Money(), own->Int("money")));
    // Stored directly, as SetUserVip would pay moneyBuy to the running life again.
    if (own->Int("vip") == 1) Store("vip", 1);
    if (own->Int("noads") == 1) SDKSystem::NoAds(true);
    EncryptedPrefs::SetString("item", GameUtil::MoreOfEach(UserItem(), own->Text("item")));
    SetScore(std::max(GetScore("0"), own->Long("score")), "0");
    for (int i = 0; i < kStats; ++i)
      if (GetUserStat(i).empty()) SetUserStat(i, own->Text("stat" + std::to_string(i)));
    // What was on file is at the top level now; left here, it would be added a second time at the
    // next return.
    waiting->Remove(rid());
  }
  // Needed without an own entry too, because the loop above may have filed a debt for the last
  // account.
  EncryptedPrefs::SetString(kWaiting, Json::Write(waiting));
}

void DataSystem::RemoveAccount() {
  const std::string gone = rid();
  // Empties the rid, which is why it was copied first, and files the account's goods once more.
  // The removal therefore has to come after it.
  ChangeAccount("");
  auto waiting = Waiting();
  waiting->Remove(gone);
  EncryptedPrefs::SetString(kWaiting, Json::Write(waiting));
  EncryptedPrefs::SetString(kLast, "");
  // ChangeAccount leaves these counts alone when nobody follows, so they would pass to the next
  // account.
  for (const char* what : {kSoulsWaiting, kFilmsWaiting}) Store(what, 0);
}

void DataSystem::ClearUser() {
  log("clear user");
  ChangeAccount("");
  ClearScores();
  ResetSouls();
}

void DataSystem::CheckUserVersion(int newVersion) {
  // An equal or lower version keeps the scores and stats; a higher one clears them and is stored.
  if (UserVersion() >= newVersion) return;
  ClearScores();
  SetUserVersion(newVersion);
}

void DataSystem::ClearScores() {
  SetScore(0, "0");
  for (int i = 0; i < kStats; ++i) SetUserStat(i, "");
}

void DataSystem::SetAchieveState(const std::string& name, const std::string& state) {
  achieveStates.push_back(AchieveKey(name, state));
  if (name == "s") UnlockSoul(state);
}

bool DataSystem::GetAchieveState(const std::string& name, const std::string& state) {
  return std::find(achieveStates.begin(), achieveStates.end(), AchieveKey(name, state)) != achieveStates.end();
}

void DataSystem::SetAchieveStates(const std::string& states) {
  achieveStates = states.empty() ? std::vector<std::string>() : Split(states, ";");
  ResetSouls();
  // AchieveKey puts "s_" before a soul's id, and substr(2) takes it off again: "s_12" unlocks soul
  // 12.
  for (auto& state : achieveStates)
    if (state.starts_with("s_")) UnlockSoul(state.substr(2));
}

std::string DataSystem::GetNetApiVersion(const std::string& name, bool versioned) {
  if (!versioned) return name;
  // With a rankVersion of "v2", the name "/top" becomes "v2/top", or ".testv2/top" in a test
  // version.
  return (App()->testVersion ? ".test" : "") + rankVersion + name;
}

std::string DataSystem::GetErrorRec() { return GameSmall::GetRecord(GameSmall::recIndex); }

std::string DataSystem::GetErrorData() {
  auto game = GameUtil::CurGame();
  return game ? game->Save(GameSmall::recIndex, false) : "";
}
