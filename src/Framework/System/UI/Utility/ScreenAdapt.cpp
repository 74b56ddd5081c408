/*
 * Converts between interface pixels and world units, and reckons how much a camera must show for
 * the design area to fit the screen by a policy. That reckoning also leaves the visible area in
 * `viewSize_`, which stays until the next one. Directions are looked up in one table.
 */
#include "Framework/System/UI/Utility/ScreenAdapt.h"

#include "Engine/Graphics/Screen.h"

// The world position gets depth 0, while the local variants below pass z on unscaled.
void ScreenAdapt::SetPosition(SceneObject* o, Vec2 p) { o->SetWorldPosition({PixelToUnit(p.x), PixelToUnit(p.y), 0}); }
void ScreenAdapt::SetLocalPosition(SceneObject* o, float x, float y) { SetLocalPosition(o, {x, y, 0}); }
void ScreenAdapt::SetLocalPosition(SceneObject* o, Vec3 v) { o->SetPosition(PixelToUnit(v)); }
Vec3 ScreenAdapt::GetLocalPixelPosition(const SceneObject* o) { return UnitToPixel(o->Position()); }

float ScreenAdapt::ScreenAspect() { return Screen::PixelSize().x / Screen::PixelSize().y; }
float ScreenAdapt::InchToPixel(float inches) { return Screen::Dpi() * inches; }

float ScreenAdapt::CalcOrthographicSize(ResolutionPolicy policy) {
  App* app = App::Instance();
  if (!app) return 0;
  // None is no reckoning: `viewSize_` keeps its last value.
  if (policy == ResolutionPolicy::None) return 1;
  const Vec2 design = app->designSize;
  const float aspect = ScreenAspect();
  const bool wider = aspect >= design.x / design.y;
  // Either the design's height fills the screen or its width does. For a design of 1920 × 1080 on
  // a 4:3 screen, ShowAll goes by width: height 1920 / 1.333 = 1440, size 7.2. NoBorder goes by
  // height: 1080, so 1440 of the width show and the size is 5.4.
  const bool byHeight = policy == ResolutionPolicy::FixedHeight || (policy == ResolutionPolicy::ShowAll && wider) ||
                        (policy == ResolutionPolicy::NoBorder && !wider);
  const float height = byHeight ? design.y : design.x / aspect;
  viewSize_ = {height * aspect, height};
  return PixelToUnit(height) / 2;
}

bool ScreenAdapt::CropsDesign(ResolutionPolicy policy) {
  App* app = App::Instance();
  if (!app) return false;
  // At a fixed height a screen narrower than the design cuts the sides; at a fixed width a wider
  // one cuts top and bottom.
  const float design = app->designSize.x / app->designSize.y;
  return (policy == ResolutionPolicy::FixedHeight && design > ScreenAspect()) ||
         (policy == ResolutionPolicy::FixedWidth && design < ScreenAspect());
}

namespace {
struct Way {
  Vec2 vector;
  float rotation;
  const char* name;
};
// Nothing for a direction that is none.
Way WayOf(ScreenAdapt::Direction direction) {
  static constexpr Way kWays[] = {
      {{0, -1}, 180, "down"}, {{1, 0}, -90, "right"}, {{0, 1}, 0, "up"}, {{-1, 0}, 90, "left"}};
  // The table follows the order of Direction. None is -1 and falls outside, which gives a zero
  // vector, no rotation and an empty name.
  const int i = static_cast<int>(direction);
  return i >= 0 && i < 4 ? kWays[i] : Way{{}, 0, ""};
}
}  // namespace

Vec2 ScreenAdapt::DirectionVector(Direction direction) { return WayOf(direction).vector; }
float ScreenAdapt::DirectionRotation(Direction direction) { return WayOf(direction).rotation; }
std::string ScreenAdapt::DirectionName(Direction direction) { return WayOf(direction).name; }
