// What a skill does in a fight: how long it rests after a use, the breath that it takes, and its effects.
#pragma once
#include "Framework/System/UI/PageBase.h"

class TextCtrl;

class UIPageSkillUse : public PageBase {
 public:
  void OnActivate() override;

 private:
  friend struct MembersOf<UIPageSkillUse>;
  Weak<TextCtrl> textRest, textBreath, textEffect, textDesc;
};
