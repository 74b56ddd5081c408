/*
 * Shows one thing in a list and handles the taps on it. OnInit fills in what is common to all
 * kinds and then lets the thing's ThingFace adjust the entry through the public helpers; OnReset
 * undoes this before the entry serves another thing. Events that a face follows keep worn mark,
 * power, level and star up to date. OnSelect sorts taps by the part touched and by who owns the
 * thing, and wearing goes through ToggleWorn and PutOn.
 */
#include "UI/Thing/UIThingItem.h"

#include "Engine/UI/Button.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/Padlock.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Thing/ThingFace.h"
#include "UI/Thing/UIPropertyThing.h"

MEMBERS(UIThingItem, ListCtrlItem, icon, name, desc, num, btnName, use, on, imageLock, IconShowProperty)

namespace {
constexpr int kPlain = 20161, kPower = 2015, kPowerOfKind = 24564, kStronger = 2025, kNoUse = 24563;
bool IsMine(Thing& thing) { return thing.owner && thing.owner->tid == GameUtil::PlayerId; }
// Being a skill or equipment isn't enough; the thing must also be of a kind that is worn.
bool IsWorn(Thing& thing) { return thing.type & (ThingType::Skill | ThingType::Equipment) && thing.IsEquipKind(); }
}  // namespace

// --- What it shows

void UIThingItem::OnInit() {
  auto thing = GetThing();
  if (!thing) return;
  // Runs on the first use alone, while the texts are still those of the template. A later run
  // could record ids that a face has put in their place.
  if (!std::exchange(known, true)) {
    numId = num->textId;
    btnId = btnName ? btnName->textId : "";
  }
  name->SetTextRaw(thing->DisplayName());
  desc->SetTextRaw(thing->GetDesc());
  UpdateThing();
  ShowUseButton(thing->Column("use").ToStr() != "0" && IsMine(*thing));
  icon->SetSprite(thing->IconSprite());
  const bool seal = IconShowProperty || (IsMine(*thing) && IsWorn(*thing));
  // In these cases a tap on the icon does something else than a tap on the card, as OnSelect has
  // it, so the seal needs its own place for the keys.
  icon->Owner()->Get<Button>()->byKeys = seal;  // else the card does the same
  // The mark is also lit for things that can't be equipped at all, not just for those that are
  // worn.
  if (on) on->SetActive((thing->IsEquipKind() && thing->eq) || !thing->CanEquip());
  if (thing->CanLock()) SetLock(thing->lk);
  ShowLock(thing->CanLock() && IsMine(*thing));
  if (auto item = dynamic_cast<ThingItem*>(thing.Get())) {
    icon->SetLevel(item->Level());
    icon->SetStar(item->Star());
    // Replaces the plain name set above, since things with a level and star carry the colour of
    // their quality.
    name->SetTextRaw(GameUtil::ColorText(item->Quality(), thing->DisplayName()));
  }
  // The face comes last, so that what it sets for its kind stands over the common values above.
  auto& face = ThingFace::Of(*thing);
  IsMine(*thing) ? face.ShowMine(*this, *thing) : face.ShowOthers(*this, *thing);
}

void UIThingItem::OnReset() {
  // Without this the entry would go on answering to events of the thing it showed before.
  removeHandlers();
  icon->SetLevel(0);
  icon->SetStar(0);
  ShowUseButton(true);
  AllowUse(true);
  if (on) on->SetActive(false);
  // Other text ids are used for num by ShowPower and for single things, while the format in
  // UpdateThing relies on the template's own. An empty numId means that OnInit has recorded
  // nothing yet.
  if (!numId.empty()) num->textId = numId;
  if (btnName && !btnId.empty()) btnName->SetText(btnId);
  desc->t().SetColor(Color::Named("quiet"));
}

void UIThingItem::UpdateThing() {
  auto thing = GetThing();
  if (!thing) return;
  if (thing->type == ThingType::RoleState) return num->SetTextRaw("");  // one has it or not
  auto* item = dynamic_cast<Item*>(thing.Get());
  const std::string effect = item ? item->EffectText() : "";
  if (thing->count == 1) return num->SetTextFormatId(kPlain, {effect});  // a single one goes without saying
  // 12 pieces with an effect E read "12 · E"; without an effect the bare number goes in. A count
  // of 0 comes here too and is shown.
  num->SetTextFormat({effect.empty() ? Value(thing->count) : Value(std::to_string(thing->count) + " · " + effect)});
}

void UIThingItem::ShowPower(Ref<Thing> thing) {
  const std::string power = GameUtil::BigNumText(thing->Power()), kind = ThingFace::WeaponKind(*thing);
  kind.empty() ? num->SetTextFormatId(kPower, {power}) : num->SetTextFormatId(kPowerOfKind, {kind, power});
}

