/*
 * Opens a window with a list of things or people, keeps what is tapped and runs a callback on OK.
 * A request lies in static fields, which Select fills before it shows the window; OnShow then
 * builds the list from them. The list's events fill in each entry's figure and keep selectedItems
 * in step with the taps. The callback takes no argument, so whoever asked reads the choice
 * afterwards through the static getters.
 */
#include "UI/Thing/UIThingSelect.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "UI/Thing/ThingFace.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(UIThingSelect, UIWindow, listThings, textTitle, textAbout, OnBtnOK)

namespace {
constexpr int kChoose = 3511, kChooseSomebody = 3714, kEnough = 3696;
}

Found<UIThingSelect> UIThingSelect::Select(GameCallback callback, int kindCode, bool notWorn, int most,
                                           NumberType number) {
  cb = std::move(callback);
  selectTypeValue = kindCode;
  selectNotEquiping = notWorn;
  selectMaxNum = most;
  numberType = number;
  return dynamic_cast<UIThingSelect*>(GameUtil::ShowWindow("UIThingSelect").Get());
}

Found<UIThingSelect> UIThingSelect::SelectRole(GameCallback callback, const std::vector<Ref<Role>>& roles, int most,
                                               NumberType number) {
  things.emplace(roles.begin(), roles.end());
  // The current kind and worn flag are handed back unchanged. They have no say here, since only
  // PlayerThings reads them and it is skipped while `things` is set.
  auto window = Select(std::move(callback), selectTypeValue, selectNotEquiping, most, number);
  if (window) window->Title(C::Text(kChooseSomebody));
  return window;
}

Found<UIThingSelect> UIThingSelect::Offer(Things offered, GameCallback callback) {
  things = std::move(offered);
  return Select(std::move(callback), 0, false, 1, NumberType::Power);
}

Found<Thing> UIThingSelect::Selected() {
  auto item = SelectedItem();
  return item ? item->Thing() : nullptr;
}

void UIThingSelect::Title(const std::string& text) { textTitle->SetTextRaw(text); }

void UIThingSelect::OnAwake() {
  UIWindow::OnAwake();
  handle("item_init", {this, &UIThingSelect::OnItemInit}, listThings.Get());
  handle("item_sel", {this, &UIThingSelect::OnItemSel}, listThings.Get());
}

void UIThingSelect::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // Unset and empty differ: an empty list that was offered stays empty and is not replaced by what
  // the player owns.
  if (!things) things = PlayerThings();
  // Emptied at the next showing and not in OnHide, because the callback runs after Hide and still
  // reads the choice.
  selectedItems.clear();
  listThings->UpdateData(*things);
  TellOf(nullptr);
}

void UIThingSelect::OnHide() {
  UIWindow::OnHide();
  // Without this the next Select would show the same list again instead of the player's things.
  things.reset();
  Title(C::Text(kChoose));
}

UIThingSelect::Things UIThingSelect::PlayerThings() {
  Things list = GameUtil::Player()->GetThings();
  // With a kind of 300 the codes 300 to 399 stay.
  std::erase_if(list, [](auto& thing) {
    const int code = thing->KindCode();
    return code < selectTypeValue || code >= selectTypeValue + 100 || (selectNotEquiping && thing->eq);
  });
  std::stable_sort(list.begin(), list.end(),
                   [](auto& a, auto& b) { return GameUtil::CompareThings(a.Get(), b.Get()) < 0; });
  return list;
}

void UIThingSelect::OnItemInit(Ref<UIThingSelItem> item) {
  auto thing = item ? item->Thing() : nullptr;
  if (!thing) return;
  switch (numberType) {
    case NumberType::Power: return item->SetNumber(thing->CalcPower() > 0 ? thing->CalcPower() : -1);
    case NumberType::Count: return item->SetNumber(thing->count);
    case NumberType::Star: {
      auto* role = dynamic_cast<Role*>(thing.Get());
      auto* grown = dynamic_cast<ThingItem*>(thing.Get());
      const int star = role ? role->Star() : grown ? grown->Star() : 0;
      return item->SetNumberString(star > 0 ? "+" + std::to_string(star) : "");
    }
  }
}

void UIThingSelect::OnItemSel(Ref<UIThingSelItem> item, bool selected) {
  if (!item) return;
  TellOf(item->Thing());
  // Taken out before it may be added again, so an entry stands in the list once at most, and
  // letting go needs no more than this.
  std::erase_if(selectedItems, [&](auto& one) { return one == item; });
  if (!selected) return;
  // With a limit of 1 and one entry chosen, 1 < 1 fails: the new tap is undone and the first
  // choice stays.
  if (static_cast<int>(selectedItems.size()) < selectMaxNum) return selectedItems.push_back(item);
  item->SetSel(false);
  UITip::ShowTip(kEnough);
}

void UIThingSelect::TellOf(Found<Thing> thing) {
  const std::string effect = thing ? ThingFace::Of(*thing).Effect(*thing) : "";
  textAbout->SetTextRaw(!thing ? "" : effect.empty() ? thing->Desc() : effect + "\n" + thing->Desc());
}

void UIThingSelect::OnBtnOK() {
  const GameCallback chosen = cb;  // it may ask for the next choice
  // Hidden before the call: if the callback opens this window again, a later Hide would close it
  // and drop its new `things`.
  Hide();
  if (chosen) chosen();
}
