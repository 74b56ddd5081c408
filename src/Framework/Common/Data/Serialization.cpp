#include "Framework/Common/Data/Serialization.h"

#include "Engine/Core/Numbers.h"

MEMBERS(SerializeJson, Object)

using Serialization::ShapeError;

namespace {
// Stricter than the readings of loose values: 0 may mean success.
bool Reads(const Value& json, Shape::Needs needs) {
  if (needs == Shape::Anything || json.IsNull()) return true;
  if (json.Type() == Value::Held) return false;
  if (!json.IsText() || needs == Shape::Text) return true;
  if (needs == Shape::Flag) return Lower(Trimmed(json.View())) == "true" || Lower(Trimmed(json.View())) == "false";
  return needs == Shape::Whole ? ParseWhole(json.View()) || ParseUnsigned(json.View())
                               : ParseNumber(json.View()).has_value();
}

template <class T>
Ref<T> Expect(const Value& json) {
  auto held = json.To<T>();
  if (!held) throw ShapeError("the JSON has " + json.ToStr() + " where a " + ClassName(typeid(T)) + " is needed");
  return held;
}

void Fill(const Ref<JsonObject>& json, Object* target) {
  const Type* type = Type::Of(target);
  for (auto [name, value] : json->Each()) {
    const Member* member = type ? type->Find(name) : nullptr;
    if (!member || !member->IsField() || member->fixed) continue;
    if (!member->write(member->Where(target), Serialization::FromJson(value, *member->shape)))
      throw ShapeError("the member " + name.Str() + " of " + ClassName(typeid(*target)) + " does not take " +
                       value.ToStr());
  }
}
}  // namespace

Value Serialization::FromJson(const Value& json, const Shape& shape, const Value& target) {
  switch (shape.kind) {
    case Shape::Base:
      if (!Reads(json, shape.needs))
        throw ShapeError("the JSON has " + json.ToStr() + " for a " + ClassName(*shape.type));
      return json;
    case Shape::Array: {
      auto list = target.IsNull() ? Make<JsonArray>() : target.To<JsonArray>();
      if (!json.IsNull())
        for (const Value& item : *Expect<JsonArray>(json)) list->Add(FromJson(item, *shape.of));
      return list;
    }
    case Shape::Object: {
      auto map = target.IsNull() ? Make<JsonObject>() : target.To<JsonObject>();
      if (!json.IsNull())
        for (auto [key, item] : Expect<JsonObject>(json)->Each()) map->Set(key, FromJson(item, *shape.of));
      return map;
    }
    case Shape::Class: break;
  }
  const Type* type = Type::Of(*shape.type);
  if (target.IsNull() && !(type && type->CanMake()))
    throw ShapeError("no " + ClassName(*shape.type) + " can be made from JSON");
  Value object = target.IsNull() ? Value(type->New()) : target;
  if (!json.IsNull()) Fill(Expect<JsonObject>(json), object.ToObject());
  return object;
}

Value Serialization::ToJsonValue(const Value& value) {
  Object* object = value.ToObject();
  if (!object) return value;
  if (auto list = value.To<JsonArray>()) {
    auto out = Make<JsonArray>();
    for (const Value& item : *list) out->Add(ToJsonValue(item));
    return out;
  }
  auto out = Make<JsonObject>();
  if (auto map = value.To<JsonObject>()) {
    for (auto [key, item] : map->Each()) out->Set(key, ToJsonValue(item));
    return out;
  }
  const Type* type = Type::Of(object);
  if (!type) throw ShapeError(ClassName(typeid(*object)) + " lists no members");
  for (; type; type = type->Base())
    for (const Member& member : type->OwnMembers()) {
      if (!member.IsField() || member.fixed || out->Has(member.name)) continue;
      if (Value field = member.read(member.Where(object)); !field.IsNull())
        out->Set(Name(member.name), ToJsonValue(field));
    }
  return out;
}

void Serialization::FillObject(std::string_view text, Object* target) {
  if (auto json = Json::ParseObject(text)) Fill(json, target);
}

std::string Serialization::ToText(const Value& object) {
  return object.ToObject() ? Json::Write(ToJsonValue(object)) : object.ToStr();
}

Value ReflectionUtility::GetFieldValue(const Type* type, std::string_view name, Object* target) {
  for (const Member& member : type->OwnMembers())
    if (member.name == name && member.IsField() && (member.fixed || target)) return member.read(member.Where(target));
  return {};
}
