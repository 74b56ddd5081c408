/*
 * Puts copies of prefabs on a grid centred on its layer and finds them again by name. SetObjPos
 * writes the cell's index as the name, and GetObj and GetObjPos read it back, so neither the name
 * nor mapSize.x may change in between.
 */
#include "UI/World/MapMgr.h"

MEMBERS(MapMgr, BaseScript, cellSize, prefabs, objs)

Vec3 MapMgr::TileToPos(float x, float y) const {
  const auto halfX = static_cast<float>(mapSize.x / 2), halfY = static_cast<float>(mapSize.y / 2);  // whole cells
  // With 4 columns of 40, column 0 lies at 40 * (0.5 - 2) = -60.
  return {cellSize.x * (x + 0.5f - halfX), cellSize.y * (y + 0.5f - halfY), 0};
}

void MapMgr::SetObjPos(SceneObject* object, int x, int y) {
  object->SetPosition(TileToPos(static_cast<float>(x), static_cast<float>(y)));
  object->name = std::to_string(x + y * mapSize.x);
}

SceneObject* MapMgr::Layer(int type) const {
  // A type without a layer of its own falls back to the first; with no layers at all, at() throws.
  return objs.at(type >= 0 && type < std::ssize(objs) ? static_cast<size_t>(type) : 0).Get();
}

Found<SceneObject> MapMgr::AddObj(int x, int y, int type) {
  Ref<SceneObject> object = prefabs.at(static_cast<size_t>(type))->Copy(Layer(type));
  SetObjPos(object.Get(), x, y);
  object->SetActive(true);
  return object.Get();
}

Found<SceneObject> MapMgr::GetObj(int x, int y, int type) const {
  for (auto& child : Layer(type)->Children())
    if (ClassExtention::ToInt(child->name) == x + y * mapSize.x) return child.Get();
  return nullptr;
}

MapCell MapMgr::GetObjPos(const SceneObject* object) const {
  // At a width of 10, index 23 is column 3, row 2. The width is at least 1, so an unset map does
  // not divide by zero.
  const int index = ClassExtention::ToInt(object->name), width = std::max(1, mapSize.x);
  return {index % width, index / width};
}
