/*
 * Draws the cells of the wood and hands them out as tiles by name. A loader registered at start-up
 * passes names to MakeTile, which pairs each with a sprite or with a tile that picks its sprite by
 * the cell and its neighbours. The sprites give their measures for a cell of 64 by 64, and Part
 * and Unit scale them to the cell being painted.
 */
#include "UI/Map/WoodTiles.h"

#include "Engine/Scene/Templates.h"

MEMBERS(MyTile, Tile, spr)

namespace {
constexpr float kSide = 64;  // of a cell in interface pixels, for which all of this is drawn

Color Ink(std::string_view hex) {
  Color color;
  Color::Parse(hex, color);
  return color;
}

class WoodSprite : public Sprite {
 public:
  Vec2 Size() const override { return {kSide, kSide}; }

 protected:
  // Taken from the width alone, so cells are expected to be square. A cell 32 wide gives 0.5.
  static float Unit(const Rect& cell) { return cell.width / kSide; }
  // Turns measures within the 64 by 64 drawing into a place on the painter: for a cell at x 100
  // and 32 wide, an x of 16 becomes 108 and a width of 32 becomes 16.
  static Rect Part(const Rect& cell, float x, float y, float width, float height) {
    const float u = Unit(cell);
    return {cell.x + x * u, cell.y + y * u, width * u, height * u};
  }
  static void DrawGround(Painter& painter, const Rect& cell) {
    static const Color bare = Ink("#f8f2e3"), line = Ink("#e8dcc2");
    painter.Fill(cell, bare);
    // The clear fill leaves the ground visible, so this adds only the outline. Its radius grows
    // with the cell, while the line stays 1 thick.
    painter.Box(cell, {.fill = {0, 0, 0, 0}, .radius = 6 * Unit(cell), .line = 1, .lineColor = line});
  }
};

class Bare : public WoodSprite {
 public:
  void Draw(Painter& painter, const Rect& cell, Color) const override { DrawGround(painter, cell); }
};

class Tree : public WoodSprite {
 public:
  Tree(float width, float shift, Color crown) : width_(width), shift_(shift), crown_(crown) {}
  void Draw(Painter& painter, const Rect& cell, Color) const override {
    static const Color moss = Ink("#d5d2b9"), trunk = Ink("#6b5637"), light{1, 1, 0.9f, 0.28f};
    // Centres the crown and then shifts it: a width of 50 without a shift starts at 7, a width of
    // 42 shifted by 1 at 12.
    const float left = (kSide - width_) / 2 + shift_, u = Unit(cell);
    painter.Fill(cell, moss);
    painter.Box(Part(cell, kSide / 2 + shift_ - 2.5f, 2, 5, 22), {.fill = trunk, .radius = 2 * u});
    // Painted after the trunk, which reaches from 2 to 24, so that the crown hides its end from 20
    // on.
    painter.Box(Part(cell, left, 20, width_, 40), {.fill = crown_, .radius = 19 * u});
    painter.Box(Part(cell, left + 7, 40, 19, 15), {.fill = light, .radius = 7 * u});
  }

 private:
  float width_, shift_;
  Color crown_;
};

// Where one gets through: a post on either side.
class Gap : public WoodSprite {
 public:
  explicit Gap(bool upright) : upright_(upright) {}
  void Draw(Painter& painter, const Rect& cell, Color) const override {
    static const Color post = Ink("#8a6d2f");
    constexpr float kLong = 18, kThin = 9, kMiddle = (kSide - kThin) / 2;
    const BoxStyle style{.fill = post, .radius = kThin / 2 * Unit(cell)};
    DrawGround(painter, cell);
    // The posts take 0 to 18 and 46 to 64, which leaves 28 open between them.
    for (float end : {0.f, kSide - kLong})
      painter.Box(upright_ ? Part(cell, kMiddle, end, kThin, kLong) : Part(cell, end, kMiddle, kLong, kThin), style);
  }

