// Where a thing can be got: one finder for each way, asked by the window of the thing. ThingSources.h has the finders.
//
//   for (auto& way : ThingGet::Instance().GetInfos("3001")) Tell(way->GetTitle(), way->GetDesc());
#pragma once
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
  // `most` ways of a kind are found, and three of them named.
  ThingGetInfo(ThingGetType type, int title, size_t most = 3) : type(type), title(title), most(most) {}

  const ThingGetType type;
  virtual void Init() {}  // once, from the tables
  // Whether there is such a way. Asked about the same thing again, it repeats its answer.
  bool Check(const std::string& thingId);
  const Ids& Sources() const { return ids; }

  std::string GetTitle();
  std::string GetDesc();  // the names of whom or what it found
  virtual void Go() = 0;  // what a tap on its line does
  // Whether the life has come to it yet; else the way is not told.
  virtual bool IsOpen() { return true; }

 protected:
  virtual void Search(const std::string& thingId) = 0;  // adds what it finds
  virtual std::string GetSourceName(const std::string& id) = 0;
  virtual bool Repeats(const std::string& thingId) { return true; }
  bool Add(const std::string& id);  // false once there are enough

 private:
  const int title;
  const size_t most;
  std::string tid;  // asked about last
  Ids ids;
};

class ThingGet : public Object {
 public:
  // Made at the first question of a life: answers of another one are forgotten with it.
  static ThingGet& Instance();

  // Finders that know a way to the thing, in their order. The list is used again by the next call.
  const std::vector<Ref<ThingGetInfo>>& GetInfos(const std::string& thingId);
  Found<ThingGetInfo> GetInfo(ThingGetType type);

 private:
  void Init();
  void Forget();
  static inline Ref<ThingGet> instance;
  std::vector<Ref<ThingGetInfo>> infos, result;
};
