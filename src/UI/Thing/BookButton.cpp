/*
 * Remembers what a page last announced, so that a press opens the book at the same place.
 */
#include "UI/Thing/BookButton.h"

#include "Game/Common/Events.h"
#include "UI/Thing/UIThingBook.h"

MEMBERS(BookButton, BaseScript, type, subType, id, uid, ShowBook)

void BookButton::OnAwake() {
  BaseScript::OnAwake();
  handle(Event::BookParam, {this, &BookButton::OnParam});
}

void BookButton::OnParam(Args& args) {
  const int kinds = args.at(0).ToInt();
  // A page of another kind is heard only if its fourth argument is this button's uid, as UIPageBag
  // sends "bag". Arguments left out keep their former values.
  if (kinds != type && (args.size() < 4 || args[3].ToStr() != uid)) return;
  type = kinds;
  if (args.size() > 1) subType = args[1].ToInt();
  if (args.size() > 2) id = args[2].ToInt();
}

void BookButton::ShowBook() { UIThingBook::ShowThings(type, subType, id); }
