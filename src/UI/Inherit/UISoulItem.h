// One remembrance: what it brings, what it costs in mentions, and whether it is kept already.
#pragma once
#include "UI/Common/RewardItem.h"

class UISoulItem : public RewardItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UISoulItem>;
  Weak<SceneObject> bg;
};
