// One list of an object's fields that serves saving and loading, so that no field is ever forgotten on one side.
//
//   void PlaceMember::Fields(Record& r) {
//     r("tid", tid);                // always written
//     r("payed", payed, false);     // left out when it is false, and false when the record lacks it
//     r("skill", trainValues, {});  // a list or map: left out when it is empty
//     if (r.Reading()) Refresh();
//   }
//
// Numbers, enums, texts and booleans (written as 1 and 0) go as they are; lists, sets and maps hold any of these; an
// object goes by its own Fields, or by its Save and Load. What was written without a usual value and is missing stays
// as the object began: an old record knows nothing of a new field. A member of a list or map that should be an object
// and is none is left out.
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "Engine/Core/Json.h"

class Record {
 public:
  // Of whole numbers, read from whatever record: more than anybody gets, with room to add to it.
  static constexpr int kMost = 2100000000;

  static Record To(Ref<JsonObject> json) { return {std::move(json), false}; }
  static Record From(Ref<JsonObject> json) { return {std::move(json), true}; }

  bool Reading() const { return reading_; }
  bool Has(const Name& key) const { return json_->Has(key); }
  JsonObject& Json() const { return *json_; }

  template <class T>
  void operator()(const Name& key, T& field) {
    if (!reading_)
      json_->Set(key, Written(field));
    else if (json_->Has(key))
      Read(json_->Get(key), field);
  }
  template <class T>
  void operator()(const Name& key, T& field, const std::type_identity_t<T>& usual) {
    if (reading_ ? json_->Has(key) : !Same(field, usual))
      (*this)(key, field);
    else if (reading_)
      field = usual;
  }

  template <class T>  // left out, and as it began, while there is none
  void operator()(const Name& key, std::optional<T>& field) {
    if (reading_ ? json_->Has(key) : field.has_value()) (*this)(key, field ? *field : field.emplace());
  }
  // A list or map that the record makes no sense without.
  template <class T>
  void Needs(const Name& key, T& field) {
    if (reading_ && !json_->Get(key).To<typename Shape<T>::Type>())
      throw std::runtime_error("the record has no \"" + std::string(key.text) + "\"");
    (*this)(key, field);
  }

  // What Save and Load of a class with Fields do: into the given object, or as text when none is given.
  template <class T>
  static std::string Save(T& object, const Ref<JsonObject>& json) {
    auto target = json ? json : Make<JsonObject>();
    Record to = To(target);
    object.Fields(to);
    return json ? "" : Json::Write(target);
  }
  template <class T>
  static void Load(T& object, const std::string& text, const Ref<JsonObject>& json) {
    auto source = json ? json : Json::ParseObject(text);
    Record from = From(source ? source : Make<JsonObject>());
    object.Fields(from);
  }

 private:
  Record(Ref<JsonObject> json, bool reading) : json_(std::move(json)), reading_(reading) {}

  template <class T>
  static constexpr bool Plain = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>;

  template <class T>
  struct Shape {
    using Type = JsonObject;
  };
  template <class T>
  struct Shape<std::vector<T>> {
    using Type = JsonArray;
  };

  template <class T>
  static bool IsThere(const T&) {
    return true;
  }
  template <class T>
  static bool IsThere(const Ref<T>& object) {
    return static_cast<bool>(object);
  }

  template <class T>
  static bool Same(const T& a, const T& b) {
    if constexpr (requires { a.Empty(); })
      return a.Empty() && b.Empty();
    else
      return a == b;
  }

  // Writing.
  template <class T>
    requires Plain<T>
  static Value Written(const T& field) {
    if constexpr (std::is_same_v<T, bool>)
      return field ? 1 : 0;
    else
      return field;
  }
  template <class T>
  static Value Written(const Ref<T>& object) {
    return object ? Written(*object) : Value();
  }
  static Value Written(const Ref<JsonObject>& object) { return object; }
  template <class T>
    requires requires(T& t, Record& r) { t.Fields(r); } || requires(T& t) { t.Save(Ref<JsonObject>()); }
  static Value Written(T& object) {
    auto json = Make<JsonObject>();
    if constexpr (requires { object.Save(json); }) {
      object.Save(json);
    } else {
      Record to = To(json);
      object.Fields(to);
    }
    return json;
  }
  template <class T>
  static Value Written(const std::vector<T>& list) {
    auto array = Make<JsonArray>();
    for (auto& one : list) array->Add(Written(const_cast<T&>(one)));
    return array;
  }
  template <class T>
  static Value Written(const std::set<T>& set) {
    auto array = Make<JsonArray>();
    for (auto& one : set) array->Add(Written(one));
    return array;
  }
  template <class T>
  static Value Written(const OrderedMap<T>& map) {
    auto json = Make<JsonObject>();
    json->Reserve(map.Size());
    for (auto [key, one] : map.Each()) json->Set(key, Written(one));
    return json;
  }
  template <class K, class T>
  static Value Written(const std::map<K, T>& map) {
    auto json = Make<JsonObject>();
    for (auto& [key, one] : map) json->Set(Value(key).ToStr(), Written(const_cast<T&>(one)));
    return json;
  }

  // Reading.
  template <class T>
    requires Plain<T>
  static void Read(const Value& value, T& field) {
    if constexpr (std::is_same_v<T, bool>)
      field = value.ToInt() == 1;
    else if constexpr (std::is_same_v<T, std::string>)
      field = value.ToStr();
    else if constexpr (std::is_floating_point_v<T>)
      field = static_cast<T>(value.ToDouble());
    else if constexpr (sizeof(T) > sizeof(int))
      field = static_cast<T>(value.ToLong());
    else if constexpr (std::is_same_v<T, int>)
      field = std::clamp(value.ToInt(), -kMost, kMost);
    else
      field = static_cast<T>(value.ToInt());
  }
  template <class T>
  static void Read(const Value& value, Ref<T>& object) {
    object = nullptr;
    if (!value.To<JsonObject>()) return;
    object = Make<T>();
    Read(value, *object);
  }
  static void Read(const Value& value, Ref<JsonObject>& object) { object = value.To<JsonObject>(); }
  template <class T>
    requires requires(T& t, Record& r) { t.Fields(r); } || requires(T& t) { t.Load("", Ref<JsonObject>()); }
  static void Read(const Value& value, T& object) {
    auto json = value.To<JsonObject>();
    if (!json) return;
    if constexpr (requires { object.Load("", json); }) {
      object.Load("", json);
    } else {
      Record from = From(json);
      object.Fields(from);
    }
  }
  template <class T>
  static void Read(const Value& value, std::vector<T>& list) {
    list.clear();
    if (auto array = value.To<JsonArray>())
      for (auto& one : *array)
        if (Read(one, list.emplace_back()); !IsThere(list.back())) list.pop_back();
  }
  template <class T>
  static void Read(const Value& value, std::set<T>& set) {
    std::vector<T> members;
    Read(value, members);
    set = {members.begin(), members.end()};
  }
  template <class T>
  static void Read(const Value& value, OrderedMap<T>& map) {
    map.Clear();
    if (auto json = value.To<JsonObject>())
      for (auto [key, one] : json->Each())
        if (Read(one, map.At(key)); !IsThere(*map.Find(key))) map.Remove(key);
  }
  template <class K, class T>
  static void Read(const Value& value, std::map<K, T>& map) {
    map.clear();
    auto json = value.To<JsonObject>();
    if (!json) return;
    for (auto [key, one] : json->Each()) {
      K name;
      Read(Value(key), name);
      Read(one, map[name]);
    }
  }

  Ref<JsonObject> json_;
  bool reading_;
};
