/*
 * Works out what a year's action asks of the player, what it takes and what it may bring, and
 * carries it out. The figures come from the action's row; the three ranges are parsed on first use
 * and kept in the object. Texts and Run share the same cost and range methods, so a change there
 * moves what is told and what is done together. Run tests neither stars nor money, so a caller has
 * to ask Allowed first.
 */
#include "Game/Entity/Place/PlaceAction.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"

namespace {
// An empty list stays empty and means no such cost or gain. Any other is brought to exactly two
// entries, so callers may read [0] and [1] after one test for empty: a lone 5 becomes 5 and 5, and
// a third number is dropped.
template <class T>
const std::vector<T>& Range(std::optional<std::vector<T>>& range, const std::string& text) {
  if (range) return *range;
  range = C::Numbers<T>(text);
  if (!range->empty()) range->resize(2, range->back());
  return *range;
}

int64_t Share(float mind, float ratio) { return TruncateLong(std::floor(mind * ratio)); }

// Between the least and the most of what so much mind gives.
int Draw(float mind, const std::vector<float>& ratios) {
  // With mind 1000 and ratios 0.25 and 0.5 this draws from 251 numbers beginning at 250; the 1
  // added keeps the upper end within reach. A reversed range still leaves one number to draw.
  const int least = GameUtil::CapToInt(Share(mind, ratios[0]), false);
  const int64_t most = GameUtil::CapToInt(Share(mind, ratios[1]), false);
  return Common::Rand(ClampToInt(std::max<int64_t>(most - least, 0) + 1), least);
}
}  // namespace

Found<Role> PlaceAction::Player() { return GameUtil::Player(); }

// What costs at most 1 is a share of what the player is worth.

int PlaceAction::MoneyCost() {
  const float cost = Column("money_sub").ToFloat();
  // A cost of 0.5 with a power of 1000 takes 100; 1 itself still counts as a share.
  return Truncate(cost > 1 ? cost : cost * static_cast<float>(Player()->Power()) / 5);
}

// Caps the effort that counts towards a gain. A column of 0 makes the cap 0, and Run then returns
// before anything is paid.
int64_t PlaceAction::MindMax() {
  const float most = Column("mind_max").ToFloat();
  return TruncateLong(most > 1 ? most : most * static_cast<float>(Player()->DoublePower()));
}

bool PlaceAction::CanDo(const std::string& placeId, int moreStars) {
  auto player = Player();
  if (!player || player->Star() + moreStars < Star()) return false;
  const std::string where = placeId.empty() ? GameUtil::CurGame()->PlaceId() : placeId;
  // The test for an empty class keeps a player without one from matching an empty place id.
  return !InClass() || (!player->ClassId().empty() && player->ClassId() == where);
}

bool PlaceAction::CanAfford() {
  const int cost = MoneyCost();
  return cost < 1 || Player()->Money() >= cost;  // who is in debt can still work
}
bool PlaceAction::Roll() { return Common::Chance(Rate(), 1); }

const std::vector<int>& PlaceAction::FameCost() { return Range(fameCost, Column("fame_sub").ToStr()); }
const std::vector<float>& PlaceAction::MindGain() { return Range(mindGain, Column("mind").ToStr()); }
const std::vector<float>& PlaceAction::MoneyGain() { return Range(moneyGain, Column("money").ToStr()); }

double PlaceAction::UsualGain(bool inMoney) {
  auto& gain = inMoney ? MoneyGain() : MindGain();
  if (gain.empty()) return 0;
  auto [least, most] = Player()->NextMind();
  if (most < 1) least = most = Player()->DoublePower();  // fights keep back all of it, and may yet be fought
  auto part = [this](int64_t mind, float ratio) { return static_cast<double>(std::min(MindMax(), mind)) * ratio; };
  // With a rate of 0.5, effort from 100 to 200 below the cap and ratios 0.5 and 1, this is 0.5 *
  // (50 + 200) / 2 = 62.5.
  return Rate() * (part(least, gain[0]) + part(most, gain[1])) / 2;
}

