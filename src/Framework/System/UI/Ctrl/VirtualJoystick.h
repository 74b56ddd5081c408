// An on-screen stick for two axes of the input system, which code reads like those of the keyboard. The background
// stands directly below its object, the thumb directly below the background.
#pragma once
#include "Engine/UI/Graphic.h"

enum class JoystickType { Axis, Button };    // follows the finger, or knows four directions only
enum class ButtonMethod { Rectangle, Fan };  // where such a touch counts: on a cross, or everywhere but in the middle
enum class AxisOption { Both, Horizontal, Vertical };

class VirtualJoystick : public Component {
 public:
  // Set in the template.
  Weak<Graphic> imgBg, imgThumb;
  JoystickType joystickType = JoystickType::Axis;
  ButtonMethod buttonMethod = ButtonMethod::Rectangle;
  AxisOption axisOption = AxisOption::Both;
  int joystickRadius = -1;        // -1: half the width of the background
  std::string buttonParam = "0";  // Rectangle: half the width of the cross ; the least distance. Fan: that, in radiuses
  bool dynamicPosition = false;   // appears where the finger comes down
  std::string horizontalAxisName = "Horizontal", verticalAxisName = "Vertical";

  // The direction of a vector as a number of Direction; -1 for none.
  static int AxisToRegion(float x, float y);
  // What the usual axes say now, whoever moves them.
  static Vec2 Axis();
  static int Direction();

  void OnPress(PointerData& data);
  void OnDrag(PointerData& data);
  void OnRelease(PointerData& data);

 protected:
  void Begun() override;
  void SwitchedOn(bool on) override;

 private:
  Vec2 LocalPoint(const PointerData& data) const;
  void MoveTo(Vec2 point);
  void MoveAxis(Vec2 way);
  void MoveButton(Vec2 way);
  bool Accepts(Vec2 way) const;
  void SetThumb(Vec2 at);

  bool useX_ = true, useY_ = true;
  Vec3 centerPos_;
  float bandHalfWidth_ = 0, least_ = 0;  // the least distance that counts
};
