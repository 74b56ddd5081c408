/*
 * Fills a shop card with effect, price and stock, and turns a press into a purchase, a question
 * about the number, or the thing's details. Price and stock come from an offer that the shop makes
 * anew on each ShowPrice, so UIShop can call it whenever money or stock has changed. After a
 * purchase the card may go on with the next piece of the same thing, for which it resets and fills
 * itself again.
 */
#include "UI/Shop/UIThingBuyItem.h"

#include "Engine/UI/Text.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Growth/BetterGear.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Shop/UIShop.h"
#include "UI/Thing/ThingFace.h"

MEMBERS(UIThingBuyItem, UIThingItem, textCount, sel)

namespace {
constexpr int kCoppers = 22005, kOneCopper = 26029, kKnown = 26041, kPowerGain = 25858, kNoUse = 25859;

// Gear says what it would change for the player; its figures are a tap away.
std::string EffectOf(Thing& thing) {
  Role& me = *GameUtil::Player();
  const std::string weapon = ThingFace::WeaponKind(thing);
  // Tests whether there is a figure, not whether it is above zero: a gain of 0 or -12 is shown as
  // well.
  if (const auto gain = BetterGear::PowerGain(me, thing)) {
    const std::string change = C::Format(kPowerGain, {StringUtil::SignedText(*gain)});
    return weapon.empty() ? change : weapon + " · " + change;
  }
  // A weapon without a figure is explained by its kind and the player's attack skill. Other things
  // fall through to their ordinary effect.
  if (!weapon.empty()) return C::Format(kNoUse, {weapon, me.AtkSkill()->DisplayName()});
  const std::string effect = ThingFace::Of(thing).Effect(thing);
  // A skill that the player already has by id gets a note behind its effect.
  return thing.type == ThingType::Skill && me.FindThingByTid(thing.tid) ? effect + " · " + C::Text(kKnown) : effect;
}
}  // namespace

void UIThingBuyItem::OnInit() {
  UIThingItem::OnInit();
  auto thing = GetThing();
  if (!thing) return;
  ShowEffect();
  ShowPrice();
}

void UIThingBuyItem::ShowEffect() {
  // Needs a thing, which the callers see to: OnInit returns without one, and UIShop::EachCard
  // skips such cards.
  auto thing = GetThing();
  const std::string effect = EffectOf(*thing);
  const bool gear = thing->type == ThingType::Equipment;
  // Gear is good when it gains something, and a missing figure counts as 0. Anything else is good
  // as soon as it has an effect to tell.
  const bool helps = gear ? BetterGear::PowerGain(*GameUtil::Player(), *thing).value_or(0) > 0 : !effect.empty();
  desc->SetTextRaw(effect.empty() ? thing->GetDesc() : effect);
  desc->t().SetColor(Color::Named(helps ? "good" : "quiet"));
}

void UIThingBuyItem::OnReset() {
  UIThingItem::OnReset();
  Mark(false);
}

void UIThingBuyItem::ShowPrice() {
  auto thing = GetThing();
  auto shop = WindowAs<UIShop>();
  if (!thing || !shop) return;
  const Purchase offer = shop->Offer(thing->tid);
  const bool may = offer.Most() > 0;
  const int price = offer.Cost(1);
  // A price of exactly 1 has a wording of its own, without a number to fill in.
  price == 1 ? num->SetText(kOneCopper) : num->SetTextFormatId(kCoppers, {GameUtil::BigNumText(price)});
  num->t().SetColor(Color::Named(may ? "ink" : "bad"));
  ShowUseButton(true);
  AllowUse(may);
  // A stock of kMaxInt isn't a number to show, so the count is hidden.
  textCount->Owner()->SetActive(offer.stock != kMaxInt);
  textCount->SetTextFormat({offer.stock});
}

void UIThingBuyItem::Mark(bool on) { sel->SetActive(on); }

void UIThingBuyItem::OnSelect(const std::string& child) {
  // Held through the purchase, which can take the row out of the list and change the card's data
  // while this method still needs the thing.
  const Ref<Thing> thing = GetThing().Get();
  auto shop = WindowAs<UIShop>();
  if (!thing || !shop) return;
  if (child != "use") return UIThingInfo::ShowThing(thing);
  // What has "multi" set goes to the count dialog, which does the buying later. The rest is bought
  // here, one piece at a time.
  if (thing->Column("multi").ToInt()) return shop->AskHowMany(thing->tid);
  UIShop::Buy(shop->Offer(thing->tid), 1);
  if (data.To<Thing>() != thing) return;  // it was the last one
  OnReset();
  // The bought piece has changed hands, so the card takes the next one with the same id. The reset
  // also takes off the mark before the card is filled again.
  data = ShopSystem::NextPiece(thing->tid);
  OnInit();
}
