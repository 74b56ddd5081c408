// Gives something in the world a place in interface pixels from an edge or a corner of what is visible.
#pragma once
#include "Framework/App/BaseScript.h"

class TransformAdapted2d : public BaseScript {
 public:
  Vec2 anchor{0.5f, 0.5f};  // (0, 0) is the lower left corner, (1, 1) the upper right
  Vec2 Position() const { return position; }
  void Apply(Vec2 position);

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<TransformAdapted2d>;
  void ApplyNow() { Apply(position); }
  Vec2 position;
};
