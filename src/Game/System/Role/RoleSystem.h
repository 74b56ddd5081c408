// All roles of the country: those of table "role", and the people that chance makes. Ids from 99001 on are configured
// roles, below that random ones; "99998" is the player.
//
// RoleSystem.cpp holds the registry, RandomRoles.cpp how people are made and forgotten.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "GameFramework/Small/GameSystem.h"

class Place;
class Role;

class RoleSystem : public GameSystem {
 public:
  static inline Weak<RoleSystem> active;
  static constexpr int randomRoleStartId = 99000;

  // A role by its key; made from its row when it is asked for the first time. None for an unknown id.
  Found<Role> GetRole(const std::string& id);
  Found<Role> GetRole(int id) { return GetRole(std::to_string(id)); }
  Found<Role> GetRoleCreated(const std::string& id);  // never makes one
  Found<Role> GetRoleTid(const std::string& tid);
  OrderedMap<Ref<Role>>& Roles() { return roles; }
  void AddRole(Role* role);
  // What a role would be if nothing had happened to it.
  Found<Role> GetRoleFrame(const std::string& tid);

  // Removal waits until the running work is over; the role stays usable for whoever holds it.
  void RemoveRole(const std::string& id);
  void RemoveRole(Role* role);
  void RemoveRoleTid(const std::string& tid);
  bool IsRoleRemoving(const std::string& id);
  bool Stopping() { return stopping; }

  // Rows, by power.
  Ref<JsonObject> GetRoleData(const std::string& tid);
  bool HasRoleData(const std::string& tid);
  static bool IsRoleRandom(const std::string& tid);
  const Rows& AllRoleData();
  Rows AllHumanData();
  Rows FindRoles(const std::function<bool(const Ref<JsonObject>&)>& accepts);
  static Rows GetPlaceRoles(const std::string& placeId, bool withMasters);
  static Ids GetRoles(const std::string& id);

  // Who is at a place this year, and who could join it.
  std::vector<Ref<Role>>& GetRoles(Place* place, std::vector<Ref<Role>>& list);
  bool CheckRoleToClass(const Ref<JsonObject>& row, const std::string& placeId, int minStar, int maxStar);
  std::vector<Ref<Role>> GetRolesToClass(Place* place, int count, int minStar, int maxStar);
  static bool IsInPlayerPlace(const Ref<JsonObject>& row);
  static bool IsPlayerClose(const std::string& roleId);

  // Which roles are written into the next record.
  void SetRoleNeedSave(const std::string& tid);
  bool RoleNeedSave(Role* role);
  std::string Dump();

  // People that chance makes: like another role, or of a power, living at a place.
  Ref<JsonObject> RandomRoleConfig(int64_t power, const std::string& placeId, Role* like = nullptr);
  Ref<JsonObject> RandomRoleConfig(Role* like, float factor);
  Found<::Role> RandomRole(Role* like, float factor);
  Ref<JsonObject> CopyRoleData(const Ref<JsonObject>& row);
  Found<::Role> CopyRole(const Ref<JsonObject>& row, GameCallback change = nullptr);  // which may change the new row
  std::string RandomName();
  std::string RandomIcon(int sex);
  int NewRandomRoleId() { return randomRoleStartId - randomRoleId++; }
  int RandomRoleId() { return randomRoleId++; }
  Rows& RandomRoleData() { return randomRoleData; }
  int64_t MonsterMaxPower() { return monsterMaxPower; }
  // Keeps the country peopled as the player grows, and forgets those whom nobody knows.
  void CheckPlayerPower();
  bool CanRemoveRole(const Ref<JsonObject>& row, const std::string& tid);

  void _Init() override;
  void _UpdateRound() override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  void OnAwake() override;
  void UpdateAllRoleData();
  void ResetFought();
  Routine RemoveRoleRoutine();
  void _RemoveRole(const std::string& id);
  void OnRoleSetThing(Args& args);
  void BuildNamePools();

  OrderedMap<Ref<Role>> roles, frames;
  Rows allRoleData, randomRoleData;
  Ids surnames, givenNames, icons, needSaveTids, removing;
  int randomRoleId = 0;
  int64_t monsterMaxPower = -1;  // up to which people have been made
  bool stopping = false;
};
