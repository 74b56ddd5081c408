// The map of the country, cell by cell: a tap makes a stretch of road, or takes it away, and "write" puts roads and
// places into the plain table. What is drawn below them, rivers, mountains and lines, stays as it is.
//   tools/drive --scene WorldMapEditor <<<$'tap 14,3\ntap MakeJson\nshot /tmp/map.png'
#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/App/BaseScript.h"
#include "Framework/Common/File/FileUtility.h"

// Stands on its cell.
struct WorldMapPoint : BaseScript {
  WorldMapPoint() { UseFrames(kFrame); }
  void OnUpdateHook() override {
    BaseScript::OnUpdateHook();
    const Vec2 cells = pos + Vec2{0.5f, 0.5f} - gridSize * 0.5f;
    Owner()->SetPosition({cellSize.x * cells.x, cellSize.y * cells.y, 0});
  }
  void OnTap();
  Vec2 gridSize, cellSize, pos;
  std::string tid;  // of a place; none for a road
};
MEMBERS(WorldMapPoint, BaseScript, gridSize, cellSize, pos, tid, OnTap)

struct WorldMapEditor : BaseScript {
  void OnStartHook() override {
    BaseScript::OnStartHook();
    ShowGrid();
    auto table = Json::ParseObject(FileUtility::ReadText(file));
    auto at = [](const Value& cell) {
      auto xy = cell.To<JsonArray>();
      return Vec2{xy->At(0).ToFloat(), xy->At(1).ToFloat()};
    };
    for (const Value& cell : table->Array("path")->items) AddPoint(at(cell), "");
    for (auto [id, cell] : table->Object("obj")->Each()) AddPoint(at(cell), id.Str());
  }

  void ShowGrid() {
    grid->DestroyChildren();
    const Vec2 size = prefabCell->Get<WorldMapPoint>()->gridSize;
    for (int x = 0; x < Truncate(size.x); ++x)
      for (int y = 0; y < Truncate(size.y); ++y)
        Add(*grid, {static_cast<float>(x), static_cast<float>(y)}, std::to_string(x) + "," + std::to_string(y));
  }

  void OnCell(Vec2 at) {
    for (auto* point : points->GetAllBelow<WorldMapPoint>())
      if (point->pos == at) return point->tid.empty() ? point->Owner()->Destroy() : void();
    AddPoint(at, "");
  }

  void MakeJson() {
    FileUtility::WriteText(file, Table());
    Log::Info("written: {0}", {file});
  }

  std::string file = ASSETS "/Config/worldmap.json";

 private:
  friend struct MembersOf<WorldMapEditor>;
  // As people write it: roads row by row from above, places by their number, and the rest untouched.
  std::string Table() {
    auto all = points->GetAllBelow<WorldMapPoint>();
    std::ranges::stable_sort(all, {}, [](auto* point) {
      return std::tuple(ClassExtention::ToInt(point->tid), -point->pos.y, point->pos.x);
    });
    std::vector<std::string> places, rows;
    float row = -1;
    for (auto* point : all) {
      const std::string cell = NumberText(point->pos.x) + ", " + NumberText(point->pos.y);
      if (!point->tid.empty())
        places.push_back(::Format("  \"{0}\": [{1}, \"{0}\"]", {point->tid, cell}));
      else if (std::exchange(row, point->pos.y) == point->pos.y)
        rows.back() += ", [" + cell + "]";
      else
        rows.push_back("  [" + cell + "]");
    }
    const Vec2 size = prefabCell->Get<WorldMapPoint>()->gridSize;
    const std::string before = FileUtility::ReadText(file), drawn = before.substr(before.find("\"roads\""));
    return "{\n\"x\": " + NumberText(size.x) + ", \"y\": " + NumberText(size.y) + ",\n\"path\": [\n" +
           Join(",\n", rows) + "\n],\n\"obj\": {\n" + Join(",\n", places) + "\n},\n" + drawn;
  }
  void AddPoint(Vec2 at, const std::string& id) {
    auto point = Add(*points, at, id);
    point->tid = id;
    point->Owner()->Get<Box>()->SetColor(Color::Named(id.empty() ? "seal-ochre" : "seal-green"));
  }
  Found<WorldMapPoint> Add(SceneObject& parent, Vec2 at, const std::string& label) {
    Ref<SceneObject> cell = prefabCell->Copy(&parent);
    cell->name = label;
    cell->GetBelow<Text>()->SetText(label);
    auto point = cell->Get<WorldMapPoint>();
    point->pos = at;
    return point;
  }

  Ref<SceneObject> prefabCell;
  Weak<SceneObject> grid, points;
};
MEMBERS(WorldMapEditor, BaseScript, prefabCell, grid, points, file, ShowGrid, MakeJson)

void WorldMapPoint::OnTap() { Owner()->GetAbove<WorldMapEditor>()->OnCell(pos); }
