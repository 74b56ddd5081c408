/*
 * Lets the player rearrange the seats of a team on cards. OnShow puts the cards in the order of
 * kBoard and gives each the role that sits there. Dropping a card on another or pressing two in
 * turn ends in Exchange, which swaps positions and seat numbers on the cards alone. The role
 * learns of it when OnBtnOK writes the seats back.
 */
#include "UI/Relation/UIFormation.h"

#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Layout.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/DragCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIFormation, UIWindow, list, OnBtnOK)
MEMBERS(UIFormationItem, ListCtrlItem, icon, name, power, held, OnDrop)

namespace {
constexpr int kEmptySeat = 3958;
// The player's side of the board, row by row: the back, and nearer to the enemy the front. Then who waits beside it.
constexpr int kBoard[Role::TeamMax]{3, 0, 4, 1, 5, 2, 6};
}  // namespace

void UIFormation::OnShow() {
  UIWindow::OnShow();
  PopIn();
  role = RoleSystem::active->GetRole(windowParam.empty() ? GameUtil::PlayerId : windowParam);
  // Exchanges from an earlier showing may still stand on the cards, so seats are reset before they
  // are used to look up who sits where.
  LayOut();
  // Pressing the held card a second time clears held and its mark without an exchange.
  if (held) Press(*held);  // is laid down again
  for (auto& item : items) {
    const std::string* who = role->Seats().Find(item->seat);
    item->Show(who ? RoleSystem::active->GetRole(*who) : nullptr);
  }
}

void UIFormation::LayOut() {
  // The cards are made once. Their positions are read after the layout has been rebuilt, as the
  // grid has placed them by then, and later showings put them back there.
  if (items.empty()) {
    for (size_t i = 0; i < std::size(kBoard); ++i) items.push_back(list->Add<UIFormationItem>().Get());
    Common::RebuildLayout(list->container.Get());
    list->container->Get<GridLayout>()->SetEnabled(false);  // from now on they are moved by hand
    for (auto& item : items) positions.push_back(item->Owner()->Position());
  }
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->seat = kBoard[i];
    items[i]->Owner()->SetPosition(positions[i]);
  }
}

void UIFormation::Exchange(UIFormationItem& target, UIFormationItem& moved, Vec3 from) {
  // The position in from is a copy, which Press needs: it passes the place of moved itself, and
  // this line overwrites that.
  moved.Owner()->SetWorldPosition(target.Owner()->WorldPosition());
  target.Owner()->SetWorldPosition(from);
  std::swap(target.seat, moved.seat);
}

void UIFormation::Press(UIFormationItem& item) {
  // Empties held in any case. The first press finds nothing and stores the card; the second finds
  // the first card, unmarks it and swaps the two, unless they are the same.
  Ref<UIFormationItem> first = std::exchange(held, nullptr).Get();
  if (!first) held = &item;
  (first ? *first : item).SetHeld(!first);
  if (first && first != &item) Exchange(item, *first, first->Owner()->WorldPosition());
}

void UIFormation::OnBtnOK() {
  // Empty seats are skipped, since there is nobody to write them for.
  for (auto& item : items)
    if (item->role) role->SetSeat(item->role->id, item->seat);
  Hide();
}

// --- A seat

void UIFormationItem::OnAwake() {
  ListCtrlItem::OnAwake();
  dragCtrl = Owner()->Get<DragCtrl>();
  // Kept before Show puts a face on the icon, to be shown again when the seat is empty.
  free = icon->GetSprite();
  Owner()->Get<Button>()->onClick.Add(this, &UIFormationItem::OnPress);
}

void UIFormationItem::Show(const Ref<Role>& who) {
  role = who;
  icon->SetSprite(who ? who->IconSprite() : free);
  if (who)
    name->SetTextRaw(who->DisplayName());
  else
    name->SetText(kEmptySeat);
  power->SetTextRaw(who ? GameUtil::BigNumText(who->Power()) : "");
}

void UIFormationItem::OnDrop(Ref<SceneObject> dragged) {
  auto drag = dragged ? dragged->Get<DragCtrl>() : nullptr;
  auto card = drag ? drag->target->Get<UIFormationItem>() : nullptr;
  // Something that isn't a card, or a card dropped on itself, changes nothing.
  if (!card || card.Get() == this) return;
  drag->Dropped = true;
  WindowAs<UIFormation>()->Exchange(*this, *card, drag->dragPos);
}

void UIFormationItem::OnPress() { WindowAs<UIFormation>()->Press(*this); }
