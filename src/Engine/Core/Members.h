// A class lists its members once, in one line of its .cpp:
//
//   MEMBERS(UIShop, UIWindow, textMoney, list, tab, autoUse, OnTab, OnBtnOk)
//
// at global scope, also for a class of a namespace: MEMBERS(Net::Link, Object, ...) is known as "Net::Link". The base
// must have a line of its own, or what it inherits is not found. The list serves template fields and their listeners,
// buttons, delayed calls by name, JSON mapping and messages. Fields that end in "_" are known without it; a class that
// keeps listed members private says `friend struct MembersOf<UIShop>;`.
#pragma once
#include <span>
#include <typeindex>

#include "Engine/Core/Callback.h"

std::string ClassName(const std::type_info& type);  // with its namespace

template <class T>
Value ReadField(const void* field) {
  return ToValue(*static_cast<const T*>(field));
}
template <class T>
bool WriteField(void* field, const Value& v) {
  return Convert<T>::To(v, *static_cast<T*>(field));
}
template <class T>
struct Reference {
  static constexpr bool (*fits)(Object*) = nullptr;
};
template <class T>
  requires requires { typename T::Target; }
struct Reference<T> {
  static bool Fits(Object* o) { return dynamic_cast<typename T::Target*>(o); }
  static constexpr bool (*fits)(Object*) = &Fits;
};
template <class T>
struct Reference<std::vector<T>> : Reference<T> {};

// What a field of this type looks like in JSON: itself, a list, an object with a member for each key, or an object with
// a member for each field of the class that it refers to.
struct Shape {
  enum Kind : uint8_t { Base, Array, Object, Class };
  enum Needs : uint8_t { Anything, Text, Flag, Whole, Fraction };
  Kind kind;
  Needs needs;                 // of a Base
  const std::type_info* type;  // the class
  const Shape* of;             // what the list or the object holds
};
template <class T>
struct ShapeOf {
  static constexpr Shape::Needs needs = std::is_same_v<T, std::string> ? Shape::Text
                                        : std::is_same_v<T, bool>      ? Shape::Flag
                                        : std::is_integral_v<T>        ? Shape::Whole
                                        : std::is_floating_point_v<T>  ? Shape::Fraction
                                                                       : Shape::Anything;
  static constexpr Shape shape{Shape::Base, needs, &typeid(T), nullptr};
};
template <class T>
  requires requires { typename T::Target; }
struct ShapeOf<T> {
  using Target = typename T::Target;
  static constexpr bool loose =
      std::is_same_v<Target, Object> || std::is_same_v<Target, JsonObject> || std::is_same_v<Target, JsonArray>;
  static constexpr Shape shape{loose ? Shape::Base : Shape::Class, Shape::Anything, &typeid(Target), nullptr};
};
template <class T>
struct ShapeOf<std::vector<T>> {
  static constexpr Shape shape{Shape::Array, Shape::Anything, nullptr, &ShapeOf<T>::shape};
};
template <class T>
struct ShapeOf<OrderedMap<T>> {
  static constexpr Shape shape{Shape::Object, Shape::Anything, nullptr, &ShapeOf<T>::shape};
};

struct Member {
  std::string_view name;
  // A field
  Value (*read)(const void*) = nullptr;
  bool (*write)(void*, const Value&) = nullptr;
  const std::type_info* type = nullptr;
  bool (*fits)(Object*) = nullptr;  // for references and lists of them: could this object stand there?
  const Shape* shape = nullptr;
  ptrdiff_t at = 0;
  bool fixed = false;  // static: `at` is its address
  // A method
  AnyMethod method = nullptr;
  Invoker invoke = nullptr;
  uint8_t takes = 0;  // count of parameters

  template <class T, class C>
    requires(!std::is_function_v<T>)
  Member(std::string_view n, T C::*field)
      : name(Plain(n)),
        read(&ReadField<T>),
        write(&WriteField<T>),
        type(&typeid(T)),
        fits(Reference<T>::fits),
        shape(&ShapeOf<T>::shape),
        at(std::bit_cast<ptrdiff_t>(static_cast<T Object::*>(field))) {}
  template <class T>
  Member(std::string_view n, T* field)
      : name(Plain(n)),
        read(&ReadField<T>),
        write(&WriteField<T>),
        type(&typeid(T)),
        fits(Reference<T>::fits),
        shape(&ShapeOf<T>::shape),
        at(reinterpret_cast<ptrdiff_t>(field)),
        fixed(true) {}
  template <class C, class R, class... A>
  Member(std::string_view n, R (C::*m)(A...))
      : name(n),
        method(std::bit_cast<AnyMethod>(static_cast<R (Object::*)(A...)>(m))),
        invoke(&Invoke<R, A...>),
        takes(sizeof...(A)) {}
  template <class C, class R, class... A>
  Member(std::string_view n, R (C::*m)(A...) const) : Member(n, reinterpret_cast<R (C::*)(A...)>(m)) {}

  void* Where(Object* o) const { return fixed ? reinterpret_cast<void*>(at) : reinterpret_cast<char*>(o) + at; }
  bool IsField() const { return read; }

