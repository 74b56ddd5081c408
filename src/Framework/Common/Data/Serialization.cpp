/*
 * Turns JSON into objects and back by the members that classes list. There are two ways in:
 * FromJson walks values already built, guided by a Shape, and calls itself for what they hold,
 * while Filler takes the parser's events and fills objects as the text is read, handing the loose
 * parts to FromJson. Both find members through FieldOf and report what does not fit as a
 * ShapeError. ToJsonValue goes the other way, and the functions at the end choose between these
 * for whole texts.
 */
#include "Framework/Common/Data/Serialization.h"

#include <rapidjson/error/en.h>

#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"

MEMBERS(SerializeJson, Object)

using Serialization::ShapeError;

namespace {
// Stricter than the readings of loose values: 0 may mean success.
bool Reads(const Value& json, Shape::Needs needs) {
  // Null fits every need, an object or list fits none but Anything, and a number passes for all of
  // them. Only texts are looked into further.
  if (needs == Shape::Anything || json.IsNull()) return true;
  if (json.Type() == Value::Held) return false;
  if (!json.IsText() || needs == Shape::Text) return true;
  // Case and outer spaces do not matter: " True " is a flag, while the texts "1" and "yes" are
  // not.
  if (needs == Shape::Flag) return Lower(Trimmed(json.View())) == "true" || Lower(Trimmed(json.View())) == "false";
  return needs == Shape::Whole ? ParseWhole(json.View()) || ParseUnsigned(json.View())
                               : ParseNumber(json.View()).has_value();
}

// Only what it is: the value itself may be somebody's secret, and failures are logged.
ShapeError Misfit(const Value& json, const std::string& wanted) {
  const Object* held = json.ToObject();
  const std::string found = held            ? ClassName(typeid(*held))
                            : json.IsNull() ? "nothing"
                            : json.IsText() ? "text"
                                            : "number";
  return ShapeError("the JSON has " + found + " for " + wanted);
}

template <class T>
Ref<T> Expect(const Value& json) {
  // Null fails here too, so FromJson, for which null means empty, tests for it before.
  auto held = json.To<T>();
  if (!held) throw Misfit(json, ClassName(typeid(T)));
  return held;
}

// What JSON may fill, or none.
const Member* FieldOf(const Type* type, std::string_view name) {
  const Member* member = type ? type->Find(name) : nullptr;
  // Methods and fixed members count as unknown, so JSON that names them is passed over and not
  // refused.
  return member && member->IsField() && !member->fixed ? member : nullptr;
}

void Write(const Member& member, Object* target, const Value& value) {
  if (!member.write(member.Where(target), value))
    throw Misfit(value, "the member " + std::string(member.name) + " of " + ClassName(typeid(*target)));
}

void Fill(const Ref<JsonObject>& json, Object* target) {
  const Type* type = Type::Of(target);
  // The loop goes by the names in the JSON, which is why members it does not name keep their
  // values. FromJson gets no target here, so a list, map or object in a named member gives way to
  // a new one and is not added to.
  for (auto [name, value] : json->Each())
    if (const Member* member = FieldOf(type, name))
      Write(*member, target, Serialization::FromJson(value, *member->shape));
}

Ref<Object> NewOf(const std::type_info& wanted) {
  const Type* type = Type::Of(wanted);
  // A class that lists no members has no Type and fails here like one that cannot be made.
  if (!type || !type->CanMake()) throw ShapeError("no " + ClassName(wanted) + " can be made from JSON");
  return type->New();
}

// Fills an object while its text is read. The objects and lists of objects in it are made at once, and texts are
// written where they belong; all else is built as loose values first.
class Filler : public JsonValues<Filler> {
 public:
  explicit Filler(Ref<Object> whole) : whole_(std::move(whole)) {}
  const Ref<Object>& Result() const { return whole_; }

  bool String(const char* s, unsigned size, bool copy) {
    // The short way for texts: straight into the field, with no Value between. In a list the
    // member is null, so texts there take the longer way, as do those inside loose values.
    const Member* member = loose_.IsInside() || open_.empty() ? nullptr : open_.back().member;
    if (!member || member->shape->needs != Shape::Text) return JsonValues::String(s, size, copy);
    static_cast<std::string*>(member->Where(open_.back().object.Get()))->assign(s, size);
    return true;
  }
  bool Key(const char* s, unsigned size, bool copy) {
    if (loose_.IsInside()) return loose_.Key(s, size, copy);
    // Remembered until the value arrives. For an unknown name it is null, and the value is then
    // read and dropped.
    open_.back().member = FieldOf(open_.back().type, {s, size});
    return true;
  }
  bool StartObject() {
    // The first object of the text is the one that the caller made; all others come from NewOf.
    if (open_.empty()) return Begin(whole_);
    const Shape* shape = loose_.IsInside() ? nullptr : Wanted();
    // The value of an unknown member is also built loosely, so that its own keys and ends go to
    // loose_ and do not disturb the open objects. Put drops it when it is complete.
    return shape && shape->kind == Shape::Class ? Begin(NewOf(*shape->type)) : loose_.StartObject();
  }
  bool EndObject(unsigned count) {
    return loose_.IsInside() ? loose_.EndObject(count) && TakeLoose() : End(open_.back().object);
  }
  bool StartArray() {
    const Shape* shape = loose_.IsInside() ? nullptr : Wanted();
    // Only lists of objects are built in place. A list of numbers, say, is gathered by loose_ and
    // then checked as a whole by FromJson.
    if (!shape || shape->kind != Shape::Array || shape->of->kind != Shape::Class) return loose_.StartArray();
    open_.push_back({.list = Make<JsonArray>(), .of = shape->of});
    return true;
  }
  bool EndArray(unsigned count) {
    return loose_.IsInside() ? loose_.EndArray(count) && TakeLoose() : End(open_.back().list);
  }
  bool Put(Value v) {
    if (loose_.IsInside()) return loose_.Put(std::move(v));
    // Without a wanted shape the value belongs to no known member and is dropped.
    if (const Shape* shape = Wanted()) Add(Serialization::FromJson(v, *shape));
    return true;
  }

