/*
 * When its object first becomes active, switches one list of objects off and the other on.
 */
#include "Framework/App/PublishCtrl.h"

MEMBERS(PublishCtrl, BaseScript, debugShowObjects, publishShowObjects)

void PublishCtrl::OnAwake() {
  BaseScript::OnAwake();
  for (auto& object : debugShowObjects) object->SetActive(false);
  for (auto& object : publishShowObjects) object->SetActive(true);
}
