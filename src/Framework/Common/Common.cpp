#include "Framework/Common/Common.h"

namespace {
EventEmitter& Events() {
  static auto& events = *new Ref<EventEmitter>(Make<EventEmitter>());
  return *events;
}
}  // namespace

IEventEmitter& Common::Emitter() { return Events(); }
void Common::On(std::string_view name, GameCallback cb) { Events().OnEvent(name, std::move(cb)); }
void Common::Off(std::string_view name, const GameCallback& cb) { Events().OffEvent(name, cb); }
void Common::Once(std::string_view name, GameCallback cb) { Events().OnceEvent(name, std::move(cb)); }
void Common::Emit(std::string_view name, Args&& args) { Events().EmitEvent(name, args); }
void Common::Emit(std::string_view name, Args& args) { Events().EmitEvent(name, args); }

void Common::Init() {}
