/*
 * Hides its own object on awaking unless lesson is above 0, and opens the help at that number.
 */
#include "UI/Home/HelpButton.h"

#include "Game/Common/GameWindows.h"

MEMBERS(HelpButton, BaseScript, lesson, ShowLesson)

void HelpButton::OnAwake() {
  BaseScript::OnAwake();
  Owner()->SetActive(lesson > 0);
}

void HelpButton::ShowLesson() { GameUtil::ShowHelp(lesson); }
