// A floor grown at random, and one tile put down by hand.
#include "Engine/Core/Log.h"
#include "Engine/World/Tilemap.h"
#include "Framework/App/BaseScript.h"
#include "Framework/Common/Common.h"
#include "Game/System/Map/Dungeon.h"

namespace {
// A tile that looks the same in every cell. It owns its sprite, so the pointer from SpriteAt holds
// as long as the tile lives.
struct SealTile : Tile {
  SealTile(const char* letter, const char* color) : sprite(Make<SealSprite>(letter, Color::Named(color))) {}
  const Sprite* SpriteAt(MapCell, const Tilemap&) const override { return sprite.Get(); }
  std::string ToText() const override { return sprite->Character(); }
  Ref<SealSprite> sprite;
};
}  // namespace

struct TestMap : BaseScript {
  void OnAwake() override {
    BaseScript::OnAwake();
    Common::StartWatch("");
    // The watch starts just before this and is read first thing in Show, so the time covers the
    // generation alone. The callback reports failure while Show expects success, hence the
    // negation.
    dungeon->Generate([this](bool failed) { Show(!failed); }, 20, 20, 10);
  }
  void Show(bool well) {
    log("create dungeon: {0} in {1} ms.", {well, Common::StopWatch("", true)});
    if (!well) return;
    dungeon->Print();
    // The position in this table is the kind of tile the dungeon reports. Kind 0 has no tile, and
    // kinds from 8 on are skipped below.
    const Ref<Tile> tiles[] = {nullptr,
                               Make<SealTile>("·", "seal-ochre"),
                               Make<SealTile>("·", "seal-green"),
                               Make<SealTile>("墙", "seal-black"),
                               Make<SealTile>("门", "seal-red"),
                               Make<SealTile>("门", "seal-ochre"),
                               Make<SealTile>("上", "seal-violet"),
                               Make<SealTile>("下", "seal-violet")};
    // The same 20 by 20 as given to Generate, set before any tile is put down.
    tilemap->SetSize({20, 20});
    for (int y = 0; y < 20; ++y)
      for (int x = 0; x < 20; ++x)
        if (const int kind = dungeon->GetTile(x, y); kind < std::ssize(tiles)) tilemap->SetTile({x, y}, tiles[kind]);
  }
  Weak<Tilemap> tilemap;
  // A member, so it is still there when the callback reads its tiles.
  Ref<Dungeon> dungeon = Make<Dungeon>();
};
MEMBERS(TestMap, BaseScript, tilemap)

struct test : Component {
  void Begun() override {
    tilemap->ClearAllTiles();
    // Empties the map and sizes it before the one tile goes in, then reads that tile back through
    // GetTile.
    tilemap->SetSize({5, 5});
    tilemap->SetTile({0, 0}, Make<SealTile>("灯", "seal-red"));
    Log::Info("size:{0},{1}", {tilemap->Size().x, tilemap->Size().y});
    Log::Info("tile:{0}", {tilemap->GetTile({0, 0})->ToText()});
  }
  Weak<Tilemap> tilemap;
};
MEMBERS(test, Component, tilemap)
