/*
 * Explains one thing, which reaches the window through the static `t`: ShowThing sets it and opens
 * the window, and OnShow fills everything from it. The ways to get the thing become rows of a
 * list, and a tap on one closes the window and goes there.
 */
#include "UI/Common/UIThingInfo.h"

#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingGet.h"
#include "UI/Thing/ThingFace.h"
#include "UI/Thing/UIPropertyThing.h"
#include "UI/Thing/UIThingItem.h"

MEMBERS(UIThingInfo, UIWindow, item, textTitle, textWays, desc, list, tip, btnProperty, OnBtnProperty)
MEMBERS(UIThingInfoItem, ListCtrlItem, name, desc)

namespace {
constexpr int kPieces = 2028;
}

void UIThingInfo::ShowThing(const Ref<Thing>& thing) {
  if (!thing) return;
  // A person's window gets the id as its parameter, and `t` keeps the thing shown before.
  const bool person = thing->type == ThingType::Role;
  if (!person) t = thing;
  App::UI()->Show(person ? "UIProperty" : "UIThingInfo", person ? thing->id : "");
}

void UIThingInfo::ShowThing(const std::string& tid) { ShowThing(ThingFactory::Sample(tid)); }

void UIThingInfo::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // The window's parameter is a row id, and counts only while `t` is empty. If that yields nothing
  // either, the window hides before any part is filled.
  if (!t) t = ThingFactory::Sample(windowParam);
  if (!t) return Hide();
  // The entry is no row of a list here, so it is taken through reset, data and OnInit by hand.
  // Effect and number are written after OnInit, so these have the last word.
  item->OnReset();
  item->IconShowProperty = true;
  item->data = t;
  item->OnInit();
  item->ShowUseButton(false);
  textTitle->SetTextRaw(t->DisplayName());
  const std::string effect = ThingFace::Of(*t).Effect(*t);
  item->desc->SetTextRaw(effect);
  item->desc->t().SetColor(Color::Named("good"));
  item->desc->Owner()->SetActive(!effect.empty());
  // Without a player the count is 0, which hides the number below.
  const int held = GameUtil::Player() ? GameUtil::Player()->CountOf(t->tid) : 0;
  item->num->SetTextFormatId(kPieces, {GameUtil::BigNumText(held)});
  item->num->Owner()->SetActive(held > 0 && t->type != ThingType::RoleState);  // one has it or not
  // Where the description only repeats the effect, GetDesc stands in, or the same sentence would
  // appear twice.
  desc->SetTextRaw(t->Desc() == effect ? t->GetDesc() : t->Desc());
  const auto ways = ThingGet::Instance().GetInfos(t->tid);
  list->UpdateData(ways);
  // With ways, the heading and the list show. Without any, an ordinary thing has the heading and
  // the tip, and a RoleState has neither.
  const bool sought = !ways.empty() || t->type != ThingType::RoleState;  // nobody looks for an illness
  textWays->Owner()->SetActive(sought);
  tip->SetActive(sought && ways.empty());
  btnProperty->SetActive(UIPropertyThing::HasFigures(*t));
}

void UIThingInfo::OnBtnProperty() { UIPropertyThing::ShowThing(t); }

void UIThingInfoItem::OnInit() {
  auto way = data.To<ThingGetInfo>();
  if (!way) return;
  name->SetTextRaw(way->GetTitle());
  desc->SetTextRaw(way->GetDesc());
}

void UIThingInfoItem::OnSelect(const std::string&) {
  auto way = data.To<ThingGetInfo>();
  auto window = Window();
  if (!way) return;
  // Hides first, so that this window doesn't lie over where the way leads. A row without a way has
  // returned before and leaves the window open.
  if (window) window->Hide();
  way->Go();
}
