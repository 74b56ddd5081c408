// Reads JSON piece by piece, for whoever needs no JsonObject of it. What a handler says false to ends the reading.
#pragma once
#include <rapidjson/reader.h>

#include "Engine/Core/Json.h"
#include "Engine/Core/Texts.h"

// Reading, writing and copying need stack for each level: a handler goes no deeper.
constexpr int kDeepestJson = 500;

// Comments and a last comma are allowed, since people write these files. Programs write neither.
constexpr unsigned kJsonFlags =
    rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag | rapidjson::kParseFullPrecisionFlag;

// Takes the text for itself, since reading in place is twice as fast.
template <unsigned flags = kJsonFlags, class Handler>
rapidjson::ParseResult ReadJson(std::string text, Handler& handler) {
  if (const size_t valid = ValidLength(text); valid < text.size())
    return {rapidjson::kParseErrorStringInvalidEncoding, valid};
  const size_t mark = text.starts_with("\xEF\xBB\xBF") ? 3 : 0;
  rapidjson::Reader reader;
  rapidjson::InsituStringStream stream(text.data() + mark);
  const auto result = reader.Parse<flags | rapidjson::kParseInsituFlag>(stream, handler);
  // The reader takes a zero byte for the end.
  if (result && mark + stream.Tell() < text.size())
    return {rapidjson::kParseErrorDocumentRootNotSingular, mark + stream.Tell()};
  return result;
}

// Only as far as the handler wants.
template <class Handler>
void SkimJson(std::string_view text, Handler& handler) {
  rapidjson::Reader reader;
  rapidjson::MemoryStream stream(text.data(), text.size());
  reader.Parse<kJsonFlags | rapidjson::kParseValidateEncodingFlag>(stream, handler);
}

// The part of a handler that is the same for all: whatever is neither object nor array comes as a value to its `Put`.
template <class Handler>
class JsonValues {
 public:
  bool Null() { return Put({}); }
  bool Bool(bool b) { return Put(b); }
  bool Int(int i) { return Put(i); }
  bool Uint(unsigned i) { return Put(i); }
  bool Int64(int64_t i) { return Put(i); }
  bool Uint64(uint64_t i) { return i <= INT64_MAX ? Put(static_cast<int64_t>(i)) : Put(static_cast<double>(i)); }
  bool Double(double d) { return Put(d); }
  bool RawNumber(const char*, unsigned, bool) { return false; }
  bool String(const char* s, unsigned size, bool) { return Put(std::string_view(s, size)); }

 private:
  bool Put(Value v) { return static_cast<Handler*>(this)->Put(std::move(v)); }
};

// Builds our values while the text is read. What an object or array holds is collected first, so that it is made in its
// final size. Key texts are shared within one document: rows repeat their columns. Those of the outermost object, the
// ids of rows, come only once.
class JsonBuilder : public JsonValues<JsonBuilder> {
 public:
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
  bool StartObject() { return ++depth_ <= kDeepestJson; }
  bool EndObject(unsigned count) {
    --depth_;
    auto object = Make<JsonObject>();
    object->Reserve(count);
    for (size_t i = count; i; --i) object->Set(names_[names_.size() - i], std::move(values_[values_.size() - i]));
    names_.resize(names_.size() - count);
    return Close(count, object);
  }
  bool StartArray() { return ++depth_ <= kDeepestJson; }
  bool EndArray(unsigned count) {
    --depth_;
    auto first = std::make_move_iterator(values_.end() - count);
    return Close(count, Make<JsonArray>(std::vector<Value>(first, std::make_move_iterator(values_.end()))));
  }

  bool Put(Value v) {
    values_.push_back(std::move(v));
    return true;
  }

  bool IsInside() const { return depth_ > 0; }  // of an object or array that has not ended
  Value Result() {
    Value whole = std::move(values_.back());
    values_.pop_back();
    return whole;
  }

 private:
  bool Close(unsigned count, Value whole) {
    values_.resize(values_.size() - count);
    return Put(std::move(whole));
  }
  std::vector<Value> values_;  // what is still without its object or array
  std::vector<SharedText> names_;
  OrderedMap<SharedText> keys_;
  int depth_ = 0;
};
