#include "UI/Growth/UIPageSkillEntry.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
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
constexpr int kChoose = 4254, kFrom = 25168, kChanges = 25152;

std::string Summary(Skill& skill) {
  std::vector<std::string> parts;
  for (auto& entry : ThingSystem::EntriesOf(skill.tid))
    parts.push_back(BaseBattleObject::GetPropName(entry->prop) + " " + GameUtil::GradeChar(entry->level));
  return C::List(parts);
}
}  // namespace

void UIPageSkillEntry::OnAwake() {
  PageBase::OnAwake();
  handle("lock", {this, &UIPageSkillEntry::ShowStep}, lines.Get());
}

void UIPageSkillEntry::OnActivate() {
  PageBase::OnActivate();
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
  if (!ofOnesOwn) return;
  ShowMaterial();
  ShowStep();
}

void UIPageSkillEntry::ShowLines() {
  auto skill = Shown();
  const int inForce = skill->ActiveEntryCount();
  std::vector<LockLines::Line> shown;
  for (auto& entry : ThingSystem::EntriesOf(skill->tid)) {
    const int row = static_cast<int>(shown.size());
    const int star = std::min(2 * (row + 1), skill->MaxStar());
    shown.push_back({.key = std::to_string(row),
                     .name = BaseBattleObject::GetPropName(entry->prop),
                     .value = ValueText(*entry) + " " + GameUtil::GradeChar(entry->level),
                     .grade = entry->level,
                     .prop = entry->prop,
                     .from = inForce < 0 || row < inForce ? "" : C::Format(kFrom, {star})});
  }
  lines->Show(skill.Get(), shown, skill->IsGeneratedId());
}

// What it is, and what it would be with that of the material.
std::string UIPageSkillEntry::ValueText(PropEntry& entry) const {
  const std::string now = BaseBattleObject::FormatPropValue(entry.prop, entry.Value());
  if (!material) return now;
  for (auto& other : ThingSystem::EntriesOf(material->tid))
    if (other->prop == entry.prop) return now + " → " + BaseBattleObject::FormatPropValue(other->prop, other->Value());
  return now;
}

void UIPageSkillEntry::ShowMaterial() {
  icon->Owner()->SetActive(material != nullptr);
  name->SetTextRaw(material ? material->DisplayName() : C::Text(kChoose));
  num->SetTextRaw(material ? "× " + std::to_string(material->count) : "");
  desc->SetTextRaw(material ? Summary(*material) : "");
  if (!material) return;
  icon->SetSprite(material->IconSprite());
  icon->SetLevel(material->Level());
  icon->SetStar(material->Star());
}

std::set<int> UIPageSkillEntry::LockedRows() const {
  std::set<int> rows;
  for (auto& key : lines->Locked()) rows.insert(Value(key).ToInt());
  return rows;
}

void UIPageSkillEntry::ShowStep() {
  auto skill = Shown();
  const int may = std::min(std::ssize(lines->Open()), material ? std::ssize(ThingSystem::EntriesOf(material->tid)) : 0);
  step->Show(LineMix(*skill).Next(material.Get(), LockedRows()), *skill->owner, C::Format(kChanges, {may}), "");
}

void UIPageSkillEntry::CmdSelSkill() {
  const auto offers = LineMix(*Shown()).Offers();
  if (offers.empty()) return UITip::ShowTip(4249);
  GameUtil::ChooseThing(offers, {this, [this](Ref<Thing> chosen) {
                                   material = As<Skill>(chosen);
                                   Refresh();
                                 }});
}

void UIPageSkillEntry::CmdCombine() {
  if (!LineMix(*Shown()).Take(material.Get(), LockedRows())) return;
  App::Sound()->PlayEffect(9);
  if (material->count < 1 || !material->owner) material = nullptr;
  Refresh();
}
