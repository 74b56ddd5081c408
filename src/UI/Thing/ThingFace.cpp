/*
 * Gives each kind of thing its own look in a list row and its own action behind the button.
 * ThingFace::Of picks the face by the thing's type, and callers reach the overrides through the
 * base class's virtual methods. ShowMine and ShowOthers fill the row, and some also follow events
 * so that the row stays true while it is open; Use and Learn act on the press. As one face serves
 * many things, whatever must outlast a call is captured in a callback and not stored in the face.
 */
#include "UI/Thing/ThingFace.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/State/Bond.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Growth/Lesson.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/Seeking.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Thing/UIDialogGive.h"
#include "UI/Thing/UIThingItem.h"
#include "UI/Thing/UseThings.h"

namespace {
using GameUtil::Player;
constexpr int kGrade = 25024, kStrength = 28404, kUse = 26007, kSoMany = 26002;
constexpr int kLearn = 3219, kLesson = 25223, kChance = 25226;
std::string Decimals(double value, int count) { return C::Format(count == 2 ? "{0:f2}" : "{0:f3}", {value}); }

class SkillFace : public ThingFace {
  std::string Effect(Thing& thing, int) const override {
    auto* attack = dynamic_cast<SkillAtk*>(&thing);
    // An attack skill names the weapon it needs by Param4, any other skill its kind by Param0.
    // WeaponKind reads Param5 of a weapon through the same WeaponKindName, so both use the same
    // words.
    const std::string kind =
        attack ? ThingFactory::WeaponKindName(attack->Param4()) : Skill::GetKindName(thing.Param0());
    return kind + " · " + C::Format(kGrade, {thing.Quality()});
  }

  void ShowMine(UIThingItem& item, Thing& thing) const override {
    item.ButtonName(2020);
    item.ShowUseButton(true);
    item.ShowPower(&thing);
    ShowElement(item, thing);
    item.FollowWearing(thing);
  }

  void ShowOthers(UIThingItem& item, Thing& thing) const override {
    ShowElement(item, thing);
    // Without an owner, or with one who is no master, the row gets no button from here and nothing
    // to follow.
    if (!thing.owner || !Lesson::IsMaster(*thing.owner)) return;
    ShowLearning(item, thing);
    // Taking a lesson can make the skill known, which changes the button from a lesson to
    // practice, so the row is drawn again when the player's things change. The callback holds
    // plain references: the item and the thing must outlive it.
    item.Follow(*Player(), Event::RoleSetThing, [&item, &thing] { ShowLearning(item, thing); });
  }

  void Use(Thing& thing) const override { GameUtil::ShowWindow("UISkillUp", thing.id); }

  void Learn(Thing& thing) const override {
    auto known = Player()->FindThingByTid(thing.tid);
    // A skill the player lacks is taken as a lesson at once; the level checks below concern known
    // ones only.
    if (!known) return Lesson(thing).Take(), void();
    auto* mine = dynamic_cast<ThingItem*>(known.Get());
    auto* theirs = dynamic_cast<ThingItem*>(&thing);
    if (!mine || !theirs) return;
    // The player's own limit is tested before the master's level, so someone at the top hears that
    // and not that the master is too weak. A master must be strictly higher: level 5 cannot learn
    // from level 5.
    if (mine->Level() >= mine->MaxLevel()) return UITip::ShowTip(2023);
    if (mine->Level() >= theirs->Level()) return UITip::ShowTip(C::Format(3812, {thing.owner->DisplayName()}));
    // The owner's tid after ";" tells the window who teaches; Use opens the same window with the
    // thing's id alone.
    GameUtil::ShowWindow("UISkillUp", thing.tid + ";" + thing.owner->tid);
  }

  // What the player knows can be practised with a master; anything else takes a lesson.
  static void ShowLearning(UIThingItem& item, Thing& thing) {
    const bool known = Player()->FindThingByTid(thing.tid) != nullptr;
    const Step lesson = Lesson(thing).Next();
    // A refused lesson hides the button, while one that cannot be paid only disables it, so its
    // price can still be read. A known skill passes both tests.
    item.ShowUseButton(known || lesson.refusal.empty());
    item.AllowUse(known || lesson.Payable(*Player()));
    item.ButtonString(known ? C::Text(kLearn) : C::Format(kLesson, {lesson.money}));
    // A chance of 0.256 becomes 25.6 and is shown as 26. Practice has no chance to show, so the
    // text is emptied.
    item.num->SetTextRaw(known ? "" : C::Format(kChance, {Truncate(RoundEven(lesson.chance * 100))}));
  }