 private:
  bool upright_;
};

// A seal with one character in the middle of a bare cell. The frame is painted first and juts out
// by 4 on each side from under the seal; a frame colour with alpha 0 means none.
class Mark : public WoodSprite {
 public:
  Mark(std::string_view character, Color seal, Color frame) : character_(character), seal_(seal), frame_(frame) {}
  void Draw(Painter& painter, const Rect& cell, Color) const override {
    constexpr float kFrame = 4, kSeal = 48, kEdge = (kSide - kSeal) / 2;
    DrawGround(painter, cell);
    if (frame_.a > 0)
      painter.Box(Part(cell, kEdge - kFrame, kEdge - kFrame, kSeal + 2 * kFrame, kSeal + 2 * kFrame),
                  {.fill = frame_, .radius = 2 * kFrame * Unit(cell)});
    painter.Seal(Part(cell, kEdge, kEdge, kSeal, kSeal), character_, seal_);
  }

 private:
  std::string character_;
  Color seal_, frame_;
};

// No two trees beside each other are alike.
class TreeTile : public Tile {
 public:
  TreeTile() {
    static constexpr const char* kCrowns[] = {"#5f7a6c", "#6e8473", "#7d9480", "#67806f", "#748b76"};
    static constexpr float kWidths[] = {50, 42, 49, 44, 47}, kShifts[] = {0, 1, -2, 2, -1};
    for (size_t i = 0; i < std::size(kCrowns); ++i)
      trees_.push_back(Make<Tree>(kWidths[i], kShifts[i], Ink(kCrowns[i])));
  }
  const Sprite* SpriteAt(MapCell cell, const Tilemap&) const override {
    // Worked out from the cell alone, so a cell keeps its tree at each drawing without anything
    // being stored. Unsigned numbers let negative cells and large products wrap around without
    // harm. Cell (0, 1) gives 19349663, shifted 1209353, and so tree 3.
    const auto mix = static_cast<uint32_t>(cell.x) * 73856093u ^ static_cast<uint32_t>(cell.y) * 19349663u;
    return trees_[(mix >> 4) % trees_.size()].Get();
  }

 private:
  std::vector<Ref<Sprite>> trees_;
};

// Stands across the row of trees that it opens.
class GapTile : public Tile {
 public:
  const Sprite* SpriteAt(MapCell cell, const Tilemap& map) const override {
    // An empty neighbour counts as no tree, because dynamic_cast turns null into null. Only the
    // cells left and right are asked; upright serves for all other cases.
    const bool beside = dynamic_cast<TreeTile*>(map.GetTile({cell.x - 1, cell.y}).Get()) &&
                        dynamic_cast<TreeTile*>(map.GetTile({cell.x + 1, cell.y}).Get());
    return beside ? across_.Get() : upright_.Get();
  }

 private:
  Ref<Sprite> across_ = Make<Gap>(false), upright_ = Make<Gap>(true);
};

Ref<Tile> WithSprite(Ref<Sprite> sprite) {
  auto tile = Make<MyTile>();
  tile->spr = std::move(sprite);
  return tile.Get();
}

Ref<Tile> MakeTile(const std::string& name) {
  if (name == "wood/floor") return WithSprite(Make<Bare>());
  if (name == "wood/tree") return Make<TreeTile>();
  if (name == "wood/gap") return Make<GapTile>();
  if (name == "wood/on") return WithSprite(Make<Mark>("出", Color::Named("seal-black"), Ink("#d9a441")));
  if (name == "wood/back") return WithSprite(Make<Mark>("回", Ink("#8a7f66"), Color{0, 0, 0, 0}));
  return nullptr;
}

// The value is of no use in itself: initialising it is what registers the loader. Null from the
// loader means that the name is not one of these or the tile is not of the wanted kind.
const bool tilesForTemplates = [] {
  Templates::AddAssets([](const std::string& path, bool (*fits)(Object*)) -> Ref<Object> {
    auto tile = path.starts_with("wood/") ? MakeTile(path) : nullptr;
    return tile && fits(tile.Get()) ? tile : nullptr;
  });
  return true;
}();
}  // namespace
