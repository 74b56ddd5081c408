/*
 * Draws one thing of a list and answers taps on it. OnInit fills the common parts, then ShowMine
 * or ShowOthers fits number and button to the kind of thing; ShowMine also registers the handlers
 * that redraw parts when an event is about the shown thing. A later step may overwrite an earlier
 * one, so their order counts. OnReset drops the handlers and puts the template's texts back, and
 * OnSelect passes taps on to wearing, using, learning or locking.
 */
#include "UI/System/Thing/UIThingItem.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/State/Bond.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/Talent.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/System/Thing/UIDialogGive.h"

MEMBERS(UIThingItem, ListCtrlItem, icon, name, desc, num, btnName, use, on, imageLock, IconShowProperty)

namespace {
using GameUtil::Player;
bool IsMine(Thing& thing) { return thing.owner && thing.owner->tid == GameUtil::PlayerId; }
std::string Decimals(double value, int count) { return C::Format(count == 2 ? "{0:f2}" : "{0:f3}", {value}); }
// A use may empty the stack or take the thing from its owner, so both are checked before each
// round. With 5 asked and CanUseThing refusing after the third use, one tip appears and the last
// two are dropped.
void UseMany(const Ref<Thing>& thing, int times) {
  OnOnePage("the use of many", [&] {
    for (; times > 0 && thing->owner && thing->count > 0; --times) {
      thing->Use(nullptr);
      if (ThingSystem::active->CanUseThing(thing->tid)) continue;
      UITip::ShowTip(4116);
      break;
    }
  });
}
bool Opens(const char* window) { return App::UI()->HasWindow(window); }
bool HasUseLimit(Thing& thing) { return thing.type == ThingType::Item && thing.UseMax() > 0; }
}  // namespace

// --- What it shows

void UIThingItem::OnInit() {
  auto thing = GetThing();
  if (!thing) return;
  // The text ids are taken on the first fill only, before ShowMine or ShowOthers puts in others,
  // because OnReset restores the template from them.
  if (!std::exchange(known, true)) {
    numId = num->textId;
    btnId = btnName ? btnName->textId : "";
  }
  name->SetTextRaw(thing->DisplayName());
  desc->SetTextRaw(thing->GetDesc());
  UpdateThing();
  // This must run before ShowMine, which reads the button's state back for equipment and overrides
  // it for skills and poisons.
  ShowUseButton(thing->Column("use").ToStr() != "0" && IsMine(*thing));
  icon->SetSprite(thing->IconSprite());
  // Lit for what is worn and also for what cannot be equipped at all; for the player's conditional
  // talents ShowMine makes it tell whether they are active.
  if (on) on->SetActive((thing->IsEquipKind() && thing->eq) || !thing->CanEquip());
  if (thing->CanLock()) SetLock(thing->lk);
  ShowLock(thing->CanLock() && IsMine(*thing));
  if (auto item = dynamic_cast<ThingItem*>(thing.Get())) {
    icon->SetLevel(item->Level());
    icon->SetStar(item->Star());
    name->SetTextRaw(GameUtil::QualityColor(item->Quality(), thing->DisplayName()));
  }
  if (IsMine(*thing))
    ShowMine(*thing);
  else
    ShowOthers(*thing);
}

