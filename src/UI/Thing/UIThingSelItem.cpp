/*
 * Shows a thing that can be picked from a list and leaves the meaning of the pick to the list's
 * listeners. OnInit sends "item_init" so that they can add a number, colour or selection, and a
 * tap on the card sends "item_sel" with the new state.
 */
#include "UI/Thing/UIThingSelItem.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Words.h"

MEMBERS(UIThingSelItem, ListCtrlItem, icon, name, power, sel, showQuality)

void UIThingSelItem::OnInit() {
  if (auto thing = Thing()) {
    name->SetTextRaw(thing->DisplayName());
    icon->SetSprite(thing->IconSprite());
    if (showQuality) NameColor(GameUtil::GradeColor(thing->Quality()));
  } else if (!data.IsNull() && !data.ToObject()) {
    auto row = ::Thing::GetConfigData(data.ToStr());
    name->SetTextRaw(ConfigRowUtil::GetName(row, true));
    icon->SetSprite(ConfigRowUtil::GetIconSprite(row));
  }
  // Sent after name and icon are set, so a listener can still replace them.
  if (list) list->EmitEvent("item_init", {this});
}

void UIThingSelItem::OnReset() {
  SetSel(false);
  SetNumber(-1);
}

void UIThingSelItem::OnSelect(const std::string& child) {
  if (child != "bg") return;
  SetSel(!selected);
  // Sent for taps alone: SetSel is silent, so a listener may call it without setting off another
  // event.
  if (list) list->EmitEvent("item_sel", {this, selected});
}

void UIThingSelItem::SetSel(bool on) {
  if (std::exchange(selected, on) != on) sel->SetActive(on);
}

void UIThingSelItem::SetNumber(int value) {
  number = value;
  // 0 is a number and is shown; a negative value hides it, as OnReset does with -1.
  power->Owner()->SetActive(value >= 0);
  power->SetTextRaw(GameUtil::BigNumText(value));
}

void UIThingSelItem::SetNumberString(const std::string& text) {
  power->Owner()->SetActive(!text.empty());
  power->SetTextRaw(text);
}

void UIThingSelItem::SetName(const std::string& text) { name->SetTextRaw(text); }
void UIThingSelItem::NameColor(Color color) { name->t().SetColor(color); }
void UIThingSelItem::NumberColor(Color color) { power->t().SetColor(color); }
