/*
 * Keeps an offset from an anchored point of the view and positions its owner there, waiting for
 * app_start if the app has not started yet.
 */
#include "Framework/System/UI/Utility/TransformAdapted2d.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Utility/ScreenAdapt.h"

MEMBERS(TransformAdapted2d, BaseScript, anchor, position)

void TransformAdapted2d::OnAwake() {
  BaseScript::OnAwake();
  if (App::Started())
    ApplyNow();
  else
    Common::Once("app_start", {this, &TransformAdapted2d::ApplyNow});
}

void TransformAdapted2d::Apply(Vec2 to) {
  position = to;
  // Anchor (1, 0.5) adds half the view's width and no height.
  ScreenAdapt::SetPosition(Owner(), to + ScreenAdapt::ViewSize() * (anchor - Vec2{0.5f, 0.5f}));
}
