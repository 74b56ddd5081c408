/*
 * Shows the stars of a character and the conditions, gains and chance of the next one, and tries
 * to raise it. OnShowBefore settles whose window it is, and OnShow closes it if that gave nobody.
 * Refresh makes a new RoleStarStep and Step each time and passes them down, so the parts agree
 * with each other and none keeps an old one. Events reach it by way of OnChange, while the button
 * calls it directly.
 */
#include "UI/Growth/UIRoleStar.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Engine/Scene/Tween.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/RefreshSoon.h"
#include "UI/Growth/GainRows.h"
#include "UI/Growth/StarConditions.h"
#include "UI/Growth/StarRoad.h"
#include "UI/Growth/StepCtrl.h"

MEMBERS(UIRoleStar, UIWindow, road, icon, gains, conditions, above, textName, textStar, textStarDesc, textLamps,
        textNext, textThen, textChance, textFail, textGone, textTop, step, Refresh, OnBtnUp)

namespace {
constexpr int kLamps = 25100, kFrom = 25102, kTopLevel = 25103, kSkillStars = 25104, kLevelsUpTo = 25105,
              kPower = 25009, kFromWork = 25868;
constexpr const char* kBreath = "fpmax";
}  // namespace

void UIRoleStar::OnAwake() {
  UIWindow::OnAwake();
  // The role is looked up when an event comes, not here, since each opening of the window may
  // choose another.
  const auto shown = [this] { return role.Get(); };
  for (auto* event : {Event::RoleSetThing, Event::RoleSetPower, Event::RoleSetLv, Event::RoleSetStar})
    handleAbout(shown, event, {this, &UIRoleStar::OnChange});
  handle(Event::ThingStar, {this, &UIRoleStar::OnChange});
  handle(Event::RoleRemove, {this, &UIRoleStar::OnLeave});
}

void UIRoleStar::OnShowBefore() {
  UIWindow::OnShowBefore();
  auto player = GameUtil::Player();
  // Without an id the window is about the player. An id is looked up in the active RoleSystem, and
  // without one there is nobody to show.
  role = !C::IsSet(windowParam) ? player : RoleSystem::active ? RoleSystem::active->GetRole(windowParam) : nullptr;
  // Anybody who is neither the player nor in the player's team is dropped, which makes OnShow
  // close the window.
  if (role && role != player && !player->InTeam(role->id)) role = nullptr;
}

void UIRoleStar::OnShow() {
  UIWindow::OnShow();
  if (!role) return Hide();  // nobody of one's own
  Refresh();
  PopIn();
}

void UIRoleStar::OnChange() { RefreshSoon(*this); }

void UIRoleStar::OnLeave(const std::string& id) {
  if (role && role->id == id && IsShowing()) Hide();
}

void UIRoleStar::Refresh() {
  if (!role || !IsShowing()) return;
  const RoleStarStep star(*role);
  const Step next = star.Next();
  ShowRoad();
  above->SetActive(!star.IsTop());
  textTop->Owner()->SetActive(star.IsTop());
  textNext->Owner()->SetActive(!star.IsTop());
  // Comes before the early return, because the strip is drawn at the top star as well.
  ShowStep(star, next);
  if (star.IsTop()) return;
  conditions->Show(*role, star);
  ShowAllowed(star, next);
  ShowChance(next);
}

void UIRoleStar::ShowRoad() {
  const int stars = role->Star();
  road->Show(stars, Role::MaxStar());
  textStarDesc->SetTextRaw(StringUtil::Headline(GameUtil::StarText(stars)));
  textName->SetTextRaw(role->DisplayName());
  textStar->SetTextFormat({stars, Role::MaxStar()});
  const auto lamps = Split(C::Text(kLamps), ";");
  // Stars beyond the list share its last text: with 5 texts, 7 stars take index 4.
  textLamps->SetTextRaw(lamps[std::min(static_cast<size_t>(stars), lamps.size() - 1)]);
  icon->SetSprite(role->IconSprite());
  icon->SetLevel(role->Lv());
  PutOnRoad(icon->Owner(), road->Traveller());
  // At the last star there is no further lamp to put a name beside.
  if (stars >= Role::MaxStar()) return;
  textNext->SetTextRaw(GameUtil::StarText(stars + 1));
  PutOnRoad(textNext->Owner(), road->ByLamp(stars + 1));
}

