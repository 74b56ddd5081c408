#include "UI/Map/HudMgr.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Engine/World/Fog.h"
#include "Framework/System/UI/Utility/ScreenFollowWorld.h"

MEMBERS(Progressbar, Component, imageValue)
MEMBERS(HudMgr, Component, hudPointTemplate, bloodBarTemplate, textTemplates, objsRoot)

namespace {
constexpr int kBars = 0, kTexts = 1, kNameOfPlayer = 2;
}

void Progressbar::Created() {
  if (imageValue) return;
  if (auto value = Owner()->Child("Value")) imageValue = value->Get<Box>();
}
float Progressbar::Value() const { return imageValue ? imageValue->FillAmount() : 0; }
void Progressbar::SetValue(float value) {
  if (imageValue) imageValue->SetFillAmount(value);
}

HudLayer::HudLayer(SceneObject* parent, int number) : root(SceneObject::New(std::to_string(number), parent)) {}

void HudMgr::Created() {
  active = this;
  if (!objsRoot) objsRoot = Owner()->Child("objs");
  AddHudLayer();
}

// --- Layers and points

Ref<HudLayer> HudMgr::GetHudLayer(int layer) {
  return layer >= 0 && layer < std::ssize(layers) ? layers[static_cast<size_t>(layer)] : AddHudLayer();
}

Ref<HudLayer> HudMgr::AddHudLayer() {
  layers.push_back(Make<HudLayer>(objsRoot.Get(), static_cast<int>(layers.size())));
  return layers.back();
}

Ref<SceneObject> HudMgr::GetTargetHud(SceneObject& target, Vec2 offset, int number) {
  auto layer = GetHudLayer(number);
  auto& point = layer->targets[Weak<SceneObject>(&target).Identity()];
  if (point) return point;
  point = hudPointTemplate->Copy(layer->root.Get());
  point->SetActive(true);
  layer->points.push_back(point);
  auto follow = point->Get<ScreenFollowWorld>();
  follow->target = &target;
  follow->offset = offset;
  follow->UpdateTarget();
  return point;
}

// What stands further back is drawn first.
void HudMgr::Order(HudLayer& layer) {
  std::erase_if(layer.points, [](auto& point) { return !point; });
  auto depth = [](auto& point) { return point->WorldPosition().z; };
  std::stable_sort(layer.points.begin(), layer.points.end(),
                   [&](auto& a, auto& b) { return static_cast<int>((depth(a) - depth(b)) * 1000) > 0; });
  for (size_t i = 0; i < layer.points.size(); ++i)
    if (layer.points[i]->SiblingIndex() != static_cast<int>(i)) layer.points[i]->SetSiblingIndex(static_cast<int>(i));
}

void HudMgr::LateFrame() {
  for (auto& layer : layers) {
    Order(*layer);
    if (!fog) continue;
    for (auto& point : layer->points)
      if (auto follow = point->Get<ScreenFollowWorld>(); follow->target)
        point->Get<CanvasGroup>()->SetAlpha(fog->Clarity(Vec2(follow->target->WorldPosition())));
  }
  KeepNamesApart();
}

// Of two that would lie over each other, the later one moves down. What is taken is gone through once, from the top:
// whoever moves down has passed all that lies higher.
void HudMgr::KeepNamesApart() {
  std::erase_if(names, [](auto& name) { return !name; });
  std::vector<Rect> taken;
  for (auto& name : names) {
    if (!name->Active() || name->Parent()->Get<CanvasGroup>()->Alpha() <= 0) continue;
    constexpr float kMargin = 6;  // of the chip, without letters
    Rect area = name->WorldArea();
    area = {area.x + kMargin, area.y - name->Position().y, area.width - 2 * kMargin, area.height};
    const float wanted = area.y;
    for (const Rect& other : taken)
      if (other.Overlaps(area)) area.y = other.y - area.height;
    name->SetPosition({0, area.y - wanted});
    taken.insert(std::ranges::upper_bound(taken, area.Top(), std::greater(), &Rect::Top), area);
  }
}

// --- What hangs there

Found<Text> HudMgr::AddText(SceneObject& target, Vec2 offset, const std::string& text, int type) {
  auto element = textTemplates.at(static_cast<size_t>(type))->Copy(GetTargetHud(target, offset, kTexts).Get());
  element->SetActive(true);
  auto letters = element->Get<Text>();
  letters->SetText(text);
  return letters;
}

Found<Text> HudMgr::AddText(MapObject& target, const std::string& text, int type) {
  return AddText(*target.Owner(), target.hudOffset, text, type);
}

Ref<SceneObject> HudMgr::AddName(SceneObject& target, Vec2 offset, const std::string& text, int type) {
  Ref<SceneObject> name = AddText(target, offset, text, type)->Owner();
  names.insert(type == kNameOfPlayer ? names.end() : names.begin(), name);  // who walks past pushes nobody aside
  return name;
}

Ref<SceneObject> HudMgr::AddLabel(MapObject& over, const std::string& text, int group) {
  return AddName(*over.Owner(), over.hudOffset, text, group);
}

Found<Text> HudMgr::AddNum(MapObject& target, int number, int type) {
  auto text = AddText(target, std::to_string(number), type);
  Ref<SceneObject> element = text->Owner();
  constexpr float kLift = 45, kRise = 120;
  element->SetPosition(element->Position() + Vec3(0, kLift));
  const float size = type == 1 ? 2 : 1, up = element->Position().y + kRise;
  Tween(element)
      .Scale(2 * size, 0.07)
      .Scale(0.75f * size, 0.1)
      .Scale(size, 0.1)
      .Wait(0.3)
      .MoveY(up, 0.6)
      .Then(element, &SceneObject::Destroy);
  Tween(text.Get()).Unscaled().Wait(0.57).Fade(0, 0.5);
  return text;
}

Found<Progressbar> HudMgr::AddBloodBar(MapObject& target) {
  auto bar = bloodBarTemplate->Copy(GetTargetHud(*target.Owner(), target.hudOffset, kBars).Get());
  bar->SetActive(true);
  return bar->Get<Progressbar>();
}

// --- Going

void HudMgr::RemoveTargetHud(MapObject* target, int number) {
  if (!target || !target->HasOwner()) return;
  auto layer = GetHudLayer(number);
  auto found = layer->targets.find(Weak<SceneObject>(target->Owner()).Identity());
  if (found == layer->targets.end()) return;
  if (found->second) found->second->Destroy();
  std::erase(layer->points, found->second);
  layer->targets.erase(found);
}

void HudMgr::RemoveTargetHuds(MapObject* target) {
  for (int i = 0; i < std::ssize(layers); ++i) RemoveTargetHud(target, i);
}

void HudMgr::ClearHudLayer(int number) {
  auto layer = layers.at(static_cast<size_t>(number));
  for (auto& point : layer->points)
    if (point) point->Destroy();
  layer->points.clear();
  layer->targets.clear();
}

void HudMgr::ClearHudLayers() {
  for (int i = 0; i < std::ssize(layers); ++i) ClearHudLayer(i);
}

void HudMgr::RemoveHudLayer(int number) {
  if (number < 0 || number >= std::ssize(layers)) return;
  layers[static_cast<size_t>(number)]->root->Destroy();
  layers.erase(layers.begin() + number);
}
