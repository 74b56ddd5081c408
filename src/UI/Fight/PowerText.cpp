/*
 * Formats a fighter's power for display and, where colour is wanted, wraps it in red if it exceeds
 * the player's and in lime otherwise, a tie included.
 */
#include "UI/Fight/PowerText.h"

#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"

std::string PowerText::Plain(Role& other) {
  constexpr int kPower = 20037;
  return C::Format(kPower, {GameUtil::BigNumText(other.Power())});
}

std::string PowerText::Of(Role& other) {
  const char* color = other.Power() > GameUtil::Player()->Power() ? "red" : "lime";
  return "<color=" + std::string(color) + ">" + Plain(other) + "</color>";
}
