// Named events. Emitting is synchronous and calls the handlers in the order of their subscription, with one shared list
// of arguments, over a list that may change meanwhile: a removed handler is not called, an added one is. A failure of a
// handler reaches whoever emits.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Core/Callback.h"

class IEventEmitter {
 public:
  virtual ~IEventEmitter() = default;
  // The same handler is added once and keeps its first place.
  virtual void OnEvent(std::string_view name, GameCallback cb) = 0;
  virtual void OffEvent(std::string_view name, const GameCallback& cb) = 0;
  virtual void EmitEvent(std::string_view name, Args& args) = 0;
  virtual bool IsOnEvent(std::string_view name) const = 0;
  // For the next emission only. OffEvent does not find it.
  virtual void OnceEvent(std::string_view name, GameCallback cb) = 0;

  void EmitEvent(std::string_view name, Args&& args = {}) { EmitEvent(name, args); }
};

class EventEmitter : public Object, public IEventEmitter {
 public:
  using IEventEmitter::EmitEvent;
  void OnEvent(std::string_view name, GameCallback cb) override;
  void OffEvent(std::string_view name, const GameCallback& cb) override;
  void EmitEvent(std::string_view name, Args& args) override;
  bool IsOnEvent(std::string_view name) const override;
  void OnceEvent(std::string_view name, GameCallback cb) override;

 private:
  struct Cursor;
  struct List {
    std::vector<GameCallback> handlers;
    Cursor* running = nullptr;  // the innermost emission
    size_t sweepAt = 16;
  };
  struct Cursor {  // the place of one running emission
    explicit Cursor(List& l) : list(l), outer(l.running) { l.running = this; }
    ~Cursor() { list.running = outer; }
    List& list;
    Cursor* outer;
    ptrdiff_t at = 0;  // -1 once the first handler has removed itself
  };
  struct Once;
  static void Remove(List& list, ptrdiff_t at);
  static void Sweep(List& list);

  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view s) const { return std::hash<std::string_view>{}(s); }
  };
  std::unordered_map<std::string, List, Hash, std::equal_to<>> lists_;  // a list is never removed
};
