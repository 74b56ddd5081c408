// The connection to the game's server. Its events: "connecting", "connected", "closed", "__msg".
#pragma once
#include "Framework/System/Base/SystemBase.h"

class NetSystem : public SystemBase {
 public:
  void Connect();  // does nothing more when there is a connection
};
