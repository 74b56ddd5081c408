// An event of a control: listeners that the template names, and others that code adds. Template ones are called first.
//
//   "onClick": "OnBtnOk"            the nearest component upward that has this method
//   "onClick": "OnTab(3)"           with a fixed argument: a number, a text, or an object of the file ("Show(@frame)")
//   "onClick": "list.Refresh"       of a component on the object "list"
//   "onClick": ["OnBtnOk", "..."]   several
#pragma once
#include "Engine/Core/Callback.h"

class BoundEvent {
 public:
  void Add(GameCallback cb);  // the same one only once
  template <class T, class M>
  void Add(T* receiver, M method) {
    Add(GameCallback(receiver, method));
  }
  void Remove(const GameCallback& cb);
  void Clear() { added_.clear(); }  // what code added

  // Only the template's decide in many controls whether the event or the built-in behaviour runs.
  size_t TemplateCount() const { return bound_.size(); }
  bool Any() const { return !bound_.empty() || !added_.empty(); }
  // A failing listener is logged; the others are called all the same.
  void Invoke(Args args = {}) const;

  struct Bound {
    Weak<Object> target;
    std::string method;
    Value argument;  // null: what the event gives
  };
  std::vector<Bound>& Listeners() { return bound_; }
  const std::vector<Bound>& Listeners() const { return bound_; }

 private:
  std::vector<Bound> bound_;
  std::vector<GameCallback> added_;
};

template <>
struct Convert<BoundEvent> {
  static Value From(const BoundEvent& e);
  static bool To(const Value& v, BoundEvent& to);
};
