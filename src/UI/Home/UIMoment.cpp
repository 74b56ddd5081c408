#include "UI/Home/UIMoment.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/Scene/Tween.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

MEMBERS(UIMoment, UIDialog, seal, textFigures, sealColor)

void UIMoment::Tell(const std::string& character, const std::string& sentence, const std::string& figures,
                    GameCallback then) {
  const auto parts = Split(character, "/");  // "切/seal-gold" has a colour of its own
  seal->SetSprite(Make<SealSprite>(parts[0], parts.size() > 1 ? Color::Named(parts[1]) : sealColor));
  Content(sentence);
  textFigures->SetTextRaw(figures);
  textFigures->Owner()->SetActive(!figures.empty());
  SetNeutralButton(0, std::move(then));
  // Stamped on to the sheet.
  Tween::Kill(seal->Owner());
  seal->Owner()->SetScale({2, 2});
  Tween(seal->Owner()).Scale(1, 0.2);
}
