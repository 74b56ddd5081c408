/*
 * Puts a great moment on the sheet: one or two seals, a sentence, figures and the button that goes
 * on. Tell fills all of this anew and then lets the seals shrink into place in turn. SealOf makes
 * each picture.
 */
#include "UI/Home/UIMoment.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/Scene/Tween.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/ModUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIMoment, UIDialog, seal, secondSeal, textFigures, sealColor)

Ref<Sprite> UIMoment::SealOf(const std::string& what) const {
  // A positive id is looked up as a person; if nobody has it, the text is drawn as a seal instead.
  auto person = ModUtil::IdNumber(what) > 0 ? RoleSystem::active->GetRole(what) : nullptr;
  if (person) return person->IconSprite();
  const auto parts = Split(what, "/");  // "切/seal-gold" has a colour of its own
  return Make<SealSprite>(parts[0], parts.size() > 1 ? Color::Named(parts[1]) : sealColor);
}

void UIMoment::Tell(const std::string& seals, const std::string& sentence, const std::string& figures,
                    GameCallback then) {
  UITip::waitsFor = this;
  const auto all = Split(seals, " ");
  const bool two = all.size() > 1;
  seal->SetSprite(SealOf(all[0]));
  secondSeal->Owner()->SetActive(two);
  if (two) secondSeal->SetSprite(SealOf(all[1]));
  Content(sentence);
  textFigures->SetTextRaw(figures);
  textFigures->Owner()->SetActive(!figures.empty());
  SetNeutralButton(0, std::move(then));
  // Stamped on to the sheet, one after the other.
  float wait = 0;
  for (auto& one : {seal, secondSeal}) {
    SceneObject* stamp = one->Owner();
    // A tween left from an earlier moment would go on scaling the seal.
    Tween::Kill(stamp);
    stamp->SetScale({2, 2});
    // The first seal waits 0 and the second 0.25, so the first has landed after 0.2 before the
    // second starts.
    Tween(stamp).Wait(std::exchange(wait, 0.25f)).Scale(1, 0.2);
  }
}
