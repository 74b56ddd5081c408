// Layouts place the active children of their object in sibling order. The layout pass runs once a frame for what has
// changed; RebuildNow does it at once, so that sizes can be read in the call that set the text.
//
// A child is as large as its layout element says, else as it was given ("size" in the template), else as its content
// wants: so an icon keeps its 44 x 44, and a text without a size takes the room it needs.
#pragma once
#include "Engine/UI/Graphic.h"

// The size that the content of an object would like: its layout element's, else its layout's, else its graphic's. With
// a width the height that it needs there.
Vec2 PreferredSize(const SceneObject& object, float width = 0);

// "top-left", "center", "right" ... as fractions of the rectangle.
Vec2 AlignOf(std::string_view name);

// Room on four sides: one number, [left, bottom, right, top], or a measure of the theme by name.
struct Sides {
  float left = 0, bottom = 0, right = 0, top = 0;
  Vec2 Sum() const { return {left + right, bottom + top}; }
};
template <>
struct Convert<Sides> {
  static Value From(const Sides& s);
  static bool To(const Value& v, Sides& to);
};
// Room between neighbours, across and upright: one number, two, or a measure of the theme.
struct Gap : Vec2 {};
template <>
struct Convert<Gap> {
  static Value From(const Gap& g) { return Convert<Vec2>::From(g); }
  static bool To(const Value& v, Gap& to);
};

class LayoutElement : public Component {
 public:
  LayoutElement() : Component(kLayout) {}
  // Below 0: what the content wants.
  float preferredWidth = -1, preferredHeight = -1;
  float minWidth = 0, minHeight = 0;
  float flexible = 0;    // its share of the room that is left along the group's axis, or missing
  bool ignored = false;  // the group leaves it where it is
};

class LayoutGroup : public Component {
 public:
  // Room that this group needs for its children; a width of 0 is free.
  virtual Vec2 PreferredSize(float width = 0) const = 0;
  Vec2 Wish(float width) const;  // the same, reckoned once in a layout pass
  virtual void Arrange() = 0;
  // Whether a child that wants another size for its contents would get another place, or this group another size.
  virtual bool Heeds(const SceneObject& child) const { return true; }
  // Children that are all like this one stand in lines: how high, how far one is from the next, and how many stand in
  // it. No distance when their contents decide.
  struct Lines {
    float high = 0, apart = 0;
    int each = 1;
  };
  virtual Lines LinesOf(const SceneObject& like) const { return {}; }
  // After a change of these fields. The object, what it is laid out with, and everything below are right when this
  // returns.
  static void RebuildNow(SceneObject* object);
  static void RebuildAll();  // the layout pass of a frame

  Sides padding;
  Gap spacing;
  std::string align = "top-left";  // of the children in the room that is left: names as in templates

 protected:
  LayoutGroup() : Component(kLayout) {}
  void SwitchedOn(bool on) override { Owner()->Relayout(); }
  Rect Inside() const;  // from the upper left corner, y downward

 private:
  struct Remembered {
    uint32_t pass = 0;
    float width = 0;
    Vec2 size;
  };
  mutable Remembered remembered_[2];  // with and without a width
};

// Side by side. What is wider than the row gives way: first what is flexible, then texts and other contents.
class RowLayout : public LayoutGroup {
 public:
  RowLayout() { align = "left"; }
  Vec2 PreferredSize(float width = 0) const override;
  void Arrange() override;
  bool fillHeight = true;  // children without a height of their own are as high as the group
  bool fillWidth = false;  // children share the width evenly
};

// One below the other.
class ColumnLayout : public LayoutGroup {
 public:
  Vec2 PreferredSize(float width = 0) const override;
  void Arrange() override;
  bool fillWidth = true;    // children without a width of their own are as wide as the group
  bool fillHeight = false;  // children share the height evenly
  bool Heeds(const SceneObject& child) const override;
  Lines LinesOf(const SceneObject& like) const override;
};

class GridLayout : public LayoutGroup {
 public:
  Vec2 PreferredSize(float width = 0) const override;
  void Arrange() override;
  bool Heeds(const SceneObject&) const override { return false; }
  Lines LinesOf(const SceneObject&) const override { return {cell.y, columns > 0 ? cell.y + spacing.y : 0, columns}; }
  Vec2 cell{100, 100};
  int columns = 0;       // 0: as many as fit
  bool stretch = false;  // cells grow to fill the width

 private:
  int Columns(float width, int count) const;
};

// Makes the object as large as its content wants.
class ContentSizeFitter : public Component {
 public:
  ContentSizeFitter() : Component(kLayout) {}
  bool width = false, height = true;
  Vec2 margin;  // left free on both sides of a text or picture, and above and below

 protected:
  void SwitchedOn(bool on) override { Owner()->Relayout(); }
};
