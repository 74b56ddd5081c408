/*
 * Ranks the roles by power each time the window opens. OnShow makes a RankData for each role that
 * counts, sorts and numbers them, and gives the list only the top, with the player added below if
 * need be. The player's power comes from the living role, that of the others from the table.
 */
#include "UI/Achieve/UIRank.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIRank, UIWindow, list, textMy, showNum)

void UIRank::OnShow() {
  UIWindow::OnShow();
  PopIn();
  auto player = GameUtil::Player();
  auto table = C::Table("role");
  if (!player || !table) return;
  std::vector<Ref<RankData>> all;
  for (auto [id, value] : table->Each()) {
    auto row = value.To<JsonObject>();
    const bool mine = id.View() == GameUtil::PlayerId;
    // The player skips both tests and is ranked wherever he lives.
    if (!row || (!mine && (!ConfigRowUtil::LivesSomewhere(row) || RoleSystem::active->IsRoleGone(id.Str())))) continue;
    auto entry = Make<RankData>();
    entry->tid = id.Str();
    entry->power = mine ? player->Power() : row->Long("power");
    all.push_back(std::move(entry));
  }
  // Stable, so that equals keep the order of the table.
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a->power > b->power; });
  for (size_t i = 0; i < all.size(); ++i) all[i]->rank = static_cast<int>(i);
  auto me = std::find_if(all.begin(), all.end(), [](auto& one) { return one->tid == GameUtil::PlayerId; });
  textMy->SetTextFormat({me - all.begin() + 1});

  // The first of them; the player comes last when there are stronger ones.
  const auto shown = std::min(all.size(), static_cast<size_t>(std::max(1, showNum)));
  // With 20 shown, a player of rank 19 is already among them, while one of rank 20 becomes a 21st
  // row.
  std::vector<Ref<RankData>> rows(all.begin(), all.begin() + static_cast<ptrdiff_t>(shown));
  if (me != all.end() && (*me)->rank >= static_cast<int>(shown)) rows.push_back(*me);
  list->UpdateData(rows);
}
