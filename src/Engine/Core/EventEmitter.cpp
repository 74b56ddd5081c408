/*
 * Keeps a list of handlers for each name and calls them in order, while they may themselves
 * subscribe, unsubscribe or emit. Each running emission hangs a cursor on its list, and Remove
 * pulls these cursors back so that no handler is skipped. A handler for one emission is wrapped in
 * an object that unsubscribes itself before it calls.
 */
#include "Engine/Core/EventEmitter.h"

#include <algorithm>

struct EventEmitter::Once : Object {
  Once(EventEmitter* e, std::string_view n, GameCallback c) : emitter(e), name(n), cb(std::move(c)) {}
  // Made anew at each call, yet equal each time, because owner, body and method are the same. That
  // is how Run finds its own subscription.
  GameCallback Handler() { return {cb.Owner(), Ref<Once>(this), &Once::Run}; }
  Value Run(Args& args) {
    // The list gives up its reference in the next step, while cb is still needed after it.
    Ref<Once> keep(this);
    // Leaves the list before the call, so an emission of the same name from within cb does not run
    // it again.
    if (emitter) emitter->OffEvent(name, Handler());
    return cb(args);
  }
  Weak<EventEmitter> emitter;
  std::string name;
  GameCallback cb;
};

void EventEmitter::OnEvent(std::string_view name, GameCallback cb) {
  if (!cb) return;
  auto it = lists_.find(name);
  if (it == lists_.end()) {
    it = lists_.try_emplace(std::string(name)).first;
    it->second.handlers.reserve(4);
  }
  List& list = it->second;
  if (list.handlers.size() >= list.sweepAt) Sweep(list);
  if (std::find(list.handlers.begin(), list.handlers.end(), cb) == list.handlers.end())
    list.handlers.push_back(std::move(cb));
}

void EventEmitter::OffEvent(std::string_view name, const GameCallback& cb) {
  auto it = lists_.find(name);
  if (it == lists_.end()) return;
  auto& handlers = it->second.handlers;
  auto found = std::find(handlers.begin(), handlers.end(), cb);
  if (found != handlers.end()) Remove(it->second, found - handlers.begin());
}

void EventEmitter::EmitEvent(std::string_view name, Args& args) {
  auto it = lists_.find(name);
  if (it == lists_.end()) return;
  List& list = it->second;
  // An index and a size read anew on each turn survive a handler that makes the vector grow.
  for (Cursor c(list); c.at < std::ssize(list.handlers); ++c.at) {
    // Neither receiver nor closure is freed before the frame ends, and the call reads nothing of the list once it runs.
    list.handlers[static_cast<size_t>(c.at)](args);
  }
}

bool EventEmitter::IsOnEvent(std::string_view name) const {
  auto it = lists_.find(name);
  return it != lists_.end() && std::any_of(it->second.handlers.begin(), it->second.handlers.end(),
                                           [](const GameCallback& cb) { return !!cb; });
}

void EventEmitter::OnceEvent(std::string_view name, GameCallback cb) {
  if (cb) OnEvent(name, Make<Once>(this, name, std::move(cb))->Handler());
}

void EventEmitter::Remove(List& list, ptrdiff_t at) {
  list.handlers.erase(list.handlers.begin() + at);
  // With a cursor at 2, removing place 1 or 2 sets it to 1, and the loop's step then lands on the
  // handler that follows. Outer emissions of the same list are corrected as well.
  for (Cursor* c = list.running; c; c = c->outer)
    if (c->at >= at) --c->at;
}

// Handlers whose receiver is gone cost nothing but their place; they leave when the list would double.
void EventEmitter::Sweep(List& list) {
  // Runs backward, so a removal does not shift the places still to be visited.
  for (ptrdiff_t i = std::ssize(list.handlers); i--;)
    if (!list.handlers[static_cast<size_t>(i)].Owner()) Remove(list, i);
  // With 20 handlers left, the next sweep waits until there are 40.
  list.sweepAt = std::max<size_t>(16, 2 * list.handlers.size());
}
