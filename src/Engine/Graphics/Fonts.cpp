/*
 * Finds font files on the disk, measures letters and draws them as grey pixels. Each file is
 * opened twice: one copy at a large fixed size gives widths as parts of the text size, the other
 * is set to the pixels asked for. Both are reached through one list of faces per weight, built at
 * its first use and kept until the process ends. Calls change these lists' state without a lock,
 * so they belong on one thread.
 */
#include "Engine/Graphics/Fonts.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Core/Log.h"

namespace {
constexpr int kMeasure = 1000;  // pixels: whole widths at this size are exact enough at any other

// A font file, opened once to measure and once to draw.
struct Face {
  TTF_Font* measure = nullptr;
  TTF_Font* draw = nullptr;
  unsigned dpi = 0;  // of what was drawn last: changing it is slow
};

std::vector<std::string> Files(bool bold) {
  const std::string chinese = "/usr/share/fonts/truetype/lxgw-wenkai/",
                    other = "/usr/share/fonts/truetype/dejavu/DejaVuSans";
  std::vector<std::string> files, more;
  std::error_code none;
  // A missing directory gives an empty list here instead of an exception. Sorting makes the
  // substitute below predictable, as directories are read in no fixed order.
  for (auto& entry : std::filesystem::directory_iterator(chinese, none)) more.push_back(entry.path());
  std::sort(more.begin(), more.end());
  files.push_back(chinese + (bold ? "LXGWWenKai-Bold.ttf" : "LXGWWenKai-Regular.ttf"));
  if (!std::filesystem::exists(files[0], none) && !more.empty()) files[0] = more[0];
  files.push_back(other + (bold ? "-Bold.ttf" : ".ttf"));
  return files;
}

// A font of a file in memory: read letter by letter from the disk it would take twice as long.
Face Open(const std::string& file) {
  int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  if (descriptor < 0) return {};
  const off_t size = lseek(descriptor, 0, SEEK_END);
  // The mapping outlives the closed descriptor and is kept for good, since both fonts go on
  // reading from it.
  void* bytes = mmap(nullptr, static_cast<size_t>(size), PROT_READ, MAP_PRIVATE, descriptor, 0);
  close(descriptor);
  if (bytes == MAP_FAILED) return {};
  auto font = [&](int pixels) { return TTF_OpenFontRW(SDL_RWFromConstMem(bytes, static_cast<int>(size)), 1, pixels); };
  return {font(kMeasure), font(16)};
}

// The faces of one weight, the best first; a letter comes from the first that has it.
struct Weight {
  explicit Weight(bool bold) {
    TTF_Init();
    for (auto& file : Files(bold)) {
      Face face = Open(file);
      if (!face.measure || !face.draw) continue;
      TTF_SetFontHinting(face.measure, TTF_HINTING_NONE);
      TTF_SetFontHinting(face.draw, TTF_HINTING_LIGHT);
      faces.push_back(face);
    }
    if (faces.empty()) Log::Error("No font found: install fonts-lxgw-wenkai");
  }
  Face* With(char32_t c) {
    // The measuring copy answers for both, as they share the same bytes. A character that no face
    // has still gets the first face; null means that no font could be opened.
    for (auto& face : faces)
      if (TTF_GlyphIsProvided32(face.measure, c)) return &face;
    return faces.empty() ? nullptr : &faces[0];
  }

  // Filled only in the constructor, so pointers from With stay valid.
  std::vector<Face> faces;
  std::unordered_map<char32_t, float> advances;
};

Weight& Get(bool bold) {
  static Weight& regular = *new Weight(false);
  if (!bold) return regular;
  static Weight& heavy = *new Weight(true);
  return heavy;
}

struct Measures {
  float ascent = 1, descent = 0.2f;
  Measures() {
    auto& faces = Get(false).faces;
    int bottom = 0, top = 0;
    if (faces.empty() || TTF_GlyphMetrics32(faces[0].measure, U'国', nullptr, nullptr, &bottom, &top, nullptr) != 0)
      return;
    // With a font height of 1200 and a character from -80 to 840, half is 600 and middle 380:
    // ascent 0.98 and descent 0.22, which add up to the height.
    float half = static_cast<float>(TTF_FontHeight(faces[0].measure)) / 2,
          middle = static_cast<float>(bottom + top) / 2;
    ascent = (half + middle) / kMeasure;
    descent = (half - middle) / kMeasure;
  }
};
const Measures& Measured() {
  static const Measures measures;
  return measures;
}
}  // namespace

