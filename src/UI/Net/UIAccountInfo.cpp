/*
 * Lets the player change name, sex and picture, and sends name and picture to the server only once
 * confirmed. Until then the changes live in the controls and in icon, and OnShow fills both from
 * the stored data, so what was not confirmed is gone at the next opening. A changed sex is asked
 * about first and sent with anew set.
 */
#include "UI/Net/UIAccountInfo.h"

#include "Engine/Core/Dice.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Names.h"
#include "Game/Common/Pictures.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIAccountInfo, UIWindow, sex, name, head, textRid, inputDevice, inputDeviceUid, btnAccRemove, OnBtnRandomName,
        OnBtnRandomIcon, OnBtnPositive, OnBtnNegative, OnBtnAccRemove)

void UIAccountInfo::OnAwake() {
  UIWindow::OnAwake();
  sex->ClearOptions();
  // The order counts: an option's index is compared with UserSex and handed to RandomIcon.
  sex->AddOptions({C::Text(2097), C::Text(2098)});
  sex->onValueChanged.Add(this, &UIAccountInfo::RandomIconForSex);
  name->onEndEdit.Add(this, &UIAccountInfo::OnNameEdited);
}

void UIAccountInfo::OnShow() {
  UIWindow::OnShow();
  PopIn();
  auto data = App::Data();
  textRid->SetTextFormat({data->rid()});
  inputDevice->SetText(Common::DeviceUid());
  const std::string android = Common::DeviceId();
  inputDeviceUid->SetText(android.empty() ? "" : C::Format(3913, {android}));
  inputDeviceUid->Owner()->SetActive(!android.empty());
  name->SetText(data->UserName());
  sex->SetValue(data->UserSex());
  // Comes after the sex is set, because a change of that control leads to RandomIconForSex, which
  // would put a random icon over the stored one.
  icon = data->UserIcon();
  ShowHead();
  btnAccRemove->SetActive(data->HasLogin());
}

// The picture is made from both icon and name, so this has to be called after either changes.
void UIAccountInfo::ShowHead() { head->SetSprite(GameUtil::NamedIcon(icon, name->GetText())); }

void UIAccountInfo::RandomIconForSex(int sexIndex) {
  BorrowedDice dice;
  // Without an active RoleSystem the icon stays as it is.
  if (auto roles = RoleSystem::active.Get()) icon = roles->RandomIcon(sexIndex);
  ShowHead();
}

void UIAccountInfo::OnNameEdited(const std::string& text) {
  // ShowHead reads the field and not text, so the check comes first and the picture follows
  // whatever it leaves in the field.
  GameUtil::CheckNameInput(name.Get(), text);
  ShowHead();
}

void UIAccountInfo::OnBtnRandomName() {
  BorrowedDice dice;
  if (auto roles = RoleSystem::active.Get()) name->SetText(roles->RandomName());
  ShowHead();
}
void UIAccountInfo::OnBtnRandomIcon() { RandomIconForSex(sex->GetValue()); }

void UIAccountInfo::OnBtnPositive() {
  if (!GameUtil::CheckInputNotEmpty(name.Get())) return;
  // SaveInfo reads the name after this, perhaps only once the question is answered, so the
  // controls must keep their values while hidden.
  Hide();
  if (sex->GetValue() == App::Data()->UserSex())
    SaveInfo(false);
  else
    UIDialog::Ask({.text = C::Text(3133), .forGood = true}, {this, [this] { SaveInfo(true); }});
}

void UIAccountInfo::SaveInfo(bool anew) {
  const std::string wanted = name->GetText();
  if (wanted == App::Data()->UserName() && icon == App::Data()->UserIcon()) return;
  // Name, icon and anew are copied into the callback, so the answer of the login check meets the
  // values that were confirmed. Any result but 0 sends nothing.
  GameUtil::CheckLoginVerified({this, [wanted, face = icon, anew](Args& result) {
                                  if (result.at(0).ToInt() == 0) NetHandler::SendAccountSetInfo(wanted, face, anew);
                                }});
}

void UIAccountInfo::OnBtnAccRemove() {
  UIDialog::Ask({.text = C::Text(427), .forGood = true}, {this, [this] {
                                                            Hide();
                                                            NetHandler::SendAccountRemove();
                                                          }});
}
