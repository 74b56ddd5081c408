// The map of the country: where one can spend a year, and where a place could be founded. The parameter is what
// "UIPlace" shows beside it, if not the place where one is.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class MapMgr;
class Place;
class Toggle;
class UIWorldMapPoint;
class WorldMapGround;

class UIWorldMap : public UIWindow {
 public:
  UIWorldMap() { UseFrames(kFrame); }
  void OnShow() override;
  void OnHide() override;

  // For the buttons of roads and places.
  void OnTile();
  void OnObj();
  void OnBtnFound();  // lights the ground where a place could stand

  // Marks the place that is shown beside the map; "" for none.
  void Choose(const std::string& placeId);

 protected:
  void OnAwake() override;
  void OnUpdateHook() override;

 private:
  friend struct MembersOf<UIWorldMap>;
  enum Layer { Tiles, Points };

  std::vector<Toggle*> Pages() const;
  void MarkBar(bool here);
  void InitMap();
  UIWorldMapPoint* AddPoint(const std::string& placeId, int x, int y);
  void ShowPlace(UIWorldMapPoint& point, Place& place);
  void ShowNames();
  void AddPlacePoint(const std::string& placeId);
  void SelectPoint(const std::string& placeId);
  void HidePoint(const std::string& placeId, bool hide);
  void UpdateOrder();
  void LightGround(bool on);
  void PressSeal(UIWorldMapPoint& point, GameCallback then);
  Found<Place> PlaceInTheWay(const SceneObject& tile) const;
  Found<UIWorldMapPoint> Point(const std::string& placeId) const { return points.Get(placeId).Get(); }

  void OnPlaceSet(Ref<Place> place);
  void OnPlaceRemove(Ref<Place> place);
  void OnPlaceName(Ref<Place> place);
  void OnPlaceAdd(Ref<Place> place);
  void OnPlaceSettings(Ref<Place> place);

  Weak<MapMgr> mapMgr;
  Weak<WorldMapGround> ground;
  OrderedMap<Weak<UIWorldMapPoint>> points;  // by place
  Weak<UIWorldMapPoint> selPoint, chosenPoint;
  bool inited = false;
};
