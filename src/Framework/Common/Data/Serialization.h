// Between objects and JSON, by the members that their classes list. Meant for trees of plain data: numbers, texts,
// lists, maps and further objects of that kind.
#pragma once
#include "Engine/Core/Members.h"

class ISerialize {
 public:
  virtual ~ISerialize() = default;
  virtual void Deserialize(std::string_view text) = 0;
  virtual std::string Serialize() = 0;
};

namespace Serialization {
struct ShapeError : std::runtime_error {
  using runtime_error::runtime_error;
};

// Fills the target, or something new: lists and maps keep what they hold, members of an object that the JSON does not
// name keep their values, members that the class does not know are left out. What does not fit a field fails.
Value FromJson(const Value& json, const Shape& shape, const Value& target = {});
// Empty references are left out.
Value ToJsonValue(const Value& object);

void FillObject(std::string_view text, Object* target);
// A new object of this class, or loose values without one. It fills while it reads, in a third of the time. What is no
// JSON fails as well.
Ref<Object> Read(const Type* type, std::string text);
// What somebody else sent as an object. That it is none is no fault of this program: the log has a warning.
Ref<JsonObject> Received(std::string text, std::string_view from);

template <class T>
T FromText(std::string_view text) {
  return FromValue<T>(FromJson(Json::ParseObject(text), ShapeOf<T>::shape));
}
std::string ToText(const Value& object);
}  // namespace Serialization

// An object that is its own JSON text.
class SerializeJson : public Object, public ISerialize {
 public:
  void Deserialize(std::string_view text) override {
    if (!text.empty()) Serialization::FillObject(text, this);
  }
  std::string Serialize() override { return Serialization::ToText(this); }
};

namespace ReflectionUtility {
inline Value GetMemberValue(Object* target, std::string_view name) { return GetMember(target, name); }
// A field that the class itself declares, of the object or shared by the class; null when there is none.
Value GetFieldValue(const Type* type, std::string_view name, Object* target = nullptr);
inline std::vector<const Type*> GetTypes() { return Type::All(); }
}  // namespace ReflectionUtility
