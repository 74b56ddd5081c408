// NotBuilt() in a body says that the operation is still to come: it answers so that nothing happens and nothing is
// claimed. Its name is logged once.
#pragma once
#include "Engine/Core/Log.h"

#define NotBuilt()                                                                                            \
  do {                                                                                                        \
    [[maybe_unused]] static const bool told = (Log::Info("not there yet: {0}", {__PRETTY_FUNCTION__}), true); \
  } while (false)
