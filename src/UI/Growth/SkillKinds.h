// Tabs for kinds of skills ("Prefab/SkillKind"), each with what somebody carries of it.
#pragma once

class Role;
class TabCtrl;

void ShowSkillKinds(TabCtrl& kinds, Role& of);
