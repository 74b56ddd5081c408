// What a record holds of people, places and things that have no row now, because the mod that brought them is off. It
// is taken out before the life is loaded, so that nobody meets it, and put back where it was when the life is saved.
#pragma once
#include "Engine/Core/Json.h"

class Rowless {
 public:
  void TakeOut(const Ref<JsonObject>& record);
  void PutBack(const Ref<JsonObject>& record) const;
  void Clear() { taken_.clear(); }

 private:
  struct Taken {
    std::vector<std::string> path;  // to what held it
    std::string key;                // empty in a list
    Value value;
  };
  void Search(const Value& node, const std::vector<std::string>& rule, size_t at, std::vector<std::string>& path,
              const std::string& table);
  bool HasRow(const std::string& table, const std::string& id) const;

  std::vector<Taken> taken_;
  std::vector<std::string> founded_;  // places with a row of their own in the record
  std::string original_;
};
