/*
 * Makes a floor, puts it on the screen and keeps it in a record. Generate either grows a random
 * dungeon, which calls PlaceObjects through `onGenerated`, or loads a ready table; figures are not
 * made yet. Show makes them the first time, from the codes in the dungeon's tiles or from
 * `unmade`. Fields reads and writes the record, while Close and Release take the figures down.
 */
#include "Engine/Core/Log.h"
#include "Engine/World/Tilemap.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Utility/TilemapMgr.h"
#include "Game/Common/C.h"
#include "Game/Common/PackedTables.h"
#include "Game/Common/Record.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapObject.h"
#include "Game/System/Map/MapSystem.h"

Map::Map() : pathFinder(std::make_unique<FindPathBfs>()), dungeon(Make<Dungeon>()) {
  dungeon->onGenerated = [this](Dungeon& made) { return PlaceObjects(made); };
  pathFinder->MapStep = this;
}

Map::~Map() = default;

void Map::OnAwake() { tilemapMgr = GameUtil::CurGame()->tilemapMgr; }

// --- Making one

void Map::Generate(const std::string& floor, GameCallback done) {
  id = floor;
  config = C::Table("map", id);
  if (!config) {
    done({1});
    return;
  }
  if (const std::string table = config->Text("map"); !table.empty()) {
    // The answer may come later. An empty one, or a record that Fields refuses, ends in `done`
    // with 1.
    GameUtil::LoadTable(table, {this, [this, done](Args& args) {
                                  auto floor = args.empty() ? nullptr : Json::DeepCopy(args[0]).To<JsonObject>();
                                  const bool made =
                                      floor && Guarded([&] { Record::Load(*this, "", floor); }, "floor " + id);
                                  done({made ? 0 : 1});
                                }});
    return;
  }
  dungeon->Generate([done](bool failed) { done({failed ? 1 : 0}); }, config->Int("x"), config->Int("y"),
                    config->Int("n"));
}

bool Map::PlaceObjects(Dungeon& made) {
  using Feature = Dungeon::Feature;
  // Stairs go first, while the rooms are still bare; if either finds no place, the layout is given
  // up.
  for (auto [stairs, name] : {std::pair{Dungeon::UpStairs, "up"}, {Dungeon::DownStairs, "down"}})
    if (!made.PlaceObject(stairs, nullptr, {Feature::Room})) {
      Log::Info("Unable to place {0} stairs.", {name});
      return false;
    }
  auto place = [&](const Name& column, const std::vector<Feature>& features) {
    const Placed placed = PlaceList(made, config->Text(column), features);
    if (!placed.ok) return false;
    Log::Info("place {0} failed: {1}/{2}", {column.text, placed.failed, placed.wanted});
    constexpr int kFew = 3;
    // Up to 2 losses are borne, more only below half: 4 of 10 will do, 5 of 10 will not, nor will
    // 3 of 7, as 7 / 2 is 3.
    return placed.failed < kFew || placed.failed < placed.wanted / 2;
  };
  // Whoever is lost stands in the doors.
  return place("thing", {Feature::Room, Feature::Corridor}) &&
         place("role", {Feature::Door, Feature::Corridor, Feature::Room});
}

// "11-3-4 31": three or four of row 11 of the table "map_obj", and one of row 31.
Map::Placed Map::PlaceList(Dungeon& made, const std::string& list, const std::vector<Dungeon::Feature>& features) {
  // A cell that got an object's code is none of these any more, so no two objects share one, and
  // stairs are left alone.
  auto holds = [](int tile) {
    return tile == Dungeon::Floor || tile == Dungeon::Corridor || tile == Dungeon::ClosedDoor;
  };
  Placed placed;
  for (const std::string& entry : Split(list, " ")) {
    if (entry.empty()) continue;
    const auto parts = Split(entry, "-");
    const int row = ClassExtention::ToInt(parts[0]);
    int count = parts.size() > 1 ? ClassExtention::ToInt(parts[1]) : 1;
    // The number of outcomes, then the lowest: "11-3-4" gives 4 + 1 - 3 = 2 outcomes from 3 on. An
    // upper bound below the lower, as in "11-5-3", leaves one outcome, 5.
    if (parts.size() > 2) count = Common::Rand(std::max(1, ClassExtention::ToInt(parts[2]) + 1 - count), count);
    placed.wanted += count;
    for (; count > 0; --count) {
      if (made.PlaceObject(Dungeon::Object + row, holds, features)) continue;
      ++placed.failed;
      auto config = C::FindRow("map_obj", parts[0]);
      // One loss from such a row ends the whole list, however few have failed before.
      if (config && config->Int("must_place") == 1) {
        placed.ok = false;
        return placed;
      }
    }
  }
  return placed;
}

// --- On the screen

Found<Tilemap> Map::Ground() { return tilemapMgr ? tilemapMgr->GetTilemap(0) : nullptr; }