void UIRoleStar::PutOnRoad(SceneObject* mark, Vec2 place) {
  // The road gives places in its own space. They are turned into world coordinates because the
  // marks are set in those.
  const Vec2 at = road->Owner()->ToWorld() * place;
  mark->SetWorldPosition({at.x, at.y, 0});
}

void UIRoleStar::ShowAllowed(const RoleStarStep& star, const Step& next) {
  textThen->SetTextRaw(StringUtil::Headline(C::Format(kFrom, {GameUtil::StarText(role->Star() + 1)})));
  std::vector<GainRow> rows{{C::Text(kTopLevel), role->MaxLv(), star.LevelsThen()},
                            {C::Text(kSkillStars), role->MaxSkillStar(), star.SkillStarsThen()}};
  const auto coppers = [](int moreStars) {
    // Rounded to whole coppers before the comparison below, so pay of 12.2 now and 12.4 with one
    // more star counts as no change, and its row goes.
    return static_cast<int>(std::lround(PlaceSystem::active->BestPaid(moreStars).coppers));
  };
  if (role->IsPlayer) rows.emplace_back(C::Text(kFromWork), coppers(0), coppers(1));
  // Rows that the star does not change are taken out. The breath gain is added after this, so it
  // is not subject to the test.
  std::erase_if(rows, [](const GainRow& row) { return row.before == row.after; });
  for (const Step::Gain& gain : next.gains)
    if (gain.key == kBreath) rows.emplace_back(gain);
  ShowGainRows(*gains, rows);
}

void UIRoleStar::ShowChance(const Step& next) {
  const bool certain = next.chance >= 1;
  // Rounded and not cut, so a product of 28.9999 reads 29%. The two lines about failing are hidden
  // once the chance reaches 1.
  textChance->SetTextRaw(std::to_string(Truncate(RoundEven(next.chance * 100))) + "%");
  textFail->Owner()->SetActive(!certain);
  textGone->Owner()->SetActive(!certain);
  textFail->SetTextFormat({next.sureWithin});
}

// What it will take is worth knowing long before it can be done.
void UIRoleStar::ShowStep(const RoleStarStep& star, const Step& next) {
  // The strip gets a copy. Below the top star its refusal is cleared, while next still holds the
  // reason for the checks further down.
  Step shown = next;
  shown.chance = 1;  // stands above, in large figures
  if (!star.IsTop()) shown.refusal.clear();
  const std::string brings = next.power > 0 ? C::Format(kPower, {GameUtil::BigNumText(next.power)})
                                            : C::Format(kLevelsUpTo, {star.LevelsThen()});
  const int64_t now = role->Power();
  // The second text compares power before and after: 1200 with a gain of 300 goes from 1200 to
  // 1500. It is left empty when the step is refused or brings no power.
  const bool tells = next.power > 0 && next.refusal.empty();
  step->Show(shown, *role, brings,
             tells ? GameUtil::BigNumText(now) + " → " + GameUtil::BigNumText(now + next.power) : "");
  if (next.refusal.empty()) return;
  // The reason and the disabled button are set after Show, so that Show cannot write over them.
  step->gain->SetTextRaw(next.refusal);
  step->gain->t().SetColor(Color::Named("quiet"));
  step->button->SetInteractable(false);
}

void UIRoleStar::OnBtnUp() {
  // The step is built anew from the role as it is at the press. Any outcome but Raised redraws the
  // window without sound or glow.
  if (RoleStarStep(*role).Take() != RoleStarStep::Outcome::Raised) return Refresh();
  App::Sound()->PlayEffect(9);
  Refresh();
  // The callback holds the road weakly and checks it, since the road may be gone before the 0.3
  // seconds are over.
  Tween(road).Change(0, 1, 0.3, [shown = road](float glow) {
    if (shown) shown->SetGlow(glow);
  });
}