 private:
  static std::string_view Plain(std::string_view n) { return n.ends_with('_') ? n.substr(0, n.size() - 1) : n; }
};

// A class known by name.
class Type {
 public:
  Type(const char* name, const std::type_info& self, const std::type_info& base, Object* (*make)(),
       std::span<const Member> members);

  static const Type* Named(std::string_view name);  // an error line when two classes have the name
  static const Type* Of(const Object* o) { return Of(typeid(*o)); }
  static const Type* Of(const std::type_info& type);
  static std::vector<const Type*> All();

  std::string_view ClassName() const { return name_; }
  Ref<Object> New() const { return make_ ? make_() : nullptr; }
  bool CanMake() const { return make_; }
  const Type* Base() const { return Of(*base_); }
  std::string BaseName() const { return ::ClassName(*base_); }
  bool Is(const Type* base) const;
  std::span<const Member> OwnMembers() const { return members_; }
  // Its own member or one of its bases, or none.
  const Member* Find(std::string_view name) const;

 private:
  const char* name_;
  const std::type_info* base_;
  Object* (*make_)();
  std::span<const Member> members_;
};

// By name on any object. A method reads as its result without arguments and is written by a call with one.
const Member* FindMember(const Object* o, std::string_view name);
Value GetMember(Object* o, std::string_view name);
bool SetMember(Object* o, std::string_view name, const Value& v);
Value CallMember(Object* o, std::string_view name, Args args = {});
// The method as a callback; empty when there is none.
GameCallback MethodOf(Object* o, std::string_view name);

template <class C>
struct MembersOf;
template <class T>
constexpr Object* (*MakerOf())() {
  if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
    return nullptr;
  else
    return +[]() -> Object* { return new T; };
}

#define MEMBERS_JOIN(a, b) MEMBERS_JOINED(a, b)
#define MEMBERS_JOINED(a, b) a##b
#define MEMBERS_PARENS ()
#define MEMBERS_EXPAND(...) MEMBERS_E3(MEMBERS_E3(MEMBERS_E3(MEMBERS_E3(__VA_ARGS__))))
#define MEMBERS_E3(...) MEMBERS_E2(MEMBERS_E2(MEMBERS_E2(MEMBERS_E2(__VA_ARGS__))))
#define MEMBERS_E2(...) MEMBERS_E1(MEMBERS_E1(MEMBERS_E1(MEMBERS_E1(__VA_ARGS__))))
#define MEMBERS_E1(...) __VA_ARGS__
#define MEMBERS_EACH(C, m, ...) {#m, &C::m}, __VA_OPT__(MEMBERS_AGAIN MEMBERS_PARENS(C, __VA_ARGS__))
#define MEMBERS_AGAIN() MEMBERS_EACH
#define MEMBERS(C, Base, ...)                                                                         \
  template <>                                                                                         \
  struct MembersOf<C> {                                                                               \
    static std::span<const Member> All() {                                                            \
      static const std::vector<Member> all{__VA_OPT__(MEMBERS_EXPAND(MEMBERS_EACH(C, __VA_ARGS__)))}; \
      return all;                                                                                     \
    }                                                                                                 \
  };                                                                                                  \
  static const Type MEMBERS_JOIN(type_, __LINE__){#C, typeid(C), typeid(Base), MakerOf<C>(), MembersOf<C>::All()};

// The usual ones are compiled once, in Members.cpp.
#define MEMBERS_FIELD(EXTERN, T)                   \
  EXTERN template Value ReadField<T>(const void*); \
  EXTERN template bool WriteField<T>(void*, const Value&);
#define MEMBERS_METHOD(EXTERN, ...) EXTERN template Value Invoke<__VA_ARGS__>(Object*, AnyMethod, Args&);
#define MEMBERS_USUAL(EXTERN)                      \
  MEMBERS_FIELD(EXTERN, int)                       \
  MEMBERS_FIELD(EXTERN, int64_t)                   \
  MEMBERS_FIELD(EXTERN, float)                     \
  MEMBERS_FIELD(EXTERN, double)                    \
  MEMBERS_FIELD(EXTERN, bool)                      \
  MEMBERS_FIELD(EXTERN, std::string)               \
  MEMBERS_FIELD(EXTERN, std::vector<std::string>)  \
  MEMBERS_FIELD(EXTERN, std::vector<int>)          \
  MEMBERS_FIELD(EXTERN, Value)                     \
  MEMBERS_METHOD(EXTERN, void)                     \
  MEMBERS_METHOD(EXTERN, void, int)                \
  MEMBERS_METHOD(EXTERN, void, bool)               \
  MEMBERS_METHOD(EXTERN, void, std::string)        \
  MEMBERS_METHOD(EXTERN, void, const std::string&) \
  MEMBERS_METHOD(EXTERN, void, Args&)              \
  MEMBERS_METHOD(EXTERN, int)                      \
  MEMBERS_METHOD(EXTERN, std::string)
MEMBERS_USUAL(extern)
