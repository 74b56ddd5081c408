/*
 * Leads a life from its opening to its end. OnGameInit readies the systems; OnGameStart loads the
 * slot's record or begins a new life, starts the systems and, for a new life, plays its first
 * year. OnGameOver halts the systems' frames and either offers a revival or goes on to RealOver,
 * which settles the end and saves it. Started decides whether frames reach the systems, overResult
 * holds the reason while an end is open, and ended marks one that is settled, so that a life
 * opened again in that state goes back to its end through EndAgain.
 */
#include "Game/Life/GameSmall.h"

#include "Engine/Audio/AudioSource.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/UI/EventSystem.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/Utility/TilemapMgr.h"
#include "Framework/System/Asset/AssetSystem.h"
#include "Framework/System/SDK/AntiAddict.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/Family.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Log/LogSystem.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(GameSmall, GameBase, maxReviveTimes, tilemapMgr, defaultIcon, storyWindow, gameWindow, SaveSoon, PlayMusic)

namespace {
constexpr double kAutosave = 30;  // seconds

// For steps whose failure mustn't keep the next ones from running: it is logged, and the caller
// hears nothing of it.
template <class Run>
void Logged(const std::string& what, Run run) {
  try {
    run();
  } catch (...) {
    Log::Failure(what);
  }
}
}  // namespace

void GameSmall::OnStartHook() {
  GameBase::OnStartHook();
  handle(Event::RoleSetThing, {this, &GameSmall::OnRoleSetThing});
  handle(Event::RoleRemove, {this, &GameSmall::OnRoleRemove});
  handle(Event::TextLink, {this, &GameSmall::OnTextLink});
  if (!gameWindow.empty()) OpenFirstWindow();
}

void GameSmall::OpenFirstWindow() {
  auto ui = App::UI();
  const bool goesOn = !GetRecord(recIndex).empty() || Family::Of(recIndex).child;
  // The story comes only before a wholly new life; a scene without that window opens gameWindow
  // even then.
  ui->Show(goesOn || !ui->HasWindow(storyWindow) ? gameWindow : storyWindow);
}

// --- The systems

void GameSmall::OnGameInit() {
  Thing::priceRate = C::GlobalFloat(Constant::PriceFactor);
  CalcUtility::Init();
  InitSystems();
  AntiAddict::Init();
  // The hook holds the game weakly, so it can be called when the game is gone; then only the
  // preferences decide the result.
  MainLoop::keep = [self = Weak<GameSmall>(this)] {
    // Comes first, so that what it sets is there when the preferences are written. They are
    // written even when this fails.
    const bool saved = !self || self->SaveCurrent();
    return EncryptedPrefs::Save() && saved;  // also what an earlier life left unsaved, or a fight that is watched
  };
}

void GameSmall::InitSystems() {
  systems.clear();
  for (GameSystem* system : Owner()->GetAllBelow<GameSystem>()) systems.push_back(system);
  for (auto& system : systems) system->_Init();
  // A system sets its Name in _Init, and the order goes by names; sorted before that, all would
  // rank alike.
  OrderYear();
  Common::Emit(eGameSystemInit);
}

// Here as in the other phases the event goes out after the last system had its turn, so a listener
// finds them all started.
void GameSmall::StartSystems() {
  for (auto& system : systems) system->_Start();
  Common::Emit(eGameSystemStart);
}

void GameSmall::UpdateSystems() {
  for (auto& system : systems) system->_Update();
  Common::Emit(eGameSystemUpdate);
}

void GameSmall::StopSystems() {
  for (auto& system : systems) system->_Stop();
  Common::Emit(eGameSystemStop);
}

void GameSmall::OverSystems(const std::string& reason) {
  for (auto& system : systems) system->_Over(reason);
  Common::Emit(eGameSystemOver, {reason});
}

Found<GameSystem> GameSmall::GetSystem(const std::string& name) {
  for (auto& system : systems)
    if (system->Name == name) return system.Get();
  return nullptr;
}

