// Every emitter and component in a script's hands.
#include "Engine/Core/EventEmitter.h"
#include "Framework/System/Script/ScriptClass.h"
#include "Framework/System/Script/ScriptEnv.h"

namespace {
// Lists the class while the program's static objects are built; nothing reads the variable, which
// only holds what the chain of calls returns. Scripts hand over a ScriptFunction, and each call
// turns it into a handler with AsHandler().
[[maybe_unused]] const auto& emitter =
    ScriptClass::Of<IEventEmitter>("IEventEmitter")
        .Method("OnEvent", [](IEventEmitter& e, std::string name,
                              Ref<ScriptFunction> handler) { e.OnEvent(name, handler->AsHandler()); })
        .Method("OnceEvent", [](IEventEmitter& e, std::string name,
                                Ref<ScriptFunction> handler) { e.OnceEvent(name, handler->AsHandler()); })
        .Method("OffEvent", [](IEventEmitter& e, std::string name,
                               Ref<ScriptFunction> handler) { e.OffEvent(name, handler->AsHandler()); })
        .Method("EmitEvent",
                [](IEventEmitter& e, Args& args) {
                  // This form takes whatever comes, so the name is checked here, and emptiness
                  // first, before args[0] is read. EmitEvent("hit", 3) emits "hit" with the list
                  // (3).
                  if (args.empty() || !args[0].IsText()) throw ScriptError("invalid arguments to EmitEvent");
                  const std::string name = args[0].ToStr();
                  Args rest(args.begin() + 1, args.end());
                  e.EmitEvent(name, rest);
                })
        .Method("IsOnEvent", [](IEventEmitter& e, std::string name) { return e.IsOnEvent(name); });
}  // namespace
