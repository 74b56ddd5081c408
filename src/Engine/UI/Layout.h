// Layouts place the active children of their object in sibling order. The layout pass runs once a frame for what has changed;
// RebuildNow does it at once, so that sizes can be read in the call that set the text.
#pragma once
#include "Engine/UI/Graphic.h"

// The size that an object would like: its layout element's, else its layout's, else its graphic's.
Vec2 PreferredSize(const SceneObject& object);

class LayoutElement : public Component {
 public:
  // Below 0: what the content wants.
  float preferredWidth = -1, preferredHeight = -1;
  float minWidth = 0, minHeight = 0;
  float flexible = 0;  // its share of the room that is left, along the group's axis
  bool ignored = false;  // the group leaves it where it is
};

class LayoutGroup : public Component {
 public:
  // Room that this group needs for its children; 0 for a width that is free.
  virtual Vec2 PreferredSize() const = 0;
  virtual void Arrange() = 0;
  static void RebuildNow(SceneObject* object);  // it and everything below
  static void RebuildAll();                     // the layout pass of a frame

  Rect padding;  // left, bottom, right, top
  Vec2 spacing;
  std::string align = "top-left";  // of the children in the room that is left: names as in templates
};

class RowLayout : public LayoutGroup {  // side by side
 public:
  Vec2 PreferredSize() const override;
  void Arrange() override;
  bool fillHeight = true;  // children as high as the group
  bool fillWidth = false;  // children share the width evenly
};
class ColumnLayout : public LayoutGroup {  // one below the other
 public:
  Vec2 PreferredSize() const override;
  void Arrange() override;
  bool fillWidth = true;
  bool fillHeight = false;
};
class GridLayout : public LayoutGroup {
 public:
  Vec2 PreferredSize() const override;
  void Arrange() override;
  Vec2 cell{100, 100};
  int columns = 0;       // 0: as many as fit
  bool stretch = false;  // cells grow to fill the width
};

// Makes the object as large as its content wants.
class ContentSizeFitter : public Component {
 public:
  bool width = false, height = true;
};
