// Draws in interface pixels, y upward, onto the window or into memory. Glyphs, corners and white live in one atlas at
// the real size of the screen, so everything is crisp at any scale and a whole screen is a few calls to the library.
#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "Engine/Graphics/TextLayout.h"
#include "Engine/Graphics/Texture.h"

struct SDL_Renderer;
struct SDL_Vertex;

// What the painter gives to the library: corners, and triangles as three numbers of corners each.
struct Mesh {
  std::vector<SDL_Vertex>& corners;
  std::vector<int>& triangles;
};

// Where something stands: a point p goes to (a x + c y + x0, b x + d y + y0).
struct Placement {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  Placement operator*(const Placement& inner) const;
  Placement Inverse() const;  // of a flat one: everything goes to the origin
  static Placement At(Vec2 position, float degrees, Vec2 scale);
  friend bool operator==(const Placement&, const Placement&) = default;
};

// A box as panels, cards, buttons and bars are made of.
struct BoxStyle {
  Color fill = {1, 1, 1, 1};
  float radius = 0;
  float line = 0;  // width of the outline, inside the box
  Color lineColor = {0, 0, 0, 1};
  bool dashed = false;
  float shadow = 0;  // how far a soft shadow falls below the box
  friend bool operator==(const BoxStyle&, const BoxStyle&) = default;
};

class Painter {
 public:
  // Draws with a renderer of the library; `scale` screen pixels are one interface pixel.
  explicit Painter(SDL_Renderer* renderer);
  ~Painter();
  Painter(const Painter&) = delete;

  void Begin(Vec2 size, float scale, Color background);
  void End();  // everything is with the library; showing it is the caller's

  // Everything from now on stands like this, and fades by this much. Given anew for each object.
  void Place(const Placement& placement, float opacity = 1);
  // Nothing outside is drawn; clips narrow one another. Relative to the placement of the moment.
  void PushClip(const Rect& area);
  void PopClip();

  void Fill(const Rect& area, Color color);
  void Box(const Rect& area, const BoxStyle& style);
  // Upper left corner of the text at `at`. `tint` multiplies every colour of the text.
  void Text(const TextLayout& text, Vec2 at, Color tint = {});
  void Picture(const Texture& texture, const Rect& to, const Rect& part, Color tint = {});
  // With `dash`, in dashes of this length.
  void Line(std::span<const Vec2> points, float width, Color color, float dash = 0);
  void Polygon(std::span<const Vec2> points, Color color);  // convex

  // A seal: a rounded square with one light character, or two small ones.
  void Seal(const Rect& area, std::string_view character, Color color, Color tint = {});

  // Everything from now on passes through this before it is drawn; none: nothing does.
  void Rework(std::function<void(Mesh&)> change);

  // How much was given to the library since Begin.
  int Calls() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};
