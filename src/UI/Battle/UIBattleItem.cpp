/*
 * Draws one fighter's seat on the board and plays what happens to him. Sit binds a role to the
 * seat, ShowValues then follows the moments of that role, and Fall lets go of it, after which
 * values and states are ignored until the next Sit. The movements all begin with Rest, so they
 * start from the same pose. The two small classes at the end fill the entries for states and for
 * the player's choices.
 */
#include "UI/Battle/UIBattleItem.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/System/Battle/BattleGroup.h"

MEMBERS(UIBattleItem, ListCtrlItem, body, mark, stun, strike, pale, icon, name, hp_value, fp_value, hp, sp, fp, time,
        buf, OnPop)
MEMBERS(UIBattleBufferItem, ListCtrlItem, icon, OnPop)
MEMBERS(UIBattleSkillItem, ListCtrlItem, icon, Text, imageProg)

namespace {
const Color kFallen = {0.76f, 0.72f, 0.62f, 1}, kHurt = {0.42f, 0.38f, 0.35f, 1};
}

Ref<Sprite> UIBattleItem::FallenSeal(Role& role) {
  return TextureSystem::WithName(Make<SealSprite>("", kFallen), role.DisplayName());
}

void UIBattleItem::OnAwake() {
  ListCtrlItem::OnAwake();
  Clear();
}

// Measured on the parent, because the seal itself is moved and shaken by the animations.
Vec2 UIBattleItem::Middle() const { return icon->Owner()->Parent()->WorldArea().Center(); }

void UIBattleItem::Clear() {
  role = nullptr;
  shownSp = 0;
  body->SetActive(false);
}

void UIBattleItem::OnReset() {
  buf->Remove(-1);
  Clear();
}

// Stops whatever is running and undoes it, so that a movement cut short can't leave the seal
// displaced. Both objects are needed: the tint runs on the icon, the moves on its owner.
void UIBattleItem::Rest() {
  SceneObject* seal = icon->Owner();
  Tween::Kill(seal);
  Tween::Kill(icon);
  seal->SetPosition({});
  seal->SetRotation(0);
  seal->SetScale({1, 1});
  icon->SetColor({});
}

// The moment must carry a role. It is stored first, since ShowValues ignores moments of anybody
// but the seated role.
void UIBattleItem::Sit(const Bout::Moment& moment) {
  role = moment.role;
  Rest();
  body->SetActive(true);
  strike->SetActive(false);
  mark->SetActive(false);
  SetPale(false);
  name->SetTextRaw(role->DisplayName());
  name->t().SetColor({});
  icon->SetSprite(role->IconSprite());
  // Set only around this call, so the bars jump to the newcomer's values instead of gliding there
  // from the last ones.
  fresh = true;
  ShowValues(moment);
  fresh = false;
  ShowGauge(0);
  ShowStates();
  Tween::Kill(body);
  body->SetScale({0.01f, 0.01f});
  Tween(body).Scale(1, 0.5);
}

// A whole of 0 or less gives an empty bar instead of a division by zero; 45 of 60 gives 0.75. The
// running animation is stopped first, or two would pull at the same bar.
void UIBattleItem::Fill(Box& bar, int64_t part, int64_t whole) {
  const float amount = whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 0;
  Tween::Kill(&bar);
  if (fresh)
    bar.SetFillAmount(amount);
  else
    Tween(&bar).Fill(amount, 0.3);
}

void UIBattleItem::ShowValues(const Bout::Moment& moment) {
  if (!role || moment.role != role) return;
  // Anything below 0 counts as 0 here. Both hp and sp are drawn as parts of hpMax, so their bars
  // can be compared.
  shownSp = std::max(0, moment.sp);
  Fill(*hp, moment.hp, moment.hpMax);
  Fill(*sp, shownSp, moment.hpMax);
  Fill(*fp, moment.fp, role->FpMax());
  hp_value->SetTextFormatId(20015, {Bout::ShortNumber(shownSp), Bout::ShortNumber(moment.hpMax)});
  fp_value->SetTextRaw(Bout::ShortNumber(moment.fp));
}

// Both bars and their numbers, by name.
void UIBattleItem::OnPop() {
  constexpr int kStamina = 3456, kBreath = 3381, kAboutBreath = 23005;
  // The text already in desc is read before it is replaced and becomes the second line, under the
  // first bar's name.
  UIPopupTrigger::desc = Format("<color=red>{0}</color>\n{1}\n<color=lime>{2}</color>\n{3}",
                                {C::Text(kStamina), UIPopupTrigger::desc, C::Text(kBreath), C::Text(kAboutBreath)});
}

