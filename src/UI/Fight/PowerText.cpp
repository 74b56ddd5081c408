#include "UI/Fight/PowerText.h"

#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"

std::string PowerText::Of(Role& other) {
  constexpr int kPower = 24008;
  const char* color = other.Power() > GameUtil::Player()->Power() ? "red" : "lime";
  return "<color=" + std::string(color) + ">" + C::Format(kPower, {GameUtil::BigNumText(other.Power())}) + "</color>";
}
