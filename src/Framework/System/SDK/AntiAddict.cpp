/*
 * Counts the time played, finds out who plays, and limits what somebody under age may do. Init
 * loads the saved times; Tick passes time on in steps to AddTime, which asks an unknown player for
 * a real name and turns a known minor away. Registration, age group and payment limits are worked
 * out from Age() afresh at each call. CheckRealName stores nothing of the identity: that takes
 * SetRealName, while an age that the channel told comes in through SetAge.
 */
#include "Framework/System/SDK/AntiAddict.h"

#include "Engine/Core/Clock.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/HttpUtility.h"
#include "Framework/System/Base/BaseDataSystem.h"
#include "Framework/System/SDK/IdentityNumber.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"

namespace {
constexpr int kAdult = 18;
constexpr float kTick = 5;        // seconds
constexpr float kGuestLimit = 0;  // that somebody unknown may play

float playTime = 0, dayTime = 0, tickTime = 0;
bool ticked = false;
// Init leaves this alone, so a guest who was asked is not asked again in the next game, until
// AskMinorsAgain, SetRealName or SetAge clears it.
bool realNameAsked = false;
bool minorBefore = false;  // as the channel said in an earlier run, and nobody has said anything newer
bool mustAnswer = false;
GameCallback& WhenKnown() {
  static auto& known = *new GameCallback;
  return known;
}
Weak<UIDialog> minorDialog;
std::map<std::string, std::string>& PendingChecks() {  // what the server called a check that it has not finished
  static auto& checks = *new std::map<std::string, std::string>;
  return checks;
}

int ThisMonth() {
  // Counting years as twelve months keeps the number rising across New Year: December 2023 gives
  // 24288, January 2024 gives 24289.
  const DateTime now = DateTime::Local(Common::UnixTime());
  return now.year * 12 + now.month;
}
int PaidThisMonth() {
  return EncryptedPrefs::GetInt("RealName_Month") == ThisMonth() ? EncryptedPrefs::GetInt("RealName_MonthPay") : 0;
}

int Age() {
  // A told age goes before the day of birth. The result 0 means unknown, as when neither is
  // stored.
  if (const int told = EncryptedPrefs::GetInt("RealName_Age"); told > 0) return told;
  const std::string birth = EncryptedPrefs::GetString("RealName_Birth");  // "19900102"
  if (birth.size() != 8) return 0;
  return IdentityNumber::AgeOf(
      {std::stoi(birth.substr(0, 4)), std::stoi(birth.substr(4, 2)), std::stoi(birth.substr(6))});
}

// The life is saved on the way out.
void TurnAway() {
  constexpr int kNotNow = 4768;
  // AddTime comes here at every step while a minor plays, so a dialog that still shows is left as
  // it is.
  if (minorDialog && minorDialog->IsShowing()) return;
  minorDialog = UIDialog::ShowDialog1(kNotNow, -1, 0, {nullptr, [] { MainLoop::Quit(); }}, WindowLevel::Front4).Get();
}
}  // namespace

// The day of birth says by itself how old somebody is; an age that the channel told never grows.
void AntiAddict::AskMinorsAgain() {
  const int told = EncryptedPrefs::GetInt("RealName_Age");
  // A told 17 sets this; a told 18, or none at all, does not. While it is set, AddTime treats the
  // player as unknown and asks at every step, until SetAge or a SetRealName with a readable number
  // clears it.
  minorBefore = told > 0 && told < kAdult;
  realNameAsked = false;
}

void AntiAddict::Init() {
  playTime = EncryptedPrefs::GetFloat("Addict_PlayTime");
  dayTime = EncryptedPrefs::GetFloat("Addict_DayTime");
  tickTime = 0;
  ticked = false;
}

void AntiAddict::Tick() {
  // The first frame after Init adds no time but runs the check at once, instead of five seconds
  // later.
  if (!std::exchange(ticked, true)) return AddTime(0);
  tickTime += Clock::Delta();
  if (tickTime < kTick) return;
  // Subtracting keeps the surplus: 5.02 seconds leave 0.02 for the next step.
  tickTime -= kTick;
  AddTime(kTick);
}

void AntiAddict::AddTime(float seconds) {
  if (IsRegistered() && !minorBefore) {
    dayTime += seconds;
    EncryptedPrefs::SetFloat("Addict_DayTime", dayTime);
    if (GetAgeGroup() != AgeGroup::Adult) TurnAway();
    return;
  }
  playTime += seconds;
  EncryptedPrefs::SetFloat("Addict_PlayTime", playTime);
  // With a limit of 0 even the first call, which adds nothing, asks. The exchange makes it a
  // single question for a guest, while minorBefore repeats it at each step.
  if (playTime >= kGuestLimit && (!std::exchange(realNameAsked, true) || minorBefore)) ShowRealName({}, true);
}

// --- Who it is

bool AntiAddict::IsRegistered() { return Age() > 0; }
std::string AntiAddict::GetPi() { return EncryptedPrefs::GetString("RealName_Pi"); }

