// The root of everything that can be held by others, receive an event or travel in an event's arguments.
//
// Ref<T> holds an object, Weak<T> observes it. What nobody holds any more is freed at the end of the frame, not at
// once: a thing may leave its owner inside its own method and go on running. Both read as none once the object is
// destroyed, and `->` on an empty one throws NullObject, since the game recovers from failures but not from a crash.
#pragma once
#include <cassert>
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

struct NullObject : std::runtime_error {
  using runtime_error::runtime_error;
};

// True on the thread that runs the game; reference counts are not made for any other.
inline constinit thread_local char ownThread = 0;   // every thread has one at another address
inline constinit const char* mainThread = nullptr;  // that of the thread which started the program
inline bool OnMainThread() { return mainThread == &ownThread || !mainThread; }

class Object {
 public:
  Object() = default;
  Object(const Object&) : Object() {}
  Object& operator=(const Object&) { return *this; }
  virtual ~Object();

  // How the object reads inside a text; its class name unless it knows better.
  virtual std::string ToText() const;

  // False from the moment nobody holds it any more, also while its own method still runs: whoever removes himself and
  // goes on to use callbacks or Weak references to himself takes a Ref to himself first. True while it is being
  // constructed.
  bool Alive() const { return (refs_ > 0 || !queued_) && !destroyed_; }
  bool Destroyed() const { return destroyed_; }
  // From now on every reference reads as none; the memory stays until the end of the frame.
  void MarkDestroyed() { destroyed_ = true; }

  // Frees what nobody holds any more, and returns how many that were. The main loop calls it at the end of a frame.
  static size_t FreeUnheld();

  // The rest serves Ref and Weak.
  struct Cell {  // outlives the object while anybody observes it; its address is the object's identity
    Object* object;
    uint32_t pins;
  };
  Cell* Observe();
  static void Unpin(Cell* cell) {
    if (--cell->pins == 0) delete cell;
  }
  void Hold() {
    assert(OnMainThread());
    ++refs_;
  }
  void Drop() {
    assert(OnMainThread());
    if (--refs_ == 0 && !queued_) Queue();
  }

 private:
  void Queue();

  uint32_t refs_ = 0;
  bool destroyed_ = false;
  bool queued_ = false;  // waits for the end of the frame, until it is held again or freed
  Cell* cell_ = nullptr;
};

[[noreturn]] void ThrowNullObject(const std::type_info& type);

template <class T>
T* Checked(T* p) {
  if (!p) [[unlikely]]
    ThrowNullObject(typeid(T));
  return p;
}

// What a search found, perhaps nothing. It keeps nothing alive, so it is for the moment; `->` on an empty one throws.
template <class T>
class Found {
 public:
  Found(T* p = nullptr) : p_(p) {}
  T* Get() const { return p_; }
  T* operator->() const { return Checked(p_); }
  T& operator*() const { return *Checked(p_); }
  operator T*() const { return p_; }

 private:
  T* p_;
};

template <class T>
class Weak;

// Holds an object. T may be an interface that is no Object itself; what it is made from must be one.
template <class T>
class Ref {
 public:
  using Target = T;
  Ref(std::nullptr_t = nullptr) {}
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Ref(D* p) : p_(p), o_(p) {
    if (o_) o_->Hold();
  }
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Ref(Found<D> f) : Ref(f.Get()) {}
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Ref(const Weak<D>& w) : Ref(w.Get()) {}
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Ref(const Ref<D>& r) : p_(r.p_), o_(r.o_) {
    if (o_) o_->Hold();
  }
  Ref(const Ref& r) : p_(r.p_), o_(r.o_) {
    if (o_) o_->Hold();
  }
  Ref(Ref&& r) noexcept : p_(std::exchange(r.p_, nullptr)), o_(std::exchange(r.o_, nullptr)) {}
  Ref& operator=(Ref r) noexcept {
    std::swap(p_, r.p_);
    std::swap(o_, r.o_);
    return *this;
  }
  ~Ref() {
    if (o_) o_->Drop();
  }
  T* Get() const { return o_ && !o_->Destroyed() ? p_ : nullptr; }
  T* Held() const { return p_; }  // also when it is destroyed: for its owner
  T* operator->() const { return Checked(Get()); }
  T& operator*() const { return *Checked(Get()); }
  explicit operator bool() const { return Get(); }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Get(); }
  template <class D>
  friend bool operator==(const Ref& a, const Found<D>& b) {
    return a.Get() == b.Get();
  }

 private:
  template <class>
  friend class Ref;
  T* p_ = nullptr;
  Object* o_ = nullptr;
};

template <class T, class... A>
Ref<T> Make(A&&... a) {
  return Ref<T>(new T(std::forward<A>(a)...));
}

// The same object as another class, or none.
template <class T, class U>
Ref<T> As(const Ref<U>& r) {
  return dynamic_cast<T*>(r.Get());
}

// Observes an object without keeping it.
template <class T>
class Weak {
 public:
  using Target = T;
  Weak(std::nullptr_t = nullptr) {}
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Weak(D* p) : p_(p), cell_(p ? static_cast<Object*>(p)->Observe() : nullptr) {}
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Weak(Found<D> f) : Weak(f.Get()) {}
  template <class D>
    requires std::is_convertible_v<D*, T*>
  Weak(const Ref<D>& r) : Weak(r.Get()) {}
  Weak(const Weak& w) : p_(w.p_), cell_(w.cell_) {
    if (cell_) ++cell_->pins;
  }
  Weak(Weak&& w) noexcept : p_(w.p_), cell_(std::exchange(w.cell_, nullptr)) {}
  Weak& operator=(Weak w) noexcept {
    std::swap(p_, w.p_);
    std::swap(cell_, w.cell_);
    return *this;
  }
  ~Weak() {
    if (cell_) Object::Unpin(cell_);
  }
  T* Get() const { return cell_ && cell_->object && cell_->object->Alive() ? p_ : nullptr; }
  T* operator->() const { return Checked(Get()); }
  T& operator*() const { return *Checked(Get()); }
  explicit operator bool() const { return Get(); }
  // Once observed something that is freed by now.
  bool Freed() const { return cell_ && !cell_->object; }
  // Stays what it was when the object is gone.
  const void* Identity() const { return cell_; }
  friend bool operator==(const Weak& a, const Weak& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Weak& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Weak& a, std::nullptr_t) { return !a.Get(); }
  template <class D>
  friend bool operator==(const Weak& a, const Found<D>& b) {
    return a.Get() == b.Get();
  }
  template <class D>
  friend bool operator==(const Weak& a, const Ref<D>& b) {
    return a.Get() == b.Get();
  }

 private:
  T* p_ = nullptr;
  Object::Cell* cell_ = nullptr;
};
