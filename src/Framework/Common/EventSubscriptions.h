// Remembers the subscriptions that its owner makes on emitters, so that one call ends them all.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/EventEmitter.h"

class IEventHandler {
 public:
  virtual ~IEventHandler() = default;
  // Subscribes on the emitter, or on the global one when none is given.
  virtual void handle(std::string_view name, GameCallback cb, Weak<IEventEmitter> emitter = nullptr) = 0;
  virtual void removeHandlers() = 0;
};

class EventSubscriptions : public IEventHandler {
 public:
  void handle(std::string_view name, GameCallback cb, Weak<IEventEmitter> emitter = nullptr) override;
  void removeHandlers() override;

 private:
  struct Subscription {
    std::string name;
    GameCallback cb;
    Weak<IEventEmitter> emitter;
  };
  std::vector<Subscription> subscriptions_;
};
