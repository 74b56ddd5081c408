/*
 * Keeps and calls the listeners of an event, and turns the template's ones into a list of [target,
 * method, argument] and back.
 */
#include "Engine/Scene/BoundEvent.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Members.h"

void BoundEvent::Add(GameCallback cb) {
  if (cb && std::find(added_.begin(), added_.end(), cb) == added_.end()) added_.push_back(std::move(cb));
}

void BoundEvent::Remove(const GameCallback& cb) { std::erase(added_, cb); }

void BoundEvent::Invoke(Args args) const {
  auto bound = bound_;  // a listener may change the event, or end its owner
  auto added = added_;
  auto call = [](const GameCallback& cb, Args& with) {
    Guarded([&] { cb(with); },
            [&] { return (cb.Owner() ? cb.Owner()->ToText() : std::string("nobody")) + ", listener"; });
  };
  for (const Bound& b : bound) {
    Args fixed{b.argument};
    // The target is held weakly, so a listener whose target is gone is skipped. Only a null
    // argument lets the event's own arguments through.
    if (b.target) call(MethodOf(b.target.Get(), b.method), b.argument.IsNull() ? args : fixed);
  }
  for (const GameCallback& cb : added)
    if (cb) call(cb, args);
}

Value Convert<BoundEvent>::From(const BoundEvent& e) {
  auto list = Make<JsonArray>();
  for (const auto& b : e.Listeners()) list->Add(Make<JsonArray>(std::vector<Value>{b.target, b.method, b.argument}));
  return list;
}

// What was bound before is dropped in any case. Null gives an empty event and true; an entry whose
// method isn't found is left out and makes the result false, while the others stay bound.
bool Convert<BoundEvent>::To(const Value& v, BoundEvent& to) {
  to.Listeners().clear();
  auto list = v.To<JsonArray>();
  if (!list) return v.IsNull();
  bool all = true;
  for (const Value& one : *list) {
    if (MethodOf(one.At(0).ToObject(), one.At(1).ToStr()))
      to.Listeners().push_back({one.At(0).ToObject(), one.At(1).ToStr(), one.At(2)});
    else
      all = false;
  }
  return all;
}
