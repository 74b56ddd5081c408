/*
 * Turns values into JSON text and back, and copies them. Parse lets ReadJson feed a JsonBuilder
 * and takes the finished value from it. Write walks the value with WriteValue, which serves the
 * compact and the indented writer alike, and ToText of objects and arrays ends there too. Members
 * are written as they are stored, so an obscured one keeps its "#" name and its obscured text.
 */
#include "Engine/Core/Json.h"

#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>

#include <cmath>

#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"

namespace {
// Calls itself for members and items, so an object or array must not contain itself, directly or
// through others.
template <class Writer>
void WriteValue(Writer& w, const Value& v) {
  switch (v.Type()) {
    case Value::Null: w.Null(); return;
    case Value::Bool: w.Bool(v.ToBool()); return;
    case Value::Int: w.Int64(v.ToLong()); return;
    case Value::Float: {
      double d = v.ToDouble();
      // JSON has no notation for NaN or infinity, so they are written as null.
      if (!std::isfinite(d)) return void(w.Null());
      std::string s = NumberText(d);
      if (s.find_first_of(".e") == s.npos) s += ".0";  // stays a float when it is read back
      // Written raw, so that the digits stay those of NumberText and not the writer's own.
      w.RawValue(s.data(), s.size(), rapidjson::kNumberType);
      return;
    }
    case Value::Text: w.String(v.View().data(), static_cast<unsigned>(v.View().size())); return;
    // What is held may be an object, an array or something else; the casts below tell them apart.
    case Value::Held: break;
  }
  if (auto o = v.To<JsonObject>()) {
    w.StartObject();
    for (auto& [key, member] : o->Each()) {
      w.Key(key.View().data(), static_cast<unsigned>(key.View().size()));
      WriteValue(w, member);
    }
    w.EndObject();
  } else if (auto a = v.To<JsonArray>()) {
    w.StartArray();
    for (const Value& item : *a) WriteValue(w, item);
    w.EndArray();
  } else {
    // Any other object is written as a string, so reading it back gives text and not the object.
    std::string s = v.ToStr();
    w.String(s.data(), static_cast<unsigned>(s.size()));
  }
}
}  // namespace

Ref<JsonObject> JsonObject::Copy() const {
  auto copy = Make<JsonObject>();
  copy->members_ = members_;
  // Without the flag, Get on the copy would no longer find "#hp" under the name "hp".
  copy->obscured_ = obscured_;
  return copy;
}

std::string JsonObject::ToText() const { return Json::Write(const_cast<JsonObject*>(this)); }
std::string JsonArray::ToText() const { return Json::Write(const_cast<JsonArray*>(this)); }

Value JsonObject::Reveal(const Name& name) const {
  // For "hp" the stored "#hp" comes first. The plain member is used when there is none or when no
  // reveal function is set.
  const Value* v = reveal ? members_.Find("#" + std::string(name.text)) : nullptr;
  return v ? Value(reveal(v->ToStr())) : members_.Get(name);
}

Value Json::Parse(std::string_view text, std::string_view from) {
  JsonBuilder builder;
  if (auto result = ReadJson(std::string(text), builder); !result) {
    size_t at = std::min(result.Offset(), text.size());
    auto line = 1 + std::count(text.begin(), text.begin() + static_cast<ptrdiff_t>(at), '\n');
    Log::Error("{0}, line {1}: {2}",
               {from.empty() ? "JSON text" : from, line, rapidjson::GetParseError_En(result.Code())});
    return {};
  }
  return builder.Result();
}

Ref<JsonObject> Json::ParseObject(std::string_view text, std::string_view from) {
  // Well-formed text whose outermost value is no object gives an empty reference too.
  return Parse(text, from).To<JsonObject>();
}

std::string Json::Write(const Value& value, int indent) {
  rapidjson::StringBuffer out;
  if (indent > 0) {
    rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(out);
    writer.SetIndent(' ', static_cast<unsigned>(indent));
    WriteValue(writer, value);
  } else {
    rapidjson::Writer<rapidjson::StringBuffer> writer(out);
    WriteValue(writer, value);
  }
  return {out.GetString(), out.GetSize()};
}

Value Json::DeepCopy(const Value& value) {
  if (auto o = value.To<JsonObject>()) {
    auto copy = Make<JsonObject>();
    // Goes through Set, which marks the copy as obscured again when a name starts with "#".
    for (auto [key, member] : o->Each()) copy->Set(key, DeepCopy(member));
    return copy;
  }
  if (auto a = value.To<JsonArray>()) {
    auto copy = Make<JsonArray>();
    for (const Value& item : *a) copy->Add(DeepCopy(item));
    return copy;
  }
  // Numbers and text need no deeper copy. An object of another class is not duplicated: the copy
  // refers to the same one.
  return value;
}
