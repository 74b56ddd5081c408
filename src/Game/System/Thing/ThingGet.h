// Where a thing can be got: one finder for each way, asked by the window of the thing.
#pragma once
#include <set>

#include "Game/Entity/BaseObject.h"

enum class ThingGetType {
  None = 0,
  FightAppoint = 1,
  FightMap = 2,
  FightLevelClass = 3,
  Shop = 11,
  ShopRole = 12,
  ShopClass = 13,
  RolePlay = 21,
  RoleGive = 22,
  RoleMakeLove = 23,
  Task = 31,
  Class = 41,
  ClassForbid = 42,
};

class ThingGetInfo : public Object {
 public:
  ThingGetType type = ThingGetType::None;
  std::string tid;  // asked about last

  virtual void Init() {}  // once, from the tables
  virtual bool Check(const std::string& id) {
    tid = id;
    return false;
  }
  virtual std::string GetTitle() { return ""; }
  virtual std::string GetDesc() { return ""; }
  virtual void Go() {}  // what a tap on its line does
};

// What roles leave in an appointed fight. The other finders derive from it, since they search in the same way.
class GetFightAppoint : public ThingGetInfo {
 public:
  using ThingIds = std::set<std::string>;

  void Init() override;
  bool Check(const std::string& id) override;
  std::string GetTitle() override;
  std::string GetDesc() override;
  void Go() override;

 protected:
  virtual std::string GetTable() { return "role"; }
  virtual ThingIds GetRoleThings(const Ref<JsonObject>& row);
  virtual int GetMax() { return 3; }
  virtual std::string GetSourceName(const std::string& sourceId);

  OrderedMap<ThingIds> sources;  // what each can give
  Ids ids;                       // those that the last search found
};

class ThingGet : public Object {
 public:
  static ThingGet* Instance();

  // Finders that know a source of the thing, in their order. The list is used again by the next call.
  const std::vector<Ref<ThingGetInfo>>& GetInfos(const std::string& thingId);
  Found<ThingGetInfo> GetInfo(ThingGetType type);

 private:
  void Init();
  std::vector<Ref<ThingGetInfo>> infos, result;
};