 private:
  struct Open {  // an object, or a list of them
    Ref<Object> object = nullptr;
    const Type* type = nullptr;
    const Member* member = nullptr;  // whose value comes next; none that the class knows
    Ref<JsonArray> list = nullptr;
    const Shape* of = nullptr;
  };
  const Shape* Wanted() const {
    // Nothing is open yet when the text starts with a list or a bare value, and a class cannot be
    // filled from those.
    if (open_.empty()) throw ShapeError("the JSON is no object");
    const Open& in = open_.back();
    return in.list ? in.of : in.member ? in.member->shape : nullptr;
  }
  void Add(const Value& value) {
    Open& in = open_.back();
    if (in.list)
      in.list->Add(value);
    else if (in.member)
      Write(*in.member, in.object.Get(), value);
  }
  bool Begin(Ref<Object> object) {
    const Type* type = Type::Of(object.Get());
    open_.push_back({.object = std::move(object), .type = type});
    // False makes the parser stop with an error, which ReadAs turns into a ShapeError, so nesting
    // cannot grow without end.
    return open_.size() <= kDeepestJson;
  }
  // The argument is a Value of its own, made from the reference in the last entry, so it still
  // holds the object or list after that entry is removed. Add then sees the one around it.
  bool End(const Value& whole) {
    open_.pop_back();
    if (!open_.empty()) Add(whole);
    return true;
  }
  // While an outer loose list or map is still open, its inner ones stay part of it. Only when the
  // outermost closes does the result go to Put, which by then finds loose_ no longer inside
  // anything.
  bool TakeLoose() { return loose_.IsInside() || Put(loose_.Result()); }

  Ref<Object> whole_;
  std::vector<Open> open_;
  JsonBuilder loose_;
};
}  // namespace

Value Serialization::FromJson(const Value& json, const Shape& shape, const Value& target) {
  switch (shape.kind) {
    case Shape::Base:
      if (!Reads(json, shape.needs)) throw Misfit(json, ClassName(*shape.type));
      return json;
    case Shape::Array: {
      // A given list is added to: a target with 1 and JSON with 2 and 3 gives 1, 2, 3. In a map,
      // by contrast, an equal key is set anew.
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
  // Null still makes an object, with the values that its class starts with; only the filling is
  // skipped.
  Value object = target.IsNull() ? Value(NewOf(*shape.type)) : target;
  if (!json.IsNull()) Fill(Expect<JsonObject>(json), object.ToObject());
  return object;
}

Value Serialization::ToJsonValue(const Value& value) {
  // The objects must form a tree, since every reference is followed down with no record of those
  // already seen. Lists and maps are objects themselves, so they are tried before the members of a
  // class are looked for.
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
      // The walk goes from the class up to its bases, so where two list the same name, the one
      // nearest to the object's own class is kept.
      if (!member.IsField() || member.fixed || out->Has(member.name)) continue;
      if (Value field = member.read(member.Where(object)); !field.IsNull())
        out->Set(Name(member.name), ToJsonValue(field));
    }
  return out;
}

void Serialization::FillObject(std::string_view text, Object* target) {
  // When no object can be had from the text, the target stays as it is.
  if (auto json = Json::ParseObject(text)) Fill(json, target);
}

namespace {
template <unsigned flags>
Ref<Object> ReadAs(const Type* type, std::string text) {
  // The handler is this function's own copy: the parser fills it, and the result is taken from the
  // same one afterwards.
  const auto read = [&](auto handler) {
    if (auto result = ReadJson<flags>(std::move(text), handler); !result)
      throw ShapeError(rapidjson::GetParseError_En(result.Code()) + (" at " + std::to_string(result.Offset())));
    return handler.Result();
  };
  // Without a type everything is built as loose values, and a text such as "[1]" then fails in
  // Expect for not being an object.
  return type ? read(Filler(type->New())) : Expect<JsonObject>(read(JsonBuilder()));
}
}  // namespace

Ref<Object> Serialization::Read(const Type* type, std::string text) {
  // RapidJSON's default reading of decimals is faster but may be off in the last bits; this flag
  // gives the nearest double.
  return ReadAs<rapidjson::kParseFullPrecisionFlag>(type, std::move(text));
}

Ref<JsonObject> Serialization::Received(std::string text, std::string_view from) {
  try {
    return As<JsonObject>(ReadAs<kJsonFlags>(nullptr, std::move(text)));
  } catch (const ShapeError& e) {
    Log::Warning("{0}: {1}", {from, e.what()});
    return nullptr;
  }
}

std::string Serialization::ToText(const Value& object) {
  // A value that is no object comes out as its plain text, so a string gets no JSON quotes.
  return object.ToObject() ? Json::Write(ToJsonValue(object)) : object.ToStr();
}

Value ReflectionUtility::GetFieldValue(const Type* type, std::string_view name, Object* target) {
  // Bases are not searched. A fixed member can be read without an object, any other field needs
  // the target.
  for (const Member& member : type->OwnMembers())
    if (member.name == name && member.IsField() && (member.fixed || target)) return member.read(member.Where(target));
  return {};
}
