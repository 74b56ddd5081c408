// The bridge to what the platform itself answers: identifiers, safe areas, accounts.
#pragma once
#include "Framework/System/Base/SystemBase.h"

class PluginSystem : public SystemBase {
 public:
  // A command; the answer comes as an event of the SDK system.
  void SendMsg(const std::string& command);
};
