/*
 * Keeps a list of the graphics that are switched on and paints them from back to front. DrawAll
 * collects and sorts them anew at each call, so a changed order or position needs no notice here.
 */
#include "Engine/World/WorldGraphic.h"

#include "Engine/Core/Log.h"

MEMBERS(WorldGraphic, Component, order)

namespace {
std::vector<WorldGraphic*>& Shown() {
  // Never freed, so graphics that switch off while the program ends still find the list.
  static auto& shown = *new std::vector<WorldGraphic*>;
  return shown;
}
}  // namespace

void WorldGraphic::SwitchedOn(bool on) {
  if (on)
    Shown().push_back(this);
  else
    std::erase(Shown(), this);
  SceneObject::Redraw();
}

bool WorldGraphic::Any() { return !Shown().empty(); }

void WorldGraphic::DrawAll(Painter& painter, const Sight& sight) {
  struct Place {
    int order;
    float y;
    WorldGraphic* graphic;
  };
  std::vector<Place> places;
  for (WorldGraphic* g : Shown()) places.push_back({g->order, g->Owner()->WorldPosition().y, g});
  // Order 0 at y 3 comes first, then order 0 at y 1, then order 10. Full ties stay as they were
  // switched on, so they do not flicker.
  std::stable_sort(places.begin(), places.end(),
                   [](const Place& a, const Place& b) { return a.order != b.order ? a.order < b.order : a.y > b.y; });
  painter.Place({});
  for (auto& place : places)
    Guarded([&] { place.graphic->Draw(painter, sight); }, [&] { return place.graphic->ToText() + ", drawing"; });
}
