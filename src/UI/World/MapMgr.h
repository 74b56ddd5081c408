// A grid of objects in layers: each stands on its cell and is named by the cell's index.
#pragma once
#include "Engine/World/MapCell.h"
#include "Framework/App/BaseScript.h"

class MapMgr : public BaseScript {
 public:
  MapCell mapSize;  // in cells

  // Set in the template.
  Vec2 cellSize{40, 40};
  std::vector<Ref<SceneObject>> prefabs;  // by type
  std::vector<Weak<SceneObject>> objs;    // the layer of each type

  // The middle of a cell in its layer; rows grow upward. Fractions of cells are fine.
  Vec3 TileToPos(float x, float y) const;
  void SetObjPos(SceneObject* object, int x, int y);
  Found<SceneObject> AddObj(int x, int y, int type);
  Found<SceneObject> GetObj(int x, int y, int type) const;
  MapCell GetObjPos(const SceneObject* object) const;

 private:
  SceneObject* Layer(int type) const;
};
