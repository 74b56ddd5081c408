// How the design area of the interface lies on screens of any shape, and what that means for cameras of the world.
#pragma once
#include "Engine/Core/Geometry.h"
#include "Framework/App/App.h"

class ScreenAdapt {
 public:
  static constexpr float pixelsPerUnit = 100;
  static float PixelToUnit(float v) { return v / pixelsPerUnit; }
  static Vec3 PixelToUnit(Vec3 v) { return {v.x / pixelsPerUnit, v.y / pixelsPerUnit, v.z}; }
  static Vec3 UnitToPixel(Vec3 v) { return {v.x * pixelsPerUnit, v.y * pixelsPerUnit, v.z}; }

  // Places of world objects in interface pixels.
  static void SetPosition(SceneObject* o, Vec2 p);
  static void SetLocalPosition(SceneObject* o, float x, float y);
  static void SetLocalPosition(SceneObject* o, Vec3 v);
  static Vec3 GetLocalPixelPosition(const SceneObject* o);

  static float ScreenAspect();  // width by height
  static float InchToPixel(float inches);

  // Half the visible height in world units for a camera that shows the design area by this policy.
  static float CalcOrthographicSize(ResolutionPolicy policy);
  // What such a camera shows, in interface pixels; none until one was reckoned.
  static Vec2 ViewSize() { return viewSize_; }
  static bool CropsDesign(ResolutionPolicy policy);
  static bool UseExpand(ResolutionPolicy policy) { return CropsDesign(policy); }

  enum class Direction { None = -1, Down, Right, Up, Left };
  static Vec2 DirectionVector(Direction direction);
  static float DirectionRotation(Direction direction);  // degrees, for what points up
  static std::string DirectionName(Direction direction);

 private:
  static inline Vec2 viewSize_;
};
