/*
 * Makes a new skill out of one that the player has, by way of NewSkill. SetSource takes the skill
 * to start from and clears the last result; CmdMake gathers the wishes, makes the skill and hands
 * it to ShowNew. The window holds on to both skills, so it listens for their removal and drops the
 * one that is gone. Name and seal are kept together with a note of what the making itself drew,
 * which tells the player's wishes from chance.
 */
#include "UI/Growth/UISkillMake.h"

#include "Engine/Core/Dice.h"
#include "Engine/UI/Dropdown.h"
#include "Engine/UI/InputField.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Names.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/NewSkill.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Growth/StepCtrl.h"

MEMBERS(UISkillMake, UIWindow, goSource, goNew, btnDelete, btnDeleteSelf, icon, iconNew, name, desc, descNew, textFail,
        nameNew, typeNew, step, CmdSelSkill, CmdRandName, CmdSelIcon, CmdMake, CmdDetail, CmdDetailNew, CmdDelete,
        CmdDeleteSelf)

namespace {
constexpr int kNone = 3149, kGrade = 25024, kFirst = 4235, kBrings = 25171;
constexpr const char* kBlank = "";
}  // namespace

void UISkillMake::OnAwake() {
  UIWindow::OnAwake();
  handle(Event::SkillRemove, {this, &UISkillMake::OnSkillRemoved});
}

void UISkillMake::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // Each showing starts with no source, and through ShowNew with no result and empty fields.
  SetSource(nullptr);
}

std::string UISkillMake::About(Skill& skill) {
  return Skill::GetKindName(skill.SkillType()) + " · " + C::Format(kGrade, {skill.Quality()}) + " · × " +
         std::to_string(skill.count);
}

void UISkillMake::SetSource(Ref<Skill> skill) {
  source = skill;
  goSource->SetActive(source != nullptr);
  name->SetTextRaw(source ? GameUtil::ColorText(source->Quality(), source->DisplayName()) : C::Text(kNone));
  // The options depend on the kind of the source, so the old ones go even when no new source
  // comes.
  typeNew->ClearOptions();
  if (source) {
    icon->SetSprite(source->IconSprite());
    icon->SetStar(source->Star());
    desc->SetTextRaw(About(*source));
    btnDeleteSelf->SetActive(source->IsGeneratedId());
    typeNew->AddOptions(SkillSystem::GetSkillSubTypeNames(source->SkillType()));
    typeNew->SetValue(SkillSystem::GetSkillSubTypeIndex(source.Get()));
  }
  // A way to strike stays one for its weapon; only breathing can change its school.
  typeNew->Owner()->SetActive(source && source->SkillType() == SkillKind::Fp);
  // Comes last, because ShowStep works out the price for the source that was set above.
  ShowNew(nullptr);
}

void UISkillMake::ShowNew(Ref<Skill> skill) {
  made = skill;
  drawnName = drawnIcon = kBlank;
  goNew->SetActive(made != nullptr);
  btnDelete->SetActive(made != nullptr);
  SetIcon(made ? made->Icon() : kBlank);
  nameNew->SetText(made ? made->DisplayName() : kBlank);
  descNew->SetTextRaw(made ? About(*made) : "");
  ShowStep();
}

void UISkillMake::ShowStep() {
  Role& me = *GameUtil::Player();
  const NewSkill making(me);
  textFail->SetTextFormat({making.BetterWithin()});
  step->Show(making.Next(source.Get()), me, C::Text(kBrings), "");
  // About tells the count of the source, which may have changed since SetSource wrote this text.
  if (source) desc->SetTextRaw(About(*source));
}

void UISkillMake::SetIcon(const std::string& chosen) {
  // An empty name means that no seal is chosen: the picture is hidden, and CmdMake takes it for no
  // wish.
  iconName = chosen;
  iconNew->Owner()->SetActive(!chosen.empty());
  if (!chosen.empty()) iconNew->SetSprite(GameUtil::HeadIcon(chosen));
}

void UISkillMake::CmdSelSkill() {
  const auto sources = NewSkill(*GameUtil::Player()).Sources();
  if (sources.empty()) return UITip::ShowTip(4234);
  GameUtil::ChooseThing(sources, {this, [this](Ref<Thing> chosen) { SetSource(As<Skill>(chosen)); }});
}

void UISkillMake::CmdRandName() {
  if (!source) return UITip::ShowTip(kFirst);
  BorrowedDice dice;
  // A throwaway row: SetRandomName writes the name into it, and nothing but that name is read from
  // it. Since drawnName stays as it was, a name from this button counts as asked for.
  auto row = Make<JsonObject>();
  ThingSystem::active->SetRandomName(row, source->SkillType(), SkillSystem::LendersFor(*source, typeNew->GetValue()));
  nameNew->SetText(ConfigRowUtil::GetName(row, false));
}

void UISkillMake::CmdSelIcon() {
  if (!source) return UITip::ShowTip(kFirst);
  BorrowedDice dice;
  SetIcon(ThingSystem::active->RandomIcon(source->SkillType(), SkillSystem::LendersFor(*source, typeNew->GetValue())));
}

void UISkillMake::CmdMake() {
  // What was drawn for the one before is no wish for the next; what was asked for still is.
  NewSkill::Wishes wishes{.subType = typeNew->GetValue()};
  // An empty field, or one that still shows the drawn name, leaves wishes.name empty.
  if (const std::string name = nameNew->GetText(); !name.empty() && name != drawnName) {
    wishes.name = GameUtil::TypedName(name, GameUtil::kWidestOfSkills);
    // Something was typed but nothing usable came back, so stop here instead of making a skill
    // under a name nobody asked for.
    if (wishes.name.empty()) return;
  }
  if (iconName != drawnIcon) wishes.icon = iconName;
  auto skill = NewSkill(*GameUtil::Player()).Make(source.Get(), wishes);
  // Nothing was made, so the fields and the last result stay as they are.
  if (!skill) return;
  App::Sound()->PlayEffect(9);
  ShowNew(skill);
  // Has to follow ShowNew, which blanks both notes. A name that was wished for leaves drawnName
  // empty, so the next making asks for it again; a drawn one is noted here and passed over next
  // time. The seal goes by the same rule.
  drawnName = wishes.name.empty() ? skill->DisplayName() : "";
  drawnIcon = wishes.icon.empty() ? skill->Icon() : "";
}

void UISkillMake::CmdDetail() {
  if (source) GameUtil::ShowWindow("UISkillUp", source->id);
}
void UISkillMake::CmdDetailNew() {
  if (made) GameUtil::ShowWindow("UISkillUp", made->id);
}
void UISkillMake::CmdDelete() {
  if (made) GameUtil::DeleteSkill(made.Get(), {this, &UISkillMake::ShowStep});
}
void UISkillMake::CmdDeleteSelf() {
  if (source) GameUtil::DeleteSkill(source.Get(), {this, &UISkillMake::ShowStep});
}

void UISkillMake::OnSkillRemoved(const std::string& id) {
  // Compares with tid, not with the id that opens the details. Losing the source clears the result
  // too, while losing the result leaves the source in place.
  if (source && source->tid == id)
    SetSource(nullptr);
  else if (made && made->tid == id) {
    // Read before ShowNew wipes the fields and the notes. With a typed name and a drawn seal, the
    // name is put back and the seal becomes blank.
    const std::string name = nameNew->GetText() == drawnName ? kBlank : nameNew->GetText(),
                      icon = iconName == drawnIcon ? kBlank : iconName;
    ShowNew(nullptr);
    nameNew->SetText(name);
    SetIcon(icon);
  }
}