void UIThingItem::FollowWearing(Thing& thing) {
  handleAbout(&thing, Event::Equip, {this, &UIThingItem::ShowWorn});
  handleAbout(&thing, Event::EquipUp, {this, &UIThingItem::ShowGrowth});
}
void UIThingItem::Follow(Thing& thing, const char* event, std::function<void()> show) {
  // The wrapper takes no arguments from the event, so a face can pass a plain function. `show` is
  // moved into the handler, which then owns it until OnReset removes it.
  handleAbout(&thing, event, {this, [show = std::move(show)] { show(); }});
}

void UIThingItem::ShowWorn(Ref<Thing> thing) {
  if (on) on->SetActive(thing->eq);
}
void UIThingItem::ShowGrowth(Ref<Thing> thing) {
  ShowPower(thing);
  if (auto item = As<ThingItem>(thing)) {
    icon->SetLevel(item->Level());
    icon->SetStar(item->Star());
  }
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
void UIThingItem::AllowUse(bool may) {
  if (use) use->Get<Button>()->SetInteractable(may);
}
void UIThingItem::SetLock(bool value) {
  // Kept apart from the image, so that Lock() answers also for entries without a padlock.
  locked = value;
  if (imageLock) imageLock->Shut(value);
}
void UIThingItem::ShowLock(bool show) {
  if (imageLock) imageLock->Owner()->Parent()->SetActive(show);
}

// --- Taps

void UIThingItem::OnSelect(const std::string& child) {
  // Held for the whole call, because using the thing may take it away from its owner.
  Ref<Thing> thing = GetThing();
  if (!thing) return;
  const bool worn = IsMine(*thing) && IsWorn(*thing);  // a tap on the card puts it on or takes it off
  // The icon and the details come before the questions of ownership, so anybody's thing can be
  // looked at, even one without an owner.
  if (child == "icon" && IconShowProperty) {
    UIPropertyThing::ShowThing(thing);
  } else if (child == "icon" || (child == "bg" && !worn)) {
    UIThingInfo::ShowThing(thing);
  } else if (!thing->owner) {
    return;
  } else if (!IsMine(*thing)) {
    // On a thing of somebody else the button means learning it, and other taps do nothing.
    if (child == "use") ThingFace::Of(*thing).Learn(*thing);
  } else if (child == "use") {
    ThingFace::Of(*thing).Use(*thing);
  } else if (child == "bg") {
    ToggleWorn(thing);
  } else if (child == "lock" && thing->CanLock()) {
    thing->SetLocked(!thing->lk);
    // Read back from the thing, so the padlock shows what it holds after the call.
    SetLock(thing->lk);
  }
}

void UIThingItem::ToggleWorn(Ref<Thing> thing) {
  Role& me = *thing->owner;
  // Asked before the worn state is looked at, so a refusal blocks taking off as well as putting
  // on.
  if (const std::string no = me.WearRefusal(thing.Get()); !no.empty()) return UITip::ShowTip(no);
  if (thing->eq) return thing->SetEquipped(false);
  if (!me.BreathesOtherwiseWith(thing.Get())) return PutOn(thing);
  // The answer comes later, so the lambda keeps its own Ref to the thing, and PutOn checks the
  // owner again.
  UIDialog::Ask({.text = C::Text(3443), .forGood = true}, {this, [this, thing] { PutOn(thing); }});
}

void UIThingItem::PutOn(Ref<Thing> thing) {
  if (!thing->owner) return;  // gone since it was asked
  Role& me = *thing->owner;
  // Power is measured on both sides of Wear: from 1200 to 1350 the gain is 150 and the tip says
  // stronger, a loss shows the signed change, and no change gives no tip.
  const int before = me.Power();
  me.Wear(thing.Get());
  const int gain = me.Power() - before;
  const std::string change = GameUtil::BigNumText(gain, 1, true);
  const bool strikes = dynamic_cast<SkillAtk*>(thing.Get()) || !ThingFace::WeaponKind(*thing).empty();
  // When the weapon or attack skill just put on leaves the current attack skill without a fitting
  // weapon, that is told instead of the plain gain, with the change in power included.
  if (auto attack = me.AtkSkill(); strikes && attack && !me.CheckWeaponFlag(attack->Param4()))
    UITip::ShowTip(C::Format(kNoUse, {attack->DisplayName(), change}));
  else if (gain != 0)
    UITip::ShowTip(gain > 0 ? C::Format(kStronger, {gain}) : C::Format(kPower, {change}));
}
