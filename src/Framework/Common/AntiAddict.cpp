#include "Framework/Common/AntiAddict.h"

#include "Framework/Common/NotBuilt.h"

void AntiAddict::Setup() { NotBuilt(); }
void AntiAddict::Tick() { NotBuilt(); }
void AntiAddict::AddPay(int) { NotBuilt(); }
