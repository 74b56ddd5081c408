#include "UI/World/UIWorldMapPoint.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

MEMBERS(UIWorldMapPoint, BaseScript, textName, flagSprites, imagFlag, sel, chosen, die, plate)

namespace {
bool BreaksAWord(const TextLayout& layout) {
  const std::string& text = layout.Plain();
  const auto letter = [&](size_t at) { return std::isalpha(static_cast<unsigned char>(text[at])) != 0; };
  return std::ranges::any_of(layout.Lines(), [&](auto& line) {
    return line.end > line.at && line.end < text.size() && letter(line.end - 1) && letter(line.end);
  });
}
}  // namespace

void UIWorldMapPoint::Name(const std::string& text) {
  textName->SetTextRaw(text);
  SceneObject& label = *textName->Owner();
  const auto layout = [&](float width) -> const TextLayout& {
    label.SetSize({width, label.Size().y});
    return label.Get<Text>()->Layout();
  };
  float width = label.Size().x;
  if (narrow) {
    constexpr float kWidest = 112, kStep = 6;  // nobody could read what is made narrow again from more than that
    width = kNarrow.x;
    while (width <= kWidest && BreaksAWord(layout(width))) width += kStep;
    if (width > kWidest) width = kNarrow.x;
  }
  plate->SetSize(layout(width).Size() + Vec2{8, 0});
  const float scale = narrow && width > kNarrow.x ? kNarrow.x / plate->Size().x : 1;
  plate->SetScale({scale, scale});
}
void UIWorldMapPoint::Narrow() { narrow = true; }
std::array<Rect, 2> UIWorldMapPoint::Covers() const { return {Owner()->WorldArea(), plate->WorldArea()}; }
std::array<Rect, 2> UIWorldMapPoint::NewOneCovers(Vec2 middle) const {
  const auto [seal, name] = Covers();
  const Vec2 corner = middle - seal.Size() * 0.5f;
  return {Rect{corner.x, corner.y, seal.width, seal.height},
          Rect{middle.x - kNarrow.x / 2, corner.y + name.Top() - seal.y - kNarrow.y, kNarrow.x, kNarrow.y}};
}
void UIWorldMapPoint::Icon(Ref<Sprite> sprite) {
  icon = std::move(sprite);
  ShowSeal();
}
void UIWorldMapPoint::Flag(int goodType) {
  flag = flagSprites.at(static_cast<size_t>(goodType));
  ShowSeal();
}
void UIWorldMapPoint::ShowSeal() {
  auto seal = As<SealSprite>(icon), colour = As<SealSprite>(flag);
  imagFlag->SetSprite(seal && colour ? Make<SealSprite>(seal->Character(), colour->GetColor()) : icon ? icon : flag);
}
void UIWorldMapPoint::Sel(bool on) { sel->SetActive(on); }
void UIWorldMapPoint::Chosen(bool on) { chosen->SetActive(on); }
void UIWorldMapPoint::Die(bool on) { die->SetActive(on); }
