// Makes the links of a text react to taps: raises its event with the link's target, or with "" beside every link. Goes
// on the object of the text.
#pragma once
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class LinkTextCtrl : public BaseCtrl {
 public:
  // Set in the template; the text on its own object when none is given.
  Weak<Text> t;
  BoundEvent onHrefClick;  // (link): usually "OpenLink" of the text control beside it

  uint32_t HandledEvents() const override { return onHrefClick.Any() ? Bit(PointerKind::Click) : 0; }
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void OnAwake() override;
};
