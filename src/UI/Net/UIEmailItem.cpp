/*
 * Shows one letter with its subject, text, days left and the things it brings. OnInit derives the
 * whole row from the letter, and OnSelect acts on that same letter: one button fetches, and the
 * background opens it with an offer to remove it.
 */
#include "UI/Net/UIEmailItem.h"

#include "Engine/UI/Image.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Net/Messages.h"

MEMBERS(UIEmailItem, ListCtrlItem, icon, name, desc, gifts, num, textCount, on, use)

// A text, or the number of one of ours.
static std::string Said(const std::string& text) { return PlainText(Common::HasTextId(text) ? C::Text(text) : text); }

void UIEmailItem::OnInit() {
  constexpr int64_t kDay = 86400;
  auto letter = data.To<EmailData>();
  const std::string subject = Said(letter->subject);
  name->SetTextRaw(subject);
  desc->SetTextRaw(Said(letter->text));
  // Whole days, rounded down and never below 0: 129600 seconds left show as 1, and a letter past
  // its time as 0.
  num->SetTextFormat({std::max<int64_t>(0, (letter->expireTime - Common::UnixTime()) / kDay)});
  const auto things = letter->BonusItems();
  // The first thing alone gives the icon and the count. Without things, or without a config row
  // for the first, a seal with the subject's first character is drawn instead.
  auto row = things.empty() ? nullptr : Thing::GetConfigData(things[0]->id);
  icon->SetSprite(row ? ConfigRowUtil::GetIconSprite(row)
                      : Make<SealSprite>(std::string(CutChars(subject, 0, 1)), Color::Named("seal-black")));
  textCount->Owner()->SetActive(!!row);
  // A row exists only if there are things, so things[0] is there.
  if (row) textCount->SetTextFormat({things[0]->Count()});
  std::vector<std::string> names;
  for (auto& thing : things) names.push_back(StringUtil::Counted(Thing::GetShowName(thing->id), thing->Count()));
  gifts->SetTextRaw(C::List(names));
  gifts->Owner()->SetActive(!names.empty());
  use->SetActive(letter->HasGifts());
  on->SetActive(letter->got > 0);
}

void UIEmailItem::OnSelect(const std::string& button) {
  auto letter = data.To<EmailData>();
  if (button == "use") letter->Get();
  // The tap itself removes nothing; Remove is handed to the dialog as its callback.
  if (button == "bg")
    UIDialog::ShowDialog2(Said(letter->text) + "\n\n" + C::Text(3343), C::Text(3337), "", {}, "",
                          {letter.Get(), &EmailData::Remove});
}
