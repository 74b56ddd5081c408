#include "Framework/Common/AntiAddict.h"

#include "Framework/Common/NotBuilt.h"

bool AntiAddict::IsRealNameDone() {
  NotBuilt();
  return false;
}

void AntiAddict::Setup() { NotBuilt(); }
void AntiAddict::Tick() { NotBuilt(); }
void AntiAddict::AddPay(int) { NotBuilt(); }
