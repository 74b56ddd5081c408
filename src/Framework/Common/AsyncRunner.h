// Hosts the routines of asynchronous handles, whatever scene is running.
#pragma once
#include "Engine/Scene/Component.h"

class AsyncRunner : public Component {
 public:
  static AsyncRunner* Get();
};
