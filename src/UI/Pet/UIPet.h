// An animal of the player's: it grows, learns, and changes its temper. Opens with its id.
#pragma once
#include "UI/Growth/UITeach.h"

class EditNameButton;

class UIPet : public UITeach {
 public:
  void OnShowBefore() override;

 protected:
  bool Fits(Role& role) const override;

 private:
  friend struct MembersOf<UIPet>;
  Weak<EditNameButton> editName;
};
