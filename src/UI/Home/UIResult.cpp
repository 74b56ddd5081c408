/*
 * Shows how a life ended, either the player's own or one received from someone else. ShowOther
 * parks the other life in next_ and opens the window; OnShow moves it to other_, which from then
 * on decides what panels and texts appear. For an own life the score is held against the stored
 * best of its mode and, if higher, saved and celebrated. Events about souls refresh the lines on
 * what stays behind, but only while an own life is on show.
 */
#include "UI/Home/UIResult.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Pictures.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Log/LogSystem.h"
#include "UI/Home/UIResultLog.h"

MEMBERS(UIResult, UIWindow, textReplay, textScore, textYears, textEnd, textStays, textSoul, textName, version,
        newRecord, goMod, goSoul, btnLog, btnShare, goUI, goResult, icon, OnBtnReplay, OnBtnNext, OnBtnHome, OnBtnSoul,
        OnBtnLog, OnBtnScore, OnBtnShare)

void UIResult::OnAwake() {
  UIWindow::OnAwake();
  for (auto* event : {Event::InheritSoul, Event::SoulOver}) handle(event, {this, &UIResult::UpdateSoul});
}

void UIResult::OnStartHook() {
  UIWindow::OnStartHook();
  if (version) version->SetTextRaw(Common::VersionName());
}

void UIResult::OnShow() {
  UIWindow::OnShow();
  // Emptying next_ makes it count for one showing: the next plain Show finds nothing there and
  // falls back to the own life. other_ keeps its value, since OnCancel and UpdateSoul ask for it
  // later.
  other_ = std::exchange(next_, {});
  ShowOwnPanels(!other_);
  // Off for both kinds of life; ShowOwnLife turns it on again for a life with mods.
  if (goMod) goMod->SetActive(false);
  if (other_)
    ShowRecord(*other_);
  else
    ShowOwnLife();
  PopIn();
}

void UIResult::OnHide() {
  UIWindow::OnHide();
  ShowNewRecord(false);
}

void UIResult::ShowOwnLife() {
  // The log window reads this shared store. Clearing it first means that without a game or a log
  // no earlier life is left in it, and the button below hides because the log is empty.
  UIResultLog::wp.Clear();
  auto game = GameUtil::CurGame();
  auto log = LogSystem::active.Get();
  if (game && log) UIResultLog::wp.Set(game->PlayerName(), StripTags(EventLog::Text()), EventLog::Text());
  btnLog->SetActive(!UIResultLog::wp.log.empty());
  textScore->SetTextRaw(windowParam);  // a story may hold a ";"
  textEnd->SetTextRaw(std::string(Trimmed(EventLog::LastYear())));
  textYears->SetTextRaw(log ? log->Story() : "");  // the rest is a tap away
  if (textName && game) textName->SetTextRaw(game->PlayerName());
  if (icon && game && game->player) icon->SetSprite(game->player->IconSprite());
  if (goMod) goMod->SetActive(game && game->WithMods());
  ThankForAd();
  // This must be worked out before SetScore, or the score would be compared with itself. Only a
  // higher score counts: with 120 stored, another 120 is no record and 121 is. A life with mods
  // never sets one.
  const bool best = game && !game->WithMods() && GameBase::GetScore(game->Mode) < game->Score();
  if (best) {
    GameBase::SetScore(game->Score(), game->Mode);
    if (log && log->record) log->NewRecord();
  }
  UpdateSoul();
  ShowHeir();
  ShowNewRecord(best);
  if (auto sound = App::Sound()) sound->PlayEffect(App::Data() && App::Data()->UserSex() == 0 ? "107" : "108");
}

void UIResult::ShowOwnPanels(bool own) {
  for (auto& panel : goUI) panel->SetActive(own);
  for (auto& panel : goResult) panel->SetActive(!own);
}

void UIResult::ShowOther(Other other) {
  // Has to be set before Show, because OnShow is where it is picked up.
  next_ = std::move(other);
  auto ui = App::UI();
  ui->Show("UIResult", ui->GetContainer(WindowLevel::Front1)->container(), "UIResultOther");
}

// Others may have written markup; the lines are ours.
static std::string PlainLines(const std::string& text) {
  // Cleaned line by line and joined again, so the breaks between lines stay whatever PlainText
  // does within one.
  auto lines = Split(text, "\n");
  for (std::string& line : lines) line = PlainText(line);
  return Join("\n", lines);
}