float Fonts::Ascent() { return Measured().ascent; }
float Fonts::Descent() { return Measured().descent; }

float Fonts::Advance(char32_t c, bool bold) {
  Weight& weight = Get(bold);
  // Half the size is stored first and stays as the answer if there is no face or no metrics.
  auto [it, isNew] = weight.advances.try_emplace(c, 0.5f);
  if (!isNew) return it->second;
  int advance = 0;
  Face* face = weight.With(c);
  if (face && TTF_GlyphMetrics32(face->measure, c, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
    it->second = static_cast<float>(advance) / kMeasure;
  return it->second;
}

Fonts::Drawn Fonts::Draw(char32_t c, bool bold, float size, int quarter) {
  Face* face = Get(bold).With(c);
  if (!face) return {};
  // Drawn four times as wide and gathered again: so a letter may stand at any quarter of a pixel.
  auto dpi = static_cast<unsigned>(std::lround(size * 72));
  int left = 0, top = 0;
  // One point at size * 72 dots per inch is `size` pixels: 16 gives 1152, and four times that
  // across.
  if (std::exchange(face->dpi, dpi) != dpi) TTF_SetFontSizeDPI(face->draw, 1, dpi * 4, dpi);
  if (TTF_GlyphMetrics32(face->draw, c, &left, nullptr, nullptr, &top, nullptr) != 0) return {};
  SDL_Surface* wide = TTF_RenderGlyph32_Blended(face->draw, c, {255, 255, 255, 255});
  if (!wide) return {};  // a blank

  // Where the letter's place on the baseline lies within the rendered surface, which begins
  // further left if the letter does.
  const int origin = std::max(0, -left), baseline = std::max(TTF_FontAscent(face->draw), top);
  Drawn out;
  // Rounded up to whole pixels. An origin of 5 gives left -2 and, at quarter 0, shift 3: column 5
  // lands in pixel (5 + 3) / 4 = 2, which is the letter's place again.
  out.left = -((origin + 3) / 4);
  out.top = -baseline;
  const int shift = -out.left * 4 - origin + quarter;
  out.width = (wide->w + shift + 3) / 4;
  out.height = wide->h;
  std::vector<int> sums(static_cast<size_t>(out.width * out.height));
  for (int y = 0; y < wide->h; ++y) {
    auto row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(wide->pixels) + y * wide->pitch);
    for (int x = 0; x < wide->w; ++x)
      sums[static_cast<size_t>(y * out.width + (x + shift) / 4)] += static_cast<int>(row[x] >> 24);
  }
  SDL_FreeSurface(wide);

  // Without the empty rows and columns around it.
  int x0 = out.width, x1 = 0, y0 = out.height, y1 = 0;
  for (int y = 0; y < out.height; ++y)
    for (int x = 0; x < out.width; ++x)
      if (sums[static_cast<size_t>(y * out.width + x)] > 0)
        x0 = std::min(x0, x), x1 = std::max(x1, x + 1), y0 = std::min(y0, y), y1 = y + 1;
  if (x1 <= x0) return {};
  Drawn cut{out.left + x0, out.top + y0, x1 - x0, y1 - y0, {}};
  // Each sum holds up to four columns of 255, so a quarter of it fits a byte: 1020 becomes 255,
  // 510 becomes 127.
  for (int y = y0; y < y1; ++y)
    for (int x = x0; x < x1; ++x)
      cut.pixels.push_back(static_cast<uint8_t>(sums[static_cast<size_t>(y * out.width + x)] / 4));
  return cut;
}
