/*
 * Makes subscriptions and keeps what is needed to end each: its name, its callback and a weak
 * reference to its emitter, which is thus not kept alive.
 */
#include "Framework/Common/EventSubscriptions.h"

#include "Framework/Common/Common.h"

void EventSubscriptions::handle(std::string_view name, GameCallback cb, Weak<IEventEmitter> emitter) {
  subscriptions_.push_back({std::string(name), cb, emitter});
  if (!emitter.Identity())
    Common::On(name, std::move(cb));
  else
    emitter->OnEvent(name, std::move(cb));
}

void EventSubscriptions::removeHandlers() {
  for (size_t i = 0; i < subscriptions_.size(); ++i) {
    Subscription s = subscriptions_[i];
    // Identity tells an emitter that was never given from one that is gone; only the first means
    // the global one.
    if (!s.emitter.Identity())
      Common::Off(s.name, s.cb);
    else if (s.emitter)  // else it ended with its emitter
      s.emitter->OffEvent(s.name, s.cb);
  }
  subscriptions_.clear();
}
