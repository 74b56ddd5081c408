/*
 * Opens a window or a surface in memory and has callers draw on it through one painter. Both kinds
 * share a single state, which Open fills and Close empties; a failed start also ends in Close, so
 * nothing stays half open. With a window, Draw renders into a texture and copies that to the
 * window, which lets Save read the last picture later; in memory the surface itself is the
 * picture. The size in screen pixels, set by Resized or OpenMemory, is the base of every
 * conversion between window, screen and interface units.
 */
#include "Engine/Graphics/Screen.h"

#include <SDL_image.h>

#include "Engine/Core/Log.h"

namespace {
struct State {
  bool open = false;
  SDL_Window* window = nullptr;   // none when it draws into memory only
  SDL_Surface* memory = nullptr;  // which then holds the picture
  SDL_Renderer* renderer = nullptr;
  SDL_Texture* picture = nullptr;  // what the window shows, kept for Save
  std::unique_ptr<Painter> painter;
  SDL_Cursor* cursors[2] = {};
  int width = 0, height = 0;  // in screen pixels
};
State& state = *new State;  // outlives the end of the program, as the library does

bool Failed(const char* what) {
  // The library's error is read before Close, whose own calls could replace it.
  Log::Error("{0}: {1}", {what, SDL_GetError()});
  Screen::Close();
  return false;
}

void DropRenderer() {
  state.painter.reset();  // before the renderer, which takes its textures with it
  if (state.renderer) SDL_DestroyRenderer(state.renderer);
  // The software renderer draws into this surface, so the surface may only go after it.
  if (state.memory) SDL_FreeSurface(state.memory);
  state.renderer = nullptr;
  state.memory = nullptr;
  state.picture = nullptr;
}

// Also serves Resize, so it first drops the former renderer and picture. `picture` stays null
// here, which tells Draw and Save to use the surface directly.
bool OpenMemory(int width, int height) {
  DropRenderer();
  state.memory = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
  state.renderer = state.memory ? SDL_CreateSoftwareRenderer(state.memory) : nullptr;
  if (!state.renderer) return Failed("No memory to draw into");
  state.painter = std::make_unique<Painter>(state.renderer);
  state.width = width;
  state.height = height;
  return true;
}

// Where the desktop has no room for the whole window and its title bar, the window fills it.
bool OpenWindow(const std::string& title) {
  constexpr int kWidth = static_cast<int>(Screen::kDesign.x), kHeight = static_cast<int>(Screen::kDesign.y);
  constexpr int kTitleBar = 48;  // as high as any
  SDL_Rect room;
  // When the desktop's size is unknown, room for the full design is assumed, so the window is not
  // shrunk.
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) room = {0, 0, kWidth, kHeight + kTitleBar};
  // On a desktop with 1280 x 720 usable, the height becomes 720 - 48 = 672, less than the design,
  // so the window starts maximized.
  const int width = std::min(kWidth, room.w), height = std::min(kHeight, room.h - kTitleBar);
  const bool fills = width < kWidth || height < kHeight;
  state.window = SDL_CreateWindow(
      title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
      SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (fills ? SDL_WINDOW_MAXIMIZED : SDL_WINDOW_SHOWN));
  if (!state.window) return Failed("No window");
  SDL_SetWindowMinimumSize(state.window, 640, 360);
  state.renderer = SDL_CreateRenderer(
      state.window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
  if (!state.renderer)
    state.renderer = SDL_CreateRenderer(state.window, -1, SDL_RENDERER_SOFTWARE | SDL_RENDERER_PRESENTVSYNC);
  if (!state.renderer) return Failed("The window cannot be drawn into");
  state.painter = std::make_unique<Painter>(state.renderer);
  // Takes the real output size, which on a dense display is larger than the size asked for, and
  // makes the texture that Draw needs.
  Screen::Resized();
  return true;
}
}  // namespace

bool Screen::Open(const std::string& title, bool visible) {
  Close();
  if (!visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // the program may have a question first
  const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  // The driver is chosen during the start only; a hint left standing would give a later visible
  // Open the dummy driver too.
  SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  if (!started) return Failed("No display");
  // Set only after a successful start, so that Close quits the video subsystem exactly when it was
  // started.
  state.open = true;
  return visible ? OpenWindow(title) : OpenMemory(static_cast<int>(kDesign.x), static_cast<int>(kDesign.y));
}

// Works in any state, also after a failed or missing Open. Renderer, cursors and window go before
// the subsystem they belong to.
void Screen::Close() {
  DropRenderer();
  for (SDL_Cursor*& cursor : state.cursors) SDL_FreeCursor(std::exchange(cursor, nullptr));
  if (state.window) SDL_DestroyWindow(state.window);
  if (state.open) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  state = {};
}

bool Screen::IsOpen() { return state.open; }
bool Screen::Visible() { return state.window; }

Vec2 Screen::PixelSize() { return {static_cast<float>(state.width), static_cast<float>(state.height)}; }
// The tighter side decides: 1600 x 720 gives min(1.25, 1) = 1, and Size is then 1600 x 720, wider
// than the design. Before a size is known, 1 avoids a division by zero.
float Screen::Scale() { return state.width > 0 ? std::min(PixelSize().x / kDesign.x, PixelSize().y / kDesign.y) : 1; }
Vec2 Screen::Size() { return state.width > 0 ? PixelSize() * (1 / Scale()) : kDesign; }

float Screen::Dpi() {
  float dpi = 0;
  if (state.window && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(state.window), &dpi, nullptr, nullptr) != 0) dpi = 0;
  // 96 stands in where the system gives no density. A screen of 192 at scale 2 has 96 interface
  // pixels to the inch.
  return (dpi > 0 ? dpi : 96) / Scale();
}