void UIThingItem::ShowMine(Thing& thing) {
  auto power = [&] { num->SetTextFormatId(2015, {GameUtil::BigNumText(thing.Power())}); };
  auto follow = [&] {
    handle("equip", {this, &UIThingItem::OnEquip});
    handle("equip_up", {this, &UIThingItem::OnEquipUp});
  };
  if (auto* skill = dynamic_cast<Skill*>(&thing)) {
    ButtonName(2020);
    ShowUseButton(Opens("UISkillUp"));
    power();
    if (auto* attack = dynamic_cast<SkillAtk*>(skill)) desc->t().SetColor(GameUtil::TableColor(attack->Param6()));
    follow();
  } else if (auto* equipment = dynamic_cast<Equipment*>(&thing)) {
    if (equipment->Kind() != Equipment::HideWeapon && equipment->Kind() != Equipment::Speicial) power();
    ButtonName(3071);
    ShowUseButton(use && use->ActiveSelf() && Opens("UIDialogEquip"));
    follow();
  } else if (auto* item = dynamic_cast<Item*>(&thing)) {
    if (item->Param0() == 2) {
      num->SetTextFormatId(3084, {Decimals(item->Progress() * 100, 3)});
      handle("item_prog", {this, &UIThingItem::OnItemProg});
    }
    if (HasUseLimit(thing)) {
      ShowUses(thing);
      handle("thing_use", {this, &UIThingItem::OnThingUse});
    }
  } else if (auto* bond = dynamic_cast<Bond*>(&thing)) {
    const std::string prop = bond->RelationProp();
    num->SetTextFormatId(4018, {BaseBattleObject::GetPropName(prop), thing.GetPropValue(prop)});
  } else if (dynamic_cast<Poison*>(&thing)) {
    ButtonName(4061);
    ShowUseButton(true);
  } else if (auto* talent = dynamic_cast<Talent*>(&thing)) {
    num->SetTextFormatId(3929, {Decimals(talent->Value01(), 1)});
    if (on && talent->IsConditional()) on->SetActive(talent->IsActive());
  }
}

void UIThingItem::ShowOthers(Thing& thing) {
  if (auto* talent = dynamic_cast<Talent*>(&thing)) num->SetTextFormatId(3929, {Decimals(talent->Value01(), 1)});
  if (thing.type == ThingType::Role) num->SetTextFormatId(2015, {GameUtil::BigNumText(thing.Power())});
  auto* skill = dynamic_cast<Skill*>(&thing);
  if (!skill) return;
  if (auto* attack = dynamic_cast<SkillAtk*>(skill)) desc->t().SetColor(GameUtil::TableColor(attack->Param6()));
  const bool known = Player()->FindThingByTid(skill->tid) != nullptr;
  // A known skill needs the UISkillUp window, an unknown one a quality of 3 or less, and both an
  // owner who is the player's Master. Only then does the button, hidden by OnInit for things of
  // others, come back.
  if ((known ? !App::UI()->HasWindow("UISkillUp") : skill->Quality() > 3) || !skill->owner) return;
  if (RelationSystem::active->GetSpecialRelation(GameUtil::PlayerId, skill->owner->tid) & RoleFeel::Master) {
    ShowUseButton(true);
    ButtonName(3219);
  }
}

// The button of what can be used only so often tells how often.
void UIThingItem::ShowUses(Thing& thing) {
  // With a maximum of 5 and 3 uses made, 2 goes into the button's text; at 0 or below a fixed text
  // takes its place.
  const int left = thing.UseMax() - ThingSystem::active->GetUseThing(thing.tid);
  ButtonString(left < 1 ? C::Text(4114) : C::Format(4115, {left}));
}

// ShowMine registers its handlers anew with each fill, so the old ones go here, or they would pile
// up. Before the first OnInit both ids are empty and the texts are left alone.
void UIThingItem::OnReset() {
  removeHandlers();
  icon->SetLevel(0);
  icon->SetStar(0);
  ShowUseButton(true);
  if (on) on->SetActive(false);
  if (!numId.empty()) num->textId = numId;
  if (btnName && !btnId.empty()) btnName->SetText(btnId);
  desc->t().SetColor(Color::Named("quiet"));
}

// Runs before ShowMine and ShowOthers in OnInit, since they put power, progress or a relation in
// the same field; called later, it writes the count over those. An item with an effect text shows
// both, joined by a dot.
void UIThingItem::UpdateThing() {
  auto thing = GetThing();
  if (!thing) return;
  if (thing->type == ThingType::RoleState) return num->SetTextRaw("");  // one has it or not
  auto* item = dynamic_cast<Item*>(thing.Get());
  const std::string effect = item ? item->EffectText() : "";
  num->SetTextFormat({effect.empty() ? Value(thing->count) : Value(std::to_string(thing->count) + " · " + effect)});
}
void UIThingItem::ButtonName(int textId) {
  if (btnName) btnName->SetText(textId);
}
void UIThingItem::ButtonString(const std::string& text) {
  if (btnName) btnName->SetTextRaw(text);
}
void UIThingItem::ShowUseButton(bool show) {
  if (use) use->SetActive(show);
}
void UIThingItem::SetLock(bool value) {
  locked = value;
  if (imageLock) imageLock->SetColor({1, 1, 1, value ? 1 : 0.3f});  // a faint one can be locked
}
void UIThingItem::ShowLock(bool show) {
  if (imageLock) imageLock->Owner()->Parent()->SetActive(show);
}