void UIResult::ShowRecord(const Other& other) {
  // With an empty record, or when nothing comes back from reading it, text 19004 stands in for the
  // story; name and icon are still set.
  auto life = other.record.empty() ? nullptr : Serialization::Received(other.record, "the life of another");
  textScore->SetTextRaw(life ? PlainLines(LogSystem::MakeShortStoryFromRec(life, other.name)) : C::Text(19004));
  // These may still hold the lines of an own life shown earlier.
  for (auto& own : {textEnd, textYears}) own->SetTextRaw("");
  btnLog->SetActive(false);
  ShowNewRecord(false);
  if (textName) textName->SetTextRaw(other.name);
  if (icon) icon->SetSprite(GameUtil::NamedIcon(other.icon, other.name));
}

void UIResult::OnCancel() {
  // For the own life a cancel does nothing, so the window stays open.
  if (other_) Hide();
}

void UIResult::ShowNewRecord(bool on) {
  // The tween loops until it is killed, so an old one goes before a new one starts. The kill can
  // catch it anywhere between 1 and 1.2, hence the scale is set back as well.
  Tween::Kill(newRecord.Get());
  newRecord->SetActive(on);
  newRecord->SetScale({1, 1});
  if (on) Tween(newRecord.Get()).Scale(1.2f, 0.3).Scale(1, 0.5).Loop();
}

// What becomes of the child is one tap away.
void UIResult::ShowHeir() {
  // An empty name means there is no child to go on with, and the button gets its general text.
  const std::string heir = InheritSystem::active ? InheritSystem::active->family.ChildName() : "";
  if (textReplay) textReplay->SetTextRaw(heir.empty() ? C::Text(20506) : C::Format(28081, {heir}));
}

// Whoever sees an advertisement between two lives takes something along for it.
void UIResult::ThankForAd() {
  constexpr int kMore = 4497;
  auto inherit = InheritSystem::active.Get();
  if (!inherit || !App::Data()->ShowInterAd()) return;
  // The money is added while the text is being made, and the dialog names the amount that
  // AddBonusMoney returns.
  UIDialog::ShowDialog1(C::Format(kMore, {inherit->AddBonusMoney(C::Global(Constant::InterstitialMoney))}));
}

// Mentions buy remembrances, and those say what goes along with the child.
void UIResult::UpdateSoul() {
  // The events can also arrive while the window is inactive or shows another's life, and neither
  // has a use for these lines.
  if (other_ || !Owner()->Active()) return;
  auto inherit = InheritSystem::active.Get();
  const auto stays = inherit ? inherit->StaysBehind() : std::vector<std::string>();
  textStays->Owner()->SetActive(!stays.empty());
  textStays->SetTextFormat({inherit ? inherit->family.ChildName() : "", C::List(stays)});
  const int souls = inherit ? inherit->SoulValue() : 0;
  if (goSoul) goSoul->SetActive(souls >= 1);
  // The cap starts at 99 itself: 98 reads "98", 99 already reads "99+".
  if (textSoul) textSoul->SetTextFormatId(28080, {souls >= 99 ? "99+" : std::to_string(souls)});
}

std::string UIResult::StripTags(const std::string& text) {
  // The order of the three tests drops both brackets: the flag goes up before the copy and down
  // after it. "a<b>c</b>" becomes "ac". A "<" that is never closed drops the rest of the text.
  std::string out;
  bool tag = false;
  for (char c : text) {
    if (c == '<') tag = true;
    if (!tag) out += c;
    if (c == '>') tag = false;
  }
  return out;
}

void UIResult::OnBtnReplay() {
  // OnHide stops the looping tween of the record before the replay is announced.
  Hide();
  Common::Emit(Event::GameReplay);
}

void UIResult::OnBtnHome() {
  Hide();
  // The life is closed while its scene is still there; without a game only the scene changes.
  if (auto game = GameUtil::CurGame()) game->CloseLife();
  App::ChangeScene("login");
}

void UIResult::OnBtnSoul() { GameUtil::OpenSoul(); }
void UIResult::OnBtnLog() { GameUtil::ShowWindow("UIResultLog"); }

void UIResult::OnBtnShare() {
  // Taken from the control itself, so what is shared is the story on show, the player's or
  // another's, without its markup.
  GameUtil::Share(StripTags(textScore->t().text()), {this, [] { UITip::ShowTip(4730); }});
}
