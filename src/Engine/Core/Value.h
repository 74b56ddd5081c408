// One loose value: what table cells, records, event arguments, messages and scripts carry.
#pragma once
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

#include "Engine/Core/Object.h"

struct Name;

// A text that is never changed and shared by all who copy it. One pointer wide; the empty text needs no memory.
class SharedText {
 public:
  SharedText() = default;
  explicit SharedText(std::string_view text);
  SharedText(const SharedText& t) : t_(t.t_) {
    if (t_) ++t_->refs;
  }
  SharedText(SharedText&& t) noexcept : t_(std::exchange(t.t_, nullptr)) {}
  SharedText& operator=(SharedText t) noexcept {
    std::swap(t_, t.t_);
    return *this;
  }
  ~SharedText() {
    if (t_ && --t_->refs == 0) free(t_);
  }
  std::string_view View() const { return t_ ? std::string_view(reinterpret_cast<char*>(t_ + 1), t_->size) : ""; }
  operator std::string_view() const { return View(); }
  std::string Str() const { return std::string(View()); }

 private:
  friend class Value;
  struct Letters {
    uint32_t refs, size;
  };
  Letters* t_ = nullptr;
};

class Value {
 public:
  enum Kind : uint8_t { Null, Bool, Int, Float, Text, Held };

  Value() = default;
  Value(std::nullptr_t) {}
  template <class T>  // nothing that merely converts: a pointer to a class not yet defined would read as true
    requires std::is_same_v<T, bool>
  Value(T b) : kind_(Bool), int_(b) {}
  template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>
  Value(T i) : kind_(Int), int_(static_cast<int64_t>(i)) {}
  Value(double d) : kind_(Float), float_(d) {}
  Value(float f);  // by its shortest decimal text: 0.1f is 0.1
  Value(SharedText t) : kind_(Text), text_(std::exchange(t.t_, nullptr)) {}
  Value(std::string_view s) : Value(SharedText(s)) {}
  Value(const std::string& s) : Value(std::string_view(s)) {}
  Value(const char* s) : Value(std::string_view(s)) {}
  Value(Object* o) : kind_(o ? Held : Null), object_(o) {
    if (o) o->Hold();
  }
  template <class T>
  Value(Found<T> f) : Value(static_cast<Object*>(f.Get())) {}
  template <class T>
  Value(const Ref<T>& r) : Value(static_cast<Object*>(r.Get())) {}
  template <class T>
  Value(const Weak<T>& w) : Value(static_cast<Object*>(w.Get())) {}
  Value(const Value& v) : kind_(v.kind_), int_(v.int_) {
    if (kind_ == Text && text_) ++text_->refs;
    if (kind_ == Held) object_->Hold();
  }
  Value(Value&& v) noexcept : kind_(std::exchange(v.kind_, Null)), int_(v.int_) {}
  Value& operator=(Value v) noexcept {
    std::swap(kind_, v.kind_);
    std::swap(int_, v.int_);
    return *this;
  }
  ~Value() {
    if (kind_ == Text) AsShared();
    if (kind_ == Held) object_->Drop();
  }

  Kind Type() const { return kind_; }
  bool IsNull() const { return kind_ == Null; }
  bool IsText() const { return kind_ == Text; }
  bool IsNumber() const { return kind_ == Int || kind_ == Float; }

  // Lenient readings: what does not read as the asked kind gives 0, false or "". A text is a whole number only when it
  // is nothing else ("3.5" gives 0), while the number 3.5 is rounded, halves to the even neighbour.
  int ToInt() const { return kind_ == Int && int_ == static_cast<int>(int_) ? static_cast<int>(int_) : ReadInt(); }
  int64_t ToLong() const;
  uint64_t ToULong() const;
  double ToDouble() const;
  float ToFloat() const { return static_cast<float>(ToDouble()); }
  bool ToBool() const;
  std::string ToStr() const;
  // The text itself without a copy; empty for everything that is no text. Ends with the value.
  std::string_view View() const {
    return kind_ == Text && text_ ? std::string_view(reinterpret_cast<char*>(text_ + 1), text_->size) : "";
  }
  Object* ToObject() const { return kind_ == Held && !object_->Destroyed() ? object_ : nullptr; }
  template <class T>
  Ref<T> To() const {
    return dynamic_cast<T*>(ToObject());
  }

  // Members of a held JSON object, elements of a held JSON array; null when there is none. Chains never fail.
  Value operator[](const Name& name) const;
  Value At(size_t index) const;

  // Same kind of thing and equal: numbers by value, texts by letters, objects by identity.
  friend bool operator==(const Value& a, const Value& b);

 private:
  SharedText AsShared() {  // takes the text over, so that its end releases it
    SharedText t;
    t.t_ = std::exchange(text_, nullptr);
    return t;
  }
  int ReadInt() const;
  Kind kind_ = Null;
  union {
    int64_t int_ = 0;
    double float_;
    SharedText::Letters* text_;
    Object* object_;
  };
};
static_assert(sizeof(Value) == 16);
