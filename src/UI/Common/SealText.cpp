/*
 * Keeps the character that the label had at waking and writes from it again whenever the language
 * changes, so that one already rewritten is never the source.
 */
#include "UI/Common/SealText.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/UI/Text.h"

MEMBERS(SealText, BaseScript)

void SealText::OnAwake() {
  BaseScript::OnAwake();
  character = Owner()->Get<Text>()->GetText();
  handle("common.change.lang", {this, &SealText::Write});
  Write();
}

// Without a writing function the character stands as it is.
void SealText::Write() { Owner()->Get<Text>()->SetText(SealSprite::write ? SealSprite::write(character) : character); }
