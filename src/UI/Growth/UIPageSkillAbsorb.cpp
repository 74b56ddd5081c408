/*
 * Offers the skills that can be taken apart for the one shown in the window, and tells what the
 * chosen ones would yield. The choice lives in the list items themselves: Chosen reads it from
 * them whenever it is needed, for the preview and for the deed alike. TakingIn decides what is
 * offered, refused and gained. Each tap updates the yield, and a successful absorption rebuilds
 * the list with nothing chosen.
 */
#include "UI/Growth/UIPageSkillAbsorb.h"

#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Growth/UISkillUp.h"
#include "UI/Thing/UIThingSelItem.h"

MEMBERS(UIPageSkillAbsorb, PageBase, listThings, textGain, textCost, tip, strip, btnSelect, btnStar, OnBtnSelect,
        OnBtnAbsorb)

namespace {
constexpr int kLevels = 25160, kNoLevel = 25161, kBack = 25162, kCopies = 25163, kGrown = 25164, kInUse = 25023;

// Asks the thing's owner, so it must have one.
bool InUse(Thing& own) { return own.owner->Uses(own); }
}  // namespace

void UIPageSkillAbsorb::OnAwake() {
  PageBase::OnAwake();
  handle("item_sel", {this, &UIPageSkillAbsorb::OnItemSel}, listThings.Get());
}

void UIPageSkillAbsorb::OnActivate() {
  PageBase::OnActivate();
  Refresh();
}

void UIPageSkillAbsorb::Refresh() {
  auto window = WindowAs<UISkillUp>();
  if (!window || !window->Skill()) return;
  const auto offers = TakingIn(*window->Skill()).Offers();
  listThings->UpdateData(offers);
  for (int i = 0; i < listThings->ItemCount(); ++i) {
    // Item and offer are matched by index alone, so the list has to keep the order it was given.
    auto* item = listThings->Get<UIThingSelItem>(i).Get();
    // Clears any earlier mark, which would otherwise pass to whatever skill now has this place.
    item->SetSel(false);
    auto& skill = offers[static_cast<size_t>(i)];
    // The star belongs to the second choice only: a skill in use shows just that, and an idle one
    // at level 5 with 2 stars shows its level followed by " +2".
    item->SetNumberString(InUse(*skill) ? C::Text(kInUse)
                                        : C::Format(kGrown, {skill->Level()}) +
                                              (skill->Star() ? " +" + std::to_string(skill->Star()) : ""));
  }
  tip->SetActive(offers.empty());
  strip->SetActive(!offers.empty());
  // The test for an empty list must come first, since front() needs an element.
  btnSelect->SetActive(!offers.empty() && !InUse(*offers.front()));
  ShowYield();
}

std::vector<Ref<Skill>> UIPageSkillAbsorb::Chosen() const {
  std::vector<Ref<Skill>> chosen;
  for (int i = 0; i < listThings->ItemCount(); ++i)
    if (auto item = listThings->Get<UIThingSelItem>(i); item->Sel())
      chosen.push_back(As<Skill>(Ref<Thing>(item->Thing().Get())));
  return chosen;
}

void UIPageSkillAbsorb::OnItemSel() { ShowYield(); }

void UIPageSkillAbsorb::ShowYield() {
  auto skill = WindowAs<UISkillUp>()->Skill();
  const TakingIn taking(*skill);
  const auto chosen = Chosen();
  const std::string refusal = taking.Refusal(chosen);
  // Worked out even for a refused choice, but then the refusal takes the place of the gain and the
  // cost line stays empty.
  const auto yield = taking.Of(chosen);
  const bool may = refusal.empty();
  btnStar->Get<ButtonCtrl>()->SetInteractable(may);
  // For a skill at level 5 and a yield of 2 levels, the text gets 2 and 7. A choice that is
  // allowed but brings no level says so, in the quiet colour.
  textGain->SetTextRaw(!may               ? refusal
                       : yield.levels > 0 ? C::Format(kLevels, {yield.levels, skill->Level() + yield.levels})
                                          : C::Text(kNoLevel));
  textGain->t().SetColor(Color::Named(may && yield.levels > 0 ? "good" : "quiet"));
  std::string left = C::Format(kBack, {GameUtil::BigNumText(yield.money), GameUtil::BigNumText(yield.effort)});
  if (yield.stars > 0) left += C::Text(kCopies);
  textCost->SetTextRaw(may ? left : "");
}

void UIPageSkillAbsorb::OnBtnSelect() {
  for (int i = 0; i < listThings->ItemCount(); ++i) {
    auto item = listThings->Get<UIThingSelItem>(i);
    // Passes over skills in use without clearing them, so one that was tapped by hand stays
    // chosen.
    if (!InUse(*item->Thing())) item->SetSel(true);
  }
  ShowYield();
}

void UIPageSkillAbsorb::OnBtnAbsorb() {
  // The choice is read again at the press. If it is turned down, the list and its marks stay as
  // they are.
  if (!TakingIn(*WindowAs<UISkillUp>()->Skill()).Take(Chosen())) return;
  App::Sound()->PlayEffect(9);
  Refresh();
}
