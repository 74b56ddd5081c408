#include "Game/Entity/BaseObject.h"

#include "Framework/Common/NotBuilt.h"

Ref<JsonObject> BaseObject::ConfigRow() {
  NotBuilt();
  return {};
}

std::string BaseObject::TableName() {
  NotBuilt();
  return {};
}

Value BaseObject::Column(const Name& name) {
  NotBuilt();
  return {};
}

std::string BaseObject::DisplayName() {
  NotBuilt();
  return {};
}

std::string BaseObject::Icon() {
  NotBuilt();
  return {};
}

Ref<Sprite> BaseObject::IconSprite() {
  NotBuilt();
  return {};
}

std::string BaseObject::GetDesc() {
  NotBuilt();
  return {};
}

std::string BaseObject::Save(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void BaseObject::Load(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }

bool BaseObject::NeedSave() {
  NotBuilt();
  return {};
}

Ref<JsonObject> BaseObject::Source(const std::string& text, const Ref<JsonObject>& json) {
  NotBuilt();
  return {};
}

std::string BaseObject::Saved(const Ref<JsonObject>& given, const Ref<JsonObject>& target) {
  NotBuilt();
  return {};
}
