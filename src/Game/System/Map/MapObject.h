// What stands on a floor: the player's figure, people in the way, things to pick up, and what happens at a spot. Each
// comes from a row of the table "map_obj".
//
// It is made by its floor, which sets it up before its first frame; then it finds out whom or what it shows.
#pragma once
#include "Engine/World/MapCell.h"
#include "Framework/App/BaseScript.h"
#include "Framework/Common/KeyedQueuePool.h"

class Map;
class MapObject;
class Record;
class Role;
class Sprite;
class SpriteRenderer;

// Names over the figures, for whoever shows the floor.
class IMapHud {
 public:
  static inline Weak<IMapHud> active;
  virtual ~IMapHud() = default;
  virtual Ref<SceneObject> AddLabel(MapObject& over, const std::string& text, int group) = 0;
};

class MapObject : public BaseScript, public IObjectPoolEntity {
 public:
  enum class Type { Object, Role, Thing, Event };
  static constexpr int PlayerGroup = 2;  // of labels; 1 is who stands in the way

  // Set in the template.
  Weak<SpriteRenderer> renderer;  // the one on its own object
  Vec2 hudOffset;                 // from its place to its name, in the world

  // Set by the floor.
  Weak<Map> map;
  std::string id;  // its number there
  int templateType = 0;
  Ref<JsonObject> d;  // the row

  std::string tid;             // of what it shows
  Ref<JsonObject> objectData;  // and the row of that
  MapCell pos;                 // where it arrived last
  bool restored = false;       // from a record

  virtual Type ObjectType() { return Type::Object; }
  virtual std::string Uid() { return tid; }
  int Group() { return d ? d->Int("group") : 0; }
  virtual int HudGroup() { return Group(); }
  std::string ShownName();
  bool Visible();
  void Visible(bool on);

  // Placing and walking. What `after` does comes when the step is done; during a step another is not begun.
  void SetPos(int x, int y);
  int Face() { return face; }
  void Face(int direction);
  void MoveTo(int x, int y, GameCallback after);
  void StopMove();
  bool Moving() { return moving; }

  // Somebody wants to enter its cell. `move`: they may; `after` then runs once they are there. True: it goes.
  virtual bool OnHit(MapObject* other, bool& move, GameCallback& after);
  // The floor has let go of it.
  virtual void OnRemove() {}

  void Fields(Record& r);

  void __OnInit() override {}
  void __OnRemove() override;

 protected:
  void OnAwake() override;
  void OnStartHook() override;
  void OnDestroyed() override;
  virtual void Refresh();
  virtual Ref<Sprite> Picture();
  void AddHudText(const std::string& text);

 private:
  friend struct MembersOf<MapObject>;
  void Arrive(MapCell cell);
  int face = 1;
  bool moving = false;
  std::vector<Ref<SceneObject>> hudObjects;
};

// Somebody: one of the country, one whom chance makes for this floor, or the player.
class MapRole : public MapObject {
 public:
  Found<Role> FindRole();
  Type ObjectType() override { return Type::Role; }
  std::string Uid() override;
  int HudGroup() override;
  bool HoldsKey();
  void OnRemove() override;
  static void OnRemove(const Ref<JsonObject>& saved);  // of one that exists only in a record
  void __OnRemove() override;

 protected:
  void Refresh() override;
  Ref<Sprite> Picture() override;

 private:
  friend struct MembersOf<MapRole>;
  void MakeRandom();
  void TakeSeats(Role& who);
  std::string roleId;
  Weak<Role> role;
  Weak<SceneObject> badge;  // shown on whoever has a key
};

class MapThing : public MapObject {
 public:
  Type ObjectType() override { return Type::Thing; }
  bool OnHit(MapObject* other, bool& move, GameCallback& after) override;
  void PickUp();
};

class MapEvent : public MapObject {
 public:
  Type ObjectType() override { return Type::Event; }
  bool OnHit(MapObject* other, bool& move, GameCallback& after) override;
};
