// One texture that holds everything the painter draws from: white, rounded corners, soft shadows and letters, each made
// at its real size in pixels when it is first needed.
#pragma once
#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

class Atlas {
 public:
  // A part of the texture. `left` and `top` lead from where a letter stands to its first pixel.
  struct Piece {
    int x = 0, y = 0, width = 0, height = 0, left = 0, top = 0;
  };

  explicit Atlas(SDL_Renderer* renderer) : renderer_(renderer) {}
  ~Atlas();
  Atlas(const Atlas&) = delete;

  SDL_Texture* Texture() const { return texture_; }
  int Side() const { return side_; }

  // Begins anew, twice as large if that may help. Pieces and the texture from before are gone.
  void Clear(bool grow);

  // False when there is no room: then clear it and ask again.
  bool Letter(char32_t c, bool bold, float size, int quarter, Piece& to);
  // How dark a soft shadow is, `distance` pixels outside the shape that throws it; nothing from `reach` on.
  static float Shade(float distance, float reach);

  // Squares of twice `corner` pixels, whose quarters are the corners of a box: its inside, its outline, and its shadow
  // with `reach` more pixels on each side.
  bool Inside(float radius, int line, int corner, Piece& to);
  bool Outline(float radius, int line, int corner, Piece& to);
  bool Shadow(float radius, float reach, int corner, Piece& to);

 private:
  struct Shelf {
    int y, height, used;
  };
  template <class Make>
  bool Find(uint64_t key, Piece& to, Make make);
  bool Add(Piece& piece, std::span<const uint8_t> pixels);

  SDL_Renderer* renderer_;
  SDL_Texture* texture_ = nullptr;
  int side_ = 0;
  std::vector<Shelf> shelves_;
  std::unordered_map<uint64_t, Piece> pieces_;
};
