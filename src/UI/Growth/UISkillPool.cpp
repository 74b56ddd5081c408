/*
 * Shows the player's pools of skills, one for each kind, and lets a seat be given to another
 * skill. RefreshKind draws one pool and leaves its worth in kindPower; ShowTotal only adds these
 * up, so it has to run afterwards. A tap on a seat goes from the item to SelectSkill, which offers
 * the candidates, writes the answer to the player and then draws that one kind and the total
 * again.
 */
#include "UI/Growth/UISkillPool.h"

#include "Engine/Core/Numbers.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Skill/SkillSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Thing/UIThingSelect.h"

MEMBERS(UISkillPool, UIWindow, power, head, type, num, list)
MEMBERS(UISkillPoolItem, ListCtrlItem, icon, name, power, ratio)

namespace {
constexpr int kWornSeat = 4224, kChanged = 4225, kEmpty = 25183;

// Rounds down to whole percents. The small addition makes up for float products that end a hair
// too low: 28.999998 becomes 29%, while 28.5 still gives 28%.
std::string Percent(float share) { return std::to_string(Truncate(std::floor(share * 100 + 0.001f))) + "%"; }
}  // namespace

void UISkillPool::OnShow() {
  UIWindow::OnShow();
  PopIn();
  for (int kind = 0; kind < kKinds; ++kind) RefreshKind(kind);
  ShowTotal();
}

void UISkillPool::ShowTotal() {
  // Wider than the single values, so that adding them up can't overflow an int.
  int64_t sum = 0;
  for (int one : kindPower) sum += one;
  power->SetTextFormat({GameUtil::BigNumText(sum)});
}

void UISkillPool::RefreshKind(int kind) {
  const auto at = static_cast<size_t>(kind);
  const auto pool = GameUtil::Player()->GetSkillPool(kind);
  ListCtrl& seats = *list.at(at);
  seats.SetCount(static_cast<int>(pool.size()));
  for (int slot = 0; slot < std::ssize(pool); ++slot)
    seats.Get<UISkillPoolItem>(slot)->Show(kind, slot, pool[static_cast<size_t>(slot)].Get());
  const auto worth =
      SkillSystem::WeighPool(*GameUtil::Player(), kind, [](Skill& skill) { return skill.CalcBasePower(); });
  kindPower.at(at) = worth.sum;
  head.at(at)->SetTextFormat({GameUtil::BigNumText(worth.sum)});
  auto tell = [](TextCtrl& text, int has, int most, float bonus) {
    // Where nothing can be reached, the whole line is hidden instead of showing "0 of 0".
    text.Owner()->SetActive(most > 0);
    text.SetTextFormat({has, most, Percent(bonus)});
  };
  tell(*type.at(at), worth.kinds, worth.kindsMost, worth.kindsBonus);
  tell(*num.at(at), worth.full, worth.fullMost, worth.fullBonus);
}

std::vector<Ref<Thing>> UISkillPool::Candidates(int kind) const {
  auto player = GameUtil::Player();
  // What already sits in this pool is left out, the skill in the tapped seat included, so none can
  // take two seats. Skills below level 1 and those with eq set are dropped too.
  const Ids taken = player->GetSkillPoolKeys(kind);
  auto skills = player->GetSkills(kind);
  std::erase_if(skills, [&](auto& thing) {
    auto* skill = dynamic_cast<Skill*>(thing.Get());
    return skill->eq || skill->Level() < 1 || std::find(taken.begin(), taken.end(), skill->tid) != taken.end();
  });
  return skills;
}

// Choosing none empties the seat.
void UISkillPool::SelectSkill(int kind, int slot) {
  // Seat 0 can't be changed from here. It is also the one for which the item shows a fixed text
  // instead of a share.
  if (slot < 1) return UITip::ShowTip(kWornSeat);
  UIThingSelect::Offer(Candidates(kind), {this, [this, kind, slot] {
                                            auto player = GameUtil::Player();
                                            auto chosen = UIThingSelect::Selected();
                                            // Has to be read before the seat changes. Going from
                                            // 1000 to 1040 tells of 40 with its sign; a difference
                                            // of 0 gives no tip at all.
                                            const int before = player->Power();
                                            player->SetPoolSlot(kind, slot, chosen ? chosen->tid : "");
                                            RefreshKind(kind);
                                            ShowTotal();
                                            if (const int more = player->Power() - before)
                                              UITip::ShowTip(C::Format(kChanged, {StringUtil::SignedText(more)}));
                                          }});
}

void UISkillPoolItem::Show(int ofKind, int seat, Skill* skill) {
  kind = ofKind;
  slot = seat;
  icon->Owner()->SetActive(skill != nullptr);
  name->SetTextRaw(skill ? GameUtil::ColorText(skill->Quality(), skill->DisplayName()) : C::Text(kEmpty));
  power->SetTextRaw(skill ? GameUtil::BigNumText(skill->CalcBasePower()) : "");
  ratio->SetTextRaw(slot > 0 ? Percent(SkillSystem::GetPoolRatio(kind, slot)) : C::Text(25023));
  // The picture of an empty seat was hidden above, so whatever it showed before may stay in it.
  if (!skill) return;
  icon->SetSprite(skill->IconSprite());
  icon->SetLevel(skill->Level());
  icon->SetStar(skill->Star());
}

void UISkillPoolItem::OnSelect(const std::string& part) {
  if (part == "bg") WindowAs<UISkillPool>()->SelectSkill(kind, slot);
}