void AntiAddict::SetRealName(const std::string&, const std::string& number, const std::string& pi) {
  realNameAsked = false;
  if (auto birth = IdentityNumber::BirthOf(number)) {
    // Age() prefers a told age, so that of the former minor is set to 0 here; otherwise the new
    // birth would have no effect.
    if (minorBefore) SetAge(0);
    // Padded to eight digits, since Age() cuts at fixed places and takes any other length as
    // unknown.
    EncryptedPrefs::SetString("RealName_Birth", Common::PadLeft(birth->year, 4) + Common::PadLeft(birth->month, 2) +
                                                    Common::PadLeft(birth->day, 2));
  }
  if (!pi.empty()) EncryptedPrefs::SetString("RealName_Pi", pi);
}

void AntiAddict::SetAge(int age) {
  realNameAsked = minorBefore = false;
  EncryptedPrefs::SetInt("RealName_Age", age);
}

AgeGroup AntiAddict::GetAgeGroup() {
  const int age = Age();
  // An unknown player has age 0, counts as a Child and so may not pay.
  return age < 8 ? AgeGroup::Child : age < 16 ? AgeGroup::Teen : age < kAdult ? AgeGroup::Young : AgeGroup::Adult;
}

void AntiAddict::ShowRealName(GameCallback known, bool must) {
  if (SDKSystem::useAntiAddict()) return SDKSystem::ShowCheckRealName(known, must);
  auto ui = App::UI();
  if (checkServer.empty() || !ui->HasWindow("UIRealName")) return void(known());  // nobody can check it
  mustAnswer = must;
  WhenKnown() = known;
  ui->Show("UIRealName", ui->GetContainer(WindowLevel::Front4)->container());
}

bool AntiAddict::MustAnswer() { return mustAnswer; }
// Emptied before it is called, so that it runs once and may itself set a new one through
// ShowRealName.
void AntiAddict::Answered() { std::exchange(WhenKnown(), {})(); }

bool AntiAddict::ShouldConnect() { return !SDKSystem::useAntiAddict() && (!IsRegistered() || !GetPi().empty()); }

// --- The check

RealNameResult AntiAddict::Validate(const std::string& name, const std::string& number) {
  if (CharCount(Trimmed(name)) < 2) return RealNameResult::NameInvalid;
  return IdentityNumber::IsValid(Trimmed(number)) ? RealNameResult::OK : RealNameResult::IDInvalid;
}

namespace {
void Verify(const std::string& name, const std::string& number, GameCallback cb) {
  const std::string key = name + number;
  const auto pending = PendingChecks().find(key);
  const bool known = pending != PendingChecks().end();
  Form form;
  // A check that the server has not finished is asked about by the server's own name for it, with
  // an empty id. Any code but 0 and 1 forgets that name, and the next try sends the real data
  // again.
  form.Add("name", known ? pending->second : name).Add("id", known ? "" : number).Add("device_id", Common::DeviceUid());
  HttpUtility::Post(AntiAddict::checkServer + "/addict/check/", std::move(form),
                    [key, cb](const std::string& error, Ref<JsonObject> reply) {
                      if (!reply) return void(cb({RealNameResult::NoAnswer, error}));
                      const int code = reply->Has("code") ? reply->Int("code") : -1;
                      if (code == 1) {
                        PendingChecks()[key] = reply->Text("ai");
                        cb({RealNameResult::Wait, reply->Text("ai")});
                      } else if (code == 0) {
                        cb({RealNameResult::OK, reply->Text("pi")});
                      } else {
                        PendingChecks().erase(key);
                        cb({RealNameResult::Fail, std::to_string(code)});
                      }
                    });
}
}  // namespace

void AntiAddict::CheckRealName(const std::string& typedName, const std::string& typedNumber, GameCallback cb) {
  const std::string name(Trimmed(typedName)), number(Trimmed(typedNumber));
  if (auto result = Validate(name, number); result != RealNameResult::OK) return void(cb({result}));
  auto account = App::Data<BaseDataSystem>();
  const auto reviewer = testIdentities.find(number);
  if (!account->TestISBN || reviewer == testIdentities.end() || reviewer->second.name != name)
    return Verify(name, number, cb);
  // The server is asked about the shared review identity if there is one, and the level is set
  // before the caller hears OK.
  Verify(reviewName.empty() ? name : reviewName, reviewName.empty() ? number : reviewNumber,
         {account.Get(), [cb, level = reviewer->second.level](RealNameResult result, const Value& text) {
            if (result == RealNameResult::OK) App::Data<BaseDataSystem>()->InitPlayerISBN(level);
            cb({result, text});
          }});
}

// --- What one may pay

bool AntiAddict::CanPay(int amount) {
  const int sum = amount + PaidThisMonth();
  switch (GetAgeGroup()) {
    case AgeGroup::Child: return false;
    // Both limits include the new payment: a Teen who has paid 160 may pay 40 more, but not 50,
    // since 210 is over 200.
    case AgeGroup::Teen: return amount <= 50 && sum <= 200;
    case AgeGroup::Young: return amount <= 100 && sum <= 400;
    default: return true;
  }
}

void AntiAddict::AddPay(int amount) {
  // The sum goes first: PaidThisMonth compares the stored month, and writing that before would
  // carry last month's sum into this one.
  EncryptedPrefs::SetInt("RealName_MonthPay", PaidThisMonth() + amount);
  EncryptedPrefs::SetInt("RealName_Month", ThisMonth());
}
