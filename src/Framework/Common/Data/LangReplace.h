// The texts that the player has rewritten, by text id: shown in place of the table's own, kept across all lives, and
// handed from one device to another as a code.
#pragma once
#include "Engine/Core/OrderedMap.h"

class LangReplace {
 public:
  // None when the id has its own text.
  const std::string* GetReplace(std::string_view id) const { return replaces_.Find(id); }
  // An empty value gives the id its own text back.
  void SetReplace(std::string_view id, std::string_view value, bool save);
  int Count() const { return static_cast<int>(replaces_.Size()); }

  void Load();
  void Save() const;  // what is open shows them from now on

  std::string Export() const;
  // All replacements give way to those of the code, in memory only. A code that cannot be read fails and changes
  // nothing.
  void Import(std::string_view code);

 private:
  OrderedMap<std::string> replaces_;
};
