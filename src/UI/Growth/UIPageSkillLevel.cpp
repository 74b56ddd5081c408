/*
 * Fills the practice page from the skill and master held by the surrounding window. OnActivate
 * builds a Practice for that pair, sets the slider and draws the page. Moving the slider then
 * redraws just the step, while the button takes the step and runs OnActivate again, so that
 * practice, slider and stairs start from the new state. Share() turns the slider into a part of
 * its maximum, and preview and purchase both use it. practice stays empty until the page is first
 * activated with a skill, so drawing the stairs or the step has to come after that.
 */
#include "UI/Growth/UIPageSkillLevel.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Growth/GainRows.h"
#include "UI/Growth/Stairs.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UISkillUp.h"

MEMBERS(UIPageSkillLevel, PageBase, stairs, flights, gains, practise, improve, me, master, textMe, textMaster,
        textGains, textShare, textOff, slider, step, btnSet, OnSlider, OnBtnUp, OnBtnSet)

namespace {
constexpr int kBrings = 25003, kWhole = 25004, kShare = 25005, kYou = 25006, kSomebody = 25007, kStars = 25008,
              kPower = 25009, kLevelOf = 25010, kPartOf = 25011, kNotWorn = 25012, kSecondAttack = 3616,
              kHowOften = 3617, kOff = 3931, kSimilar = 25820, kMaster = 25821;
constexpr int kMost = 1000;  // times in a thousand

// What can be set for a trick: a text, or 0.
int SettingOf(Skill& skill) {
  // A skill that is no trick gives a null cast and counts as SpecialKind::None, so it ends at the
  // default and has no setting.
  auto* trick = dynamic_cast<SkillSpecial*>(&skill);
  switch (trick ? trick->Param4() : SpecialKind::None) {
    case SpecialKind::AnotherSkillAtk: return kSecondAttack;
    case SpecialKind::ClickPoint:
    case SpecialKind::HideWeapon: return kHowOften;
    default: return 0;
  }
}
}  // namespace

void UIPageSkillLevel::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UISkillUp>();
  if (!window || !window->Skill()) return;
  ShowSettings();
  practice.emplace(*window->Skill(), window->Master().Get());
  // The slider opens at the share that can be paid for, but not below its minimum: with a maximum
  // of 100 and an affordable share of 0.35 it stands at 35.
  slider->SetValue(std::max(slider->minValue, practice->Affordable() * slider->maxValue));
  Refresh();
}

void UIPageSkillLevel::Refresh() {
  auto skill = WindowAs<UISkillUp>()->Skill();
  // The highest level alone does not end the stairs: a skill without grown props keeps the
  // practice part even there.
  const bool top = skill->Level() >= skill->MaxLevel() && !skill->GrownProps().empty();
  practise->SetActive(!top);
  improve->SetActive(top);
  if (top) return;
  ShowStairs();
  ShowStep();
}

void UIPageSkillLevel::ShowSettings() {
  const int setting = SettingOf(*WindowAs<UISkillUp>()->Skill());
  btnSet->SetActive(setting > 0);
  if (setting) btnSet->Find("label")->Get<TextCtrl>()->SetTextRaw(C::Text(setting));
}

void UIPageSkillLevel::OnBtnSet() {
  auto skill = WindowAs<UISkillUp>()->Skill();
  // The comma with void() lets a function without a result return the call, whatever the call
  // itself gives back.
  if (SettingOf(*skill) == kSecondAttack) return GameUtil::ShowWindow("UISkillSetAnotherAtk", skill->id), void();
  AskHowOften();
}

void UIPageSkillLevel::AskHowOften() {
  auto trick = As<SkillSpecial>(WindowAs<UISkillUp>()->Skill());
  // Rounded before it is cut to a whole number, since a product that lands at 289.9999 would
  // otherwise be offered as 289.
  const int now = Truncate(RoundEven(trick->UseRatio() * kMost));
  UIDialogInput::ShowInput(C::Text(kHowOften), C::Text(3618), std::to_string(now),
                           {this, [trick] {
                              // The typed number is held between 0 and 1000 before it becomes a
                              // ratio: 1500 is stored as 1, and 250 as 0.25. The callback has its
                              // own trick, so the answer goes to the skill that was asked about.
                              const int often = std::clamp(Value(UIDialogInput::input).ToInt(), 0, kMost);
                              trick->SetUseRatio(static_cast<float>(often) / kMost);
                              UITip::ShowTip(C::Format(3619, {trick->DisplayName(), often}));
                            }});
}

