// Looks at the world, whose lengths are units, and draws what it sees of it beneath the interface. How many interface
// pixels a unit takes depends on how much is in sight.
#pragma once
#include "Engine/Graphics/Painter.h"
#include "Engine/Scene/Component.h"

// How the world lies on the screen: a point p stands at `origin` + p times `pixels`, from the lower left.
struct Sight {
  Vec2 origin;
  float pixels = 1;  // of the interface, in one unit
  Vec2 OnScreen(Vec2 world) const { return origin + world * pixels; }
  Vec2 InWorld(Vec2 screen) const { return (screen - origin) * (1 / pixels); }
  Rect OnScreen(const Rect& world) const {
    const Vec2 at = OnScreen(world.Min());
    return {at.x, at.y, world.width * pixels, world.height * pixels};
  }
  Rect Visible() const;  // the part of the world on the screen
};

class Camera : public Component {
 public:
  static Found<Camera> Main();  // the first that was switched on
  static Found<Camera> Named(std::string_view object);
  // Everything that it sees, below what the interface draws afterwards.
  static void DrawWorld(Painter& painter);

  float orthographicSize = 3.6f;  // half the visible height, in units

  // What the interface covers at the left, below, at the right and above, in interface pixels. The camera stands over
  // the middle of the rest.
  const Rect& Covered() const { return covered_; }
  void SetCovered(const Rect& margins);

  Sight Look() const;
  // From the lower left corner of the screen, in interface pixels; z is the distance in front of the camera.
  Vec3 WorldToScreenPoint(Vec3 world) const;
  Vec3 ScreenToWorldPoint(Vec2 screen) const;  // on the plane of the world

 protected:
  void SwitchedOn(bool on) override;

 private:
  friend struct MembersOf<Camera>;
  Rect covered_;
};
