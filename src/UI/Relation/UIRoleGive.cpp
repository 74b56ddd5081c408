/*
 * Lets the player pick belongings for one person, shows what they would bring, and hands them
 * over. OnShow finds the receiver and fills the list, most valuable first. A picked row starts at
 * one; where several can go, a dialog asks how many, and the answer comes back through OnGiveThing
 * or OnUniqueCount. The picked rows and the numbers they carry are the shared state: GiftList
 * turns them into gifts, and the totals, the suggestions and the final Give are worked out from
 * those.
 */
#include "UI/Relation/UIRoleGive.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/GiftMerit.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Thing/UIDialogGive.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(UIRoleGive, UIWindow, textPower, textPrice, textFeel, textTitle, icon, listThings, tip, btnGive, OnBtnGive)

namespace {
using GameUtil::Player;
constexpr int kGive = 26008, kGiveCoppers = 28405, kFeeling = 20185, kMerit = 21066, kPickFirst = 3148, kTheirs = 25230;
// Without a price a thing still qualifies if it has `inherit` set. Equipment being worn and things
// marked `lk` stay out of the list.
bool CanGive(Thing& thing) {
  const bool worn = thing.eq && thing.IsEquipKind();
  return (thing.Price() > 0 || thing.inherit) && thing.count > 0 && !worn && !thing.lk;
}
// Widened before multiplying: 100000 pieces at 50000 each make 5000000000, more than a 32-bit int
// holds.
int64_t Worth(const Ref<Thing>& thing) { return static_cast<int64_t>(thing->Price()) * thing->count; }
}  // namespace

void UIRoleGive::OnStartHook() {
  UIWindow::OnStartHook();
  handle("item_sel", {this, &UIRoleGive::OnItemSel}, listThings.Get());
  handle(Event::GiveThing, {this, &UIRoleGive::OnGiveThing});
}

void UIRoleGive::OnShow() {
  UIWindow::OnShow();
  PopIn();
  receiver = RoleSystem::active->GetRole(Split(windowParam, ";")[0]);
  // The other methods use the receiver without checking it, so nothing may be listed or totalled
  // when nobody was found.
  if (!receiver) return Hide();
  textTitle->SetTextRaw(receiver->DisplayName());
  icon->SetSprite(receiver->IconSprite());
  textPower->SetTextFormat({GameUtil::BigNumText(receiver->Power())});
  textPower->Owner()->SetActive(!RelationSystem::active->IsParent(GameUtil::PlayerId, receiver->tid));
  UpdateList();
}

void UIRoleGive::UpdateList() {
  auto things = Player()->GetThingsExcept(ThingType::RoleState);
  std::erase_if(things, [](auto& thing) { return !CanGive(*thing); });
  std::stable_sort(things.begin(), things.end(), [](auto& a, auto& b) { return Worth(a) > Worth(b); });
  // The rows are about to get new things, so old picks must not carry over to them.
  selected.clear();
  listThings->UpdateData(things);
  tip->SetActive(things.empty());
  ShowTotals();
}

// --- Picking

void UIRoleGive::SetPicked(UIThingSelItem* item, bool picked) {
  // Picking twice or dropping what was not picked changes nothing, so callers need not know the
  // present state.
  auto at = std::find(selected.begin(), selected.end(), item);
  if (picked && at == selected.end()) selected.push_back(item);
  if (!picked && at != selected.end()) selected.erase(at);
}

void UIRoleGive::OnItemSel(Ref<UIThingSelItem> item, bool picked) {
  if (!item || !item->Thing()) return;
  SetPicked(item.Get(), picked);
  if (picked)
    Choose(*item);
  else
    item->OnReset();
  // Totals count the row at the one piece that Choose has just set. If the dialog brings another
  // number later, its handler shows them anew.
  ShowTotals();
}

// Unique things of one kind have a row each, so their copies are counted and found by rows, not by
// the count of a single thing.
std::vector<UIThingSelItem*> UIRoleGive::ItemsOf(const std::string& tid) {
  std::vector<UIThingSelItem*> items;
  for (int i = 0; i < listThings->ItemCount(); ++i)
    if (auto item = listThings->Get<UIThingSelItem>(i); item && item->Thing() && item->Thing()->tid == tid)
      items.push_back(item.Get());
  return items;
}

// Of several the player says how many.
void UIRoleGive::Choose(UIThingSelItem& item) {
  Ref<Thing> thing = item.Thing();
  item.SetNumber(1);
  const int copies = thing->IsUnique() ? static_cast<int>(ItemsOf(thing->tid).size()) : Most(*thing);
  // With a single copy there is nothing to ask, and the row keeps its 1.
  if (copies < 2) return;
  GameCallback then;
  // A number of unique things has to be spread over several rows, hence the callback. For other
  // things `then` stays empty and OnGiveThing sets the number on the one row.
  if (thing->IsUnique()) then = {this, [this, tid = thing->tid](int count) { OnUniqueCount(tid, count); }};
  auto dialog = UIDialogGive::ShowNum(thing->id, copies, C::Text(3816), std::move(then));
  if (!dialog) return;
  if (thing->IsUnique()) dialog->textMoney->SetTextFormat({Player()->CountOf(thing->tid)});
  dialog->SetNum(Suggest(*thing));
  dialog->SetTerms(thing->tid == Counter::Money ? kGiveCoppers : kGive, [this, id = thing->id](int count) {
    return UICountDialog::Terms{.brings = GainText({Make<ThingGetEntry>(id, count)})};
  });
  // Cancelling takes the row out of the picks altogether, rather than leaving it at one. The row
  // is held weakly because it may be gone by the time the button is pressed.
  dialog->SetNegativeButton("", {this, [this, chosen = Weak<UIThingSelItem>(&item)] {
                                   if (!chosen) return;
                                   chosen->OnReset();
                                   SetPicked(chosen.Get(), false);
                                   ShowTotals();
                                 }});
}

