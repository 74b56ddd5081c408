#include "UI/Login/UIRecordItem.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Life/GameSmall.h"
#include "UI/Login/UIRecord.h"

MEMBERS(UIRecordItem, ListCtrlItem, icon, textName, textDesc, textNum, textMoney, textTime, textOK, btnDel, btnOK,
        goMod)

namespace {
bool NobodyYet() {
  for (int slot = 0; slot < GameSmall::kSlots; ++slot)
    if (GameSmall::getRecordInfo(slot) || Family::Of(slot).child) return false;
  return true;
}
}  // namespace

bool UIRecordItem::PutAside() const { return Slot() >= GameSmall::errorRecStartId; }

void UIRecordItem::OnInit() {
  recordInfo = GameSmall::getRecordInfo(Slot());
  family = PutAside() ? Family() : Family::Of(Slot());
  const bool waits = !recordInfo && family.child;
  const std::string name = recordInfo ? recordInfo->Text("name") : waits ? family.ChildName() : C::Text(214);
  textName->SetTextRaw(name);
  textNum->SetTextRaw(PutAside() ? "" : std::to_string(Slot() + 1));
  btnDel->SetActive(recordInfo || waits);
  btnOK->SetActive(Slot() >= 0);
  goMod->SetActive(recordInfo ? recordInfo->Int("mod") == 1 : ModSystem::modHasEnabled());
  const std::string face = recordInfo ? recordInfo->Text("icon") : family.ChildIcon();
  icon->SetSprite(recordInfo || waits ? GameUtil::NamedIcon(face, name) : nullptr);
  textDesc->SetTextRaw(recordInfo ? "" : waits ? C::Format(28003, {family.week + 2}) : "");
  textMoney->SetTextRaw("");
  textTime->SetTextRaw("");
  if (recordInfo && recordInfo->Has("time")) ShowLife();
  ShowWayIn(waits);
}

void UIRecordItem::ShowLife() {
  std::string desc = C::Format(4755, {recordInfo->Get("time")});
  if (recordInfo->Has("round")) desc += " · " + C::Format(20408, {recordInfo->Int("round") + 1});
  const std::string where = Place::GetPlaceName(recordInfo->Text("placeId"));
  if (recordInfo->Has("place")) desc += " · " + (where.empty() ? recordInfo->Text("place") : where);
  textDesc->SetTextRaw(desc);
  textMoney->SetTextRaw(C::Format(20548, {GameUtil::BigNumText(recordInfo->Int("m"))}));
  if (recordInfo->Has("saved"))
    textTime->SetTextRaw(Common::FromUnixTime(recordInfo->Long("saved")).ToLocal().ToText("yyyy-MM-dd HH:mm"));
}

void UIRecordItem::ShowWayIn(bool waits) {
  textOK->SetText(PutAside() ? 22509 : waits ? 20401 : !recordInfo ? 20404 : recordInfo->Has("over") ? 22507 : 20405);
  const std::string look = waits || (recordInfo && !PutAside()) || (Slot() == 0 && NobodyYet()) ? "primary" : "button";
  textOK->Owner()->Parent()->Get<Box>()->SetStyle(look);
  textOK->Owner()->Get<Text>()->SetStyle(look);
}

void UIRecordItem::OnSelect(const std::string& command) {
  if (command == "del") cmdDel();
  if (command == "ok") cmdOK();
}

void UIRecordItem::cmdDel() {
  const int question = !recordInfo ? 28006 : family.child || family.backup ? 28005 : 20407;
  UIDialog::Ask({.text = C::Format(question, {textName->t().text()}), .yes = C::Text(20406), .forGood = true},
                {this, &UIRecordItem::Delete});
}

void UIRecordItem::Delete() {
  GameSmall::DeleteLife(Slot());
  if (auto window = Owner()->GetAbove<UIRecord>()) window->Refresh();
  UITip::ShowTip(215);
}

void UIRecordItem::cmdOK() {
  if (PutAside()) return TakeBack();
  const bool withMods = recordInfo && recordInfo->Int("mod") == 1, enabled = ModSystem::modHasEnabled();
  if (withMods == enabled || !enabled)
    StartRecord();
  else
    UIDialog::Ask(C::Text(141), {this, &UIRecordItem::StartRecord});
}

void UIRecordItem::TakeBack() {
  if (!GameSmall::TakeBack(Slot())) return UITip::ShowTip(22510);
  if (auto window = Owner()->GetAbove<UIRecord>()) window->Refresh();
}

void UIRecordItem::StartRecord() {
  if (const std::string why = GameSmall::OpenSlot(Slot()); !why.empty()) {
    UIDialog::ShowDialog1(why);
    return;
  }
  App::ChangeScene("game_small", false);
}
