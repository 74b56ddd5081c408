// Scene objects made from templates by name. An object goes back under the name that it has then.
#pragma once
#include "Engine/Core/OrderedMap.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Common/KeyedQueuePool.h"

class EntityFactory : public KeyedQueuePool<std::string, SceneObject> {
 public:
  void SetTemplate(const std::string& name, Ref<SceneObject> object);
  // The one that was set, else the one found under the prefix; none when there is neither.
  Ref<SceneObject> GetTemplate(const std::string& name);

  std::string pathPrefix = "res://";

 protected:
  Ref<SceneObject> Create(const std::string& name) override;
  std::optional<std::string> KeyOf(const Ref<SceneObject>& object) const override { return object->name; }
  bool IsUsable(const Ref<SceneObject>& object) const override { return !!object; }
  void OnRecycle(const Ref<SceneObject>& object) override;
  IObjectPoolEntity* AsEntity(const Ref<SceneObject>& object) const override;
  void SetKey(const Ref<SceneObject>& object, const std::string& name) override { object->name = name; }
  void OnReuse(const Ref<SceneObject>& object) override;

 private:
  OrderedMap<Ref<SceneObject>> templates_;
};
