/*
 * Lays out rows, columns and grids in two movements: wishes come up, places go down. PreferredSize
 * asks an object's element, then its group or graphics through ContentSize; Settle lets a group
 * place its children by Arrange and then goes on into them, so each is settled with its final
 * size. RebuildAll does this for stale objects, beginning as far up as Reach finds a change to
 * matter, and RebuildNow for one object at once. Both open a Pass, within which groups reuse their
 * answers. A width of 0 means free, and a negative preferred size means unset.
 */
#include "Engine/UI/Layout.h"

#include <unordered_set>

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Theme.h"

MEMBERS(LayoutElement, Component, preferredWidth, preferredHeight, minWidth, minHeight, flexible, ignored)
MEMBERS(LayoutGroup, Component, padding, spacing, align)
MEMBERS(RowLayout, LayoutGroup, fillHeight, fillWidth)
MEMBERS(ColumnLayout, LayoutGroup, fillWidth, fillHeight)
MEMBERS(GridLayout, LayoutGroup, cell, columns, stretch)
MEMBERS(ContentSizeFitter, Component, width, height, margin)

Value Convert<Sides>::From(const Sides& s) {
  return Make<JsonArray>(std::vector<Value>{s.left, s.bottom, s.right, s.top});
}

namespace {
bool OneLength(const Value& v, float& to) {
  const float* measure = v.IsText() ? Theme::Measure(v.View()) : nullptr;
  if (!measure && !v.IsNumber()) return false;
  to = measure ? *measure : v.ToFloat();
  return true;
}
}  // namespace

bool Convert<Sides>::To(const Value& v, Sides& to) {
  if (float all; OneLength(v, all)) return to = {all, all, all, all}, true;
  if (v.To<JsonArray>() == nullptr || v.To<JsonArray>()->Size() != 4) return false;
  return OneLength(v.At(0), to.left) && OneLength(v.At(1), to.bottom) && OneLength(v.At(2), to.right) &&
         OneLength(v.At(3), to.top);
}

bool Convert<Gap>::To(const Value& v, Gap& to) {
  if (float both; OneLength(v, both)) return to = {{both, both}}, true;
  return OneLength(v.At(0), to.x) && OneLength(v.At(1), to.y);
}

// Fractions of the free room, from the left and from the bottom: "top-left" gives {0, 1}. A
// direction that the name doesn't mention is centred, so "top" gives {0.5, 1}.
Vec2 AlignOf(std::string_view name) {
  auto has = [&](std::string_view side) { return name.find(side) != name.npos; };
  return {has("left") ? 0 : has("right") ? 1 : 0.5f, has("bottom") ? 0 : has("top") ? 1 : 0.5f};
}

namespace {
// While it lives no content changes, and groups remember what they wished for.
struct Pass {
  // Only the outermost Pass raises the number, so a PreferredSize inside a running rebuild still
  // finds what groups remembered.
  Pass() { number += depth++ == 0; }
  ~Pass() { --depth; }
  static inline uint32_t number = 0;
  static inline int depth = 0;
};

struct Parts {
  LayoutElement* element = nullptr;
  LayoutGroup* group = nullptr;
  ContentSizeFitter* fitter = nullptr;
};
Parts PartsOf(const SceneObject& o) {
  Parts parts;
  for (auto& c : o.Components()) {
    if (!c || !c->IsLayout() || !c->Enabled()) continue;
    if (auto* group = dynamic_cast<LayoutGroup*>(c.Get()))
      parts.group = group;
    else if (auto* element = dynamic_cast<LayoutElement*>(c.Get()))
      parts.element = element;
    else if (auto* fitter = dynamic_cast<ContentSizeFitter*>(c.Get()))
      parts.fitter = fitter;
  }
  return parts;
}

Vec2 ContentSize(const SceneObject& o, const Parts& parts, float width) {
  // A group's wish stands alone, without graphics or margin. Otherwise the largest graphic counts,
  // with the fitter's margin on both sides, unless it wishes for nothing: then no margin is added.
  if (parts.group) return parts.group->Wish(width);
  Vec2 size, free = parts.fitter ? parts.fitter->margin * 2 : Vec2();
  // Stays at 1 or more, since 0 would mean free: a width of 10 with margins of 8 gives 1, not -6.
  if (width > 0) width = std::max(width - free.x, 1.f);
  for (auto& c : o.Components()) {
    if (!c || !c->IsGraphic() || !c->Enabled()) continue;
    const Vec2 one = static_cast<Graphic&>(*c).PreferredSize(width);
    size = {std::max(size.x, one.x), std::max(size.y, one.y)};
  }
  return size == Vec2() ? size : size + free;
}

// One child of a group along one side of the group's rectangle.
struct Item {
  SceneObject* object;
  Parts parts;
  float size = 0;
  float min = 0;
  bool own = false;  // said by its element or given, not wanted by its content

