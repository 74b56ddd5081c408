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
  for (int slot = 0; slot < UIRecord::kSlots; ++slot)
    if (GameSmall::getRecordInfo(slot)) return false;
  return true;
}

Ref<Sprite> FaceOf(JsonObject& info, const std::string& name) {
  const std::string face = info.Text("icon");
  if (face.empty()) return Make<SealSprite>(std::string(CutChars(name, 0, 1)), Color::Named("seal-red"));
  return TextureSystem::WithName(GameUtil::HeadIcon(face), name);
}
}  // namespace

void UIRecordItem::OnInit() {
  const int slot = Index();
  recordInfo = GameSmall::getRecordInfo(slot);
  const bool lived = !!recordInfo;
  const std::string name = lived ? recordInfo->Text("name") : C::Text(214);
  textName->SetTextRaw(name);
  textNum->SetTextRaw(std::to_string(slot + 1));
  textOK->SetText(lived ? 20405 : 20404);
  const std::string look = lived || (slot == 0 && NobodyYet()) ? "primary" : "button";
  textOK->Owner()->Parent()->Get<Box>()->SetStyle(look);
  textOK->Owner()->Get<Text>()->SetStyle(look);
  btnDel->SetActive(lived);
  btnOK->SetActive(slot >= 0);
  goMod->SetActive(lived ? recordInfo->Int("mod") == 1 : ModSystem::modHasEnabled());
  icon->SetSprite(lived ? FaceOf(*recordInfo, name) : nullptr);

  std::string desc, money, time;
  if (lived) {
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
  UIDialog::ShowDialog2(C::Format(20407, {recordInfo->Text("name")}), "", "", {}, C::Text(20406),
                        {this, &UIRecordItem::Delete});
}

void UIRecordItem::Delete() {
  GameSmall::ClearRecord(Index());
  list ? list->UpdateData() : OnInit();
  UITip::ShowTip(215);
}

void UIRecordItem::cmdOK() {
  const bool withMods = recordInfo && recordInfo->Int("mod") == 1, enabled = ModSystem::modHasEnabled();
  if (withMods == enabled || !enabled)
    StartRecord();
  else
    UIDialog::ShowDialog2(141, -1, 0, {}, 0, {this, &UIRecordItem::StartRecord});
}

void UIRecordItem::StartRecord() {
  GameSmall::recIndex = Index();
  App::ChangeScene("game_small", false);
}