void GameSmall::AddStat(const std::string& name, int amount) {
  // Static, so it counts for the current game; without one the amount is dropped.
  if (auto game = GameUtil::CurGame()) game->SetStat(name, game->GetStat(name) + amount);
}

// --- A life begins

void GameSmall::OnGameStart() {
  stats.Clear();
  // Reset before loading, not after it: EndAgain goes by what ended holds once the record has been
  // read.
  ended = false;
  if (!LoadOrNewGame()) return;
  StartSystems();
  // A loaded life goes on within its year. A new one stands at round -1, and this makes it 0; the
  // systems must have started, since they take their turns in it.
  if (!Loaded) NextRound("");
  CallEvery("SaveSoon", kAutosave, kAutosave);
  PlayMusic();
  App::Data()->InitPayReceipt();
  SDKSystem::Stat(StatKind::StartLevel, {"game"});
  SDKSystem::Stat(StatKind::EnterGame, {GameUtil::PlayerSummary()});
  // Comes last, because an end that is already settled cancels the autosave set up above.
  if (!overResult.empty()) EndAgain();
}

// False when there is no life to go on with. Its record stays as it is.
bool GameSmall::LoadOrNewGame() {
  Loaded = false;
  if (std::string why = OpenSlot(recIndex); !why.empty()) return BackToTitle(why);
  try {
    Loaded = Load(recIndex);
    // Only for a loaded life; NewGame does this itself.
    if (Loaded) TakeProfile();
    return true;
  } catch (...) {
    Log::Failure("opening a life");
    return BackToTitle(C::Text(22503));
  }
}

// The result is false in every case, so that LoadOrNewGame can pass it on. The reason waits in a
// static field, where the title finds it after the change of scene.
bool GameSmall::BackToTitle(const std::string& why) {
  Logged("stopping", [&] { StopSystems(); });
  Started = running = false;
  notice = why;
  App::ChangeScene("login");
  return false;
}

// Each slot may hold somebody else: the account shows whose life it is.
void GameSmall::TakeProfile() {
  auto data = App::Data();
  if (!data->rid().empty()) return;  // the server knows it by a name of its own
  data->SetUserName(PlayerName());
  data->SetUserIcon(PlayerIcon());
  data->SetUserSex(PlayerSex());
}

void GameSmall::NewGame() {
  rowless.Clear();
  hadMods = false;
  const auto ticks = static_cast<uint64_t>(Clock::WallTime() * 1e7);
  seed = (ticks ^ Dice::Other().Next()) >> 1;  // a record keeps whole numbers with a sign
  // Before the player's role is fetched, so that what is drawn from these dice from here on
  // follows from the seed. The shift left at most 63 bits, which fits a signed 64-bit number.
  Dice::Rules().Seed(seed);
  EventLog::SetText("");
  EventLog::SetWaiting({});

  auto data = App::Data();
  data->SetCanInitMoney(CalcInitMoney());
  player = RoleSystem::active->GetRole(GameUtil::PlayerId);
  SetPlayerSex(data->UserSex());
  SetPlayerName(data->UserName());
  SetPlayerIcon(data->UserIcon());
  RenewAds();
  if (data->UserVip()) player->AddMoney(data->moneyBuy);
  if (!data->UserItem().empty()) data->UserAddItem("");
  Common::Emit(Event::GamePlayerInit);
  TakeProfile();  // who carries on has a name already
  // Taken only after the purchase and the listeners of GamePlayerInit, so it is the money the
  // player really begins with.
  data->SetInitMoney(player->Money());
  data->SetInitAge(player->Age());
}

int GameSmall::CalcInitMoney() {
  constexpr int kBase = 2000;
  auto data = App::Data();
  // Summed in 64 bits and brought into int only at the end. Without VIP, with 300 from the
  // counter, 500 from the family and a soul value of 50, it is 2000 + 300 + 500 + 50 = 2850.
  int64_t money = kBase;
  if (data->UserVip()) money += data->moneyBuy;
  money += data->GetItem(Counter::Money);
  if (auto inherit = InheritSystem::active) {
    money += inherit->family.bonusMoney;
    money += inherit->GetSoulValue(ThingFactory::Create(Counter::Money).Get(), "count");
  }
  return ClampToInt(money);
}