  float Flexible() const { return parts.element ? parts.element->flexible : 0; }
};

std::vector<Item> ItemsOf(const SceneObject& group) {
  std::vector<Item> items;
  items.reserve(group.Children().size());
  for (auto& child : group.Children()) {
    if (!child || !child->ActiveSelf()) continue;
    Parts parts = PartsOf(*child);
    if (!parts.element || !parts.element->ignored) items.push_back({child.Get(), parts});
  }
  return items;
}

// Its size along one side (of Vec2), unless its content decides.
bool MeasureOwn(Item& item, float Vec2::*side) {
  const auto& [element, group, fitter] = item.parts;
  const bool across = side == &Vec2::x;
  const float preferred = !element ? -1 : across ? element->preferredWidth : element->preferredHeight;
  const bool fitted = fitter && (across ? fitter->width : fitter->height);
  item.min = !element ? 0 : across ? element->minWidth : element->minHeight;
  item.size = preferred >= 0 ? preferred : fitted ? 0 : item.object->OwnSize().*side;
  // Decided before the minimum is applied. With no preferred width, a fitter for it and a minimum
  // of 40, size becomes 40 but own stays false, so Measure still asks the content.
  item.own = item.size > 0 || preferred >= 0;
  item.size = std::max(item.size, item.min);
  return item.own;
}

// The same, also by its content: across in a group that has this much room, 0 for any; upright at this width.
void Measure(Item& item, float Vec2::*side, float width) {
  if (!MeasureOwn(item, side)) item.size = std::max(item.min, ContentSize(*item.object, item.parts, width).*side);
}

float Sum(const std::vector<Item>& items, float gap) {
  float sum = items.empty() ? 0 : gap * static_cast<float>(items.size() - 1);
  for (const Item& item : items) sum += item.size;
  return sum;
}

// Each item gives in proportion to what it has above its minimum. With 30 missing, a 100 and a 60
// that both have a minimum of 40 can give 80 in all, so they lose 22.5 and 7.5. What can't be
// given stays in `missing`.
template <class F>
void Shrink(std::vector<Item>& items, float& missing, F gives) {
  float most = 0;
  for (const Item& item : items)
    if (gives(item)) most += item.size - item.min;
  if (most <= 0 || missing <= 0) return;
  const float part = std::min(1.f, missing / most);
  for (Item& item : items)
    if (gives(item)) item.size -= (item.size - item.min) * part;
  missing -= most * part;
}

// Shares out the room that is left, or missing.
void Fit(std::vector<Item>& items, float gap, float room, bool contentsGive) {
  // Spare room goes to the flexible children by their shares: in 200 with a gap of 10, children of
  // 50 and 60 with shares 1 and 3 get 20 and 60 more. When room is missing they give first, then,
  // with contentsGive, those sized by content; what is still missing runs over the edge.
  float left = room - Sum(items, gap), flexible = 0;
  for (const Item& item : items) flexible += item.Flexible();
  if (left > 0 && flexible > 0)
    for (Item& item : items) item.size += left * item.Flexible() / flexible;
  if (left >= 0) return;
  left = -left;
  Shrink(items, left, [](const Item& item) { return item.Flexible() > 0; });
  if (contentsGive) Shrink(items, left, [](const Item& item) { return !item.own; });
}

// Each child brings one gap, so one is added to the room: 320 with a gap of 10 gives three
// children 330 / 3 - 10 = 100. Measured sizes and minimums are not heeded.
void ShareEvenly(std::vector<Item>& items, float gap, float room) {
  const float each = items.empty() ? 0 : std::max(0.f, (room + gap) / static_cast<float>(items.size()) - gap);
  for (Item& item : items) item.size = each;
}

// Gives an object and everything below its place; the wishes of the contents have been asked by whoever stands above.
void Settle(SceneObject& o, bool placed) {
  const Parts parts = PartsOf(o);
  // A placed object keeps the size its group gave it. Otherwise the width is fitted first, because
  // the height is asked for at that width.
  if (parts.fitter && !placed) {
    Vec2 size = o.Size();
    if (parts.fitter->width) size.x = PreferredSize(o).x;
    if (parts.fitter->height) size.y = PreferredSize(o, size.x).y;
    if (size != o.Size()) o.SetSize(size);
  }
  if (parts.group) parts.group->Arrange();
  for (auto& child : o.Children()) {
    if (!child || !child->ActiveSelf()) continue;
    auto* element = parts.group ? PartsOf(*child).element : nullptr;
    Settle(*child, parts.group && !(element && element->ignored));
  }
}

// The group that places an object, or none.
LayoutGroup* PlacedBy(const SceneObject& o) {
  SceneObject* parent = o.Parent();
  LayoutGroup* group = parent ? PartsOf(*parent).group : nullptr;
  auto* element = group ? PartsOf(o).element : nullptr;
  return element && element->ignored ? nullptr : group;
}

// The object whose layout decides about this one: the highest in an unbroken line of groups.
SceneObject* Decider(SceneObject* o) {
  while (auto* group = PlacedBy(*o)) o = group->Owner();
  return o;
}

// How far up a change of this object reaches: as long as the groups heed what they hold.
SceneObject* Reach(SceneObject* o) {
  // The first group always counts, since the object's own element may have changed. Beyond it, the
  // climb ends at a group that doesn't heed the one below, and what is above keeps its layout.
  for (bool itself = true; auto* group = PlacedBy(*o); itself = false) {
    if (!itself && !group->Heeds(*o)) break;
    o = group->Owner();
  }
  return o;
}

// Whether somebody above gives an object the width that its content wants.
bool WidthIsAsked(const SceneObject& o) {
  auto* fitter = PartsOf(o).fitter;
  return PlacedBy(o) || (fitter && fitter->width);
}
}  // namespace