void UIRoleGive::OnGiveThing(const std::string& key, int count) {
  // The event is not bound to this window's list, so it is ignored while the window is not
  // showing.
  if (!IsShowing()) return;
  for (auto& item : selected)
    if (item && item->Thing() && item->Thing()->id == key && !item->Thing()->IsUnique()) {
      item->SetNumber(count);
      break;
    }
  ShowTotals();
}

// The weakest of them go first.
void UIRoleGive::OnUniqueCount(const std::string& tid, int count) {
  auto items = ItemsOf(tid);
  std::stable_sort(items.begin(), items.end(),
                   [](auto* a, auto* b) { return a->Thing()->Power() < b->Thing()->Power(); });
  // The row that was clicked is not favoured. For a count of 2 among powers 30, 10 and 20, the
  // rows with 10 and 20 are picked and the one with 30 is dropped, with -1 as its number.
  for (auto* item : items) {
    const bool given = count-- > 0;
    item->SetSel(given);
    item->SetNumber(given ? 1 : -1);
    SetPicked(item, given);
  }
  ShowTotals();
}

// One's own place and one's child keep all of it. Everybody else uses it up, and is pleased by so much a year.
int UIRoleGive::Most(Thing& thing) {
  const bool kept = (receiver->IsClass() && receiver->InPlayerClass()) ||
                    RelationSystem::active->IsParent(GameUtil::PlayerId, receiver->tid);
  // A suggestion of 5 with 3 in stock gives 3, and a suggestion of 0 still gives 1. The inner max
  // keeps the upper bound from falling below the lower one, which clamp does not allow.
  return kept ? thing.count : std::clamp(Suggest(thing), 1, std::max(1, thing.count));
}

// As many as please without being wasted.
int UIRoleGive::Suggest(Thing& thing) {
  // The thing itself is left out, since its row is already picked with a number and would count
  // against its own room. With room for 50, other gifts bringing 20 and 7 for each piece, 30 / 7
  // is rounded up to 5.
  const double room = Room() - Gain(GiftList(&thing));
  if (room <= 0) return 0;
  const double unit = Gain({Make<ThingGetEntry>(thing.id, 1)});
  // A piece that brings nothing would mean dividing by zero, and the cap of 1e9 keeps the result
  // within an int.
  return unit > 0 ? static_cast<int>(std::min(std::ceil(room / unit), 1e9)) : 0;
}

UIRoleGive::Gifts UIRoleGive::GiftList(const Thing* except) {
  Gifts gifts;
  for (auto& item : selected) {
    auto thing = item ? item->Thing() : nullptr;
    // Rows that are gone, empty or numbered below 1 add nothing; the -1 from OnUniqueCount ends
    // here.
    if (!thing || thing == except || item->Number() < 1) continue;
    auto gift = Make<ThingGetEntry>(thing->id, item->Number());
    gift->data = thing->tid;
    gifts.push_back(gift);
  }
  return gifts;
}

// --- What they bring: merit at one's own place, elsewhere feeling

bool UIRoleGive::ForMerit() { return RelationSystem::active->GiftMeritLeft(Player().Get(), receiver.Get()) >= 0; }

double UIRoleGive::Gain(const Gifts& gifts) {
  if (!ForMerit()) return Player()->GiftFeelPreview(gifts, receiver.Get());
  int plain = 0;
  return GiftMerit(Player()->GiftValue(gifts, receiver.Get(), plain, true));
}

// For this year.
int UIRoleGive::Room() {
  if (ForMerit()) return RelationSystem::active->GiftMeritLeft(Player().Get(), receiver.Get());
  // Both the round's limit and the distance to the cap apply: with 40 allowed, a cap of 100 and a
  // feeling of 85, the room is 15.
  return std::min(RelationSystem::active->GetGiveRoundMax(GameUtil::PlayerId, receiver.Get(), true),
                  Role::FeelCap() - RelationSystem::active->GetFeel(receiver->tid, GameUtil::PlayerId));
}

std::string UIRoleGive::GainText(const Gifts& gifts) {
  const int room = Room();
  const int64_t gain = TruncateLong(std::min<double>(Gain(gifts), room));  // more would be wasted
  return C::Format(ForMerit() ? kMerit : kFeeling, {GameUtil::BigNumText(gain), room});
}

void UIRoleGive::ShowTotals() {
  const Gifts gifts = GiftList();
  int value = 0;
  // GiftValue writes the price into `value`; what it returns is not needed here, while Gain uses
  // just the opposite.
  Player()->GiftValue(gifts, receiver.Get(), value, true);
  textPrice->SetTextFormat({GameUtil::BigNumText(value)});
  textPrice->Owner()->SetActive(!gifts.empty());
  const bool heir = RelationSystem::active->IsChildInherit(GameUtil::PlayerId, receiver->tid);
  textFeel->SetTextRaw((gifts.empty() ? C::Text(kPickFirst) : GainText(gifts)) +
                       (heir ? "\n<color=quiet>" + C::Text(kTheirs) + "</color>" : ""));
  btnGive->SetInteractable(!gifts.empty());
}

void UIRoleGive::OnBtnGive() {
  // Gathered before hiding, so that Give works from a finished list and not from the rows of a
  // closed window.
  const Gifts gifts = GiftList();
  Hide();
  RelationSystem::active->Give(GameUtil::PlayerId, gifts, receiver.Get());
}