std::string PlaceAction::GetNeedText() {
  StringUtil::StringArray parts;
  if (const int star = Star(); star > 0) parts.Add(C::Format(24561, {star, Player()->Star()}));
  if (InClass()) parts.Add(C::Text(4699));
  return parts.items.empty() ? C::Text(3834) : C::List(parts.items);
}

std::string PlaceAction::GetCostText() {
  StringUtil::StringArray parts;
  if (const int money = MoneyCost(); money > 0)
    parts.Add(BaseBattleObject::GetPropName("money"), std::to_string(money), " ");
  if (auto& fame = FameCost(); !fame.empty())
    parts.Add(BaseBattleObject::GetPropName("fame"), ::Format("-{0} ~ -{1}", {fame[0], fame[1]}), " ");
  return parts.items.empty() ? C::Text(3834) : C::List(parts.items);
}

std::string PlaceAction::GetResultText() {
  const std::string chance = Rate() < 1 ? C::Format(3990, {static_cast<int>(std::floor(Rate() * 100))}) : "";
  // Mind goes before money, as in Run, so an action with both lists tells only of the one that is
  // given.
  const bool givesMind = !MindGain().empty();
  auto& gain = givesMind ? MindGain() : MoneyGain();
  if (gain.empty()) return chance;
  // The year that it is for has yet to come, with all its effort.
  constexpr int kFightsFirst = 24596;
  const auto [least, most] = Player()->NextMind();
  if (most < 1) return C::Text(kFightsFirst);  // they keep back all of it
  auto part = [this](int64_t mind, float ratio) {
    return GameUtil::BigNumText(Share(static_cast<float>(std::min(MindMax(), mind)), ratio));
  };
  const std::string brings = C::Format(givesMind ? 4701 : 4702, {part(least, gain[0]) + "~" + part(most, gain[1])});
  return chance.empty() ? brings : C::List({chance, brings});
}

// The mind is only read: it says how much comes of the year.
void PlaceAction::Run() {
  Ref<Role> player = Player();
  const auto mind = static_cast<float>(std::min(MindMax(), player->Mind()));
  if (mind <= 0) return;

  StringUtil::StringArray costs, gains;
  if (const int money = MoneyCost(); money > 0) {
    // Costs are taken ahead of the roll, so a failed year has them as well.
    player->SpendMoney(money);
    costs.Add(BaseBattleObject::GetPropName("money"), GameUtil::BigNumText(money), " -");
  }
  if (auto& range = FameCost(); !range.empty()) {
    const int fame = Common::Rand(std::max(range[1] - range[0], 0) + 1, range[0]);
    player->SetGood(ClampToInt(int64_t{player->Good()} - fame));  // what people say gets worse, also of who is bad
    costs.Add(BaseBattleObject::GetPropName("fame"), GameUtil::BigNumText(fame), " -");
  }

  int text = 4705;
  if (Roll()) {
    if (!MindGain().empty()) {
      // A draw of 0 counts as no gain: the text stays that of a failed roll, and the line goes out
      // as bad news.
      if (const int gained = Draw(mind, MindGain())) {
        player->AddMind(gained);
        gains.Add(BaseBattleObject::GetPropName("mind"), (gained >= 0 ? " +" : " ") + GameUtil::BigNumText(gained));
        text = 4703;
      }
    } else if (!MoneyGain().empty()) {
      if (const int gained = Draw(mind, MoneyGain())) {
        player->AddMoney(gained);
        gains.Add(BaseBattleObject::GetPropName("money"), GameUtil::BigNumText(gained), " +");
        text = 4704;
      }
    }
  }
  // Costs and gains have been applied by now; only the telling is left out.
  if (tid == "0") return;  // a year of nothing in particular is no news
  const std::string paid = costs.items.empty() ? "" : C::Format(23042, {C::List(costs.items)});
  const std::string line = C::Format(text, {DisplayName(), paid, C::List(gains.items)});
  if (gains.items.empty())
    EventLog::Tell(EventLog::LogType::Bad, line, C::Text(4680));
  else
    EventLog::Figures(line);
}
