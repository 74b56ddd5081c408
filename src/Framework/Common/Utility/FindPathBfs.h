// The shortest way over a grid, from cell to cell.
#pragma once
#include <memory>
#include <vector>

#include "Engine/World/MapCell.h"

// A grid to find a way in.
class IMapStep {
 public:
  virtual ~IMapStep() = default;
  // Where one can step from there, in a fixed order, and how many that are. All lie inside the grid.
  virtual int GetNeighbours(MapCell at, std::vector<MapCell>& result) = 0;
  virtual MapCell GetSize() = 0;
};

class IFindPath {
 public:
  virtual ~IFindPath() = default;
  // The cells of a shortest way, without the first; false when there is none.
  virtual bool FindPath(MapCell from, MapCell to, std::vector<MapCell>& path) = 0;
  IMapStep* MapStep = nullptr;
};

// Breadth first. Of equally short ways it takes the one whose steps the grid names first.
class FindPathBfs : public IFindPath {
 public:
  bool FindPath(MapCell from, MapCell to, std::vector<MapCell>& path) override;

 private:
  std::vector<int> from_;  // by cell: the one before it on the way, or kUnseen; kept between searches
  std::vector<int> open_;
  std::vector<MapCell> neighbours_;
};
