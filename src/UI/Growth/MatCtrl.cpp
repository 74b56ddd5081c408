/*
 * Compares how much of a thing an owner has with how much is needed, and shows the result as
 * texts, a colour and an optional bar. The outcome is kept for OK().
 */
#include "UI/Growth/MatCtrl.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Constants.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(MatCtrl, BaseScript, icon, num, held, prog)

std::string MatCtrl::ThingId() const { return icon->ThingId(); }
void MatCtrl::SetThingId(const std::string& id) { icon->SetThingId(id); }
Ref<Role> MatCtrl::Owner() const { return owner_ ? Ref<Role>(owner_.Get()) : Ref<Role>(GameUtil::Player().Get()); }

void MatCtrl::SetNeed(int64_t count) {
  // Only another count redraws. After a change of thing, owner or stock with the same need,
  // UpdateData has to be called by hand, and so it does for a first need of 0.
  if (count == need_) return;
  need_ = count;
  UpdateData();
}

void MatCtrl::UpdateData() {
  auto owner = Owner();
  const std::string id = ThingId();
  const int64_t has = id == Counter::Effort ? owner->GetMind() : owner->CountOf(id);  // effort is not carried about
  ok_ = has >= need_;
  const Args texts{GameUtil::BigNumText(has), GameUtil::BigNumText(need_), Thing::GetShowName(id)};
  num->SetTextFormat(texts);
  num->t().SetColor(ok_ ? Color::Named("ink") : Color::Named("red"));
  if (held) held->SetTextFormat(texts);
  // 30 of 40 fills 0.75. A need of zero counts as full, which also avoids dividing by it.
  if (prog) prog->SetFillAmount(need_ > 0 ? static_cast<float>(has) / static_cast<float>(need_) : 1);
}
