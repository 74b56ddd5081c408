#include "UI/Login/UIRecordItem.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "GameFramework/Small/GameSmall.h"
#include "UI/Login/UIRecord.h"

MEMBERS(UIRecordItem, ListCtrlItem, icon, textName, textDesc, textNum, textMoney, textTime, textOK, btnDel, btnOK,
        goMod)

namespace {
bool NobodyYet() {
  for (int slot = 0; slot < GameSmall::kSlots; ++slot)
    if (GameSmall::getRecordInfo(slot)) return false;
  return true;
}

Ref<Sprite> FaceOf(JsonObject& info, const std::string& name) {
  const std::string face = info.Text("icon");
  if (face.empty()) return Make<SealSprite>(std::string(CutChars(name, 0, 1)), Color::Named("seal-red"));
  return TextureSystem::WithName(GameUtil::HeadIcon(face), name);
}
}  // namespace

bool UIRecordItem::PutAside() const { return Slot() >= GameSmall::errorRecStartId; }

void UIRecordItem::OnInit() {
  const int slot = Slot();
  recordInfo = GameSmall::getRecordInfo(slot);
  const bool lived = !!recordInfo;
  const std::string name = lived ? recordInfo->Text("name") : C::Text(214);
  textName->SetTextRaw(name);
  textNum->SetTextRaw(PutAside() ? "" : std::to_string(slot + 1));
  textOK->SetText(PutAside() ? 22509 : !lived ? 20404 : recordInfo->Has("over") ? 22507 : 20405);
  const std::string look = (lived && !PutAside()) || (slot == 0 && NobodyYet()) ? "primary" : "button";
  textOK->Owner()->Parent()->Get<Box>()->SetStyle(look);
  textOK->Owner()->Get<Text>()->SetStyle(look);
  btnDel->SetActive(lived);
  btnOK->SetActive(slot >= 0);
  goMod->SetActive(lived ? recordInfo->Int("mod") == 1 : ModSystem::modHasEnabled());
  icon->SetSprite(lived ? FaceOf(*recordInfo, name) : nullptr);

  std::string desc, money, time;
  if (lived && recordInfo->Has("time")) {
    desc = C::Format(4755, {recordInfo->Get("time")});
    if (recordInfo->Has("round")) desc += " · " + C::Format(20408, {recordInfo->Int("round") + 1});
    if (recordInfo->Has("place")) desc += " · " + recordInfo->Text("place");
    money = C::Format(20548, {GameUtil::BigNumText(recordInfo->Int("m"))});
    if (recordInfo->Has("saved"))
      time = Common::FromUnixTime(recordInfo->Long("saved")).ToLocal().ToText("yyyy-MM-dd HH:mm");
  }
  textDesc->SetTextRaw(desc);
  textMoney->SetTextRaw(money);
  textTime->SetTextRaw(time);
}

void UIRecordItem::OnSelect(const std::string& command) {
  if (command == "del") cmdDel();
  if (command == "ok") cmdOK();
}

void UIRecordItem::cmdDel() {
  if (!recordInfo) return;
  UIDialog::Ask({.text = C::Format(20407, {recordInfo->Text("name")}), .yes = C::Text(20406)},
                {this, &UIRecordItem::Delete});
}

void UIRecordItem::Delete() {
  GameSmall::ClearRecord(Slot());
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