void UIPageSkillLevel::ShowStairs() {
  auto window = WindowAs<UISkillUp>();
  Skill& skill = *window->Skill();
  // The lower bounds of 1 keep the division and the flight length from being 0. A skill with 100
  // levels and 5 stars gets flights of 20 steps.
  const int top = skill.MaxLevel(), stars = std::max(1, skill.MaxStar()), flight = std::max(1, top / stars);
  const bool last = skill.Star() >= skill.MaxStar();
  stairs->Show(skill.Level(), last ? top : skill.LevelCap(), top, flight);
  const auto names = Split(C::Text(kStars), ";");
  flights->SetCount(stars);
  // When there are more stars than names, the last name is repeated.
  for (int i = 0; i < stars; ++i)
    flights->Get<TextCtrl>(i)->SetTextRaw(names[std::min<size_t>(static_cast<size_t>(i), names.size() - 1)]);
  PutMark(*textMe, skill.Level(), top);
  me->GetBelow<IconCtrl>()->SetSprite(skill.owner->IconSprite());
  textMe->SetTextRaw(C::Format(kYou, {skill.Level()}));
  auto teacher = window->Master();
  master->SetActive(teacher != nullptr);
  if (!teacher) return;
  PutMark(*textMaster, practice->MasterLevel(), top);
  const Vec3 mine = me->Position(), theirs = master->Position();
  // Both marks are on their steps before the gap is measured. With the player's at x 300, y 100
  // and the master's at x 400, y 120, the gaps of 100 and 20 are under both limits, so the
  // master's moves up to y 144.
  if (std::abs(theirs.x - mine.x) < 230 && std::abs(theirs.y - mine.y) < 44)
    master->SetPosition({theirs.x, mine.y + 44, 0});  // else the names would run into each other
  master->GetBelow<IconCtrl>()->SetSprite(teacher->IconSprite());
  textMaster->SetTextRaw(C::Format(kSomebody, {teacher->DisplayName(), practice->MasterLevel()}));
}

// Whoever has climbed more than half has their name on the left, where there is room for it.
void UIPageSkillLevel::PutMark(TextCtrl& name, int level, int top) {
  // Doubling the level avoids a division that would lose the half: level 6 of 11 is high, level 5
  // is not.
  const bool high = 2 * level > top;
  name.Owner()->Get<Text>()->SetAlign(high ? "right" : "left");
  name.Owner()->SetPosition({high ? -27 - name.Owner()->Size().x : 27, 21, 0});
  // The stairs give the tread in their own space. It goes through world coordinates because the
  // mark is placed in those, whatever its parent is.
  const Vec2 tread = stairs->Owner()->ToWorld() * stairs->Top(level);
  name.Owner()->Parent()->SetWorldPosition({tread.x, tread.y + 4, 0});
}

// A slider without a range gives 0 and no division by zero; a value of 30 out of 120 gives 0.25.
float UIPageSkillLevel::Share() const { return slider->maxValue > 0 ? slider->GetValue() / slider->maxValue : 0; }

void UIPageSkillLevel::OnSlider(float) {
  if (practice) ShowStep();
}

void UIPageSkillLevel::ShowStep() {
  Skill& skill = *WindowAs<UISkillUp>()->Skill();
  // Two steps are asked for: the strip shows what the chosen share costs and brings, while the
  // gains above are those of the whole level, wherever the slider stands.
  const Step next = practice->Next(Share()), whole = practice->Next(1);
  ShowGains(whole);
  const bool completes = practice->Completes(Share());
  textShare->SetTextRaw(completes ? C::Text(kWhole) : C::Format(kShare, {Truncate(Share() * 100)}));
  textOff->SetTextRaw(OffText());
  const int level = skill.Level() + 1;
  const std::string which = C::Format(kLevelOf, {level, skill.MaxLevel()});
  // The first case that fits decides the text: a part of a level, a skill that is not worn, a gain
  // in power, or else the level itself. If one of the others took its place and nothing refuses
  // the step, the level goes into the second text, so it is not said twice.
  std::string brings = which;
  if (!completes)
    brings = C::Format(kPartOf, {level});
  else if (!skill.eq)
    brings = C::Text(kNotWorn);
  else if (next.power > 0)
    brings = C::Format(kPower, {GameUtil::BigNumText(next.power)});
  step->Show(next, *skill.owner, brings, next.refusal.empty() && brings != which ? which : "");
}

void UIPageSkillLevel::ShowGains(const Step& whole) {
  textGains->SetTextRaw(whole.gains.empty() ? "" : C::Format(kBrings, {WindowAs<UISkillUp>()->Skill()->Level() + 1}));
  ShowGainRows(*gains, whole.gains);
}

// Where the price comes from, for whoever pays less than others.
std::string UIPageSkillLevel::OffText() const {
  const Practice::Discount& off = practice->Off();
  // Shares under 0.005 would read as 0 percent without decimals, so they are left out, both as a
  // total and as single reasons.
  if (off.total < 0.005f) return "";
  auto percent = [](float value) { return StringUtil::PercentText(value, 0, false); };
  std::vector<std::string> parts;
  for (auto [share, text] : {std::pair(off.similar, kSimilar), {off.master, kMaster}, {off.insight, off.insightText}})
    if (share >= 0.005f) parts.push_back(C::Format(text, {percent(share)}));
  return C::Format(kOff, {percent(off.total), C::List(parts)});
}

void UIPageSkillLevel::OnBtnUp() {
  Ref<Skill> skill = WindowAs<UISkillUp>()->Skill();
  // A step may pay for just a part of a level, so the level before is kept and the sound waits for
  // a real rise.
  const int level = skill->Level();
  if (!practice->Take(Share())) return;
  if (skill->Level() > level) App::Sound()->PlayEffect(9);
  OnActivate();
}
