#include "UI/Net/UIEmailItem.h"

#include "Engine/UI/Image.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "GameFramework/Net/Messages.h"

MEMBERS(UIEmailItem, ListCtrlItem, icon, name, desc, num, textCount, on, use)

void UIEmailItem::OnInit() {
  constexpr int64_t kDay = 86400;
  auto letter = data.To<EmailData>();
  const std::string subject = PlainText(C::TextOrRaw(letter->subject));
  name->SetTextRaw(subject);
  desc->SetTextRaw(PlainText(C::TextOrRaw(letter->text)));
  num->SetTextFormat({std::max<int64_t>(0, (letter->expireTime - Common::UnixTime()) / kDay)});
  const auto things = letter->BonusItems();
  auto row = things.empty() ? nullptr : Thing::GetConfigData(things[0]->id);
  icon->SetSprite(row ? ConfigRowUtil::GetIconSprite(row)
                      : Make<SealSprite>(std::string(CutChars(subject, 0, 1)), Color::Named("seal-black")));
  textCount->Owner()->SetActive(!!row);
  if (row) textCount->SetTextFormat({things[0]->Count()});
  use->SetActive(letter->HasGifts());
  on->SetActive(letter->got > 0);
}

void UIEmailItem::OnSelect(const std::string& button) {
  constexpr int kCounted = 0;  // letters of this type bring what a life may take only so much of
  auto letter = data.To<EmailData>();
  if (button == "use") {
    auto inherit = InheritSystem::active.Get();
    if (!inherit) return;  // nobody lives who could take it
    const std::string refusal = letter->type == kCounted ? inherit->CheckAddThings(letter->BonusItems()) : "";
    if (!refusal.empty()) return UITip::ShowTip(refusal);
    letter->Get();
  } else if (button == "bg") {
    UIDialog::ShowDialog2(PlainText(C::TextOrRaw(letter->text)) + "\n\n" + C::Text(3343), C::Text(3337), "", {}, "",
                          {letter.Get(), &EmailData::Remove});
  }
}
