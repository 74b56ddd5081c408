#include "UI/Home/UIStory.h"

#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"

MEMBERS(UIStory, UIWindow, textStory, storyInterval, btnSkip, sound, imageAge, textAge18, ShowEnd, OnBtnAgeTip,
        StartStory, NextLetter, TellAll)
MEMBERS(UIGuide, UIWindow)

void UIStory::OnShow() {
  UIWindow::OnShow();
  ended = false;
  textStory->SetTextRaw("");
  btnSkip->SetActive(App::Data() && App::Data()->GuideStep() > 0);  // who has played before need not wait
  if (sound) sound->SetActive(App::Sound() && App::Sound()->MusicEnabled());
  if (imageAge) imageAge->SetEnabled(false);
  textAge18->Owner()->SetActive(true);
  CancelCalls();
  CallLater("StartStory", 2);
}

void UIStory::StartStory() {
  story = C::Text(3061);
  shown = 0;
  CancelCalls("NextLetter");
  CallEvery("NextLetter", 0, storyInterval);
}

void UIStory::NextLetter() {
  textStory->SetTextRaw(std::string(CutUtf16(story, 0, ++shown)));
  if (shown < Utf16Length(story)) return;
  CancelCalls("NextLetter");
  btnSkip->SetActive(true);
}

void UIStory::TellAll() {
  if (ended) return;
  CancelCalls();
  story = C::Text(3061);
  shown = Utf16Length(story) - 1;
  NextLetter();
}

// Enter hurries it, like a touch on the paper, until there is a button for it.
void UIStory::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  if (EventSystem::WentDown(EventSystem::Key::Enter) && !btnSkip->Active()) TellAll();
}

void UIStory::ShowEnd() {
  if (std::exchange(ended, true)) return;
  textStory->SetTextRaw(C::Text(3061));
  CancelCalls();
  Hide();
}

void UIStory::OnBtnAgeTip() { GameUtil::ShowWindow("UIAgeTip"); }

void UIStory::OnHide() {
  UIWindow::OnHide();
  App::UI()->Show("UIGame");
}

void UIGuide::OnHide() {
  UIWindow::OnHide();
  if (auto data = App::Data(); data && data->GuideStep() == 1) data->NextGuide();
}
