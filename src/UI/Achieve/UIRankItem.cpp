/*
 * Fills one row of the ranking from its RankData, which holds only id, power and rank. Name and
 * picture are looked up here: the player's from the living role, since they may differ from the
 * table, those of others from their row.
 */
#include "UI/Achieve/UIRankItem.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Achieve/UIRank.h"

MEMBERS(UIRankItem, ListCtrlItem, icon, name, num, rank)

void UIRankItem::OnInit() {
  auto entry = data.To<UIRank::RankData>();
  const bool mine = entry->tid == GameUtil::PlayerId;
  auto row = RoleSystem::active->GetRoleData(entry->tid);
  const std::string who = mine ? GameUtil::Player()->DisplayName() : ConfigRowUtil::GetName(row);
  name->SetTextRaw(who);
  name->t().SetColor(Color::Named(mine ? "lime" : "ink"));
  icon->SetSprite(GameUtil::NamedIcon(mine ? GameUtil::Player()->Icon() : ConfigRowUtil::GetIcon(row), who));
  num->SetTextFormat({GameUtil::BigNumText(entry->power)});
  // Ranks count from 0, so the strongest shows 1.
  rank->SetTextRaw(std::to_string(entry->rank + 1));
}