  static void ShowElement(UIThingItem& item, Thing& thing) {
    if (auto* attack = dynamic_cast<SkillAtk*>(&thing)) item.desc->t().SetColor(GameUtil::TableColor(attack->Param6()));
  }
};

class EquipmentFace : public ThingFace {
  std::string Effect(Thing& thing, int) const override {
    // Hidden weapons return their description here, before the properties are listed.
    if (thing.Param0() == Equipment::HideWeapon) return thing.Desc();
    std::vector<std::string> parts;
    // The parts follow the order of BaseKeys, and a property of 0 is left out. Only a weapon puts
    // its kind in front.
    for (const Name& key : BaseBattleObject::BaseKeys)
      if (const int value = thing.GetPropValue(key))
        parts.push_back(BaseBattleObject::GetPropName(std::string(key.text)) + " " + StringUtil::SignedText(value));
    const std::string kind = WeaponKind(thing);
    return kind.empty() ? C::List(parts) : kind + " · " + C::List(parts);
  }

  void ShowMine(UIThingItem& item, Thing& thing) const override {
    const int kind = thing.Param0();
    if (kind != Equipment::HideWeapon && kind != Equipment::Speicial) item.ShowPower(&thing);
    item.ButtonName(3071);
    // Only "0" in the column hides the button; an empty entry shows it.
    item.ShowUseButton(thing.Column("use").ToStr() != "0");
    item.FollowWearing(thing);
  }
  void ShowOthers(UIThingItem& item, Thing& thing) const override {
    // Power is shown for a single piece only, so a stack of 2 has none.
    if (thing.count == 1 && thing.Power() > 0) item.ShowPower(&thing);
  }
  void Use(Thing& thing) const override { GameUtil::ShowWindow("UIDialogEquip", thing.id); }
};

class ItemFace : public ThingFace {
  static constexpr int kGrowing = 2;  // a kind that ripens while it is carried

  // The reference cast throws if a thing of type Item is not an Item object, so the type and the
  // class must agree.
  std::string Effect(Thing& thing, int count) const override { return dynamic_cast<Item&>(thing).EffectText(count); }

  void ShowMine(UIThingItem& item, Thing& thing) const override {
    if (thing.Param0() == kGrowing) {
      ShowProgress(item, thing, 3);
      item.Follow(thing, Event::ItemProg, [&item, &thing] { ShowProgress(item, thing, 2); });
    }
    if (thing.UseMax() > 0) {
      ShowUsesLeft(item, thing);
      item.Follow(thing, Event::ThingUse, [&item, &thing] { ShowUsesLeft(item, thing); });
    }
  }

  void Use(Thing& thing) const override {
    constexpr int kNoUse = 28572;
    // The limit on uses comes first, then whether it would help, and only then the question how
    // many, so nobody picks a number in vain.
    if (!ThingSystem::active->CanUseThing(thing.tid)) return UITip::ShowTip(4116);
    if (!thing.Helps(*GameUtil::Player())) return UITip::ShowTip(kNoUse);
    // A single piece, or a thing whose "multi" is not 1, is used once without asking.
    if (thing.count < 2 || thing.Column("multi").ToInt() != 1) return UseMany(thing, 1);
    // The dialog answers after this method has returned; the Ref keeps the thing alive until then.
    auto useMany = [held = Ref<Thing>(&thing)](int times) { UseMany(*held, times); };
    auto dialog = UIDialogGive::ShowNum(thing.id, thing.count, C::Text(3814), {&thing, useMany});
    if (!dialog) return;
    dialog->textMoney->SetTextFormatId(3815, {thing.count});
    // Capturing `this` holds because the faces are static objects in Of. The terms are worked out
    // anew for each number, so the effect shown is that of the whole count.
    dialog->SetTerms(kUse, [this, held = Ref<Thing>(&thing)](int count) {
      return UICountDialog::Terms{.brings = Effect(*held, count)};
    });
  }

  static void ShowProgress(UIThingItem& item, Thing& thing, int decimals) {
    item.num->SetTextFormatId(3084, {Decimals(dynamic_cast<Item&>(thing).Progress() * 100, decimals)});
  }

  static void ShowUsesLeft(UIThingItem& item, Thing& thing) {
    const int left = thing.UseMax() - ThingSystem::active->GetUseThing(thing.tid);
    // With a limit of 5 and 3 used, 2 are left: a stack of 4 shows the 2, a stack of 2 shows the
    // usual words.
    const bool enough = left >= std::max(thing.count, 1);  // then it is no news
    item.ButtonString(left < 1 ? C::Text(4114) : enough ? C::Text(20584) : C::Format(4115, {left}));
  }

