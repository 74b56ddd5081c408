/*
 * Works out which medicines make up the player's missing health and stamina, then buys and uses
 * them. CurePlayer() gathers both lacks into one plan through AddCure(), and either hands it to
 * Cure() at once or asks first, naming the price. Cure() pays entry by entry and logs only the
 * total effect.
 */
#include "Game/Entity/Role/Curing.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Tips.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"

using namespace GameUtil;

namespace {
// Medicines against a lack, the strongest first. Only the weakest may give more than is missing.
void AddCure(Role::Gifts& plan, int lack, int weakest, int kinds) {
  for (int id = weakest + kinds - 1; id >= weakest && lack > 0; --id) {
    auto row = Thing::GetConfigData(std::to_string(id));
    int step = row ? row->Int("param2") : 0;
    // With lack 130 and steps of 100, 50 and 20 it takes one of 100, skips 50, and takes two of 20
    // for the last 30.
    if (step < 1 || (lack < step && id != weakest)) continue;
    int count = lack / step;
    lack %= step;
    if (id == weakest && lack > 0) ++count;
    plan.push_back(Make<ThingGetEntry>(std::to_string(id), count));
  }
}

int64_t PriceOf(ThingGetEntry& entry) {
  return static_cast<int64_t>(entry.Count()) * Thing::GetPrice(Thing::GetConfigData(entry.id));
}

// What each jar did is nobody's story: the figures say what came of it.
void Cure(Role& player, const Role::Gifts& plan) {
  constexpr int kCured = 21102;
  const int money = player.Money(), hp = player.Hp(), sp = player.Sp();
  EventLog::SetDisabled(true);
  Guarded(
      [&] {
        for (auto& entry : plan) {
          // Only stock above this count is used below, so the number of jars the player already
          // had stays as it was.
          int had = player.CountOf(entry->id);
          Ref<Thing> medicine = player.AddThing(entry->id, entry->Count());
          // Leaving before the payment means that what wasn't taken in costs nothing.
          if (!medicine) continue;
          player.SpendMoney(ClampToInt(PriceOf(*entry)));
          // Some are used at once when they come.
          for (int i = 0; i < entry->Count() && player.CountOf(entry->id) > had; ++i) medicine->Use(&player);
        }
      },
      "a cure");
  // Has to be back on before Figures() reports the outcome.
  EventLog::SetDisabled(false);
  std::vector<std::string> gains;
  if (player.Hp() > hp) gains.push_back(Role::GetPropName("hp") + " " + StringUtil::SignedText(player.Hp() - hp));
  if (player.Sp() > sp) gains.push_back(Role::GetPropName("sp") + " " + StringUtil::SignedText(player.Sp() - sp));
  if (!gains.empty()) EventLog::Figures(C::Format(kCured, {money - player.Money(), C::List(gains)}));
}
}  // namespace

void GameUtil::CurePlayer(bool ask) {
  Ref<Role> player = Player();
  Role::Gifts plan;
  AddCure(plan, player->HpMax() - player->Hp(), 3001, 8);
  // Stamina shares the ceiling of health: Role::InitFromConfig() fills both from CalcHpMax().
  AddCure(plan, player->HpMax() - player->Sp(), 3031, 4);
  if (!ask) return Cure(*player, plan);

  int64_t cost = 0;
  for (auto& entry : plan) cost += PriceOf(*entry);
  const bool hasShop = App::UI()->IsOffered("UIShop");
  if (cost < 1) return hasShop ? OpenShop() : UITip::ShowTip(20541);
  // Captured by value, since the answer may come after this function has returned; the money is
  // compared at that time.
  auto buy = [player, plan, cost] {
    if (player->Money() < cost)
      TipNotEnough();
    else
      Cure(*player, plan);
  };
  UIDialog::Ask({.text = C::Format(3841, {BigNumText(cost)}), .no = hasShop ? C::Text(2060) : ""}, {player.Get(), buy},
                hasShop ? GameCallback(nullptr, [] { OpenShop(); }) : GameCallback());
}
