// What relays hand pointer events to: a method of a component, which is skipped once that is gone.
//
//   pointer->onPointerDown = {this, &ButtonCtrl::OnPointerDown};
#pragma once
#include "Engine/Scene/PointerData.h"

template <class Result>
class RelayCallback {
 public:
  RelayCallback() = default;
  template <class T, class C>
  RelayCallback(T* receiver, Result (C::*method)(PointerData&))
      : owner_(receiver), call_([=](PointerData& data) { return (receiver->*method)(data); }) {}
  template <class F>
    requires std::is_invocable_r_v<Result, F, PointerData&>
  RelayCallback(Object* owner, F f) : owner_(owner), call_(std::move(f)) {}

  explicit operator bool() const { return owner_ && call_; }
  Result operator()(PointerData& data) const { return call_(data); }

 private:
  Weak<Object> owner_;
  std::function<Result(PointerData&)> call_;
};

using PointerCallback = RelayCallback<void>;
using PointerPredicate = RelayCallback<bool>;
using DragTargetGetter = RelayCallback<SceneObject*>;
using AxisEventCallback = PointerCallback;  // the data hold the direction
using BaseEventCallback = PointerCallback;