Vec2 Screen::FromWindow(float x, float y) {
  int width = state.width;
  if (state.window) SDL_GetWindowSize(state.window, &width, nullptr);
  // Window coordinates can be coarser than screen pixels. A window 1280 wide with 2560 x 1440
  // pixels has 2 pixels per unit and scale 2, so the point (100, 20) becomes (100, 700).
  const float pixels = width > 0 ? PixelSize().x / static_cast<float>(width) : 1;
  return {x * pixels / Scale(), Size().y - y * pixels / Scale()};
}

void Screen::Resize(int width, int height) {
  if (state.window) {
    SDL_SetWindowSize(state.window, width, height);
    Resized();
  } else if (state.open) {
    OpenMemory(width, height);
  }
}

// Must run after each change of the window's size. The texture is made anew, so the last picture
// is gone until the next Draw.
void Screen::Resized() {
  if (!state.window) return;
  SDL_GetRendererOutputSize(state.renderer, &state.width, &state.height);
  if (state.picture) SDL_DestroyTexture(state.picture);
  state.picture =
      SDL_CreateTexture(state.renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, state.width, state.height);
  // The copy to the window replaces what is there, whatever alpha the picture holds.
  SDL_SetTextureBlendMode(state.picture, SDL_BLENDMODE_NONE);
}

void Screen::Draw(const std::function<void(Painter&)>& draw, Color background) {
  if (!state.painter) return;
  if (state.picture) SDL_SetRenderTarget(state.renderer, state.picture);
  state.painter->Begin(Size(), Scale(), background);
  draw(*state.painter);
  state.painter->End();
  if (!state.picture) return;
  // The target must be the window again before the copy, or the texture would be copied onto
  // itself.
  SDL_SetRenderTarget(state.renderer, nullptr);
  SDL_RenderCopy(state.renderer, state.picture, nullptr, nullptr);
  SDL_RenderPresent(state.renderer);
}

bool Screen::Save(const std::string& path) {
  if (!state.renderer) return false;
  SDL_Surface* shot = SDL_CreateRGBSurfaceWithFormat(0, state.width, state.height, 24, SDL_PIXELFORMAT_RGB24);
  if (!shot) return false;
  // Reads from the kept texture, since the window's own buffer is not defined after it was
  // presented.
  if (state.picture) SDL_SetRenderTarget(state.renderer, state.picture);
  bool saved = SDL_RenderReadPixels(state.renderer, nullptr, shot->format->format, shot->pixels, shot->pitch) == 0 &&
               IMG_SavePNG(shot, path.c_str()) == 0;
  if (state.picture) SDL_SetRenderTarget(state.renderer, nullptr);
  SDL_FreeSurface(shot);
  if (!saved) Log::Warning("The picture could not be written to {0}: {1}", {path, SDL_GetError()});
  return saved;
}

void Screen::Tell(const std::string& text) {
  if (state.window)
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, SDL_GetWindowTitle(state.window), text.c_str(), state.window);
}

void Screen::SetCursor(bool hand) {
  if (!state.window) return;
  // Arrow is 0 and hand is 1; each is created at its first use and kept until Close.
  SDL_Cursor*& cursor = state.cursors[hand];
  if (!cursor) cursor = SDL_CreateSystemCursor(hand ? SDL_SYSTEM_CURSOR_HAND : SDL_SYSTEM_CURSOR_ARROW);
  if (cursor && cursor != SDL_GetCursor()) SDL_SetCursor(cursor);
}

void Screen::StartTextInput(const Rect& caret) {
  int width = state.width;
  if (state.window) SDL_GetWindowSize(state.window, &width, nullptr);
  // The reverse of FromWindow: the input method wants window units. With 3840 x 2160 pixels in a
  // window 1920 wide, 3 * 1920 / 3840 = 1.5, so a caret at x 100 is reported at 150.
  const float points = width > 0 ? Scale() * static_cast<float>(width) / PixelSize().x : 1;
  auto whole = [&](float x) { return static_cast<int>(std::lround(x * points)); };
  SDL_Rect place{whole(caret.x), whole(Size().y - caret.Top()), whole(caret.width), whole(caret.height)};
  SDL_SetTextInputRect(&place);
  // The place is renewed at every call, but input is started only when it is not yet running.
  if (!SDL_IsTextInputActive()) SDL_StartTextInput();
}
void Screen::StopTextInput() { SDL_StopTextInput(); }

std::string Screen::Clipboard() {
  char* text = SDL_GetClipboardText();
  std::string out = text ? text : "";
  // The library allocated the text, so the library must free it, after the copy is made.
  SDL_free(text);
  return out;
}
void Screen::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }
