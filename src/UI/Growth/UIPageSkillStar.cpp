#include "UI/Growth/UIPageSkillStar.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UISkillUp.h"
#include "UI/System/Thing/UIThingSelItem.h"

MEMBERS(UIPageSkillStar, PageBase, textStar, textCostExp, listThings, tip, btnSelect, step, OnBtnSelect, OnBtnStar)

namespace {
constexpr int kPower = 25009, kFrom = 25039;
}  // namespace

void UIPageSkillStar::OnAwake() {
  PageBase::OnAwake();
  handle("item_sel", {this, &UIPageSkillStar::OnItemSel}, listThings.Get());
}

void UIPageSkillStar::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UISkillUp>();
  if (!window || !window->Skill()) return;
  raise.emplace(*window->Skill(), window->Master().Get());
  Refresh();
}

void UIPageSkillStar::Refresh() {
  auto skill = WindowAs<UISkillUp>()->Skill();
  const bool top = skill->Star() >= skill->MaxStar();
  textStar->SetTextRaw(
      top ? GameUtil::StarText(skill->Star())
          : C::Format(kFrom, {GameUtil::StarText(skill->Star()), GameUtil::StarText(skill->Star() + 1)}));
  const auto offers = top ? std::vector<Ref<Skill>>() : raise->Offers();
  listThings->UpdateData(offers);
  tip->SetActive(offers.empty());
  btnSelect->SetActive(!offers.empty());
  Choose(raise->Enough());
}

void UIPageSkillStar::Choose(StarRaise::Given chosen) {
  given = std::move(chosen);
  for (int i = 0; i < listThings->ItemCount(); ++i) {
    auto* item = listThings->Get<UIThingSelItem>(i).Get();
    const int* count = given.Find(Name(item->Thing()->id));
    item->SetSel(count != nullptr);
    item->SetNumberString(count ? std::to_string(*count) + " / " + std::to_string(item->Thing()->count)
                                : std::to_string(item->Thing()->count));
  }
  textCostExp->SetTextFormat({raise->Points(given), raise->Need()});
  Role& owner = *WindowAs<UISkillUp>()->Skill()->owner;
  const Step next = raise->Next(given);
  step->Show(next, owner, C::Format(kPower, {GameUtil::BigNumText(next.power)}), "");
}

void UIPageSkillStar::OnItemSel(Ref<UIThingSelItem> item, bool selected) {
  auto* offer = dynamic_cast<Skill*>(item->Thing().Get());
  if (!offer) return;
  auto chosen = given;
  if (selected)
    chosen[offer->id] = std::max(1, raise->Missing(given, *offer));
  else
    chosen.Remove(Name(offer->id));
  Choose(std::move(chosen));
}

void UIPageSkillStar::OnBtnSelect() { Choose(raise->Enough()); }

void UIPageSkillStar::OnBtnStar() {
  if (raise->Take(given)) App::Sound()->PlayEffect(9);
  if (raise) Refresh();
}
