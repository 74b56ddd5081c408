/*
 * Asks for the player's sex, name and face, and stores them in the account's data and in the
 * current life. Suggest fills the fields, with the present values if the life has a name already
 * and with random ones if not. ShowHead draws the face again whenever name or icon changes.
 * OnBtnNeutral checks the name, writes everything and hides the window.
 */
#include "UI/Home/UIDialogUserEdit.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Names.h"
#include "Game/Common/Pictures.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Role/RoleSystem.h"

static constexpr const char* kAnswered = "named";  // a count of the life

MEMBERS(UIDialogUserEdit, UIWindow, sex, name, head, OnBtnRandomName, OnBtnRandomIcon, OnBtnNeutral)

void UIDialogUserEdit::OnStartHook() {
  UIWindow::OnStartHook();
  sex->ClearOptions();
  sex->AddOptions({C::Text(2097), C::Text(2098)});
  sex->SetValue(0);
  // Added after SetValue(0), so that setting up the list can't draw a face; Suggest sees to that
  // next.
  sex->onValueChanged.Add(this, &UIDialogUserEdit::PickIcon);
  Suggest();
  name->onEndEdit.Add(this, &UIDialogUserEdit::OnNameEdited);
}

void UIDialogUserEdit::OnShow() {
  UIWindow::OnShow();
  // Without options OnStartHook hasn't run yet, and it will call Suggest itself.
  if (sex->Options().size()) Suggest();  // another life than the last time
  PopIn();
}

// Whoever left the program instead of answering is asked again.
bool UIDialogUserEdit::IsDue() { return !GameUtil::CurGame()->GetStat(kAnswered); }

bool UIDialogUserEdit::HasName() {
  return GameUtil::CurGame()->round > 0 || (InheritSystem::active && InheritSystem::active->Week() > 0);
}

// Whoever carries on keeps name and face unless somebody changes them.
void UIDialogUserEdit::Suggest() {
  auto game = GameUtil::CurGame();
  if (!game || !game->player || !HasName()) {
    PickIcon(sex->GetValue());
    return OnBtnRandomName();
  }
  // The comparison gives the index of the option: 1 for Female, 0 for anything else.
  sex->SetValue(game->PlayerSex() == RoleSex::Female);
  name->SetText(game->PlayerName());
  // Has to follow SetValue, since a change of sex leads to PickIcon, which would put a random face
  // in its place.
  iconName = game->PlayerIcon();
  ShowHead();
}

void UIDialogUserEdit::OnHide() {
  UIWindow::OnHide();
  // Sent whenever the window hides, also when nothing was confirmed.
  Common::Emit(Event::UserEdit);
}

void UIDialogUserEdit::OnBtnRandomName() {
  BorrowedDice dice;
  if (RoleSystem::active) name->SetText(RoleSystem::active->RandomName());
  ShowHead();
}
void UIDialogUserEdit::OnBtnRandomIcon() { PickIcon(sex->GetValue()); }

void UIDialogUserEdit::PickIcon(int sexIndex) {
  if (!RoleSystem::active) return;
  BorrowedDice dice;
  iconName = RoleSystem::active->RandomIcon(sexIndex);
  ShowHead();
}

void UIDialogUserEdit::ShowHead() {
  const std::string who = name->GetText();
  head->SetSprite(GameUtil::NamedIcon(iconName, who.empty() ? "?" : who));
}

void UIDialogUserEdit::OnNameEdited(const std::string& text) {
  GameUtil::CheckNameInput(name.Get(), text);
  // The parameter still holds what was typed. If the field is empty now and the text wasn't, the
  // name was refused, and OnBtnNeutral needs to know when.
  if (name->GetText().empty() && !text.empty()) refusedAt = Clock::Unscaled();
  ShowHead();
}

void UIDialogUserEdit::OnBtnNeutral() {
  constexpr double kJustNow = 1;  // the very tap that confirms ended the typing, and one tip about it is enough
  // Refused at 10.0 and tapped at 10.2, this returns quietly; tapped at 11.5, it goes on to the
  // check below.
  if (name->GetText().empty() && Clock::Unscaled() - refusedAt < kJustNow) return;
  if (!GameUtil::CheckInputNotEmpty(name.Get())) return;
  auto data = App::Data();
  data->SetUserName(GameUtil::CleanName(name->GetText()));
  data->SetUserSex(sex->GetValue());
  data->SetUserIcon(iconName);
  if (auto game = GameUtil::CurGame(); game && game->player) {
    // Read back from the account's data, so that the life gets the cleaned name and not the one in
    // the field.
    game->SetPlayerName(data->UserName());
    game->SetPlayerSex(data->UserSex());
    game->SetPlayerIcon(data->UserIcon());
    game->SetStat(kAnswered, 1);
  }
  SDKSystem::Stat(StatKind::CreateRole, {GameUtil::PlayerSummary()});
  Hide();
  data->NextGuide();
  data->Guide(1);
}
