/*
 * Lets the player pick a passage, shows its level, bonus and gains, and opens it further with the
 * window's effort. The order of `rows` ties the page together: an index in the dropdown is an
 * index into it, and the ring gets its stretches in that order. OnPass sets `pass`, which the rest
 * of the page works on, so OnActivate fills the names and chooses a passage before it refreshes.
 * After a step is taken, the seals are renewed if need be, the window is told and the ring lights
 * up.
 */
#include "UI/Growth/UIPageFpPass.h"
#include "UI/Growth/GainRows.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Scene/Tween.h"
#include "Engine/UI/Dropdown.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Passage.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Growth/BreathRing.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UIRoleMakeFp.h"

MEMBERS(UIPageFpPass, PageBase, dropPass, textPass, textLevel, textUpCrit, textGains, gains, goReset, ring, step,
        OnPass, OnBtnPass, CmdReset)

namespace {
constexpr int kOpen = 25141, kLevel = 25142, kBonus = 25143, kNext = 25144, kPart = 25145, kBrings = 25146;
}

void UIPageFpPass::OnAwake() {
  PageBase::OnAwake();
  // Read once, for the life of the page; the dropdown must be filled in this same order.
  for (auto& row : C::Rows("role_pass")) rows.push_back(row);
  handle(UIRoleMakeFp::eSpeed, {this, &UIPageFpPass::Refresh});
}

void UIPageFpPass::OnActivate() {
  PageBase::OnActivate();
  ShowNames();
  ChooseFirst();
  Refresh();
}

// Those that are open all the way bear a seal.
void UIPageFpPass::ShowNames() {
  // Clearing the options may lose the choice, so it is noted first and put back at the end.
  const int chosen = dropPass->GetValue();
  dropPass->ClearOptions();
  for (auto& row : rows) {
    auto known = GameUtil::Player()->FindPass(row->Text("id"));
    // A passage that the player doesn't have yet counts as not open and bears no seal.
    const bool open = known && known->Level() >= known->MaxLevel();
    dropPass->AddOption(ConfigRowUtil::GetName(row),
                        open ? Ref<Sprite>(Make<SealSprite>("通", Color::Named("seal-green"))) : nullptr);
  }
  dropPass->SetValue(chosen);
}

// The first that isn't open yet.
void UIPageFpPass::ChooseFirst() {
  auto player = GameUtil::Player();
  int first = 0;
  // Going from the last to the first lets the lowest index win: with 0 and 1 open out of five,
  // `first` becomes 4, 3 and then 2. If all are open it stays 0.
  for (int i = std::ssize(rows) - 1; i >= 0; --i) {
    auto known = player->FindPass(rows[static_cast<size_t>(i)]->Text("id"));
    if (!known || known->Level() < known->MaxLevel()) first = i;
  }
  dropPass->SetValue(first);
  // Called outright, so that `pass` is set even if the dropdown tells nobody about a value set by
  // code.
  OnPass(first);
}

void UIPageFpPass::OnPass(int index) {
  if (index < 0 || index >= std::ssize(rows)) return;
  pass = GameUtil::Player()->GetPass(rows[static_cast<size_t>(index)]->Text("id")).Get();
  Refresh();
}

void UIPageFpPass::Refresh() {
  auto window = WindowAs<UIRoleMakeFp>();
  // OnPass can run before the window has a skill, and the speed event before a passage is chosen.
  if (!Owner()->Active() || !window || !window->Skill() || !pass) return;
  const Passage passage(*pass);
  const Step next = passage.Next(window->Effort());
  textPass->SetTextRaw(C::Format(kOpen, {GameUtil::Player()->FullPassCount(), static_cast<int>(rows.size())}));
  textLevel->SetTextRaw(C::Format(kLevel, {pass->Level(), pass->MaxLevel()}));
  textUpCrit->Owner()->SetActive(pass->UpCrit() > 0);
  textUpCrit->SetTextRaw(C::Format(
      kBonus, {StringUtil::PercentText(RolePass::PassRate() * static_cast<float>(pass->UpCrit()), 0, false)}));
  // Starting again is offered when the passage is fully open and it allows a further round.
  goReset->SetActive(pass->Level() >= pass->MaxLevel() && pass->CanPass());
  ShowRing();
  ShowGains(next);
  const float levels = passage.LevelsFor(window->Effort());
  // Progress already made counts towards the next level. At level 3 with 0.5 done, effort for 0.75
  // makes 1.25, a whole level, and 4.25 is cut to 4. Effort for 0.25 makes only 0.75, so the text
  // speaks of a part of level 4.
  const bool whole = levels + pass->Progress() >= 1;
  const int to = Truncate(static_cast<float>(pass->Level()) + pass->Progress() + levels);
  step->Show(next, *pass->owner, whole ? C::Format(kNext, {to}) : C::Format(kPart, {pass->Level() + 1}), "");
}

void UIPageFpPass::ShowRing() {
  std::vector<BreathRing::Stretch> stretches;
  for (auto& row : rows) {
    auto known = GameUtil::Player()->FindPass(row->Text("id"));
    BreathRing::Stretch stretch{.points = C::Numbers<int>(row->Text("points")), .warm = row->Int("fp_type") > 0};
    // Level 4 of 10 with half of the next done is 0.45 open. The test also keeps a highest level
    // of zero out of the division.
    if (known && known->MaxLevel() > 0)
      stretch.open = (static_cast<float>(known->Level()) + known->Progress()) / static_cast<float>(known->MaxLevel());
    // Refresh has made sure that `pass` is set, so a row whose passage isn't known can't match it
    // by both being null.
    stretch.chosen = known == pass;
    stretches.push_back(stretch);
  }
  ring->Show(std::move(stretches));
}

void UIPageFpPass::ShowGains(const Step& next) {
  textGains->SetTextRaw(C::Format(kBrings, {pass->DisplayName()}));
  ShowGainRows(*gains, next.gains);
}

void UIPageFpPass::OnBtnPass() {
  // Noted before the step, as the sound is only for a level gained and not for mere progress.
  const int level = pass->Level();
  if (!Passage(*pass).Take(WindowAs<UIRoleMakeFp>()->Effort())) return;
  if (pass->Level() > level) App::Sound()->PlayEffect(9);
  // Seals depend on a passage being fully open, so the names need renewing just then.
  if (pass->Level() >= pass->MaxLevel()) ShowNames();
  WindowAs<UIRoleMakeFp>()->OnSlider(0);
  // The tween may outlast the page, so it holds a weak reference of its own and looks at it before
  // each change.
  Tween(ring).Change(0, 1, 0.3, [shown = ring](float glow) {
    if (shown) shown->SetGlow(glow);
  });
}

void UIPageFpPass::CmdReset() {
  // Nothing is reset until the question is answered; the work is done in the callback.
  UIDialog::Ask(C::Text(4446), {this, [this] {
                                  Passage(*pass).Again();
                                  Refresh();
                                }});
}
