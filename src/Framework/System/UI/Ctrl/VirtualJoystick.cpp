/*
 * Turns touches on its object into a thumb position and the values of up to two input axes. Each
 * touch is brought into the object's own space, measured from centerPos_ in MoveTo, and then
 * either limited to the radius or snapped to one of four directions. SetThumb is the common end:
 * it moves the thumb and writes the axes, and a release sends it back to zero.
 */
#include "Framework/System/UI/Ctrl/VirtualJoystick.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/EventSystem.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Utility/EventTriggerListener.h"

MEMBERS(VirtualJoystick, Component, imgBg, imgThumb, joystickType, buttonMethod, axisOption, joystickRadius,
        buttonParam, dynamicPosition, horizontalAxisName, verticalAxisName)

int VirtualJoystick::AxisToRegion(float x, float y) {
  constexpr float kHalfPi = 1.5707964f, kQuarterPi = 0.7853982f, kTwoPi = 6.2831855f;
  if (x == 0 && y == 0) return -1;
  // The quarter turns are centred on the axes: down is 0, right 1, up 2, left 3. For (0, 1) the
  // angle is 1.571, and (1.571 + 0.785) / 1.571 + 1 = 2.5 is cut to 2. Angles below the lower left
  // diagonal's are turned once round first, so that left is one unbroken range.
  float angle = std::atan2(y, x);
  if (angle < -3 * kQuarterPi) angle += kTwoPi;
  return std::min(3, static_cast<int>((angle + kQuarterPi) / kHalfPi + 1));  // rounded up beside the last diagonal
}

Vec2 VirtualJoystick::Axis() { return {Common::AxisHorizontal(), Common::AxisVertical()}; }

int VirtualJoystick::Direction() {
  const Vec2 axis = Axis();
  return AxisToRegion(axis.x, axis.y);
}

void VirtualJoystick::Begun() {
  auto* listener = EventTriggerListener::Get(Owner(), false);
  listener->onPointerDown = {this, &VirtualJoystick::OnPress};
  listener->onDrag = {this, &VirtualJoystick::OnDrag};
  listener->onPointerUp = {this, &VirtualJoystick::OnRelease};
  centerPos_ = imgBg->Owner()->Position();
  // Comes before the parameters are read, since Fan measures in radiuses: a background 200 wide
  // gives 100, and "0.3" then makes least_ 30.
  if (joystickRadius == -1) joystickRadius = static_cast<int>(imgBg->Owner()->Size().x / 2);
  const std::vector<std::string> numbers = Split(buttonParam, ";");
  auto number = [&](size_t i) { return i < numbers.size() ? Value(numbers[i]).ToFloat() : 0; };
  if (buttonMethod == ButtonMethod::Fan) {
    least_ = number(0) * static_cast<float>(joystickRadius);
  } else {
    bandHalfWidth_ = number(0);
    least_ = number(1);
  }
}

void VirtualJoystick::SwitchedOn(bool on) {
  if (on) {
    useX_ = axisOption != AxisOption::Vertical;
    useY_ = axisOption != AxisOption::Horizontal;
  }
  for (auto& [used, axis] : {std::pair{useX_, horizontalAxisName}, std::pair{useY_, verticalAxisName}}) {
    if (!used) continue;
    if (on)
      EventSystem::SetAxis(axis, 0);
    else
      EventSystem::RemoveAxis(axis);
  }
}

Vec2 VirtualJoystick::LocalPoint(const PointerData& data) const { return Owner()->ToWorld().Inverse() * data.position; }

void VirtualJoystick::OnPress(PointerData& data) {
  if (!dynamicPosition) return MoveTo(LocalPoint(data));
  // The centre moves to the finger, so the press itself gives no deflection; only a drag does.
  centerPos_ = Vec3(LocalPoint(data), centerPos_.z);
  imgBg->Owner()->SetActive(true);
  imgBg->Owner()->SetPosition(centerPos_);
}

void VirtualJoystick::OnDrag(PointerData& data) { MoveTo(LocalPoint(data)); }

void VirtualJoystick::OnRelease(PointerData&) {
  if (dynamicPosition) imgBg->Owner()->SetActive(false);
  SetThumb({});
}

void VirtualJoystick::MoveTo(Vec2 point) {
  const Vec2 way{useX_ ? point.x - centerPos_.x : 0, useY_ ? point.y - centerPos_.y : 0};
  joystickType == JoystickType::Button ? MoveButton(way) : MoveAxis(way);
}

void VirtualJoystick::MoveAxis(Vec2 way) {
  const float length = way.Length(), radius = static_cast<float>(joystickRadius);
  // With radius 100, a way of (300, 400) is 500 long and shrinks to (60, 80), which SetThumb
  // writes as 0.6 and 0.8.
  SetThumb(radius > 0 && length > radius ? way * (radius / length) : way);
}

void VirtualJoystick::MoveButton(Vec2 way) {
  const int region = AxisToRegion(way.x, way.y);
  // A touch that is not accepted leaves the thumb and the axes as they were.
  if (region != -1 && Accepts(way))
    SetThumb(Common::Directions[region] * static_cast<float>(joystickRadius > 0 ? joystickRadius : 1));
}

bool VirtualJoystick::Accepts(Vec2 way) const {
  if (way.Length() < least_) return false;
  if (buttonMethod == ButtonMethod::Fan) return true;
  const float x = std::abs(way.x), y = std::abs(way.y), radius = static_cast<float>(joystickRadius);
  // With a half width of 20 and a radius of 100, (15, 80) lies on the upright bar, while (50, 50)
  // lies on neither.
  return (x <= bandHalfWidth_ && y <= radius) || (y <= bandHalfWidth_ && x <= radius);
}

void VirtualJoystick::SetThumb(Vec2 at) {
  if (imgThumb) imgThumb->Owner()->SetPosition(Vec3(at, imgThumb->Owner()->Position().z));
  const float radius = static_cast<float>(std::max(joystickRadius, 1));
  if (useX_) EventSystem::SetAxis(horizontalAxisName, at.x / radius);
  if (useY_) EventSystem::SetAxis(verticalAxisName, at.y / radius);
}
