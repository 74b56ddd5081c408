// Points, rectangles and colours. The y axis grows upward everywhere.
#pragma once
#include <cmath>

#include "Engine/Core/Convert.h"

struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  friend bool operator==(Vec2 a, Vec2 b) = default;
  float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  operator Vec2() const { return {x, y}; }
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
  friend bool operator==(const Vec3& a, const Vec3& b) = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vec2 Min() const { return {x, y}; }
  Vec2 Max() const { return {Right(), Top()}; }
  Vec2 Size() const { return {width, height}; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  bool Overlaps(const Rect& r) const { return x < r.Right() && r.x < Right() && y < r.Top() && r.y < Top(); }
  Rect Intersect(const Rect& r) const;
  friend bool operator==(const Rect& a, const Rect& b) = default;
};

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  // "#rgb", "#rrggbb", "#rrggbbaa" or a name of the palette; false when it is neither.
  static bool Parse(std::string_view text, Color& to);
  // Names are given once, by the theme: what code and data call "lime" is printed as ink that reads on paper.
  static void Define(std::string_view name, Color color);
  static Color Named(std::string_view name);  // white when unknown
  static constexpr Color Of(int rgb) {        // 0xa5372c
    return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
            static_cast<float>(rgb & 255) / 255, 1};
  }
  Color Faded(float opacity) const { return {r, g, b, a * opacity}; }
  friend Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
  friend bool operator==(Color a, Color b) = default;
};

// In templates and tables: [1, 2], [1, 2, 3], [x, y, width, height], "#a5372c" or [1, 0.5, 0, 1].
template <>
struct Convert<Vec2> {
  static Value From(const Vec2& v);
  static bool To(const Value& v, Vec2& to);
};
template <>
struct Convert<Vec3> {
  static Value From(const Vec3& v);
  static bool To(const Value& v, Vec3& to);
};
template <>
struct Convert<Rect> {
  static Value From(const Rect& v);
  static bool To(const Value& v, Rect& to);
};
template <>
struct Convert<Color> {
  static Value From(const Color& v);
  static bool To(const Value& v, Color& to);
};
