/*
 * The base preparation waits for nothing and only raises the flag that Prepared() reads.
 */
#include "Framework/System/Base/SystemBase.h"

MEMBERS(SystemBase, BaseScript, Name)

Routine SystemBase::Prepare() {
  prepared_ = true;
  return nullptr;
}
