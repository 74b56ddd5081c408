#include "UI/Inherit/UITalentBook.h"

#include "Engine/UI/Image.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Thing.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UITalentBook, UIThingBook)
MEMBERS(UITalentBookItem, UIThingBookItem, prog, progColors)

void UITalentBookItem::OnInit() {
  UIThingBookItem::OnInit();
  if (!thing) return;
  const float known = InheritSystem::active->GetTalentProg(thing->tid);
  icon->SetStar(InheritSystem::active->GetTalentLevel(thing->tid) + 1);
  icon->SetDownString(known > 0 ? StringUtil::PercentText(known, 0, false) : "");
  prog->SetFillAmount(known);
  prog->SetColor(progColors.at(known >= 1 ? 1 : 0));
}