// --- Taps

void UIThingItem::OnSelect(const std::string& child) {
  Ref<Thing> thing = GetThing();
  if (!thing) return;
  const bool worn = IsMine(*thing) && thing->IsEquipKind();  // a tap on the card puts it on or takes it off
  // Taps on the icon open the info for any thing, and so do taps on the card unless it is
  // something the player can wear. What nobody owns offers no more than that.
  if (child == "icon" || (child == "bg" && !worn)) {
    UIThingInfo::ShowThing(thing);
  } else if (!thing->owner) {
    return;
  } else if (!IsMine(*thing)) {
    if (child == "use" && thing->type == ThingType::Skill) Learn(*thing);
  } else if (child == "use") {
    UseOwn(*thing);
  } else if (child == "bg") {
    ToggleWorn(*thing);
  } else if (child == "lock" && thing->CanLock()) {
    thing->lk = !thing->lk;
    // The flag was flipped directly on the thing, so its owner is marked for saving here.
    thing->owner->SetNeedSave(true);
    SetLock(thing->lk);
  }
}

void UIThingItem::UseOwn(Thing& thing) {
  if (thing.type == ThingType::Skill)
    GameUtil::ShowWindow("UISkillUp", thing.id);
  else if (thing.type == ThingType::Equipment)
    GameUtil::ShowWindow("UIDialogEquip", thing.id);
  else if (thing.type == ThingType::Item)
    UseItem(thing);
  else if (auto* poison = dynamic_cast<Poison*>(&thing))
    SeekHealer(*poison);
}

void UIThingItem::UseItem(Thing& thing) {
  if (!ThingSystem::active->CanUseThing(thing.tid)) return UITip::ShowTip(4116);
  // The dialog asks how many only with at least 2 in the stack and a "multi" of 1; otherwise one
  // tap uses one.
  if (thing.count < 2 || thing.Column("multi").ToInt() != 1) return thing.Use(nullptr);
  // The captured reference keeps the thing alive while the dialog is open. The stack may have
  // changed by the time of the answer, so UseMany looks at owner and count again.
  auto dialog =
      UIDialogGive::ShowNum(thing.id, thing.count, C::Text(3814),
                            {this, [held = Ref<Thing>(&thing)](Args& args) { UseMany(held, args[0].ToInt()); }});
  if (dialog) dialog->textMoney->SetTextFormatId(3815, {thing.count});
}

// Somebody who has a cure, the weakest first: that is where one can pay to be led.
void UIThingItem::SeekHealer(Poison& poison) {
  if (MapSystem::active && MapSystem::active->MapShowing()) return UITip::ShowTip(4361);
  const Rows healers = GameUtil::FindRolesWithThing(poison.CureItems(), 1);
  if (healers.empty()) return UITip::ShowTip(4062);
  Ids ids;
  for (auto& row : healers) ids.push_back(row->Text("id"));
  GameUtil::SeekFirstRole(ids);
}

void UIThingItem::ToggleWorn(Thing& thing) {
  auto* item = dynamic_cast<ThingItem*>(&thing);
  if (!thing.CanEquip()) return UITip::ShowTip(3515);
  Role& me = *thing.owner;
  // With a MaxSkillStar of 2 the limit is 4 * 2 + 4 = 12: level 12 passes and level 13 is refused.
  // The limit no longer holds once the role's star reaches MaxStar - 1.
  if (item && item->Level() > 4 * me.MaxSkillStar() + 4 && me.Star() < Role::MaxStar() - 1) return UITip::ShowTip(4607);
  if (auto* skill = dynamic_cast<Skill*>(&thing)) {
    if (!ToggleSkill(*skill)) return;
  } else if (thing.type == ThingType::Equipment) {
    thing.SetEquipped(!thing.eq);
  } else {
    return;
  }
  if (thing.eq && thing.Power() > 0) UITip::ShowTip(C::Format(2025, {thing.Power()}));
}

