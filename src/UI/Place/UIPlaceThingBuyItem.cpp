/*
 * Shows what a thing in the stores of a place costs and takes it out on request. OnInit writes the
 * post and the contribution that the place asks for. A press on "use" goes to AskHowMany, which
 * lets Stores refuse or name the most that can be had, and ends in Take, directly or by way of a
 * dialog for the number.
 */
#include "UI/Place/UIPlaceThingBuyItem.h"

#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/Stores.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Place/UIPlaceBag.h"
#include "UI/Thing/UIDialogGive.h"

MEMBERS(UIPlaceThingBuyItem, UIThingItem)

namespace {
constexpr int kInStore = 27123;

void Take(Place& place, Thing& thing, int count) {
  // The name is read first, so the tip doesn't depend on what taking does to the thing.
  const std::string name = thing.DisplayName();
  const auto taken = Stores(place).Take(thing, count);
  // The tips go by what Stores handed out, not by the count asked for, and nothing taken means no
  // tip.
  if (taken.count < 1) return;
  UITip::ShowTip(C::Format(3671, {taken.count > 1 ? StringUtil::Counted(name, taken.count) : name}));
  if (taken.finer < 1) return;
  UITip::ShowTip(C::Format(4578, {taken.finer}));
  App::Sound()->PlayEffect(9);
}
}  // namespace

void UIPlaceThingBuyItem::OnInit() {
  UIThingItem::OnInit();
  auto thing = GetThing();
  auto window = WindowAs<UIPlaceBag>();
  if (!thing || !window || !window->ItsPlace()) return;
  Place& place = *window->ItsPlace();
  const auto price = place.GetGoodPrice(thing->tid);
  desc->SetTextRaw(C::Format(3667, {place.GetPosName(price.post), NumberText(price.contribution)}));
  desc->t().SetColor(Color::Named("quiet"));
  num->SetTextFormatId(kInStore, {GameUtil::BigNumText(thing->count)});
  ShowUseButton(place.HasMember(GameUtil::PlayerId));
  ButtonName(27120);
}

void UIPlaceThingBuyItem::OnSelect(const std::string& child) {
  if (child == "use") return AskHowMany();
  UIThingItem::OnSelect(child);
}

void UIPlaceThingBuyItem::AskHowMany() {
  Ref<Place> place = WindowAs<UIPlaceBag>()->ItsPlace();
  Ref<Thing> thing = GetThing();
  if (const std::string no = Stores(*place).Refusal(*thing); !no.empty()) return UITip::ShowTip(no);
  const int most = Stores(*place).Most(*thing);
  if (most < 2) return Take(*place, *thing, 1);
  // The answer comes later, when the row may show something else, so the callback keeps the place
  // and the thing it was opened for.
  auto dialog = UIDialogGive::ShowNum(thing->id + ";" + place->PlaceRoleId(), most, C::Text(3668),
                                      {this, [place, thing](int count) { Take(*place, *thing, count); }});
  if (dialog) dialog->textMoney->SetTextFormatId(3843, {most});
}
