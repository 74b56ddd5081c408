// The wood: the floor beneath the interface, the player's figure that walks it, and how the player is.
#pragma once
#include <deque>
#include <optional>

#include "Engine/World/MapCell.h"
#include "Framework/System/UI/UIWindow.h"

class Box;
class HudMgr;
class Image;
class Map;
class MapObject;
class Role;
class TextCtrl;
class Trail;
class WorldView;

class UIMap : public UIWindow {
 public:
  UIMap() { UseFrames(kFrame); }
  void OnShow() override;
  void OnHide() override;

  // For the controls of the template.
  void OnBtnMap(Vec2 world);
  void OnBtnMove(int direction);
  void CmdHp();
  void CmdFp();
  void CmdProperty();
  void CmdBag();
  void CmdExit();

  void UpdateMyState();

 protected:
  void OnUpdateHook() override;

 private:
  friend struct MembersOf<UIMap>;
  bool CanWalk() const;
  void ShowFloor();
  void ShowTitle();
  void ShowKeys();
  void ShowEnemies();
  void NameStairs();
  void SetFog(bool on);

  void WalkTo(MapCell cell);
  void NextStep();
  bool Step(MapCell to, GameCallback then);
  void StopWalk();

  void ShowWay();
  void ShowPrice(size_t steps, MapCell at);

  void OnEffort(Ref<Object>, Ref<Role> who);
  void OnThing();
  void OnObjectGone();

  // Set in the template.
  Weak<HudMgr> hudMgr;
  Weak<TextCtrl> textTitle, textMoney, textPower, textAppoint, textHealth, textAge, textFp, textMonster, textKey;
  Weak<TextCtrl> textName, textStep, textPrice;
  Weak<Box> imageHp, imageSp, imageFp, showMask;
  Weak<Image> icon, iconMe;
  Weak<WorldView> view;
  Weak<SceneObject> price;  // what the way under the mouse takes

  Ref<Map> map;
  Ref<MapObject> figure;
  Weak<Trail> trail;
  std::vector<MapCell> path;
  size_t pathIndex = 0;
  std::deque<int> moveQueue;       // directions pressed during a step
  std::optional<MapCell> tapped;   // during a step: where to go from its end
  std::optional<MapCell> pointed;  // for which the way is shown
  MapCell pointedFrom;
  struct Sign {
    MapCell at;
    Ref<SceneObject> place, label;
  };
  std::vector<Sign> signs;  // at the ways on and back
};