Vec2 PreferredSize(const SceneObject& object, float width) {
  Pass pass;
  const Parts parts = PartsOf(object);
  Vec2 size{-1, -1}, least;
  if (parts.element) {
    size = {parts.element->preferredWidth, parts.element->preferredHeight};
    least = {parts.element->minWidth, parts.element->minHeight};
  }
  if (size.x < 0 || size.y < 0) {
    // The height has to suit the width that will hold: when none is given, a preferredWidth of 120
    // is used, so the content is measured at 120.
    const Vec2 content = ContentSize(object, parts, width > 0 ? width : std::max(size.x, 0.f));
    size = {size.x < 0 ? content.x : size.x, size.y < 0 ? content.y : size.y};
  }
  return {std::max(size.x, least.x), std::max(size.y, least.y)};
}

void LayoutGroup::RebuildNow(SceneObject* object) {
  Pass pass;
  if (object) Settle(*Decider(object), false);
}

void LayoutGroup::RebuildAll() {
  static Vec2 screen;
  if (std::exchange(screen, Screen::Size()) != screen)
    for (auto& root : Scenes::Roots()) root->Relayout();
  const auto stale = SceneObject::TakeStale();
  if (stale.empty()) return;
  Pass pass;
  std::unordered_set<SceneObject*> tops;
  for (SceneObject* o : stale)
    if (o->Active()) tops.insert(Reach(o));
  // Settle goes through everything active below, so a top under another top is left out and not
  // settled twice. One that a group places counts as placed and keeps its size.
  for (SceneObject* top : tops) {
    SceneObject* above = top->Parent();
    while (above && !tops.contains(above)) above = above->Parent();
    if (!above) Settle(*top, PlacedBy(*top));
  }
  SceneObject::TakeStale();  // what the pass itself changed
}

