// What scripts see of a class: its members under the names that scripts use, each with the forms in which it can be
// called and the defaults of its last arguments. One list for each class, in the .cpp that knows it:
//
//   const auto& forScripts = ScriptClass::Of<ModSystem>("ModSystem", "IEventEmitter")
//                                .Method("get", &ModSystem::get, {false})       // the last argument may be left out
//                                .Method("add", [](ModSystem& s, std::string url) { return s.add(url); })
//                                .Read("version", [](ModSystem& s) { return s.version; })
//                                .Field("needRestart", &ModSystem::needRestart)
//                                .Static("instance", [] { return ModSystem::instance; });
//
// The types of the C++ parameters say what fits: numbers, texts, flags, arrays, functions, objects. The same name twice
// gives a member two forms, and the first that fits is called. A call that fits none is an error of the script.
#pragma once
#include <functional>

#include "Engine/Core/Callback.h"

// An id that scripts write as a number or as a text.
struct ScriptId : std::string {
  using std::string::string;
  ScriptId() = default;
  ScriptId(std::string id) : std::string(std::move(id)) {}
};
template <>
struct Convert<ScriptId> {
  static Value From(const ScriptId& id) { return Value(static_cast<const std::string&>(id)); }
  static bool To(const Value& v, ScriptId& to) { return to = v.ToStr(), true; }
};

struct ScriptForm {
  enum Type : uint8_t { Anything, Number, Text, Flag, List, Function, Id, Held };
  std::vector<Type> takes;
  Args defaults;      // of the last arguments
  bool rest = false;  // takes whatever else comes
  std::function<Value(Object* self, Args& args)> run;
};

class ScriptClass {
 public:
  enum Kind : uint8_t { Call, Get, Set };
  struct Member {
    std::string name;
    Kind kind;
    bool ofClass;  // not of its objects
    const ScriptClass* owner;
    std::vector<ScriptForm> forms;
  };

  template <class C>
  static ScriptClass& Of(const char* name, const char* base = "") {
    return Add(name, base, [](Object* o) -> bool { return dynamic_cast<C*>(o); });
  }
  // Functions that need no object. They are also known without the name of the class.
  static ScriptClass& Globals(const char* name) { return Add(name, "", nullptr); }
  static const std::vector<std::unique_ptr<ScriptClass>>& All();

  // Of an object. The function is a method, or takes the object as its first parameter.
  template <class F>
  ScriptClass& Method(const char* name, F f, Args defaults = {}) {
    return AddForm(name, Call, false, FormOf(f, std::move(defaults)));
  }
  template <class F>
  ScriptClass& Read(const char* name, F f) {
    return AddForm(name, Get, false, FormOf(f));
  }
  template <class F>
  ScriptClass& Write(const char* name, F f) {
    return AddForm(name, Set, false, FormOf(f));
  }
  template <class C, class T>
  ScriptClass& Field(const char* name, T C::*field) {
    return Read(name, [field](C& c) -> T { return c.*field; }).Write(name, [field](C& c, T value) {
      c.*field = value;
    });
  }
  // Of the class itself.
  template <class F>
  ScriptClass& Static(const char* name, F f, Args defaults = {}) {
    return AddForm(name, Call, true, StaticFormOf(f, std::move(defaults)));
  }
  template <class F>
  ScriptClass& StaticRead(const char* name, F f) {
    return AddForm(name, Get, true, StaticFormOf(f));
  }
  template <class F>
  ScriptClass& StaticWrite(const char* name, F f) {
    return AddForm(name, Set, true, StaticFormOf(f));
  }
  // What `new` makes; scripts can make none of a class without it.
  template <class F>
  ScriptClass& New(F f, Args defaults = {}) {
    return AddForm("", Call, true, StaticFormOf(f, std::move(defaults)));
  }

  bool Is(const ScriptClass* other) const {
    for (const ScriptClass* c = this; c; c = c->base)
      if (c == other) return true;
    return false;
  }

  std::string name, baseName;
  const ScriptClass* base = nullptr;  // known once all are listed
  bool (*fits)(Object*);              // none: there are no objects of it
  std::vector<std::unique_ptr<Member>> members;

 private:
  static ScriptClass& Add(const char* name, const char* base, bool (*fits)(Object*));
  ScriptClass& AddForm(const char* name, Kind kind, bool ofClass, ScriptForm form);

