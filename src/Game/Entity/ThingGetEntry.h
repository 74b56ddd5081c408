// A thing id with a count: what is rolled, given, asked for or paid. Lists share their entries.
#pragma once
#include <vector>

#include "Engine/Core/Value.h"

class ThingGetEntry : public Object {
 public:
  ThingGetEntry(std::string id, int count) : id(std::move(id)), count(count) {}

  static std::vector<Ref<ThingGetEntry>> ListOf(const Value& cell);  // "3001-2;3002"

  std::string id;
  Value data;  // belongs to whoever made the entry

  int Count() { return count; }
  void SetCount(int n) { count = n; }

 private:
  int count;
};