Vec2 LayoutGroup::Wish(float width) const {
  // Two answers are kept, so asking freely and at a given width in turn doesn't work either out
  // again. The swap makes a new answer replace the older one.
  for (Remembered& r : remembered_)
    if (r.pass == Pass::number && r.width == width) return r.size;
  std::swap(remembered_[0], remembered_[1]);
  const Vec2 size = PreferredSize(width);
  return (remembered_[0] = {Pass::number, width, size}).size;
}

Rect LayoutGroup::Inside() const {
  const Vec2 size = Owner()->Size() - padding.Sum();
  return {padding.left, padding.top, std::max(0.f, size.x), std::max(0.f, size.y)};
}

// --- The kinds

namespace {
void Place(const Item& item, float x, float y, float width, float height) {
  item.object->PlaceInLayout({x, -y}, {width, height});
}

// The widths of a row's children; a room of 0 is free.
void MeasureRow(std::vector<Item>& items, float gap, float room, bool evenly) {
  float widest = 0;
  for (Item& item : items) {
    Measure(item, &Vec2::x, 0);
    widest = std::max(widest, item.size);
  }
  // An even row without a given room takes the widest for all: with 80, a gap of 10 and three
  // children the room is 260, and ShareEvenly gives 80 back to each.
  if (evenly)
    ShareEvenly(items, gap, room > 0 ? room : (widest + gap) * static_cast<float>(items.size()) - gap);
  else if (room > 0)
    Fit(items, gap, room, true);
}

// The width that a child of a column gets.
float WidthInColumn(Item& item, float room, bool fill) {
  // A width of its own holds even beyond the room; one wanted by content fills the room or is cut
  // to it. The item's size may differ from the result, so callers go by the result.
  const bool own = MeasureOwn(item, &Vec2::x);
  if (!own && fill && room > 0) return room;
  if (!own) Measure(item, &Vec2::x, room);
  return own || room <= 0 ? item.size : std::min(item.size, room);
}
}  // namespace

Vec2 RowLayout::PreferredSize(float width) const {
  auto items = ItemsOf(*Owner());
  MeasureRow(items, spacing.x, width > 0 ? std::max(1.f, width - padding.Sum().x) : 0, fillWidth);
  // Summed now, because the loop below overwrites the widths with heights.
  const float across = Sum(items, spacing.x);
  float highest = 0;
  for (Item& item : items) {
    Measure(item, &Vec2::y, item.size);
    highest = std::max(highest, item.size);
  }
  return Vec2{across, highest} + padding.Sum();
}

void RowLayout::Arrange() {
  auto items = ItemsOf(*Owner());
  const Rect room = Inside();
  const Vec2 to = AlignOf(align);
  MeasureRow(items, spacing.x, room.width, fillWidth);
  float x = room.x + std::max(0.f, room.width - Sum(items, spacing.x)) * to.x;
  for (Item& item : items) {
    const float width = item.size;
    Measure(item, &Vec2::y, width);
    // item.own speaks of the height here: fillHeight stretches only children without one of their
    // own.
    const float height = fillHeight && !item.own ? room.height : item.size;
    Place(item, x, room.y + (room.height - height) * (1 - to.y), width, height);
    x += width + spacing.x;
  }
}

