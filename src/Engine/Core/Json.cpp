#include "Engine/Core/Json.h"

#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/reader.h>

#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"

namespace {
// Builds our values while the text is read. What an object or array holds is collected first, so that it is made in its
// final size. Key texts are shared within one document: rows repeat their columns. Those of the outermost object, the
// ids of rows, come only once.
class Builder {
 public:
  bool Null() { return Put({}); }
  bool Bool(bool b) { return Put(b); }
  bool Int(int i) { return Put(i); }
  bool Uint(unsigned i) { return Put(i); }
  bool Int64(int64_t i) { return Put(i); }
  bool Uint64(uint64_t i) { return i <= INT64_MAX ? Put(static_cast<int64_t>(i)) : Put(static_cast<double>(i)); }
  bool Double(double d) { return Put(d); }
  bool RawNumber(const char*, unsigned, bool) { return false; }
  bool String(const char* s, unsigned size, bool) { return Put(Value(std::string_view(s, size))); }
  bool Key(const char* s, unsigned size, bool) {
    const std::string_view text(s, size);
    if (depth_ == 1) {
      names_.emplace_back(text);
      return true;
    }
    SharedText& shared = keys_[Name(text)];
    if (shared.View().empty()) shared = SharedText(text);
    names_.push_back(shared);
    return true;
  }
  bool StartObject() { return ++depth_ <= kDeepest; }
  bool EndObject(unsigned count) {
    --depth_;
    auto object = Make<JsonObject>();
    object->Reserve(count);
    for (size_t i = count; i; --i) object->Set(names_[names_.size() - i], std::move(values_[values_.size() - i]));
    names_.resize(names_.size() - count);
    return Close(count, object);
  }
  bool StartArray() { return ++depth_ <= kDeepest; }
  bool EndArray(unsigned count) {
    --depth_;
    auto first = std::make_move_iterator(values_.end() - count);
    return Close(count, Make<JsonArray>(std::vector<Value>(first, std::make_move_iterator(values_.end()))));
  }

  Value Result() { return std::move(values_.back()); }

 private:
  bool Put(Value v) {
    values_.push_back(std::move(v));
    return true;
  }
  bool Close(unsigned count, Value whole) {
    values_.resize(values_.size() - count);
    return Put(std::move(whole));
  }
  std::vector<Value> values_;  // what is still without its object or array
  std::vector<SharedText> names_;
  OrderedMap<SharedText> keys_;
  static constexpr int kDeepest = 500;  // reading, writing and copying need stack for each level
  int depth_ = 0;
};

template <class Writer>
void WriteValue(Writer& w, const Value& v) {
  switch (v.Type()) {
    case Value::Null: w.Null(); return;
    case Value::Bool: w.Bool(v.ToBool()); return;
    case Value::Int: w.Int64(v.ToLong()); return;
    case Value::Float: {
      double d = v.ToDouble();
      if (!std::isfinite(d)) return void(w.Null());
      std::string s = NumberText(d);
      if (s.find_first_of(".e") == s.npos) s += ".0";  // stays a float when it is read back
      w.RawValue(s.data(), s.size(), rapidjson::kNumberType);
      return;
    }
    case Value::Text: w.String(v.View().data(), static_cast<unsigned>(v.View().size())); return;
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
    std::string s = v.ToStr();
    w.String(s.data(), static_cast<unsigned>(s.size()));
  }
}
}  // namespace

Ref<JsonObject> JsonObject::Copy() const {
  auto copy = Make<JsonObject>();
  copy->members_ = members_;
  copy->obscured_ = obscured_;
  return copy;
}

std::string JsonObject::ToText() const { return Json::Write(const_cast<JsonObject*>(this)); }
std::string JsonArray::ToText() const { return Json::Write(const_cast<JsonArray*>(this)); }

Value JsonObject::Reveal(const Name& name) const {
  const Value* v = reveal ? members_.Find("#" + std::string(name.text)) : nullptr;
  return v ? Value(reveal(v->ToStr())) : members_.Get(name);
}

Value Json::Parse(std::string_view text, std::string_view from) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  Builder builder;
  rapidjson::Reader reader;
  rapidjson::MemoryStream stream(text.data(), text.size());
  constexpr auto kFlags = rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag |
                          rapidjson::kParseValidateEncodingFlag | rapidjson::kParseFullPrecisionFlag;
  if (auto result = reader.Parse<kFlags>(stream, builder); !result) {
    size_t at = std::min(result.Offset(), text.size());
    auto line = 1 + std::count(text.begin(), text.begin() + static_cast<ptrdiff_t>(at), '\n');
    Log::Error("{0}, line {1}: {2}",
               {from.empty() ? "JSON text" : from, line, rapidjson::GetParseError_En(result.Code())});
    return {};
  }
  return builder.Result();
}

Ref<JsonObject> Json::ParseObject(std::string_view text, std::string_view from) {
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
    for (auto [key, member] : o->Each()) copy->Set(key, DeepCopy(member));
    return copy;
  }
  if (auto a = value.To<JsonArray>()) {
    auto copy = Make<JsonArray>();
    for (const Value& item : *a) copy->Add(DeepCopy(item));
    return copy;
  }
  return value;
}