  template <class T>
  static constexpr ScriptForm::Type TypeOf();
  template <class C>
  static C& Self(Object* o) {
    if constexpr (std::is_base_of_v<Object, C>)
      return static_cast<C&>(*o);
    else
      return dynamic_cast<C&>(*o);
  }

  template <class C, class R, class... A, class F>
  static ScriptForm Make(F f, Args defaults);
  template <class C, class R, class... A>
  static ScriptForm FormOf(R (C::*method)(A...), Args defaults = {}) {
    return Make<C, R, A...>([method](C& c, A... a) -> R { return (c.*method)(std::forward<A>(a)...); },
                            std::move(defaults));
  }
  template <class C, class R, class... A>
  static ScriptForm FormOf(R (C::*method)(A...) const, Args defaults = {}) {
    return Make<C, R, A...>([method](C& c, A... a) -> R { return (c.*method)(std::forward<A>(a)...); },
                            std::move(defaults));
  }
  template <class C, class R, class... A>
  static ScriptForm FormOf(R (*f)(C&, A...), Args defaults = {}) {
    return Make<C, R, A...>(f, std::move(defaults));
  }
  template <class F>
  static ScriptForm FormOf(F f, Args defaults = {}) {
    return OfLambda(f, &F::operator(), std::move(defaults));
  }
  template <class F, class R, class C, class... A>
  static ScriptForm OfLambda(F f, R (F::*)(C&, A...) const, Args defaults) {
    return Make<C, R, A...>(f, std::move(defaults));
  }

  template <class R, class... A>
  static ScriptForm StaticFormOf(R (*f)(A...), Args defaults = {}) {
    return Make<void, R, A...>(f, std::move(defaults));
  }
  template <class F>
  static ScriptForm StaticFormOf(F f, Args defaults = {}) {
    return OfStatic(f, &F::operator(), std::move(defaults));
  }
  template <class F, class R, class... A>
  static ScriptForm OfStatic(F f, R (F::*)(A...) const, Args defaults) {
    return Make<void, R, A...>(f, std::move(defaults));
  }
};

class ScriptFunction;

template <class T>
constexpr ScriptForm::Type ScriptClass::TypeOf() {
  if constexpr (std::is_same_v<T, bool>)
    return ScriptForm::Flag;
  else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
    return ScriptForm::Number;
  else if constexpr (std::is_same_v<T, std::string>)
    return ScriptForm::Text;
  else if constexpr (std::is_same_v<T, ScriptId>)
    return ScriptForm::Id;
  else if constexpr (std::is_same_v<T, Value>)
    return ScriptForm::Anything;
  else if constexpr (std::is_same_v<T, Ref<ScriptFunction>>)
    return ScriptForm::Function;
  else if constexpr (std::is_same_v<T, Ref<JsonObject>>)
    return ScriptForm::Anything;
  else if constexpr (std::is_same_v<T, Ref<JsonArray>>)
    return ScriptForm::List;
  else if constexpr (requires { typename T::Target; })
    return ScriptForm::Held;
  else
    return ScriptForm::List;
}

template <class C, class R, class... A, class F>
ScriptForm ScriptClass::Make(F f, Args defaults) {
  ScriptForm form;
  form.defaults = std::move(defaults);
  constexpr bool takesArgs = sizeof...(A) > 0 && (std::is_same_v<A, Args&> || ...);  // the list of all, as its last
  if constexpr (takesArgs)
    form.rest = true;
  else
    form.takes = {TypeOf<std::remove_cvref_t<A>>()...};
  form.run = [f](Object* self, Args& args) -> Value {
    const auto argument = [&]<class P>(size_t i, std::type_identity<P>) -> decltype(auto) {
      if constexpr (std::is_same_v<P, Args&>)
        return (args);
      else
        return FromValue<std::remove_cvref_t<P>>(i < args.size() ? args[i] : Value());
    };
    const auto call = [&]<size_t... I>(std::index_sequence<I...>) -> decltype(auto) {
      if constexpr (std::is_void_v<C>)
        return f(argument(I, std::type_identity<A>())...);
      else
        return f(Self<C>(self), argument(I, std::type_identity<A>())...);
    };
    if constexpr (std::is_void_v<R>) {
      call(std::index_sequence_for<A...>{});
      return {};
    } else {
      return ToValue<std::remove_cvref_t<R>>(call(std::index_sequence_for<A...>{}));
    }
  };
  return form;
}
