/*
 * Shows the settings and applies them, and lets the player replace words of the game. Sound,
 * battle display and margins take effect as soon as they are touched, while the healing ratio
 * waits for OnBtnOK. The wording part is a chain of dialogs started by cmdEditName: each step
 * opens an input whose callback is the next step and reads the shared UIDialogInput::input.
 */
#include "UI/Settings/UIDialogSet.h"

#include <cmath>

#include "Engine/Graphics/Screen.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Toggle.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Tips.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "UI/Login/UILoginMain.h"

MEMBERS(UIDialogSet, UIWindow, toggleSound, toggleBattle, inputAutoCureHpRatio, sliderUI, textVersion, goTest,
        goPrivacy, maxPadding, OnBtnSound, OnBtnBattle, OnBtnOK, cmdPrivacy, CmdTest, cmdEditName)

namespace {
// The field speaks of percent.
int Percent(const std::string& text) { return std::clamp(Value(text).ToInt(), 0, 100); }
}  // namespace

void UIDialogSet::OnStartHook() {
  UIWindow::OnStartHook();
  inputAutoCureHpRatio->onEndEdit.Add(this, &UIDialogSet::OnRatioEdited);
  sliderUI->onValueChanged.Add(this, &UIDialogSet::OnPadding);
}

void UIDialogSet::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // Setting the controls can call their change handlers. While this flag is up those return at
  // once, so opening the window neither saves anything nor starts the music.
  showing = true;
  toggleSound->SetIsOn(App::Sound()->Enabled());
  toggleBattle->SetIsOn(App::Data()->ShowBattle());
  // Rounded, not cut: a ratio held as slightly less than 0.29 still reads 29.
  inputAutoCureHpRatio->SetText(std::to_string(std::lround(App::Data()->AutoCureHpRatio() * 100)));
  const auto padding = App::UI()->userPadding();
  // The opposite of OnPadding: with a maxPadding of 100, 30 pixels put the slider at 0.3. The x
  // value is enough, as OnPadding sets both alike.
  sliderUI->SetValue(padding ? padding->x / static_cast<float>(std::max(1, maxPadding)) : 0);
  showing = false;
  goTest->SetActive(App::Instance()->testVersion);
  goPrivacy->SetActive(SDKSystem::needAgree());
  textVersion->SetTextRaw(Common::VersionName());
}

void UIDialogSet::OnBtnSound(bool on) {
  if (showing) return;
  App::Sound()->SetEnabled(on);
  // Music is started again when sound comes on and a game is running.
  if (auto game = GameUtil::CurGame(); game && on) game->PlayMusic();
}

void UIDialogSet::OnBtnBattle(bool on) {
  if (!showing) App::Data()->SetShowBattle(on);
}

void UIDialogSet::OnRatioEdited(const std::string& text) {
  // Just tidies the field, so that 150 turns into 100. Nothing is stored before OnBtnOK.
  inputAutoCureHpRatio->SetText(std::to_string(Percent(text)));
}

void UIDialogSet::OnPadding(float value) {
  if (showing) return;
  const float pixels = value * static_cast<float>(maxPadding);
  App::UI()->setUserPadding(Vec2{pixels, pixels});
}

void UIDialogSet::OnBtnOK() {
  // Read and clamped again from the field, so the result does not depend on OnRatioEdited having
  // run. 35 is stored as 0.35.
  App::Data()->SetAutoCureHpRatio(static_cast<float>(Percent(inputAutoCureHpRatio->GetText())) / 100);
  Hide();
}

void UIDialogSet::cmdPrivacy() { UILoginMain::OpenAgreement(1); }
void UIDialogSet::CmdTest() { GameUtil::ShowWindow("UIErrorRec"); }

// --- Words

void UIDialogSet::cmdEditName() {
  // The order of the entries must match the cases in OnWordingChosen.
  GameUtil::ShowMenu(C::Text(4756), C::Text(4759), {C::Text(4757), C::Text(4758), C::Text(3682)},
                     {this, &UIDialogSet::OnWordingChosen});
}

void UIDialogSet::OnWordingChosen(int entry) {
  switch (entry) {
    case 0: return CopyWording();
    case 1: return PasteWording();
    default: return AskWhichText();
  }
}

void UIDialogSet::CopyWording() {
  Screen::SetClipboard(Common::Replaces().Export());
  UITip::ShowTip(4760);
}

void UIDialogSet::PasteWording() {
  // The clipboard is offered as the starting text, so the player can look at it or alter it before
  // TakeWording reads it.
  UIDialogInput::ShowInput(C::Text(4756), C::Text(4758), Screen::Clipboard(), {this, &UIDialogSet::TakeWording}, 0);
}

void UIDialogSet::TakeWording() {
  auto& words = Common::Replaces();
  int count = 0;
  try {
    // An empty input imports nothing; the words already there are counted and saved as they are.
    if (!UIDialogInput::input.empty()) words.Import(UIDialogInput::input);
    count = words.Count();
    words.Save();
  } catch (const std::exception&) {  // no such code: nothing has changed
  }
  UITip::ShowTip(C::Format(4761, {count}));
}

void UIDialogSet::AskWhichText() {
  UIDialogInput::ShowInput(C::Text(4756), C::Text(4762), "", {this, &UIDialogSet::AskForWords}, 0);
}

void UIDialogSet::AskForWords() {
  // Copied, because the next dialog uses the same shared input for the new words. The callback
  // keeps its own copy of the id for ChangeText.
  const std::string id = UIDialogInput::input;
  // An unknown id ends the chain without a word.
  if (!Common::HasTextId(id)) return;
  UIDialogInput::ShowInput(id, Common::GetText(id, Common::CurrentLanguage(), false), C::Text(id),
                           {this, [this, id] { ChangeText(id); }}, 0);
}

void UIDialogSet::ChangeText(const std::string& id) {
  const std::string words = UIDialogInput::input;
  // Words that fail the name check are refused with a tip, and the old ones stay.
  if (!C::IsValidName(words)) return GameUtil::TipBadName();
  Common::Replaces().SetReplace(id, words, true);
  UITip::ShowTip(3688);
}