bool GameSmall::RenewAds() {
  auto data = App::Data();
  if (!data->AdsEnabled) return false;
  constexpr int kInter = 1, kVideo = 2, kTimes = 3;
  // Set, not added: times left over from before don't pile up.
  data->SetAdsTimes(kInter, kTimes);
  data->SetAdsTimes(kVideo, kTimes);
  return true;
}

// The windows of a life end with it.
void GameSmall::RestartGame() {
  GameUtil::CloseWindows();
  GameBase::RestartGame();
}

void GameSmall::OnGameReset() {
  GameBase::OnGameReset();
  // NextRound adds one first, so the next life begins in year 0.
  round = -1;
  overResult.clear();
  reviveCount = 0;
  if (player) player->OnDispose();
  player = nullptr;
  place = nullptr;
  // With the record gone, the next start in this slot finds no life to load.
  ClearRecord(recIndex);
  CancelCalls("SaveSoon");
  App::Asset()->ClearUnused();
}

void GameSmall::OnGameStop() {
  Logged("stopping", [&] { StopSystems(); });
  // PlayMusic schedules itself anew each time, so without this the next piece would start after
  // the stop.
  CancelCalls("PlayMusic");
  ThingFactory::SetTempIdCounter(0);
}

// What no object of the scene keeps goes with the life.
void GameSmall::OnGameRemove() {
  GameBase::OnGameRemove();
  ThingFactory::SetTempIdCounter(0);
  Thing::priceRate = 0;
  LeaveSlot();
}

// --- A life ends

void GameSmall::OnGameOver(const std::string& reason) {
  Started = false;
  overResult = reason;
  // Saved with the reason set: if the program is left while the choice is open, the next start
  // finds overResult and comes back here through EndAgain.
  SaveCurrent();
  // With maxReviveTimes at 1, the first end passes (0 < 1) and the one after a revival doesn't (1
  // < 1). Age is final, and without a video ready there is nothing to offer.
  const bool mayReturn = reason != "age" && reviveCount < maxReviveTimes && App::UI()->HasWindow("UIRevive") &&
                         SDKSystem::IsAdsReady(AdsType::Video);
  if (mayReturn)
    App::UI()->Show("UIRevive", App::UI()->GetContainer(WindowLevel::Front3)->container());
  else
    RealOver();
}

void GameSmall::RealOver() {
  // Revive has emptied the reason, and the exchange lets only the first call through, so the
  // systems don't settle the same end twice.
  if (overResult.empty() || std::exchange(ended, true)) return;
  // Before the story and the save, so that both can take in what the systems do at the end.
  Logged("over", [&] { OverSystems(overResult); });
  if (auto chronicle = LogSystem::active) Result = chronicle->ShortStory();
  GameUtil::CloseWindows();
  GameBase::OnGameOver(Result);
  CancelCalls("SaveSoon");
  // Together with what the end has given to the account, so that it never counts twice.
  Logged("saving a life", [&] { Save(recIndex, true); });
  EmitSaveCurrent();
  SDKSystem::Stat(StatKind::FinishLevel, {"game"});
}

// The program was left in the middle of the end, or before its last page was read.
void GameSmall::EndAgain() {
  // An end still open is gone through again, with its choice; a settled one only shows its page.
  // The copy keeps the argument apart from overResult, which OnGameOver assigns.
  if (!ended) return OnGameOver(std::string(overResult));
  Started = false;
  CancelCalls("SaveSoon");
  GameBase::OnGameOver(Result);
}

void GameSmall::Revive() {
  Started = true;
  ++reviveCount;
  overResult.clear();
  if (player) {
    // max never lowers a value that is above its limit. Sp is measured by the new Hp, so the order
    // counts: with Hp 0 of 100 and Sp 30, both are set to 100; the other way round Sp would stay
    // at 30.
    player->SetHp(std::max(player->Hp(), player->HpMax()));
    player->SetSp(std::max(player->Sp(), player->Hp()));
    player->SetFp(std::max(player->Fp(), player->FpMax()));
  }
  EventLog::Good(C::Text(4378), C::Text(4379));
}

