// Work that goes on over several frames, written as one function:
//
//   Routine UIStory::Tell() {
//     co_await Seconds(2);
//     while (grow) { Grow(); co_await NextFrame(); }
//     co_await Fade();                            // another routine: its end resumes this one in the same step
//     co_await handle;                            // anything that can be waited for
//   }
//   StartRoutine(Tell());                         // on a component; the first step runs at once
//
// A routine is a method of an Object or a plain function and takes its arguments by value, since it outlives its call.
// What it throws is thrown where it is awaited, or logged. It ends with its component and when the object is
// deactivated.
#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "Engine/Core/Value.h"

// Something a routine can wait for.
class Waitable : public Object {
 public:
  virtual bool KeepWaiting() = 0;
};

struct Wait {
  enum Kind { Frame, EndOfFrame, Time, For } kind = Frame;
  double seconds = 0;
  Ref<Waitable> until;
};
inline Wait NextFrame() { return {}; }
inline Wait EndOfFrame() { return {Wait::EndOfFrame, 0, {}}; }
inline Wait Seconds(double s) { return {Wait::Time, s, {}}; }

class Routine {
 public:
  struct promise_type {
    promise_type() = default;
    template <class S, class... A>
    explicit promise_type(S& s, A&...) {
      if constexpr (std::is_base_of_v<Object, S>) self = &s;  // a routine keeps its object
    }
    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    struct Waiting {
      promise_type& p;
      bool await_ready() { return false; }
      void await_suspend(std::coroutine_handle<>) {}
      void await_resume() {
        if (p.error) std::rethrow_exception(std::exchange(p.error, nullptr));
      }
    };
    Waiting await_transform(Wait w) {
      wait = std::move(w);
      return {*this};
    }
    template <class T>
      requires std::is_convertible_v<T*, Waitable*>
    Waiting await_transform(const Ref<T>& w) {
      wait = {Wait::For, 0, w};
      return {*this};
    }
    Waiting await_transform(Routine r) {  // an empty one: go on in the next frame
      if (r)
        child = std::make_unique<Routine>(std::move(r));
      else
        wait = {};
      return {*this};
    }
    // A result on the way: whoever runs this routine for a result may end it here; else it goes on in the next frame.
    Waiting yield_value(Value v) {
      yielded = std::make_unique<Value>(std::move(v));
      wait = {};
      return {*this};
    }

    Ref<Object> self;
    std::exception_ptr error;
    Wait wait;
    std::unique_ptr<Routine> child;
    std::unique_ptr<Value> yielded;
    std::function<bool(const Value&)> taker;  // takes a yielded value and so ends the routine
  };

  Routine(std::nullptr_t = nullptr) {}
  Routine(Routine&& r) noexcept : frame_(std::exchange(r.frame_, nullptr)) {}
  Routine& operator=(Routine r) noexcept {
    std::swap(frame_, r.frame_);
    return *this;
  }
  ~Routine() {
    if (frame_) frame_.destroy();
  }
  explicit operator bool() const { return !!frame_; }

  // Offers every value that the routine yields; it ends at the first that is taken.
  Routine Taking(std::function<bool(const Value&)> taker) && {
    if (frame_) frame_.promise().taker = std::move(taker);
    return std::move(*this);
  }

 private:
  friend class RunningRoutine;
  explicit Routine(std::coroutine_handle<promise_type> f) : frame_(f) {}
  std::coroutine_handle<promise_type> frame_;
};

// Refuses what would dangle: lambdas and parameters by reference.
template <class A>
constexpr bool LivesInRoutine() {
  if constexpr (!std::is_reference_v<A>)
    return true;
  else if constexpr (requires { sizeof(std::remove_reference_t<A>); })
    return std::is_base_of_v<Object, std::remove_reference_t<A>>;
  else
    return false;
}
template <class... A>
struct std::coroutine_traits<Routine, A...> {
  static_assert((LivesInRoutine<A>() && ...),
                "a routine outlives its call: a method or function, its arguments by value");
  using promise_type = Routine::promise_type;
};

// A started routine with all that it waits for.
class RunningRoutine : public Waitable {
 public:
  RunningRoutine(Object* owner, Routine r, std::string name);

  bool Running() const { return !stack_.empty(); }
  bool KeepWaiting() override { return Running(); }
  // Ends it, innermost first; also from inside.
  void Stop();
  const std::string& Name() const { return name_; }

  // For the main loop.
  void Step();
  bool Due(bool endOfFrame) const;
  static void StepAll(bool endOfFrame);
  void Begin();  // the first step
  // For an owner that is no component: it ends only with that.
  static Ref<RunningRoutine> Start(Object* owner, Routine r, std::string name);
  static size_t Count();

 private:
  void Ended(std::exception_ptr error);
  Weak<Object> owner_;
  std::string name_;
  std::vector<Routine> stack_;
  Wait wait_;
  double until_ = 0;
  int64_t waitingSince_ = -1;
  bool stepping_ = false, stopped_ = false;
};
