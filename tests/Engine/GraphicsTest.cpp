/*
 * Tests text layout, painting and the screen, the latter two by drawing with SDL in software and
 * reading the pixels back. Layouts are compared as strings or by their measures, without drawing.
 * Painter tests draw on a small page in memory and compare the inked area. Drawing has y pointing
 * up while pixels count downward, so on a page 100 high a box from y 30 to 50 shows in rows 50 to
 * 70. The screen test works on global state, which it opens and closes itself.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <array>
#include <filesystem>
#include <fstream>

#include "Engine/Core/Texts.h"
#include "Engine/Graphics/Screen.h"

namespace {
// Rebuilds the lines from their glyphs, so tags are gone and blanks left at a line's end still
// show. An empty line gives an empty part, as in "first||last|".
std::string Lines(const TextLayout& text) {
  std::vector<std::string> lines;
  for (auto& line : text.Lines()) {
    lines.emplace_back();
    for (auto& g : line.glyphs) AppendChar(lines.back(), g.character);
  }
  return Join("|", lines);
}

using Area = std::array<int, 4>;

// A picture in memory, white at first; one pixel reads as its darkness, 0 to 255.
class Paper {
 public:
  explicit Paper(float scale = 1) : scale_(scale) {
    surface_ = SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(100 * scale), static_cast<int>(100 * scale), 32,
                                              SDL_PIXELFORMAT_ARGB8888);
    renderer_ = SDL_CreateSoftwareRenderer(surface_);
    painter_ = std::make_unique<Painter>(renderer_);
  }
  ~Paper() {
    // The painter uses the renderer, and the renderer draws into the surface, so they go in that
    // order. Left to its unique_ptr, the painter would outlive both.
    painter_.reset();
    SDL_DestroyRenderer(renderer_);
    SDL_FreeSurface(surface_);
  }
  // Each call starts a new page, so Inked measures only the latest drawing.
  void Draw(const std::function<void(Painter&)>& draw) {
    painter_->Begin({100, 100}, scale_, {});
    draw(*painter_);
    painter_->End();
  }
  // Of a pixel of the screen, y downward.
  int Dark(int x, int y) const {
    // The pitch counts bytes and may exceed the visible row, so the row is found before the cast.
    // The low byte is blue, which is enough for shades of grey.
    return 255 - static_cast<int>(
                     reinterpret_cast<uint32_t*>(static_cast<char*>(surface_->pixels) + y * surface_->pitch)[x] & 255);
  }
  // The part of the screen that is not white: left, top, width, height.
  Area Inked() const {
    // The bounds start inside out, so any inked pixel replaces them; a blank page of 100 gives
    // {100, 100, -100, -100}. Right and bottom lie one past the last pixel, so columns 20 to 59
    // are 40 wide.
    int left = surface_->w, top = surface_->h, right = 0, bottom = 0;
    for (int y = 0; y < surface_->h; ++y)
      for (int x = 0; x < surface_->w; ++x)
        if (Dark(x, y) > 8)
          left = std::min(left, x), top = std::min(top, y), right = std::max(right, x + 1),
          bottom = std::max(bottom, y + 1);
    return {left, top, right - left, bottom - top};
  }

 private:
  float scale_;
  SDL_Surface* surface_;
  SDL_Renderer* renderer_;
  std::unique_ptr<Painter> painter_;
};
const Color kBlack{0, 0, 0, 1};
}  // namespace

TEST(TextLayouts, BreakLinesAsReadersExpect) {
  struct {
    const char* text;
    // Zero means no wrapping, so that only line feeds break the text.
    float width;  // in letters of 20 pixels
    // Zero means no limit. Text that is cut ends in an ellipsis, or after its last whole sentence
    // if one fits.
    int maxLines;
    const char* lines;
  } cases[] = {
      {"两水之间有个小镇", 3, 0, "两水之|间有个|小镇"},
      {"两水之，间有", 3, 0, "两水|之，间|有"},      // no comma at the start
      {"两水《间有》个", 3, 0, "两水|《间|有》个"},  // no opening mark at the end
      {"你说“好”吗", 3.5f, 0, "你说|“好”吗"},
      {"等了——许久", 3, 0, "等了|——许|久"},
      {"the river rose", 3, 0, "the |river |rose"},
      {"a  b", 0.6f, 0, "a  |b"},                  // blanks hang over the end
      {"extraordinary", 3, 0, "extrao|rdinar|y"},  // longer than a line
      {"得到gold coins两枚", 3.2f, 0, "得到|gold |coins|两枚"},
      {"first\n\nlast\n", 0, 0, "first||last|"},
      {"<b>两</b>水<color=#fff>之<size=10>间</size></color>有", 3, 0, "两水之|间有"},
      {"1 < 2 <x>y</x>", 0, 0, "1 < 2 <x>y</x>"},  // not our tags
      {"两水之间有个小镇", 3, 2, "两水之|间有…"},
      {"the river rose again", 6, 1, "the river r…"},
      {"one\ntwo", 0, 1, "one…"},
      {"It rose. At 3.5 it stopped", 6, 2, "It rose."},  // rather no more than half a sentence
      {"水涨了。“走吗？”他问了两遍", 5, 2, "水涨了。|“走吗？”"},
      {"Friend · 44 · Male", 3, 0, "Friend |44 |Male"},  // dots part nothing at an end
      {"Step × 3", 2.5f, 0, "Step |× 3"},
      {"", 5, 0, ""},
  };
  for (auto& c : cases)
    EXPECT_EQ(Lines(TextLayout(c.text, {.size = 20, .width = 20 * c.width, .maxLines = c.maxLines})), c.lines)
        << c.text;

  TextLayout fits("两水 between", {});
  // A text given exactly the width it measured must not wrap through a rounding error.
  EXPECT_EQ(TextLayout("两水 between", {.width = fits.Size().x}).LineCount(), 1);
  EXPECT_GT(TextLayout("", {}).Size().y, 18);

  // Paragraphs stand apart, the lines of one don't.
  const TextLayout apart("两水之间\n镇", {.size = 20, .width = 60, .paragraph = 0.5f});
  const auto& lines = apart.Lines();
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_FLOAT_EQ(lines[0].top - lines[1].top, lines[0].height);
  EXPECT_FLOAT_EQ(lines[1].top - lines[2].top, 1.5f * lines[1].height);
}

TEST(TextLayouts, KnowTheirLinksAndCarets) {
  const char* words = "问<a href=role/3>柳三</a>或\n<link id=\"place/7\">镇</link>";
  EXPECT_EQ(TextLayout(words, {.links = false}).LinkCount(), 0);
  const TextLayout text(words, {.size = 20});
  EXPECT_EQ(text.Plain(), "问柳三或\n镇");
  ASSERT_EQ(text.LinkCount(), 2);
  EXPECT_EQ(text.LinkTarget(0), "role/3");
  EXPECT_EQ(text.LinkTarget(1), "place/7");
  for (int i : {0, 1}) EXPECT_EQ(text.LinkAt(text.LinkCenter(i)), i);
  // Over the first letter, which stands before the link; the next point lies far beyond the line's
  // end.
  EXPECT_EQ(text.LinkAt({10, -10}), -1);
  EXPECT_EQ(text.LinkAt({500, -10}), -1);

  for (auto align : {TextAlign::Left, TextAlign::Center}) {
    TextLayout field("两水\nab\n\nc", {.size = 20, .align = align, .width = 90});
    // Byte offsets of each place a caret can stand: the two Chinese letters take three bytes each,
    // 6 is the end of the first line, 7 the start of the second, and 10 the empty line.
    for (size_t at : {0, 3, 6, 7, 8, 9, 10, 11, 12}) {
      Rect caret = field.Caret(at);
      // A little to the right of the caret, so the point falls clearly on the side of the letter
      // that follows.
      EXPECT_EQ(field.ByteAt({caret.x + 0.1f, caret.Center().y}), at);
    }
  }
  EXPECT_EQ(TextLayout("", {.align = TextAlign::Center, .width = 80}).Caret(0).x, 40);
}

TEST(Painters, DarkenTheRightPixelsAtAnyScale) {
  for (float scale : {1.f, 1.5f}) {
    Paper paper(scale);
    auto pixel = [&](float x) { return static_cast<int>(x * scale); };
    paper.Draw([](Painter& p) { p.Box({20, 30, 40, 20}, {.fill = kBlack, .radius = 6}); });
    // At scale 1.5 this is {30, 75, 60, 30}: whole pixels, so the edges have to be sharp.
    EXPECT_EQ(paper.Inked(), (Area{pixel(20), pixel(50), pixel(40), pixel(20)}));
    EXPECT_LT(paper.Dark(pixel(20), pixel(50)), 40);  // a round corner
    for (int x = pixel(20); x < pixel(60); ++x) EXPECT_EQ(paper.Dark(x, pixel(60)), 255) << x;

    // A Chinese letter fills most of its square, in the middle of its line.
    TextLayout letter("国", {.size = 40, .color = kBlack});
    // Text is placed by its top left corner; adding half the height centres the line on y 50.
    paper.Draw([&](Painter& p) { p.Text(letter, {30, 50 + letter.Size().y / 2}); });
    auto [x, y, width, height] = paper.Inked();
    EXPECT_NEAR(static_cast<float>(width) / scale, 32, 5);
    EXPECT_NEAR((static_cast<float>(x) + static_cast<float>(width) / 2) / scale, 50, 2);
    EXPECT_NEAR((static_cast<float>(y) + static_cast<float>(height) / 2) / scale, 50, 1);
  }
}

TEST(Painters, ClipPlaceAndFade) {
  Paper paper;
  auto all = [](Painter& p) { p.Fill({-500, -500, 1000, 1000}, kBlack); };
  paper.Draw([&](Painter& p) {
    p.PushClip({10, 10, 50, 50});
    // Clips intersect: x 40 to 60 and y 10 to 30 remain, which is row 70 on the screen.
    p.PushClip({40, 0, 50, 30});
    all(p);
    p.PopClip();
    p.PopClip();
    p.PopClip();  // one too many does no harm
  });
  EXPECT_EQ(paper.Inked(), (Area{40, 70, 20, 20}));

  paper.Draw([&](Painter& p) {
    // Scaling comes before turning: 20 by 10 becomes 40 by 10, then stands upright from y 50 to
    // 90. Half opacity turns black on white into about 128.
    p.Place(Placement::At({50, 50}, 90, {2, 1}), 0.5f);
    p.Fill({0, 0, 20, 10}, kBlack);  // stands upright, to the left
  });
  EXPECT_EQ(paper.Inked(), (Area{40, 10, 10, 40}));
  EXPECT_NEAR(paper.Dark(45, 30), 128, 2);

  // Parts of a box that is growing leave no gaps between them.
  for (float scale = 0.5f; scale < 1.6f; scale += 0.07f) {
    paper.Draw([&](Painter& p) {
      p.Place(Placement::At({50, 50}, 0, {scale, scale}));
      p.Box({-30, -20, 60, 40}, {.fill = kBlack, .radius = 5, .line = 1, .lineColor = kBlack});
    });
    // These pixels lie inside the box even at scale 0.5, where it covers 35 to 65 across and 40 to
    // 60 down.
    for (int x = 40; x < 60; ++x)
      for (int y = 41; y < 59; ++y) ASSERT_EQ(paper.Dark(x, y), 255) << scale;
  }
  Placement turned = Placement::At({3, 4}, 30, {2, 3});
  Vec2 back = turned.Inverse() * (turned * Vec2{5, 6});
  EXPECT_NEAR(back.x, 5, 1e-4);
  EXPECT_NEAR(back.y, 6, 1e-4);
}

TEST(Painters, DrawLinesAndPolygons) {
  Paper paper;
  // The repeated point makes a segment without length, which has no direction and must not disturb
  // the corner.
  const Vec2 corner[] = {{10, 50}, {30, 50}, {30, 50}, {30, 30}};
  auto expect = [&](Area area) {
    for (size_t i = 0; i < 4; ++i) EXPECT_NEAR(paper.Inked()[i], area[i], 2) << i;
  };
  paper.Draw([&](Painter& p) { p.Line(corner, 4, kBlack); });
  expect({10, 48, 22, 22});
  EXPECT_EQ(paper.Dark(20, 50), 255);
  EXPECT_EQ(paper.Dark(20, 60), 0);
  // The first dash covers the 20 units to the corner, and the gap the 20 units after it, so the
  // upright part stays blank.
  paper.Draw([&](Painter& p) { p.Line(corner, 4, kBlack, 20); });  // the first dash ends in the corner
  expect({10, 48, 20, 4});
  paper.Draw([&](Painter& p) { p.Polygon(corner, kBlack); });
  expect({10, 50, 20, 20});
  EXPECT_EQ(paper.Dark(25, 55), 255);
  EXPECT_EQ(paper.Dark(12, 65), 0);
}

TEST(Painters, GoOnWhenTheAtlasIsFull) {
  Paper paper(4);  // 400 pixels: a few letters of 320 fill the first atlas
  paper.Draw([&](Painter& p) {
    // Each letter is a new one and needs its own room in the atlas, all within a single page, so
    // the atlas fills while drawing is under way.
    for (char32_t c = U'一'; c < U'一' + 14; ++c) {
      std::string character;
      AppendChar(character, c);
      p.Fill({0, 0, 100, 100}, {});
      p.Text(TextLayout(character, {.size = 80, .color = kBlack}), {10, 90});
    }
    // Wipes the page, so the width measured below belongs to the last letter alone.
    p.Fill({0, 0, 100, 100}, {});
    p.Text(TextLayout("国", {.size = 80, .color = kBlack}), {10, 90});
  });
  EXPECT_GT(paper.Inked()[2], 200);
}

TEST(Screens, FitTheDesignAndSaveWhatTheyShow) {
  ASSERT_TRUE(Screen::Open("", false));
  Screen::Resize(1280, 960);
  EXPECT_EQ(Screen::Size(), (Vec2{1280, 960}));
  Screen::Resize(2560, 1440);
  EXPECT_EQ(Screen::Scale(), 2);
  // At scale 2 the point is 100 across and 20 from the top; with y pointing up in a height of 720
  // that is 700.
  EXPECT_EQ(Screen::FromWindow(200, 40), (Vec2{100, 700}));

  std::string file = testing::TempDir() + "picture.png";
  auto small = Texture::FromSurface(SDL_CreateRGBSurfaceWithFormat(0, 4, 4, 32, SDL_PIXELFORMAT_ARGB8888));
  SDL_FillRect(small->Surface(), nullptr, 0xFF204060);
  // The second round draws the same texture after a resize and overwrites the file, so the 640
  // checked below is its width.
  for (int times : {1, 2}) {  // a picture outlives the screen it was shown on
    Screen::Draw([&](Painter& p) { PictureSprite(small).Draw(p, {0, 0, 1280, 720}, {}); }, {});
    ASSERT_TRUE(Screen::Save(file)) << times;
    Screen::Resize(640, 360);
  }
  std::stringstream bytes;
  bytes << std::ifstream(file, std::ios::binary).rdbuf();
  auto saved = Texture::FromBytes(bytes.str());
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Width(), 640);
  // The colour has to survive drawing, saving and loading exactly.
  EXPECT_EQ(*static_cast<uint32_t*>(saved->Surface()->pixels), 0xFF204060);
  EXPECT_FALSE(Texture::FromBytes("no picture"));
  std::filesystem::remove(file);
  Screen::Close();
}