  static void UseMany(Thing& thing, int times) {
    UseThings::Told(thing, [&] {
      int used = 0;
      // Everything is tested again before each use, since the use before may have emptied the
      // stack, taken away the owner or cured what it helps against. If 5 are asked for and it
      // stops helping after 3, the result is 3.
      while (used < times && thing.owner && thing.count > 0 && thing.Helps(*thing.owner)) {
        thing.Use(nullptr);
        ++used;
        // Tested after the use, so the tip appears as soon as the limit is reached, even if that
        // was the last one asked for.
        if (ThingSystem::active->CanUseThing(thing.tid)) continue;
        UITip::ShowTip(4116);
        break;
      }
      return used;
    });
  }
};

class StateFace : public ThingFace {
  void ShowMine(UIThingItem& item, Thing& thing) const override {
    // Bonds show the property they give, and poisons get a button that leads to Use; other states
    // show nothing more.
    if (auto* bond = dynamic_cast<Bond*>(&thing)) {
      const std::string prop = bond->RelationProp();
      item.num->SetTextFormatId(4018, {BaseBattleObject::GetPropName(prop), thing.GetPropValue(prop)});
    } else if (dynamic_cast<Poison*>(&thing)) {
      item.ButtonName(4061);
      item.ShowUseButton(true);
    }
  }

  // Somebody who has a cure, the weakest first: that is where one can pay to be led.
  void Use(Thing& thing) const override {
    auto* poison = dynamic_cast<Poison*>(&thing);
    if (!poison) return;
    if (MapSystem::active && MapSystem::active->MapShowing()) return UITip::ShowTip(4361);
    const Rows healers = GameUtil::FindRolesWithThing(poison->CureItems(), 1);
    if (healers.empty()) return UITip::ShowTip(4062);
    Ids ids;
    // The ids keep the order of the rows, which decides who comes first for SeekFirstRole.
    for (auto& row : healers) ids.push_back(row->Text("id"));
    GameUtil::SeekFirstRole(ids);
  }
};

class TalentFace : public ThingFace {
  void ShowMine(UIThingItem& item, Thing& thing) const override {
    // The words are the same for everyone; the player's own talent adds only the mark of whether
    // its condition holds now.
    ShowOthers(item, thing);
    auto& talent = dynamic_cast<Talent&>(thing);
    if (item.on && talent.IsConditional()) item.on->SetActive(talent.IsActive());
  }
  // What it is good for stands on a line of its own.
  void ShowOthers(UIThingItem& item, Thing& thing) const override {
    auto& talent = dynamic_cast<Talent&>(thing);
    const std::string words = talent.GetDesc();
    // For "Strong\nHits hard" the break is at 6, so "Strong" goes above and the text from 7 below.
    // Without a break both positions are held to the length, 6, which leaves the second part
    // empty; substr would throw at 7.
    const size_t line = std::min(words.find('\n'), words.size());
    item.desc->SetTextRaw(words.substr(0, line));
    item.num->SetTextRaw(talent.Param0() == TalentKind::FiveElements ? C::Format(kStrength, {talent.ValueText()})
                                                                     : words.substr(std::min(line + 1, words.size())));
  }
};

class PersonFace : public ThingFace {
  void ShowOthers(UIThingItem& item, Thing& thing) const override { item.ShowPower(&thing); }
};
}  // namespace

std::string ThingFace::Promise(Thing& thing, int count) {
  const std::string effect = Of(thing).Effect(thing, count);
  return effect.empty() ? C::Format(kSoMany, {thing.DisplayName(), count}) : effect;
}

void ThingFace::ShowFound(IconCtrl& icon, TextCtrl& name, bool found) {
  // Icon and name are both white; what was not found is faded to 0.4 for the icon but only to 0.7
  // for the name, which keeps it readable.
  icon.Owner()->Get<Image>()->SetColor(Color{1, 1, 1, 1}.Faded(found ? 1 : 0.4f));
  name.t().SetColor(Color{1, 1, 1, 1}.Faded(found ? 1 : 0.7f));
}

std::string ThingFace::WeaponKind(Thing& thing) {
  auto* gear = dynamic_cast<Equipment*>(&thing);
  return gear && gear->Kind() == Equipment::Weapon ? ThingFactory::WeaponKindName(gear->Param5()) : "";
}

const ThingFace& ThingFace::Of(const Thing& thing) {
  // Built on the first call and kept until the program ends, so the returned reference stays
  // valid. The type is compared as a whole: a value that combines several kinds gets the plain
  // face.
  static const SkillFace skill;
  static const EquipmentFace equipment;
  static const ItemFace item;
  static const StateFace state;
  static const TalentFace talent;
  static const PersonFace person;
  static const ThingFace plain;
  switch (thing.type) {
    case ThingType::Skill: return skill;
    case ThingType::Equipment: return equipment;
    case ThingType::Item: return item;
    case ThingType::RoleState: return state;
    case ThingType::Talent: return talent;
    case ThingType::Role: return person;
    default: return plain;
  }
}