void Map::Show() {
  visible = true;
  if (tilemapMgr) tilemapMgr->Owner()->SetActive(true);
  // The figures are there already, so a later call just brings the floor back into view.
  if (player) return;
  if (unmade)
    BuildFromRecord();
  else
    BuildFromDungeon();
}

void Map::Hide() {
  visible = false;
  if (tilemapMgr) tilemapMgr->Owner()->SetActive(false);
  if (Closed) return;  // what closes it has been decided
  constexpr int kClose = 1, kBackup = 2;
  const int leaving = config ? config->Int("exit_close") : 0;
  if (leaving == kBackup) MapSystem::active->BackupMap(this);
  if (leaving == kClose) MapSystem::active->CloseMap(this);
}

void Map::PrepareTilemap() {
  auto ground = Ground();
  if (!ground) return;
  ground->ClearAllTiles();
  ground->SetSize(GetSize());
}

void Map::BuildFromDungeon() {
  ClearObjects();
  PrepareTilemap();
  for (int y = 0; y < dungeon->height; ++y)
    for (int x = 0; x < dungeon->width; ++x) {
      const int tile = dungeon->GetTile(x, y);
      if (tile == Dungeon::Unused) continue;
      const bool object = tile >= Dungeon::Object;
      // Code 111 stands for row 11. Once read it gives way to plain floor, even where the object
      // was put in a corridor or a door.
      SetTile(x, y, object ? Dungeon::Floor : tile, true);
      // The player comes in by the stairs down, so that cell yields a figure too, but keeps its
      // tile.
      if (!object && tile != Dungeon::DownStairs) continue;
      auto made = CreateObject(object ? tile - Dungeon::Object : PlayerTemplate);
      if (!made) continue;
      AddObject(*made);
      if (!object) player = made, playerId = made->id;
      made->SetPos(x, y);
    }
}

void Map::BuildFromRecord() {
  // Emptied at once, so that Fields writes the living objects from here on.
  const Ref<JsonObject> figures = std::exchange(unmade, nullptr);
  for (auto [key, value] : figures->Each()) {
    auto data = value.To<JsonObject>();
    auto object = data ? CreateObject(data->Int("templateType")) : nullptr;
    if (!object) continue;
    // The record's key stays the id, without AddObject, or `playerId` would no longer match.
    object->id = key.Str();
    objects[key] = object;
    Record::Load(*object, "", data);
  }
  player = GetObject(playerId);
  DrawTiles();
}

// Unlike BuildFromDungeon, this leaves the dungeon's own tiles as they are and merely shows
// objects' codes as floor.
void Map::DrawTiles() {
  PrepareTilemap();
  if (!tilemapMgr) return;
  for (int y = 0; y < dungeon->height; ++y)
    for (int x = 0; x < dungeon->width; ++x)
      if (int tile = dungeon->GetTile(x, y))
        tilemapMgr->SetTile(x, y, tile < Dungeon::Object ? tile : static_cast<int>(Dungeon::Floor), 0);
}

Found<MapObject> Map::CreateObject(int row) {
  auto config = C::Table("map_obj", std::to_string(row));  // which says so when there is none
  auto entity = config ? GameUtil::CurGame()->CreateEntity(config->Text("obj")) : nullptr;
  auto object = entity ? entity->Get<MapObject>() : nullptr;
  if (!object) return nullptr;
  if (auto ground = Ground()) entity->SetParent(ground->Owner());
  object->map = this;
  object->templateType = row;
  object->d = config;
  return object;
}

void Map::AddObject(MapObject& object) {
  // The counter is kept in the record, so a floor that is read back goes on counting where it
  // stopped.
  object.id = std::to_string(nextObjectId++);
  objects[object.id] = &object;
}

// --- Leaving it

void Map::Close() {
  ClearObjects();
  Closed = true;
}

void Map::Release() {
  // Unlike Close, this neither calls OnRemove nor lets `unmade` go.
  DestroyFigures();
  Closed = true;
}

void Map::ClearObjects() {
  for (auto [key, object] : objects.Each())
    if (object) object->OnRemove();
  MapSystem::LetGo(unmade);
  DestroyFigures();
}

void Map::DestroyFigures() {
  for (auto [key, object] : objects.Each())
    if (object && object->HasOwner()) object->Owner()->Destroy();
}

// --- The record

void Map::Fields(Record& r) {
  r("id", id);
  r("visible", visible);
  r.Needs("dungeon", *dungeon);
  r("objectId", nextObjectId);
  r("playerId", playerId);
  // A floor not shown since it was read hands its figures on as they came. Reading fills `unmade`
  // and leaves the making to Show.
  if (unmade || r.Reading())
    r("objects", unmade);
  else
    r("objects", objects);
  r("param", param);
  r("seen", seen, "");
  if (!r.Reading()) return;
  config = C::FindRow("map", id);
  if (!config) throw std::runtime_error("there is no floor " + id);
  // BuildFromRecord takes the player from these figures by this id.
  if (!unmade || !unmade->Has(playerId)) throw std::runtime_error("nobody stands on it");
}
