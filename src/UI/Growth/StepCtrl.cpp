/*
 * Shows a ready-made Step to the player: its costs as a row of items, then either what it brings
 * or why it can't be taken, its chance, and a button that is live or not. Show does all of it in
 * one pass and keeps nothing, so a change in the step or in what the payer owns appears only after
 * another call. The step and the payer are just read here; taking the step is left to whoever
 * handles the button.
 */
#include "UI/Growth/StepCtrl.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Step.h"
#include "UI/Growth/MatCtrl.h"

MEMBERS(StepCtrl, BaseScript, costs, gain, note, chance, button, arrow)

namespace {
constexpr int kShort = 25000, kChance = 25001, kSureWithin = 25002;

// The first thing that the payer is short of, in words.
std::string Missing(const Step& step, Role& payer) {
  // Puts the shortfall into words, not the whole price: with 30 asked and 12 owned it names 18.
  auto lack = [](const std::string& id, int64_t count) {
    return C::Format(kShort, {GameUtil::BigNumText(count), Thing::GetShowName(id)});
  };
  // Money is looked at first, then effort, then things, and the first gap ends the search. An
  // empty answer means that nothing is lacking, and Show relies on that.
  if (payer.Money() < step.money) return lack(Counter::Money, int64_t{step.money} - payer.Money());
  if (payer.GetMind() < step.effort) return lack(Counter::Effort, step.effort - payer.GetMind());
  for (auto [id, count] : step.things.Each())
    if (payer.CountOf(id.Str()) < count) return lack(id.Str(), count - payer.CountOf(id.Str()));
  return "";
}
}  // namespace

void StepCtrl::Show(const Step& step, Role& payer, const std::string& brings, const std::string& about) {
  ShowCosts(step, payer);
  // A refusal that the step carries goes before any shortage, so the payer's means are not even
  // looked at.
  const std::string missing = step.refusal.empty() ? Missing(step, payer) : step.refusal;
  const bool may = missing.empty();
  gain->SetTextRaw(may ? brings : missing);
  gain->t().SetColor(may ? Color::Named("good") : Color::Named("quiet"));
  note->SetTextRaw(about);
  note->Owner()->SetActive(!about.empty());
  chance->Owner()->SetActive(step.chance < 1);
  if (step.chance < 1) {
    // Rounded before it is cut to a whole number, or a product a hair below 35 would read 34.
    const std::string percent = std::to_string(Truncate(RoundEven(step.chance * 100)));
    chance->SetTextRaw(C::Format(step.sureWithin > 0 ? kSureWithin : kChance, {percent, step.sureWithin}));
  }
  // A step that lacks a star keeps the button live although it can't be taken, provided that
  // UIRoleStar is on offer.
  button->SetInteractable(may || (step.needsStar && App::UI()->IsOffered("UIRoleStar")));
}

// A refused step lists no costs, and a price of zero money or effort gets no item. With nothing
// left to list, the arrow goes too.
void StepCtrl::ShowCosts(const Step& step, Role& payer) {
  std::vector<std::pair<std::string, int64_t>> asked;
  if (step.refusal.empty()) {
    if (step.money) asked.emplace_back(Counter::Money, step.money);
    if (step.effort) asked.emplace_back(Counter::Effort, step.effort);
    for (auto [id, count] : step.things.Each()) asked.emplace_back(id.Str(), count);
  }
  arrow->SetActive(!asked.empty());
  // The row must have its full length before the loop fetches the items by index.
  costs->SetCount(static_cast<int>(asked.size()));
  for (int i = 0; i < std::ssize(asked); ++i) {
    auto cost = costs->Get<MatCtrl>(i);
    cost->SetOwner(&payer);
    cost->SetThingId(asked[static_cast<size_t>(i)].first);
    cost->SetNeed(asked[static_cast<size_t>(i)].second);
    cost->UpdateData();
  }
}
