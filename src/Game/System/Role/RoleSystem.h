// All roles of the country: those of table "role", and the people that chance makes. Ids from 99001 on are configured
// roles, below that random ones; "99998" is the player.
//
// A role is made when somebody asks for it, with dice that belong to its id in this life: so a role that nothing has
// happened to need not be saved, and is the same when it is made again.
//
// RoleSystem.cpp holds the roles, their years and their record, RoleRows.cpp who is where, RandomRoles.cpp how people
// are made and forgotten.
#pragma once
#include <set>
#include <unordered_set>

#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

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
  bool IsRoleGone(const std::string& tid) { return gone.contains(tid); }  // one of table "role", in this life
  bool Stopping() { return stopping; }

  // Whether somebody lives at a place: whoever was taken in there, and of the others those whose row says so.
  static bool LivesAt(const Ref<JsonObject>& row, const std::string& placeId);
  static std::string NewHome(const Ref<JsonObject>& row);  // the place that took somebody in, or ""
  static std::string HomeOf(const Ref<JsonObject>& row);
  static std::string HomeName(const Ref<JsonObject>& row);  // "" for who lives nowhere in particular

  // Rows, by power. Lists are new ones.
  Ref<JsonObject> GetRoleData(const std::string& tid);
  bool HasRoleData(const std::string& tid);
  static bool IsRoleRandom(const std::string& tid);
  Rows AllRoleData();
  Rows AllHumanData();
  Rows FindRoles(const std::function<bool(const Ref<JsonObject>&)>& accepts);
  static Rows GetPlaceRoles(const std::string& placeId, bool withMasters);
  static Ids GetRoles(const std::string& id);

  // Who is at a place this year, and who could join it.
  std::vector<Ref<Role>>& GetRoles(Place* place, std::vector<Ref<Role>>& list);
  bool CheckRoleToClass(const Ref<JsonObject>& row, const std::string& placeId, int minStar, int maxStar);
  std::vector<Ref<Role>> GetRolesToClass(Place* place, int count, int minStar, int maxStar);

  // Which roles are written into the next record.
  void SetRoleNeedSave(const std::string& tid);
  bool RoleNeedSave(Role* role);
  std::string Dump();

  // People that chance makes: like another role, or of a power, living at a place. None when there is nobody to model
  // them on.
  Ref<JsonObject> RandomRoleConfig(int64_t power, const std::string& placeId, Role* like = nullptr);
  Ref<JsonObject> RandomRoleConfig(Role* like, float factor);
  Found<Role> RandomRole(Role* like, float factor);
  // A newborn, with the family name of its parent. It may be changed until the role is asked for.
  Ref<JsonObject> RandomChild(Role* parent);
  Ref<JsonObject> CopyRoleData(const Ref<JsonObject>& row);
  Found<Role> CopyRole(const Ref<JsonObject>& row, GameCallback change = nullptr);  // which may change the new row
  std::string RandomName();
  std::string RandomIcon(int sex);
  int NewRandomRoleId();
  Rows RandomRoleData();
  int64_t MonsterMaxPower() { return monsterMaxPower; }
  // Keeps the country peopled as the player grows, and forgets those whom nobody knows.
  void CheckPlayerPower();
  bool CanRemoveRole(const Ref<JsonObject>& row, const std::string& tid = "");
  static bool IsInPlayerPlace(const std::string& roleId);
  static bool IsPlayerClose(const std::string& roleId);

  void _Init() override;
  void _UpdateRound() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  struct NamePart {  // in both languages
    std::string chinese, english;
  };

  void OnAwake() override;
  void ResetFought();
  Routine RemoveRoleRoutine();
  void _RemoveRole(const std::string& id);
  void OnRoleSetThing(Ref<Role> owner, Ref<Role> held);
  void BuildNamePools();
  void SetRandomName(const Ref<JsonObject>& row);
  NamePart FamilyNameOf(Role* who);
  void SetFamilyName(const Ref<JsonObject>& row, Role* parent);
  Ref<JsonObject> FindModel(int power, const std::string& placeId);
  void Scale(const Ref<JsonObject>& row, Role* model, double ratio);
  void AddRandomRow(const Ref<JsonObject>& row);
  Ref<Role> MakeRole(const std::string& tid, const Ref<JsonObject>& row);
  void SetAsPlayer(Role* role);
  OrderedMap<Ref<JsonObject>> ChangedRoles();
  void LoadRoles(const OrderedMap<Ref<JsonObject>>& records);
  void Forget();  // this life

  OrderedMap<Ref<Role>> roles, frames;
  std::vector<Ref<Role>> strays;           // made after the life was over
  OrderedMap<Ref<JsonObject>> randomRows;  // by id, the oldest first
  Rows byPower;                            // what can be searched; empty when it has to be gathered again
  std::vector<NamePart> surnames, givenNames;
  std::vector<int> icons;      // as often as people have them
  std::set<std::string> gone;  // configured people who were removed in this life
  std::unordered_set<std::string> needSaveTids;
  Ids removing, oldFrames;  // frames of removed roles, which serve until the next year
  Ref<RunningRoutine> removeRoutine;
  int randomRoleId = 0;
  int64_t monsterMaxPower = -1;  // up to which people have been made
  bool stopping = false;
};
