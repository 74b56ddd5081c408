// One of the extra properties that grow on a thing or a pet.
#pragma once
#include "Game/Entity/BaseObject.h"

class PropEntry : public Object {
 public:
  static constexpr int MaxLevel = 6;

  explicit PropEntry(const std::string& tid = "");

  std::string tid;  // a row of table "prop_entry"
  std::string prop;
  int value = 0;
  int level = 0;  // decides the band in which the value is rolled

  int Value() { return value; }
  void SetLevel(int level);
  bool RollValue(bool fromCurrent);  // true at the top of the band
  bool Upgrade();

  void Fields(Record& r);
  std::string Save(Ref<JsonObject> json);
  void Load(const std::string& text, Ref<JsonObject> json);

 private:
  void Use(const std::string& id);

  Ref<JsonObject> config;
};

// A kind of entry that can be drawn.
struct PropEntryConf {
  std::string tid;
  int weight = 0;
  std::string prop;
};

class PropEntryPool : public Object {
 public:
  explicit PropEntryPool(const std::string& ids);  // separated by ";"
  explicit PropEntryPool(std::vector<PropEntryConf> members) : members(std::move(members)) {}

  const Ids& GetIds();
  const std::vector<int>& Weights();
  std::vector<PropEntryConf> Filter(const std::function<bool(const PropEntryConf&)>& accepts);

  std::vector<PropEntryConf> members;

 private:
  Ids ids_;
  std::vector<int> weights_;
};
