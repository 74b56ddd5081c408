// A full screen: 60 boxes, 1,500 letters in several colours, 30 seals. Beside it its floor: the library alone, given as
// many textured rectangles of the same sizes in the same colours.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "Engine/Core/Texts.h"
#include "Engine/Graphics/Painter.h"

namespace {
// Times a screen drawn by the painter against about the same load given straight to SDL. Both
// benchmarks make a Target from their argument, 0 for software and 1 for accelerated, and skip
// with an error if it has no renderer. They share BoxAt and SealAt, and close each frame with
// Finish so that waiting work is counted.
constexpr int kWidth = 1280, kHeight = 720;
const Color kInk{0.18f, 0.16f, 0.15f, 1}, kPanel{0.96f, 0.94f, 0.87f, 1}, kRed{0.65f, 0.22f, 0.17f, 1};

// A renderer of either kind; none when there is no display for the accelerated one.
struct Target {
  // An early return leaves the pointers null, which is how callers see the failure and why the
  // destructor checks each one.
  explicit Target(bool accelerated) {
    if (accelerated) {
      if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return;
      window = SDL_CreateWindow("", 0, 0, kWidth, kHeight, 0);
      renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED) : nullptr;
    } else {
      surface = SDL_CreateRGBSurfaceWithFormat(0, kWidth, kHeight, 32, SDL_PIXELFORMAT_ARGB8888);
      renderer = SDL_CreateSoftwareRenderer(surface);
    }
  }
  ~Target() {
    // The renderer goes first, because it draws into the window or the surface.
    if (renderer) SDL_DestroyRenderer(renderer);
    if (window) SDL_DestroyWindow(window);
    if (surface) SDL_FreeSurface(surface);
  }
  // Waits until the picture stands, since a graphics card goes on alone.
  void Finish() const {
    uint32_t pixel = 0;
    SDL_Rect one{0, 0, 1, 1};
    // Reading back makes the queued commands run to their end, and one pixel keeps the copying
    // small. The 4 is the bytes in a row of one pixel.
    SDL_RenderReadPixels(renderer, &one, SDL_PIXELFORMAT_ARGB8888, &pixel, 4);
    benchmark::DoNotOptimize(pixel);
  }
  SDL_Window* window = nullptr;
  SDL_Surface* surface = nullptr;
  SDL_Renderer* renderer = nullptr;
};

// Six columns and ten rows. Box 59 is in column 5 and row 9, at 1070 and 643, and ends at 1270 and
// 707, just inside the screen.
Rect BoxAt(int i) { return {10 + 212.f * static_cast<float>(i % 6), 4 + 71.f * static_cast<float>(i / 6), 200, 64}; }
Rect SealAt(int i) { return {BoxAt(i).x + 8, BoxAt(i).y + 8, 48, 48}; }

void FullScreen(benchmark::State& state) {
  Target target(state.range(0));
  if (!target.renderer) return state.SkipWithError("no display");
  Painter painter(target.renderer);
  std::vector<TextLayout> texts;
  for (int i = 0; i < 60; ++i) {
    std::string letters;
    // The remainder keeps the letters within 400 neighbouring characters: the last letter of text
    // 59 is 413 + 312 = 725, which becomes 325.
    for (int k = 0; k < 25; ++k) AppendChar(letters, U'一' + static_cast<char32_t>((i * 7 + k * 13) % 400));
    // Every third text is red. The text begins 60 into the box, so a width of 140 ends at the
    // box's edge of 200.
    texts.emplace_back(letters, TextStyle{.size = 16, .color = i % 3 ? kInk : kRed, .width = 140});
  }
  for (auto _ : state) {
    painter.Begin({kWidth, kHeight}, 1, {0.9f, 0.87f, 0.79f, 1});
    for (int i = 0; i < 60; ++i) {
      painter.Box(BoxAt(i), {.fill = kPanel, .radius = 6, .line = 1, .lineColor = kInk});
      painter.Text(texts[static_cast<size_t>(i)], {BoxAt(i).x + 60, BoxAt(i).Top() - 2});
    }
    for (int i = 0; i < 30; ++i) painter.Seal(SealAt(i), "剑", kRed);
    painter.End();
    target.Finish();
  }
  state.counters["calls"] = painter.Calls();
}

// Makes 60 + 1,500 + 60 = 1,620 copies a frame, since a seal takes two.
void Floor(benchmark::State& state) {
  Target target(state.range(0));
  if (!target.renderer) return state.SkipWithError("no display");
  SDL_Texture* texture =
      SDL_CreateTexture(target.renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, 1024, 1024);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  // White at half opacity: white lets the colour mod give the colour, and the opacity makes the
  // library blend each copy.
  std::vector<uint32_t> half(1024 * 1024, 0x80FFFFFF);
  SDL_UpdateTexture(texture, nullptr, half.data(), 4096);
  auto copy = [&](const Rect& at, int x, int y, Color color) {
    SDL_SetTextureColorMod(texture, static_cast<uint8_t>(color.r * 255), static_cast<uint8_t>(color.g * 255),
                           static_cast<uint8_t>(color.b * 255));
    SDL_Rect from{x, y, static_cast<int>(at.width), static_cast<int>(at.height)};
    SDL_FRect to{at.x, at.y, at.width, at.height};
    SDL_RenderCopyF(target.renderer, texture, &from, &to);
  };
  for (auto _ : state) {
    SDL_SetRenderDrawColor(target.renderer, 230, 220, 200, 255);
    SDL_RenderClear(target.renderer);
    for (int i = 0; i < 60; ++i) {
      copy(BoxAt(i), 0, 0, kPanel);
      // Each letter is cut from another spot of the texture. The farthest cut begins at 944 and
      // 384, so it stays within 1024. Rows hold eight letters, so letter 24 begins the fourth row.
      for (int k = 0; k < 25; ++k)
        copy(
            {BoxAt(i).x + 60 + 16.f * static_cast<float>(k % 8), BoxAt(i).y + 16.f * static_cast<float>(k / 8), 15, 15},
            i * 16, k * 16, i % 3 ? kInk : kRed);
    }
    for (int i = 0; i < 30; ++i)
      copy(SealAt(i), 0, 0, kRed), copy({SealAt(i).x + 10, SealAt(i).y + 10, 27, 27}, 500, 500, kPanel);
    SDL_RenderFlush(target.renderer);
    target.Finish();
  }
  SDL_DestroyTexture(texture);
}
}  // namespace

BENCHMARK(FullScreen)->Name("full screen")->ArgName("accelerated")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
BENCHMARK(Floor)->Name("full screen, floor")->ArgName("accelerated")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
