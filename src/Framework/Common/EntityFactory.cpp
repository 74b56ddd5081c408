/*
 * Supplies a pool of scene objects with copies of templates. A template comes from the map if it
 * was set or asked for before, else from the built-in ones or the asset system, depending on the
 * prefix, and is then kept under its name.
 */
#include "Framework/Common/EntityFactory.h"

#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/System/Asset/AssetSystem.h"

void EntityFactory::SetTemplate(const std::string& name, Ref<SceneObject> object) { templates_[name] = object; }

Ref<SceneObject> EntityFactory::GetTemplate(const std::string& name) {
  // An entry counts even if it holds null, so a name whose loading gave nothing is not tried
  // again.
  if (auto* known = templates_.Find(name)) return *known;
  constexpr std::string_view built = "res://";
  const std::string path = pathPrefix + name;
  if (path.starts_with(built)) return templates_[name] = Templates::Load(path.substr(built.size()));
  return templates_[name] = As<SceneObject>(App::Asset()->Load(FileUtility::SplitAssetUrl(name, pathPrefix)));
}

Ref<SceneObject> EntityFactory::Create(const std::string& name) {
  auto object = GetTemplate(name);
  // The template itself is never handed out here, so changes to an object do not reach later ones.
  return object ? object->Copy() : nullptr;
}

void EntityFactory::OnRecycle(const Ref<SceneObject>& object) {
  object->SetActive(false);
  KeyedQueuePool::OnRecycle(object);
}

void EntityFactory::OnReuse(const Ref<SceneObject>& object) {
  object->SetActive(true);
  KeyedQueuePool::OnReuse(object);
}

IObjectPoolEntity* EntityFactory::AsEntity(const Ref<SceneObject>& object) const {
  return object->Get<IObjectPoolEntity>();
}
