/*
 * Finds a shortest way by spreading out from the start, one step further at a time. from_ marks
 * the cells that were reached and where each was reached from, and open_ is the queue of cells
 * still to spread from. Once the target is reached, the way is read backwards through from_ and
 * then turned round.
 */
#include "Framework/Common/Utility/FindPathBfs.h"

#include <algorithm>

#include "Engine/Core/Log.h"

namespace {
constexpr int kUnseen = -1;
}

bool FindPathBfs::FindPath(MapCell from, MapCell to, std::vector<MapCell>& path) {
  path.clear();
  if (!MapStep) return Log::Warning("mMapStep is not set."), false;
  if (from == to) return Log::Warning("curPos == destPos."), false;
  const MapCell size = MapStep->GetSize();
  auto inside = [&](MapCell c) { return c.x >= 0 && c.y >= 0 && c.x < size.x && c.y < size.y; };
  if (!inside(from) || !inside(to)) return false;
  // Row by row: in a grid 10 wide the cell (3, 2) is 23, and 23 % 10 and 23 / 10 give it back.
  auto index = [&](MapCell c) { return c.x + c.y * size.x; };
  from_.assign(static_cast<size_t>(size.x) * static_cast<size_t>(size.y), kUnseen);
  open_.clear();
  open_.push_back(index(from));
  // The start is its own predecessor, so it counts as seen and no way leads back into it.
  from_[static_cast<size_t>(index(from))] = index(from);
  const int end = index(to);
  for (size_t next = 0; next < open_.size(); ++next) {
    const int at = open_[next];
    MapStep->GetNeighbours({at % size.x, at / size.x}, neighbours_);
    for (MapCell cell : neighbours_) {
      int& before = from_[static_cast<size_t>(index(cell))];
      if (before != kUnseen) continue;
      before = at;
      if (index(cell) != end) {
        open_.push_back(index(cell));
        continue;
      }
      // The queue is read by index and nothing is taken out, so its front is still the start,
      // which stays out of the path.
      for (int back = end; back != open_.front(); back = from_[static_cast<size_t>(back)])
        path.push_back({back % size.x, back / size.x});
      std::reverse(path.begin(), path.end());
      return true;
    }
  }
  return false;
}