// --- Frames, focus and quitting

void GameSmall::OnUpdateHook() {
  GameBase::OnUpdateHook();
  if (Started) UpdateSystems();
  // Heard even when Started is false, so the key works on the last page too.
  if (EventSystem::WentDown(EventSystem::Key::Escape)) OnBack();
  if (running && App::Data()->AntiAddictEnabled && App::UI()->IsShowing("UIGame")) AntiAddict::Tick();
}

void GameSmall::OnBack() {
  if (App::UI()->Back()) return;
  if (SDKSystem::canExit()) {
    SaveCurrent();  // the channel may end the program
    return SDKSystem::exit();
  }
  UIDialog::Ask({.text = C::Text(4), .level = WindowLevel::TopMost}, {this, &GameSmall::SaveAndQuit});
}

void GameSmall::OnAppPause(bool paused) {
  // The exchange notes the new state in any case. Only the change into a pause saves, so a second
  // report of the same pause does nothing.
  if (std::exchange(appPaused, paused) == paused || !paused || Over()) return;
  SaveCurrent();
  App::Data()->LastVersion = App::Data()->SaveVersion;
}

void GameSmall::OnAppQuit() { SaveCurrent(); }

void GameSmall::SaveAndQuit() { MainLoop::Leave(); }

// The next piece follows the one that plays; while there is none to hear it tries again later.
void GameSmall::PlayMusic() {
  // A call from outside would otherwise leave the earlier timer running, and two chains of pieces
  // with it.
  CancelCalls("PlayMusic");
  auto sound = App::Sound();
  // With the sound off nothing is scheduled; the music needs another call once it is on.
  if (!sound || !sound->Enabled()) return;
  constexpr int kFirst = 101, kPieces = 6;
  constexpr double kSilence = 2, kLater = 60;
  // Drawn from the other dice, so that music takes nothing from the sequence that the seed gave
  // the rules.
  auto source = sound->PlayMusic(kFirst + Dice::Other().Below(kPieces), "bgm");
  // A clip of 90 seconds brings the next call after 92; without a clip it comes after 60.
  CallLater("PlayMusic", source && source->clip ? source->clip->Length() + kSilence : kLater);
}

// --- The player

std::string GameSmall::PlayerName() { return player->DisplayName(); }
void GameSmall::SetPlayerName(const std::string& name) {
  // Only a name that differs is passed on, so the role's own name isn't stored as a custom one.
  if (name != PlayerName()) player->SetCustomName(name);
}
std::string GameSmall::PlayerIcon() { return player->Icon(); }
void GameSmall::SetPlayerIcon(const std::string& icon) {
  if (icon != PlayerIcon()) player->SetIcon(icon);
}
int GameSmall::PlayerSex() { return player->Sex(); }
void GameSmall::SetPlayerSex(int sex) {
  if (sex != PlayerSex()) player->SetSex(sex);
}

// --- What happens elsewhere

void GameSmall::OnRoleSetThing(Ref<Role> role, Ref<Thing> thing, int added) {
  // Only what the player gains counts, not losses or what others get.
  if (!player || role != player || !thing || added < 1) return;
  if (As<Poison>(thing)) AddStat("poison");
  if (thing->tid == Counter::Money)
    if (auto sound = App::Sound()) sound->PlayEffect(7);
}

void GameSmall::OnRoleRemove(const std::string& id) {
  if (!place) return;
  // A reference, so that the erasing below changes the place's own list.
  auto& present = place->GetRoles();
  auto gone = std::find_if(present.begin(), present.end(), [&](auto& role) { return role && role->id == id; });
  if (gone != present.end()) present.erase(gone);
}

void GameSmall::OnTextLink(const std::string& link, Ref<TextCtrl> text) {
  if (link.empty()) return;  // beside every link
  if (text && text->Owner()->name == "textContent")
    UITip::ShowTip(4513);
  else
    GameUtil::OpenLink(link);
}
