// What somebody would gain by levels and stars of their own: what one's element gives grows with both. All else stays
// as it is. Nothing changes by asking.
#pragma once
#include "Game/Growth/Step.h"

void AddRoleGains(Step& step, Role& role, int level, int star);
