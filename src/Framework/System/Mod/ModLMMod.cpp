#include "Framework/System/Mod/ModLMMod.h"

#include "Framework/Common/NotBuilt.h"

void ModLMMod::setBaseUrl(const std::string&) { NotBuilt(); }
