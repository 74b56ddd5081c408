/*
 * Shows the lines of a skill and, if its id is a generated one, lets the player mix in lines from
 * another skill. CmdSelSkill sets `material`, and with it each matching line shows what it would
 * become. The locks in `lines` say which ones are to be left alone; ShowStep and CmdCombine hand
 * the same material and locks to LineMix, so the preview fits the deed. A skill with any other id
 * shows its lines and goCombine instead.
 */
#include "UI/Growth/UIPageSkillEntry.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/LineMix.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Growth/LockLines.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UISkillUp.h"

MEMBERS(UIPageSkillEntry, PageBase, lines, goCombine, made, icon, name, num, desc, step, CmdSelSkill, CmdCombine)

namespace {
constexpr int kChoose = 4254, kChanges = 25152;

std::string Summary(Skill& skill) {
  std::vector<std::string> parts;
  for (auto& entry : ThingSystem::EntriesOf(skill.tid))
    parts.push_back(BaseBattleObject::GetPropName(entry->prop) + " " + GameUtil::GradeChar(entry->level));
  return C::List(parts);
}
}  // namespace

void UIPageSkillEntry::OnAwake() {
  PageBase::OnAwake();
  // A lock changes the step but not the lines or the material, so only the step is shown again.
  handle("lock", {this, &UIPageSkillEntry::ShowStep}, lines.Get());
}

void UIPageSkillEntry::OnActivate() {
  PageBase::OnActivate();
  // A choice from an earlier visit may no longer be there, or may belong to another skill.
  material = nullptr;
  Refresh();
}

Ref<Skill> UIPageSkillEntry::Shown() const {
  auto window = WindowAs<UISkillUp>();
  return window ? window->Skill() : nullptr;
}

void UIPageSkillEntry::Refresh() {
  if (!Shown()) return;
  ShowLines();
  const bool ofOnesOwn = Shown()->IsGeneratedId();
  goCombine->SetActive(!ofOnesOwn);
  made->SetActive(ofOnesOwn);
  // The rest of the page is about mixing, which is for skills with a generated id.
  if (!ofOnesOwn) return;
  ShowMaterial();
  ShowStep();
}

void UIPageSkillEntry::ShowLines() {
  auto skill = Shown();
  auto shown = LockLines::EntriesOf(*skill, skill->MaxStar());
  // Added to the copy made for display; the skill's own lines stay as they are.
  for (auto& line : shown) line.value += Instead(line.prop);
  lines->Show(skill.Get(), shown, skill->IsGeneratedId());
}

// What it would be with the line of the material.
std::string UIPageSkillEntry::Instead(const std::string& prop) const {
  // Lines are matched by property, and the first match counts. With no material or no match the
  // answer is empty, and the line reads as before.
  if (material)
    for (auto& other : ThingSystem::EntriesOf(material->tid))
      if (other->prop == prop) return " → " + BaseBattleObject::FormatPropValue(prop, other->Value());
  return "";
}

void UIPageSkillEntry::ShowMaterial() {
  icon->Owner()->SetActive(material != nullptr);
  name->SetTextRaw(material ? material->DisplayName() : C::Text(kChoose));
  num->SetTextRaw(material ? "× " + std::to_string(material->count) : "");
  desc->SetTextRaw(material ? Summary(*material) : "");
  // The texts above cope with having no material, but the icon calls below would dereference null.
  if (!material) return;
  icon->SetSprite(material->IconSprite());
  icon->SetLevel(material->Level());
  icon->SetStar(material->Star());
}

void UIPageSkillEntry::ShowStep() {
  auto skill = Shown();
  // No more lines can change than are open here or present in the material: 3 open and 2 in the
  // material make 2, and no material makes 0.
  const int may = std::min(std::ssize(lines->Open()), material ? std::ssize(ThingSystem::EntriesOf(material->tid)) : 0);
  // The step is asked for even without a material, so LineMix gets null here.
  step->Show(LineMix(*skill).Next(material.Get(), lines->LockedNumbers()), *skill->owner, C::Format(kChanges, {may}),
             "");
}

void UIPageSkillEntry::CmdSelSkill() {
  const auto offers = LineMix(*Shown()).Offers();
  if (offers.empty()) return UITip::ShowTip(4249);
  // The choice comes back later through the callback; until then the page keeps the old material.
  GameUtil::ChooseThing(offers, {this, [this](Ref<Thing> chosen) {
                                   material = As<Skill>(chosen);
                                   Refresh();
                                 }});
}

void UIPageSkillEntry::CmdCombine() {
  // On failure nothing has been taken in, so there is no sound and the material stays chosen.
  if (!LineMix(*Shown()).Take(material.Get(), lines->LockedNumbers())) return;
  App::Sound()->PlayEffect(9);
  // Mixing can use up the last copy. The material is then dropped before Refresh, which would
  // otherwise still show it as chosen.
  if (material->count < 1 || !material->owner) material = nullptr;
  Refresh();
}
