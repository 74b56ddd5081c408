// A record of the account, such as its achievements. Every running copy of the game counts on in it: what one has added
// since its last saving is added to what is stored by then.
#pragma once
#include "Engine/Core/Json.h"

class SharedRecord {
 public:
  enum class Numbers { AddUp, Highest };  // what becomes of those that two copies have changed
  SharedRecord(std::string key, Numbers numbers);

  Ref<JsonObject> Read();  // none when there is none
  // Stores it with the next saving of the preferences. When others have changed something since, that is in what is
  // returned, and holds from now on; else none.
  Ref<JsonObject> Write(const Ref<JsonObject>& mine);

 private:
  const std::string key_;
  const Numbers numbers_;
  std::string known_;  // as it was read or written last
};
