// JSON objects and arrays as the game holds them: shared by reference, members in order, whole numbers kept whole.
#pragma once
#include <initializer_list>
#include <string>
#include <vector>

#include "Engine/Core/OrderedMap.h"

class JsonArray;

class JsonObject : public Object {
 public:
  using Literal = std::initializer_list<std::pair<const char*, Value>>;
  JsonObject() = default;
  JsonObject(Literal members) {
    for (auto& [key, value] : members) Set(std::string_view(key), value);
  }

  // A member, or null. A member kept in obscured form ("#hp") is found by its plain name.
  Value Get(const Name& name) const { return obscured_ ? Reveal(name) : members_.Get(name); }
  int Int(const Name& name) const { return Read(name, &Value::ToInt); }
  int64_t Long(const Name& name) const { return Read(name, &Value::ToLong); }
  double Double(const Name& name) const { return Read(name, &Value::ToDouble); }
  float Float(const Name& name) const { return Read(name, &Value::ToFloat); }
  bool Bool(const Name& name) const { return Read(name, &Value::ToBool); }
  std::string Text(const Name& name) const { return Read(name, &Value::ToStr); }
  Ref<JsonObject> Object(const Name& name) const { return Read(name, &Value::To<JsonObject>); }
  Ref<JsonArray> Array(const Name& name) const;

  void Set(const Name& name, Value value) {
    if (name.text.starts_with('#')) obscured_ = true;
    members_[name] = std::move(value);
  }
  void Set(const SharedText& name, Value value) {
    if (name.View().starts_with('#')) obscured_ = true;
    members_.At(name) = std::move(value);
  }
  void Reserve(size_t count) { members_.Reserve(count); }  // of members to come
  bool Remove(const Name& name) { return members_.Remove(name); }
  void Clear() { members_.Clear(); }

  // Presence and enumeration see the members as they are stored.
  bool Has(const Name& name) const { return members_.Has(name); }
  size_t Size() const { return members_.Size(); }
  auto Each() const { return members_.Each(); }

  // Another object with the same members; what they hold stays shared.
  Ref<JsonObject> Copy() const;
  std::string ToText() const override;

  // Turns the stored text of an obscured member into the plain one; set by whoever knows the alphabets.
  static inline std::string (*reveal)(std::string_view) = nullptr;

 private:
  template <class R>
  R Read(const Name& name, R (Value::*as)() const) const {  // without a copy
    if (obscured_) return (Reveal(name).*as)();
    const Value* v = members_.Find(name);
    return v ? (v->*as)() : R{};
  }
  Value Reveal(const Name& name) const;
  OrderedMap<Value> members_;
  bool obscured_ = false;
};

// A list of loose values; also what a list becomes when it travels as one.
class JsonArray : public Object {
 public:
  using Literal = std::initializer_list<Value>;
  JsonArray() = default;
  JsonArray(std::vector<Value> values) : items(std::move(values)) {}
  JsonArray(Literal values) : items(values) {}

  size_t Size() const { return items.size(); }
  Value At(size_t i) const { return i < items.size() ? items[i] : Value(); }
  void Add(Value v) { items.push_back(std::move(v)); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }
  std::string ToText() const override;

  std::vector<Value> items;
};

// Written out in code: Make<JsonObject>({{"v", 5}, {"name", "x"}}), Make<JsonArray>({1, "x"}).
template <class T>
Ref<T> Make(typename T::Literal literal) {
  return Ref<T>(new T(literal));
}

inline Ref<JsonArray> JsonObject::Array(const Name& name) const { return Get(name).To<JsonArray>(); }

namespace Json {
// Malformed text gives null and one error line that names `from` (a file, a preference) and the position; comments are
// allowed, since people write these files.
Value Parse(std::string_view text, std::string_view from = "");
Ref<JsonObject> ParseObject(std::string_view text, std::string_view from = "");

// Compact, or one member a line with `indent` spaces a level.
std::string Write(const Value& value, int indent = 0);

// A copy down to the last member.
Value DeepCopy(const Value& value);
}  // namespace Json
