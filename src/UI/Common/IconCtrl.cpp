/*
 * Shows things and persons alike through one image and the labels around it. SetThing and SetRole
 * remember what they are given and pass its parts on to the small setters. Waking blanks the
 * labels, so it has to happen before anything is written; otherwise a later OnAwake would wipe it.
 */
#include "UI/Common/IconCtrl.h"

#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingItem.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Thing/ThingFace.h"

MEMBERS(IconCtrl, BaseScript, up, down, left, opensWork, OnClick)

namespace {
// A number of 0 or less hides its label. Stars come with a sign before them: 3 reads "+3".
void ShowNumber(TextCtrl& text, int number, const char* before = "") {
  text.Owner()->SetActive(number > 0);
  text.SetTextRaw(before + GameUtil::BigNumText(number));
}
}  // namespace

void IconCtrl::OnAwake() {
  BaseScript::OnAwake();
  for (auto* text : {&up, &down, &left})
    if (*text) (*text)->SetTextRaw("");
}

Ref<Sprite> IconCtrl::sprite() const { return Owner()->Get<Image>()->GetSprite(); }
void IconCtrl::SetSprite(Ref<Sprite> sprite) { Owner()->Get<Image>()->SetSprite(std::move(sprite)); }

void IconCtrl::SetThingId(const std::string& id) {
  Wake();
  // A seal that already shows this row keeps the thing it has, be it a sample or one that somebody
  // owns.
  if (tid_ == id) return;
  SetThing(ThingFactory::Sample(id));
}

void IconCtrl::SetThing(const Ref<Thing>& thing) {
  Wake();
  tid_ = thing->tid;
  thing_ = thing;
  SetSprite(thing->IconSprite());
  // Has to come before the level: SetQuality switches the lower label on, and SetLevel hides it
  // again when the level is 0.
  SetQuality(thing->Quality());
  const auto grown = As<ThingItem>(thing);  // the rest has no numbers, and this seal may have had some
  SetLevel(grown ? grown->Level() : 0);
  SetStar(grown ? grown->Star() : 0);
  Owner()->Get<Button>()->onClick.Add(this, &IconCtrl::OnClick);
}

void IconCtrl::OnClick() {
  if (opensWork)
    ThingFace::Of(*thing_).Use(*thing_);
  else
    UIThingInfo::ShowThing(thing_);
}

void IconCtrl::SetRole(Ref<Role> role) {
  Wake();
  role_ = std::move(role);
  SetSprite(role_->IconSprite());
  UpdateRole();
  if (left) SetLeft(GameUtil::QualityName(role_->Element(), true));
}

// Reads level and stars anew from the person held, for when they have changed. Does nothing before
// SetRole.
void IconCtrl::UpdateRole() {
  if (!role_) return;
  SetLevel(role_->Lv());
  SetStar(role_->Star());
}

// It begins with empty texts, so it has to be awake before it is given some.
void IconCtrl::SetDown(int number) {
  Wake();
  ShowNumber(*down, number);
}
void IconCtrl::SetUp(int number) {
  Wake();
  ShowNumber(*up, number);
}
// Writes to the same label as SetUp, so the later call of the two stands. SetDown and
// SetDownString share the lower one in the same way.
void IconCtrl::SetStar(int star) {
  Wake();
  ShowNumber(*up, star, "+");
}

void IconCtrl::SetDownString(const std::string& text) {
  Wake();
  down->Owner()->SetActive(!text.empty());
  down->SetTextRaw(text);
}

void IconCtrl::SetLeft(const std::string& text) {
  if (left) left->SetTextRaw(text);
}

void IconCtrl::SetQuality(int grade) {
  down->t().SetColor(GameUtil::GradeColor(grade));
  down->Owner()->SetActive(true);
}
