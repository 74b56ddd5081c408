/*
 * Each function reports NotBuilt; ShowRealName then calls back at once, so its caller goes on.
 */
#include "Framework/Common/AntiAddict.h"

#include "Framework/Common/NotBuilt.h"

bool AntiAddict::IsRealNameDone() {
  NotBuilt();
  return false;
}

void AntiAddict::ShowRealName(GameCallback passed) {
  NotBuilt();
  passed();  // nobody can check it yet
}

void AntiAddict::Setup() { NotBuilt(); }
void AntiAddict::Tick() { NotBuilt(); }
void AntiAddict::AddPay(int) { NotBuilt(); }