bool UIThingItem::ToggleSkill(Skill& skill) {
  Role& me = *skill.owner;
  const int kind = skill.SkillType();
  auto* attack = dynamic_cast<SkillAtk*>(&skill);
  if (!skill.eq) {
    // Kinds above Fly get an empty pool and so pass the next check.
    const Ids pool = kind <= SkillKind::Fly ? me.GetSkillPoolKeys(kind) : Ids();
    if (Contains(pool, skill.tid)) return UITip::ShowTip(4405), false;
    if (auto* breath = dynamic_cast<SkillFp*>(&skill); breath && me.FpType() != 0 && breath->FpType != me.FpType()) {
      const int type = breath->FpType;
      // Changing to another FpType costs half of FpMax, so 300 becomes 150, and is asked first.
      // The answer sets the type before it calls ToggleWorn again: with the types equal, the
      // second pass skips this question and can go on to equip the skill. Returning false ends the
      // first pass with nothing changed.
      UIDialog::ShowDialog2(3443, -1, 0, {}, 0, {this, [this, type, held = Ref<Thing>(&skill)] {
                                                   if (!held->owner) return;
                                                   held->owner->SetFpMax(held->owner->FpMax() / 2);
                                                   held->owner->SetFpType(type);
                                                   ToggleWorn(*held);
                                                 }});
      return false;
    }
    if (attack && !me.CheckWeaponFlag(attack->Param4())) return UITip::ShowTip(3509), false;
  }
  skill.SetEquipped(!skill.eq);
  if (skill.eq && skill.Power() < 1 && attack && skill.Prog() > 0 && !me.CheckWeaponFlag(attack->Param4()))
    UITip::ShowTip(3484);
  return true;
}

// An unknown skill goes to TakeLesson. A known one can be raised while it is below both its own
// maximum and the teacher's level: at 3 against 5 the window opens, at 5 against 5 only a message
// is logged.
void UIThingItem::Learn(Thing& skill) {
  auto known = Player()->FindThingByTid(skill.tid);
  if (!known) return Player()->TakeLesson(&skill);
  auto* mine = dynamic_cast<ThingItem*>(known.Get());
  auto* theirs = dynamic_cast<ThingItem*>(&skill);
  if (!mine || !theirs) return;
  if (mine->Level() >= mine->MaxLevel()) return UITip::ShowTip(2023);
  if (mine->Level() < theirs->Level())
    return (void)GameUtil::ShowWindow("UISkillUp", skill.tid + ";" + skill.owner->tid);
  EventLog::Bad(C::Format(3812, {skill.owner->DisplayName()}), C::Text(3219));
}

// --- Events

bool UIThingItem::IsShown(const Args& args) const { return GameUtil::IsAbout(args, data.ToObject()); }
// Events about other things can arrive here too, so each handler asks IsShown before it touches
// the item.
void UIThingItem::OnEquip(Args& args) {
  if (IsShown(args) && on) on->SetActive(GetThing()->eq);
}
void UIThingItem::OnEquipUp(Args& args) {
  if (!IsShown(args)) return;
  num->SetTextFormatId(2015, {GameUtil::BigNumText(GetThing()->Power())});
  if (auto* item = dynamic_cast<ThingItem*>(GetThing().Get())) {
    icon->SetLevel(item->Level());
    icon->SetStar(item->Star());
  }
}
void UIThingItem::OnItemProg(Args& args) {
  if (!IsShown(args)) return;
  if (auto* item = dynamic_cast<Item*>(GetThing().Get()))
    num->SetTextFormatId(3084, {Decimals(item->Progress() * 100, 2)});
}
void UIThingItem::OnThingUse(Args& args) {
  if (IsShown(args)) ShowUses(*GetThing());
}
