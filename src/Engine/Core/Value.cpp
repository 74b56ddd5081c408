#include "Engine/Core/Value.h"

#include <cmath>
#include <cstdlib>
#include <new>

#include "Engine/Core/Json.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Texts.h"

// The letters lie right behind the counter in one block, without a closing zero, so they must be
// read together with their size.
SharedText::SharedText(std::string_view text) {
  if (text.empty()) return;
  t_ = static_cast<Letters*>(malloc(sizeof(Letters) + text.size()));
  if (!t_) throw std::bad_alloc();
  t_->refs = 1;
  t_->size = static_cast<uint32_t>(text.size());
  memcpy(t_ + 1, text.data(), text.size());
}

Value::Value(float f) : kind_(Float), float_(Widen(f)) {}

int64_t Value::ToLong() const {
  switch (kind_) {
    case Bool:
    case Int: return int_;
    case Float: {
      if (std::isnan(float_)) return 0;
      // This is 2^63, the first double too large for int64_t. Casting it would be undefined, while
      // -2^63 itself still fits.
      constexpr double kEnd = 9223372036854775808.0;
      return float_ >= kEnd ? INT64_MAX : float_ < -kEnd ? INT64_MIN : static_cast<int64_t>(RoundEven(float_));
    }
    case Text: return ParseWhole(View()).value_or(0);
    default: return 0;
  }
}

int Value::ReadInt() const {
  int64_t x = ToLong();
  // The text "3000000000" gives 0, but the number 3000000000 is clamped.
  if (kind_ == Text && x != ClampToInt(x)) return 0;  // not the text of a 32-bit number
  return ClampToInt(x);
}

uint64_t Value::ToULong() const {
  return kind_ == Text ? ParseUnsigned(View()).value_or(0) : static_cast<uint64_t>(ToLong());
}

double Value::ToDouble() const {
  switch (kind_) {
    case Float: return float_;
    case Text: return ParseNumber(View()).value_or(0);
    default: return static_cast<double>(ToLong());
  }
}

bool Value::ToBool() const {
  switch (kind_) {
    case Float: return float_ != 0;
    case Text: return Lower(Trimmed(View())) == "true";
    case Held: return ToObject();
    case Null: return false;  // also when it was moved away
    default: return int_ != 0;
  }
}

std::string Value::ToStr() const {
  switch (kind_) {
    case Bool: return int_ ? "True" : "False";
    case Int: return NumberText(int_);
    case Float: return NumberText(float_);
    case Text: return std::string(View());
    case Held: return object_->ToText();
    default: return {};
  }
}

Value Value::operator[](const Name& name) const {
  auto* o = dynamic_cast<JsonObject*>(ToObject());
  return o ? o->Get(name) : Value();
}

Value Value::At(size_t index) const {
  auto* a = dynamic_cast<JsonArray*>(ToObject());
  return a && index < a->Size() ? a->items[index] : Value();
}

bool operator==(const Value& a, const Value& b) {
  // Int 2 equals Float 2.0, while Bool true never equals Int 1, as Bool is no number here.
  if (a.IsNumber() && b.IsNumber() && a.kind_ != b.kind_) return a.ToDouble() == b.ToDouble();
  if (a.kind_ != b.kind_) return false;
  switch (a.kind_) {
    case Value::Null: return true;
    case Value::Float: return a.float_ == b.float_;
    case Value::Text: return a.View() == b.View();
    case Value::Held: return a.object_ == b.object_;
    default: return a.int_ == b.int_;
  }
}
