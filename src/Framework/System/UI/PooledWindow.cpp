/*
 * Shows windows spawned from a pool: the prefab is handed to the pool under its name at first use,
 * then each spawned object is put into the container of its level and shown through UISystem.
 */
#include "Framework/System/UI/PooledWindow.h"

#include <set>

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"

namespace {
bool HasTemplate(const std::string& name) {
  static auto& known = *new std::set<std::string>;
  if (known.contains(name)) return true;
  auto prefab = App::UI()->GetPrefab(name);
  // A failure is not remembered, so the next call looks for the prefab again.
  if (!prefab) return false;
  Common::SetPrefab(name, prefab);
  known.insert(name);
  return true;
}
}  // namespace

void PooledWindow::Show(const std::string& name, WindowLevel level) {
  if (!HasTemplate(name)) return;
  SceneObject* object = Common::Spawn(name);
  object->SetParent(App::UI()->GetContainer(level)->container());
  App::UI()->Show(object->Get<UIWindow>().Get());
}

void PooledWindow::Recycle(UIWindow* window) {
  App::UI()->RemoveWindow(window);  // one in the pool is no showing window
  Common::Recycle(window->Owner());
}
