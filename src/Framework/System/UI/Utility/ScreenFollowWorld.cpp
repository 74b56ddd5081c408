#include "Framework/System/UI/Utility/ScreenFollowWorld.h"

#include "Engine/Scene/Camera.h"
#include "Engine/Scene/Scenes.h"

MEMBERS(ScreenFollowWorld, Component, followType, target, offset)

void ScreenFollowWorld::UpdateTarget() {
  SceneObject* own = Scenes::Find("UICamera");
  auto camera = own ? own->Get<Camera>() : Camera::Main();
  if (!target || !camera) return;
  Vec3 at = target->WorldPosition() + offset;
  if (followType == FollowType::ScreenOverlay) at = camera->WorldToScreenPoint(at);
  at.z = Owner()->WorldPosition().z;
  followPos = at;
  Owner()->SetWorldPosition(at);
}
