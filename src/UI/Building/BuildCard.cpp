/*
 * Switches a card between two exclusive looks, filled and empty; each call sets all four objects,
 * so either may follow the other.
 */
#include "UI/Building/BuildCard.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Entity/Thing.h"

MEMBERS(BuildCard, BaseScript, card, slot, bar, chosen, none, icon, fill, name, about, title, hint)

void BuildCard::Show(Thing& thing, const std::string& text, float progress) {
  for (auto* object : {card.Get(), chosen.Get()}) object->SetActive(true);
  for (auto* object : {slot.Get(), none.Get()}) object->SetActive(false);
  icon->SetSprite(thing.IconSprite());
  name->SetTextRaw(thing.DisplayName());
  about->SetTextRaw(text);
  // The default of -1 hides the bar, while 0 shows it empty. A hidden bar keeps its old filling.
  bar->SetActive(progress >= 0);
  if (progress >= 0) fill->SetFillAmount(progress);
}

void BuildCard::ShowNone(const std::string& what, const std::string& text) {
  for (auto* object : {card.Get(), chosen.Get()}) object->SetActive(false);
  for (auto* object : {slot.Get(), none.Get()}) object->SetActive(true);
  title->SetTextRaw(what);
  hint->SetTextRaw(text);
}
