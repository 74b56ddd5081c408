/*
 * Makes up new skills as table rows and takes them out of the game again. RandomSkill copies the
 * row of a source skill, overwrites name, icon, grade, sub-type, growth and effects, and then
 * registers the result with ThingSystem and announces it; the helpers above it draw the grade and
 * the effects. DeleteSkill asks the player first, and its answer runs RemoveSkill, which clears
 * the skill from all roles and then drops its data, before the refund is paid.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Names.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
constexpr int kTopGrade = 6, kPlainGrade = 3;  // up to it a skill has no effects but that of its weapon

// Each weapon has an effect of its own; bare hands have two to choose from.
const char* BaseEffect(int weapon) {
  constexpr std::array effects{"1001", "1004", "1003", "1002", "1006"};
  // Bare hands get "1001" or "1005"; at() throws on a weapon index outside 0 to 4.
  return weapon == 0 && Common::Rand(2) ? "1005" : effects.at(static_cast<size_t>(weapon));
}

// How likely an effect is for a skill with that weapon: column "skill0" says 2 for twice as likely with weapon 2, and
// 12 for half as likely.
int WeightOf(const Ref<JsonObject>& row, int weapon) {
  const int weight = row->Int("weight"), taste = row->Int("skill0");
  // The last digit of the column names the weapon it is about. Others keep the plain weight, as do
  // skills without a weapon, which pass -1. Halves are whole: 5 becomes 2.
  if (weapon < 0 || taste == -1 || taste % 10 != weapon) return weight;
  return taste > 0 && taste < 10 ? 2 * weight : weight / 2;
}

// So many different ones, each of any strength. `types` are the bits of column "type" that suit.
Ids DrawEffects(int count, int types, int weapon) {
  // The id of an effect holds its strength in the hundreds: row 12 at strength 3 becomes "6312".
  constexpr int kFirst = 6000, kStrengths = 5;
  std::vector<int> ids, weights;
  for (auto& row : C::Rows("skill_make")) {
    if (!(row->Int("type") & types)) continue;
    ids.push_back(row->Int("id"));
    weights.push_back(WeightOf(row, weapon));
  }
  Ids drawn;
  for (int i : Common::DrawIndices(static_cast<int>(ids.size()), count, &weights))
    drawn.push_back(std::to_string(kFirst + 100 * Common::Rand(kStrengths, 1) + ids[static_cast<size_t>(i)]));
  return drawn;
}

// At grade 5 an attack skill has the effect of its weapon and 5 - 3 = 2 drawn ones, a breathing
// skill only the two.
Ids EffectsFor(int kind, int grade, int subType) {
  constexpr int kForAttack = 3, kForBreathing = 4;
  const bool attack = kind == SkillKind::Atk;
  Ids effects;
  if (attack) effects.push_back(BaseEffect(subType));
  if (grade > kPlainGrade)
    for (auto& effect : DrawEffects(grade - kPlainGrade, attack ? kForAttack : kForBreathing, attack ? subType : -1))
      effects.push_back(effect);
  return effects;
}

int GradeFrom(Skill& source) {
  // The setting counts from 1: a drawn 1 adds nothing, a 2 adds one grade. A source of grade 6
  // counts as 5, so it takes a 2 to reach 6 again.
  const int step = Value(Common::ParsePick(C::Global(Constant::MadeSkillGrades), true).at(0)).ToInt() - 1;
  return std::min(source.Quality(), kTopGrade - 1) + step;
}
}  // namespace

std::function<bool(const Ref<JsonObject>&)> SkillSystem::LendersFor(Skill& source, int subTypeIndex) {
  if (source.SkillType() != SkillKind::Atk) return nullptr;
  return [weapon = WeaponTypeUtil::ToFlag(subTypeIndex)](auto& row) { return GetSkillSubType(row) == weapon; };
}

Ref<JsonObject> SkillSystem::RandomSkill(Skill* source, int subTypeIndex, const std::string& name,
                                         const std::string& icon, int grade) {
  auto row = Make<JsonObject>();
  // A copy, so the source keeps its own row. What isn't set below stays as it was, also the kind
  // in "param0", by which SetSkillSubType picks the cells to write.
  for (auto [key, value] : source->ConfigRow()->Each()) row->Set(key, value);
  const int kind = source->SkillType();
  grade = std::clamp(grade == -1 ? GradeFrom(*source) : grade, 0, kTopGrade);
  const auto lenders = LendersFor(*source, GetSkillSubTypeIndex(source));
  auto& things = *ThingSystem::active;
  if (name.empty()) {
    things.SetRandomName(row, kind, lenders);
  } else {
    const std::string clean = GameUtil::CleanName(name);
    ConfigRowUtil::SetName(row, clean, clean);
  }
  row->Set("icon", icon.empty() ? things.RandomIcon(kind, lenders) : icon);
  row->Set("level", grade);
  SetSkillSubType(row, ConvertSkillSubType(kind, subTypeIndex));
  const std::string subType = GetSkillSubTypeName(kind, subTypeIndex),
                    what = (subType.empty() ? "" : subType + C::Text(4238)) + Skill::GetKindName(kind);
  row->Set("desc", C::Format(4236, {GameUtil::Player()->DisplayName(), GameUtil::NamePart(grade) + what,
                                    ConfigRowUtil::GetName(row, false)}));

  // It grows in what its source grows in, each a little less or as much.
  std::vector<std::string> grown;
  float power = 0;
  for (auto& key : source->GrownProps()) {
    const float share = Common::Rand(0.2f, 0.8f);
    grown.push_back(key + C::Format(" {0:f2}", {share}));
    // The sub-type must be in the row by now, as the cap is looked up by it. A share of 0.5, a cap
    // of 100, a factor of 0.2 and a quality ratio of 1 add 10.
    power += share * static_cast<float>(GetSkillMaxProp(kind, key, GetSkillSubIndex(row))) * C::Global(::Name(key)) *
             CalcUtility::QualityRatio(grade);
  }
  row->Set("param1", Join(";", grown));
  const bool fights = kind == SkillKind::Atk || kind == SkillKind::Fp;
  const std::string effects = fights ? Join(";", EffectsFor(kind, grade, subTypeIndex)) : "";
  row->Set("use_effect", effects);
  if (effects.empty()) row->Set("use_battle", 0);
  row->Set("power", Truncate(power));
  row->Set("levelup", "");
  row->Set("price", 0);
  row->Set("id", std::to_string(things.NewRandomId()));
  // Registered only when the row is complete, and before the event, so that listeners find it
  // whole.
  things.RandomData().push_back(row);
  Common::Emit(Event::SkillMake, {row, kind, grade});
  return row;
}

void SkillSystem::RemoveSkill(const std::string& tid) {
  if (RoleSystem::active)
    for (auto [id, role] : RoleSystem::active->Roles().Each())
      if (const int count = role->CountOf(tid); count > 0) role->RemoveThing(tid, count);
  ThingSystem::active->RemoveData(tid);
  Common::Emit(Event::SkillRemove, {tid});
}

namespace GameUtil {
void DeleteSkill(Skill* skill, GameCallback callback) {
  // Copied out, since the skill may be gone when the dialog is answered. The refund is fixed here
  // too, so that the player gets what the question named.
  std::string id = skill->tid, name = skill->DisplayName();
  if (!ThingSystem::active->HasData(id)) return;
  int refund = C::GlobalInt(Constant::DeletedSkillInklings);
  auto remove = [=] {
    UITip::ShowTip(C::Format(4245, {name}));
    SkillSystem::active->RemoveSkill(id);
    Role& player = *Player();
    player.SetPot(Common::SaturatingAdd(player.Pot(), refund));
    callback();
  };
  UIDialog::Ask({.text = C::Format(4244, {name, refund}), .forGood = true}, {nullptr, remove});
}
}  // namespace GameUtil
