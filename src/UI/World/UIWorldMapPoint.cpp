/*
 * Draws one place on the map: a seal in the colour of its flag, and its name on a plate. Name
 * settles the width and scale of the label, while Write changes only the text and the plate around
 * it, so a name written out letter by letter keeps its size. Covers and NewOneCovers give the
 * rectangles by which UIWorldMap judges whether there is room.
 */
#include "UI/World/UIWorldMapPoint.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

MEMBERS(UIWorldMapPoint, BaseScript, textName, flagSprites, imagFlag, sel, chosen, die, plate)

namespace {
// A line may end behind a blank or a hyphen, and beside a Chinese letter.
bool BreaksAWord(const TextLayout& layout) {
  constexpr char32_t kChinese = 0x2E80;  // and beyond
  const auto inAWord = [](auto& line, auto& next) {
    if (line.glyphs.empty() || next.glyphs.empty()) return false;
    const char32_t last = line.glyphs.back().character, first = next.glyphs.front().character;
    return last != ' ' && last != '-' && last < kChinese && first < kChinese;
  };
  // Looks for two neighbouring lines that part a word: "Lon" above "don" counts, "New-" above
  // "town" does not.
  return std::ranges::adjacent_find(layout.Lines(), inAWord) != layout.Lines().end();
}
// The least width, from a narrow one on, that breaks no word. Where nobody could read what is drawn so much smaller, it
// breaks after all.
float WidthFor(SceneObject& label, float narrow) {
  constexpr float kWidest = 96, kStep = 6;
  // From 66 the widths tried are 66, 72 and so on to 96. The label is left at the last one tried,
  // so the caller has to set the width that is returned.
  for (float width = narrow; width <= kWidest; width += kStep) {
    label.SetSize({width, label.Size().y});
    if (!BreaksAWord(label.Get<Text>()->Layout())) return width;
  }
  return narrow;
}
}  // namespace

void UIWorldMapPoint::Name(const std::string& text) {
  textName->SetTextRaw(text);
  SceneObject& label = *textName->Owner();
  // The text must be in the label by now, since WidthFor measures its layout.
  const float width = narrow ? WidthFor(label, kNarrow.x) : label.Size().x;
  label.SetSize({width, label.Size().y});
  // Sizes the plate, which the scale below divides by.
  Write(text);
  // A long word that makes the plate 88 wide gives 66 / 88 = 0.75, so the plate ends up 66 wide.
  const float scale = narrow && width > kNarrow.x ? kNarrow.x / plate->Size().x : 1;
  plate->SetScale({scale, scale});
}
void UIWorldMapPoint::Write(const std::string& text) {
  textName->SetTextRaw(text);
  plate->SetSize(textName->Owner()->Get<Text>()->Layout().Size() + Vec2{8, 0});
}
void UIWorldMapPoint::Narrow() { narrow = true; }
std::array<Rect, 2> UIWorldMapPoint::Covers() const { return {Owner()->WorldArea(), plate->WorldArea()}; }
std::array<Rect, 2> UIWorldMapPoint::NewOneCovers(Vec2 middle) const {
  const auto [seal, name] = Covers();
  // The ratio turns label units into screen units: a seal 60 wide on screen and 40 by itself gives
  // 1.5, so kNarrow becomes 99 by 63. The new name is not known yet, so the full narrow size is
  // reserved.
  const Vec2 corner = middle - seal.Size() * 0.5f, most = kNarrow * (seal.width / Owner()->Size().x);
  return {Rect{corner.x, corner.y, seal.width, seal.height},
          Rect{middle.x - most.x / 2, corner.y + name.Top() - seal.y - most.y, most.x, most.y}};
}
void UIWorldMapPoint::Icon(Ref<Sprite> sprite) {
  icon = std::move(sprite);
  ShowSeal();
}
void UIWorldMapPoint::Flag(int goodType) {
  // at() throws for a type without a sprite; a negative one turns into a huge index and throws
  // too.
  flag = flagSprites.at(static_cast<size_t>(goodType));
  ShowSeal();
}
void UIWorldMapPoint::ShowSeal() {
  auto seal = As<SealSprite>(icon), colour = As<SealSprite>(flag);
  // Two seals merge into one with the icon's character and the flag's colour. Otherwise the icon
  // wins, and the flag shows only without one. Icon and Flag both end here, so their order does
  // not matter.
  imagFlag->SetSprite(seal && colour ? Make<SealSprite>(seal->Character(), colour->GetColor()) : icon ? icon : flag);
}
void UIWorldMapPoint::Sel(bool on) { sel->SetActive(on); }
void UIWorldMapPoint::Chosen(bool on) { chosen->SetActive(on); }
void UIWorldMapPoint::Die(bool on) { die->SetActive(on); }
