// Names, numbers and bars over what stands on a floor. Everything over one figure hangs on one point, which follows it;
// points stand in layers: 0 for bars, 1 for texts.
#pragma once
#include <unordered_map>

#include "Engine/UI/Graphic.h"
#include "Game/System/Map/MapObject.h"

class Box;
class Fog;
class Text;

// How much is left of something.
class Progressbar : public Component {
 public:
  Weak<Box> imageValue;  // else the one of the child "Value"
  float Value() const;
  void SetValue(float value);

 protected:
  void Created() override;
};

// The points of one layer, by what they follow.
class HudLayer : public Object {
 public:
  explicit HudLayer(SceneObject* parent, int number);
  Ref<SceneObject> root;
  std::vector<Ref<SceneObject>> points;  // in the order of drawing
  std::unordered_map<const void*, Ref<SceneObject>> targets;
};

class HudMgr : public Component, public IMapHud {
 public:
  HudMgr() : Component(kLateFrame) {}

  // Set in the template.
  Ref<SceneObject> hudPointTemplate, bloodBarTemplate;
  std::vector<Ref<SceneObject>> textTemplates;  // by type: others, who stands in the way, the player
  Weak<SceneObject> objsRoot;                   // holds the layers

  Weak<Fog> fog;  // covers what stands below it as well

  Ref<HudLayer> GetHudLayer(int layer);  // a new one behind the others when there is none of this number
  Ref<HudLayer> AddHudLayer();
  Ref<SceneObject> GetTargetHud(SceneObject& target, Vec2 offset, int layer);
  Found<Text> AddText(SceneObject& target, Vec2 offset, const std::string& text, int type);
  Found<Text> AddText(MapObject& target, const std::string& text, int type);
  Found<Text> AddNum(MapObject& target, int number, int type);  // floats away
  Found<Progressbar> AddBloodBar(MapObject& target);
  Ref<SceneObject> AddName(SceneObject& target, Vec2 offset, const std::string& text, int type);  // that can be read
  Ref<SceneObject> AddLabel(MapObject& over, const std::string& text, int group) override;

  void RemoveTargetHud(MapObject* target, int layer);
  void RemoveTargetHuds(MapObject* target);
  void ClearHudLayer(int layer);
  void ClearHudLayers();
  void RemoveHudLayer(int layer);

 protected:
  void Created() override;
  void LateFrame() override;

 private:
  void Order(HudLayer& layer);
  void KeepNamesApart();
  std::vector<Ref<HudLayer>> layers;
  std::vector<Weak<SceneObject>> names;  // the player's last
};