void UIBattleItem::ShowGauge(float part) { time->SetFillAmount(part); }

// Unlike the values, the states and the stun mark come from the role as it is at the time of the
// call, not from a moment.
void UIBattleItem::ShowStates() {
  if (!role) return;
  std::vector<Value> states;
  for (auto& state : role->GetActiveStates()) states.push_back(state);
  buf->UpdateData(Make<JsonArray>(std::move(states)));
  stun->SetActive(!role->CanAct());
}

void UIBattleItem::SetTurn(bool on) {
  mark->SetActive(on);
  if (!on) return;
  mark->SetScale({0.8f, 0.8f});
  Tween(mark).Scale(1, 0.15);
}

void UIBattleItem::SetPale(bool on) { pale->SetAlpha(on ? 0.5f : 1); }

// --- What befalls him

void UIBattleItem::Lean() {
  Rest();
  // Ahead turns the sign: side 0 moves by +14 and back, the other side by -14. Slip uses the
  // opposite sign.
  Tween(icon->Owner()).MoveX(14 * Ahead(), 0.1).MoveX(0, 0.2);
}

void UIBattleItem::Hurt() {
  Rest();
  icon->SetColor(kHurt);
  Tween(icon).Tint({}, 0.5);
  Tween(icon->Owner()).Shake({10, 10 * Ahead()}, 0.2);
}

void UIBattleItem::Slip() {
  Rest();
  Tween(icon->Owner()).MoveX(-18 * Ahead(), 0.1).MoveX(0, 0.2);
}

void UIBattleItem::Mend() {
  Rest();
  Tween(icon->Owner()).Scale(1.06f, 0.15).Scale(1, 0.15);
}

void UIBattleItem::Fall() {
  Rest();
  // Sent while the role is still set, so a listener that is called at once can ask Shown for it.
  // The role is dropped only at the end, as the seal needs it too.
  Common::Emit(Event::BattleItemDie, {this});
  icon->SetSprite(FallenSeal(*role));
  Tween(icon->Owner()).Rotate(-10 * Ahead(), 0.3).Ease(Easing::InQuad);
  name->t().SetColor(kFallen);
  // As long as the written name, but no longer than its field: a name of 90 in a field of 70 gets
  // 70.
  strike->SetWidth(std::min(name->t().g->PreferredSize().x, name->Owner()->Size().x));
  strike->SetActive(true);
  shownSp = 0;
  for (Box* bar : {hp.Get(), sp.Get(), fp.Get(), time.Get()}) {
    // Without this a bar still gliding to its last value would fill again after being emptied.
    Tween::Kill(bar);
    bar->SetFillAmount(0);
  }
  hp_value->SetTextRaw("");
  fp_value->SetTextRaw("");
  buf->Remove(-1);
  stun->SetActive(false);
  mark->SetActive(false);
  role = nullptr;
}

// --- Entries

void UIBattleBufferItem::OnInit() {
  if (auto state = data.To<BattleState>()) icon->SetSprite(state->IconSprite());
}

void UIBattleBufferItem::OnPop() {
  auto state = data.To<BattleState>();
  if (!state) return;
  UIPopupTrigger::desc = Format("<color={2}>{0}</color>\n{1}",
                                {state->DisplayName(), state->GetDesc(), state->Param5Flag() ? "red" : "lime"});
}

void UIBattleSkillItem::Show(const Bout::Choice& choice) {
  using Kind = Bout::Choice::Kind;
  static const Ref<Sprite> breath = Make<SealSprite>("歇", Color::Named("seal-green")),
                           blow = Make<SealSprite>("打", Color::Named("seal-black"));
  // A thing's own icon comes first; without a thing, breath has its seal and every other kind gets
  // the blow.
  icon->SetSprite(choice.thing ? choice.thing->IconSprite() : choice.kind == Kind::Breath ? breath : blow);
  Text->SetTextRaw(choice.name);
  const std::string look = choice.auto_ ? "primary" : "button";
  Owner()->Get<Box>()->SetStyle(look);
  Text->t().g->SetStyle(look);
  // The same number decides whether the cover is seen and how much it covers: 0 hides it, 0.25
  // leaves a quarter.
  imageProg->Owner()->SetActive(choice.wait > 0);
  imageProg->SetFillAmount(choice.wait);
  Owner()->Get<Button>()->SetInteractable(choice.usable);
}