Vec2 ColumnLayout::PreferredSize(float width) const {
  auto items = ItemsOf(*Owner());
  const float room = width > 0 ? std::max(1.f, width - padding.Sum().x) : 0;
  float widest = 0;
  for (Item& item : items) widest = std::max(widest, WidthInColumn(item, room, false));
  for (Item& item : items)
    Measure(item, &Vec2::y, item.own || room <= 0 ? item.size : fillWidth ? room : std::min(item.size, room));
  return Vec2{widest, Sum(items, spacing.y)} + padding.Sum();
}

void ColumnLayout::Arrange() {
  auto items = ItemsOf(*Owner());
  const Rect room = Inside();
  const Vec2 to = AlignOf(align);
  std::vector<float> widths;
  for (Item& item : items) {
    widths.push_back(WidthInColumn(item, room.width, fillWidth));
    Measure(item, &Vec2::y, widths.back());
  }
  if (fillHeight)
    ShareEvenly(items, spacing.y, room.height);
  else
    Fit(items, spacing.y, room.height, false);
  float y = room.y + std::max(0.f, room.height - Sum(items, spacing.y)) * (1 - to.y);
  for (size_t i = 0; i < items.size(); ++i) {
    Place(items[i], room.x + (room.width - widths[i]) * to.x, y, widths[i], items[i].size);
    y += items[i].size + spacing.y;
  }
}

bool ColumnLayout::Heeds(const SceneObject& child) const {
  Item item{const_cast<SceneObject*>(&child), PartsOf(child)};
  // A change in the child matters above if its content decides the height, or the width while the
  // column passes that on. With a fixed height in a filling column whose own width nobody asks
  // for, it stays inside.
  return !MeasureOwn(item, &Vec2::y) || (!MeasureOwn(item, &Vec2::x) && (!fillWidth || WidthIsAsked(*Owner())));
}

LayoutGroup::Lines ColumnLayout::LinesOf(const SceneObject& like) const {
  Item item{const_cast<SceneObject*>(&like), PartsOf(like)};
  const bool even = !fillHeight && MeasureOwn(item, &Vec2::y) && item.Flexible() == 0;
  return {item.size, even ? item.size + spacing.y : 0};
}

int GridLayout::Columns(float width, int count) const {
  if (columns > 0) return columns;
  if (width <= 0) return std::max(1, count);
  // A row of n cells has only n - 1 gaps, so one is added: 320 holds three cells of 100 with gaps
  // of 10, as 330.01 / 110 is just over 3. The 0.01 makes up for rounding.
  return std::max(1, static_cast<int>((width + spacing.x + 0.01f) / std::max(1.f, cell.x + spacing.x)));
}

Vec2 GridLayout::PreferredSize(float width) const {
  const int count = static_cast<int>(ItemsOf(*Owner()).size()),
            across = Columns(width > 0 ? width - padding.Sum().x : 0, count);
  const Vec2 cells{static_cast<float>(std::min(across, count)), static_cast<float>((count + across - 1) / across)};
  if (count == 0) return padding.Sum();
  return cells * (cell + spacing) - spacing + padding.Sum();
}

void GridLayout::Arrange() {
  auto items = ItemsOf(*Owner());
  const Rect room = Inside();
  const Vec2 to = AlignOf(align);
  const int count = static_cast<int>(items.size()), across = Columns(room.width, count);
  Vec2 size = cell;
  // The column count came from the cell's width; the columns then share the rest. In 340, three of
  // 100 with gaps of 10 become 350 / 3 - 10, about 106.7.
  if (stretch) size.x = (room.width + spacing.x) / static_cast<float>(across) - spacing.x;
  const Vec2 all = PreferredSize(room.width + padding.Sum().x) - padding.Sum();
  const float left = room.x + (stretch ? 0 : std::max(0.f, room.width - all.x) * to.x);
  const float top = room.y + std::max(0.f, room.height - all.y) * (1 - to.y);
  for (int i = 0; i < count; ++i)
    Place(items[static_cast<size_t>(i)], left + static_cast<float>(i % across) * (size.x + spacing.x),
          top + static_cast<float>(i / across) * (size.y + spacing.y), size.x, size.y);
}
