// A cell of a map.
#pragma once

struct MapCell {
  int x = 0, y = 0;
  friend bool operator==(const MapCell&, const MapCell&) = default;
};
