/*
 * Shows, for one kind of skills at a time, what the player can give to teach a pupil, previews the
 * result and carries it out. A new tab, a change among the player's things and a finished lesson
 * lead to Refresh, which builds a new Teaching and hands it to the list; the "chosen" event of the
 * list brings ShowStep. kind is kept apart from the Teaching, so the tab survives another
 * activation.
 */
#include "UI/Growth/UIPageTeach.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/RefreshSoon.h"
#include "UI/Growth/MaterialList.h"
#include "UI/Growth/SkillKinds.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UITeach.h"

MEMBERS(UIPageTeach, PageBase, kinds, listThings, textCostExp, tip, step, OnKind, CmdLearn, Refresh)

namespace {
constexpr int kBetter = 25684, kNew = 25685, kByLuck = 25686;
}

void UIPageTeach::OnAwake() {
  PageBase::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &UIPageTeach::OnThing});
  handle("chosen", {this, &UIPageTeach::ShowStep}, listThings.Get());
}

void UIPageTeach::OnThing() { RefreshSoon(*this); }

void UIPageTeach::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UITeach>();
  if (!window || !window->Pupil()) return;
  std::vector<int> offered;
  for (int i = 0; i < Teaching::Kinds(*window->Pupil()); ++i) offered.push_back(i);
  kinds->SetTabs(offered, kind);
  Refresh();
}

void UIPageTeach::OnKind(int index) {
  kind = index;
  Refresh();
}

void UIPageTeach::Refresh() {
  auto window = WindowAs<UITeach>();
  // Changes among things can be reported while the page is hidden or has no pupil, and then there
  // is nothing to draw.
  if (!window || !window->Pupil() || !Owner()->Active()) return;
  ShowSkillKinds(*kinds, *window->Pupil());
  teaching.emplace(*window->Pupil(), kind);
  listThings->Show(*teaching, teaching->Enough());
  tip->SetActive(listThings->Empty());
}

void UIPageTeach::ShowStep() {
  const auto& given = listThings->Chosen();
  const Step next = teaching->Next(given);
  // Counts the chosen thing at the most that could be given of it, not at the count chosen. It
  // stays 0 if nothing is chosen.
  int spare = 0;
  for (auto [key, count] : given.Each())
    if (auto* skill = dynamic_cast<ThingItem*>(GameUtil::Player()->GetThing(key.Str()).Get()))
      spare = teaching->Points(*skill, teaching->Most(*skill));
  textCostExp->SetTextFormat({spare, teaching->Need()});
  const bool starts = !teaching->Known() || teaching->Replaces(given);
  step->Show(next, *GameUtil::Player(), C::Text(starts ? kNew : kBetter), next.refusal.empty() ? C::Text(kByLuck) : "");
}

void UIPageTeach::CmdLearn() {
  // The question is asked when the lesson would replace a skill and nothing refuses it; a refused
  // one goes straight to Teach, where Take decides.
  if (teaching->Replaces(listThings->Chosen()) && teaching->Next(listThings->Chosen()).refusal.empty())
    UIDialog::Ask({.text = C::Text(4572), .forGood = true}, {this, &UIPageTeach::Teach});
  else
    Teach();
}

void UIPageTeach::Teach() {
  if (teaching->Take(listThings->Chosen())) App::Sound()->PlayEffect(9);
  Refresh();
}
