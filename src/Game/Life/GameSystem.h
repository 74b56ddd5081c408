// The base of every game system: a component under the session that owns one part of the world and takes part in its
// years.
//
// A concrete system sets its Name and its static `active` in _Init; everybody calls it through `active`. An override
// runs the hook of its base first.
#pragma once
#include "Framework/App/BaseScript.h"

class GameSmall;
class Record;
class Role;

class GameSystem : public BaseScript {
 public:
  Weak<GameSmall> g;
  std::string Name;      // its part of a record
  bool Started = false;  // between _Start and _Stop

  // The player's role, kept by the session.
  Found<Role> player();
  void SetPlayer(Role* role);

  // Called by the session alone, in this order.
  virtual void _Init() {}
  virtual void _Start() { Started = true; }
  virtual void _Update() {}             // each frame
  virtual void _BeforeUpdateRound() {}  // each year, in all systems before the next step
  virtual void _UpdateRound() {}
  virtual void _Over(const std::string& reason) {}  // the life has ended for good
  virtual void _Stop() { Started = false; }

  // What a record keeps of it: one list for saving and loading (Record.h).
  virtual void Fields(Record& r) {}
  // Writes into the object, or returns the JSON text when none is given.
  std::string Serialize(const Ref<JsonObject>& json);
  void Deserialize(const std::string& text, const Ref<JsonObject>& json);

 protected:
  void OnAwake() override;
};
