// The handler of every event: a receiver with one of its methods, a closure with an owner, or a function of a script.
#pragma once
#include <bit>
#include <functional>
#include <utility>

#include "Engine/Core/Convert.h"
#include "Engine/Core/Texts.h"

using AnyMethod = void (Object::*)();
using Invoker = Value (*)(Object*, AnyMethod, Args&);

// Calls with the arguments as the types that are asked for. Missing ones read as null.
template <class... A, class F>
Value CallTyped(F&& call, Args& args) {
  auto argument = [&]<class P>(size_t i, std::type_identity<P>) -> decltype(auto) {
    if constexpr (std::is_same_v<P, Args&> || std::is_same_v<P, const Args&>)
      return (args);
    else
      return FromValue<std::remove_cvref_t<P>>(i < args.size() ? args[i] : Value());
  };
  return [&]<size_t... I>(std::index_sequence<I...>) -> Value {
    using R = decltype(call(argument(I, std::type_identity<A>())...));
    if constexpr (std::is_void_v<R>) {
      call(argument(I, std::type_identity<A>())...);
      return {};
    } else {
      return ToValue<std::remove_cvref_t<R>>(call(argument(I, std::type_identity<A>())...));
    }
  }(std::index_sequence_for<A...>{});
}

// One invoker for each signature, not for each method.
template <class R, class... A>
Value Invoke(Object* o, AnyMethod method, Args& args) {
  auto m = std::bit_cast<R (Object::*)(A...)>(method);
  return CallTyped<A...>([&](auto&&... a) -> R { return (o->*m)(std::forward<decltype(a)>(a)...); }, args);
}

// Made twice from the same receiver and method it is equal; a closure equals only its own copies. It is skipped once
// its receiver is gone, so it can be kept without care. Handlers have typed parameters: void OnHp(Ref<Role> role, int
// hp), [this](int count) { … }. Only who changes the arguments takes them as Args&.
class GameCallback {
 public:
  GameCallback() = default;
  GameCallback(std::nullptr_t) {}
  template <class T, class C, class R, class... A>
    requires std::is_base_of_v<Object, C>
  GameCallback(T* receiver, R (C::*method)(A...))
      : owner_(static_cast<Object*>(receiver)),
        method_(std::bit_cast<AnyMethod>(static_cast<R (Object::*)(A...)>(method))),
        invoke_(&Invoke<R, A...>) {}
  template <class T, class C, class R, class... A>
    requires std::is_base_of_v<Object, C>
  GameCallback(const Ref<T>& receiver, R (C::*method)(A...)) : GameCallback(receiver.Get(), method) {}
  // A closure that ends with its owner. Without an owner it lives as long as it is kept.
  template <class F>
    requires std::is_class_v<F> && requires { &F::operator(); }
  GameCallback(Object* owner, F f)
      : GameCallback(Weak<Object>(owner), Make<Closure>(Wrap(std::move(f))), &Closure::Run) {}
  // Something that can be called by itself and is its own identity: a function of a script, a wrapper.
  template <class T>
  GameCallback(const Weak<Object>& owner, const Ref<T>& body, Value (T::*method)(Args&))
      : GameCallback(body.Get(), method) {
    body_ = body;
    if (owner.Identity()) owner_ = owner;
  }

  // A method found by name.
  template <class M>
    requires requires(M m) { m.takes; }
  GameCallback(Object* receiver, const M& member) : owner_(receiver), method_(member.method), invoke_(member.invoke) {}

  explicit operator bool() const { return owner_.Get(); }
  const Weak<Object>& Owner() const { return owner_; }

  Value operator()(Args& args) const {
    Object* owner = owner_.Get();
    return owner ? invoke_(body_ ? body_.Get() : owner, method_, args) : Value();
  }
  Value operator()(Args&& args = {}) const { return (*this)(args); }

  friend bool operator==(const GameCallback& a, const GameCallback& b) {
    return a.owner_.Identity() == b.owner_.Identity() && a.method_ == b.method_ && a.invoke_ == b.invoke_ &&
           a.body_ == b.body_;
  }

 private:
  struct Closure : Object {
    explicit Closure(std::function<Value(Args&)> g) : f(std::move(g)) {}
    Value Run(Args& args) { return f(args); }
    std::function<Value(Args&)> f;
  };
  template <class F>
  static std::function<Value(Args&)> Wrap(F f) {
    return Typed(std::move(f), &F::operator());
  }
  template <class F, class R, class... A>
  static std::function<Value(Args&)> Typed(F f, R (F::*)(A...) const) {
    return [f = std::move(f)](Args& args) { return CallTyped<A...>(f, args); };
  }
  template <class F, class R, class... A>
  static std::function<Value(Args&)> Typed(F f, R (F::*)(A...)) {  // one that changes what it keeps
    return [f = std::move(f)](Args& args) mutable { return CallTyped<A...>(f, args); };
  }

  Weak<Object> owner_;
  AnyMethod method_ = nullptr;
  Invoker invoke_ = nullptr;
  Ref<Object> body_;
};
