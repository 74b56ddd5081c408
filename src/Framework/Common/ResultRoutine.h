// Runs a routine for a result: the first value of exactly type T that it yields ends it. What it throws is kept, and
// thrown by whoever asks for the value.
#pragma once
#include "Engine/Core/Convert.h"
#include "Engine/Scene/Component.h"

template <class T>
class ResultRoutine : public Object {
 public:
  Routine Run(Routine routine) {
    try {
      co_await std::move(routine).Taking([this](const ::Value& v) { return Take(v); });
    } catch (...) {
      error = std::current_exception();
    }
  }
  const T& Value() const {
    if (error) std::rethrow_exception(error);
    return value;
  }

  T value{};
  std::exception_ptr error;
  Ref<RunningRoutine> routineHandle;

 private:
  bool Take(const ::Value& v) {
    if constexpr (std::is_same_v<T, ::Value>) {
      return false;  // no value is of the most general kind
    } else if constexpr (requires { typename T::Target; }) {
      Object* o = v.ToObject();
      if (!o || typeid(*o) != typeid(typename T::Target)) return false;
    } else if (v.Type() != ::Value(T{}).Type()) {
      return false;
    }
    return Convert<T>::To(v, value);
  }
};

namespace RoutineUtil {
template <class T>
Ref<ResultRoutine<T>> StartResultRoutine(Component* on, Routine routine) {
  auto run = Make<ResultRoutine<T>>();
  run->routineHandle = on->StartRoutine(run->Run(std::move(routine)));
  return run;
}
}  // namespace RoutineUtil
