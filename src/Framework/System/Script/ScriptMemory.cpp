// Arrays of bytes lie outside of what the library bounds, so they are counted here.
#include <js/CompilationAndEvaluation.h>
#include <js/SourceText.h>

#include "Framework/System/Script/ScriptEngine.h"

namespace {
constexpr size_t kMost = 128 << 20;

// Asks before something is made whose size is given, and counts what was made.
constexpr std::string_view kBound = R"((function (hasRoom, takeRoom) {
  delete globalThis.WebAssembly;
  delete globalThis.SharedArrayBuffer;
  const numbers = Object.getPrototypeOf(Uint8Array);
  for (const name of Object.getOwnPropertyNames(globalThis)) {
    const type = globalThis[name];
    if (typeof type !== 'function' || (type !== ArrayBuffer && Object.getPrototypeOf(type) !== numbers)) continue;
    const bounded = new Proxy(type, {
      construct(target, args, made) {
        if (typeof args[0] === 'number') hasRoom(args[0] * (type.BYTES_PER_ELEMENT || 1));
        const object = Reflect.construct(target, args, made === bounded ? type : made);
        if (!(args[0] instanceof ArrayBuffer)) takeRoom(object.buffer || object, object.byteLength);
        return object;
      }
    });
    type.prototype.constructor = bounded;
    Object.defineProperty(globalThis, name, { value: bounded, writable: true, configurable: true });
  }
}))";
}  // namespace

void ScriptEnv::Engine::BoundMemory() {
  countLetters_.init(cx, &OwnFunction(&CountLetters, "memory").toObject());
  RunOwn("memory", kBound, [this](JS::RootedValueVector& args) {
    return args.append(OwnFunction(&HasRoom, "memory")) && args.append(OwnFunction(&TakeRoom, "memory"));
  });
}

// (bytes): an error when there is no room for them, also after everything unused has gone.
bool ScriptEnv::Engine::HasRoom(JSContext* cx, unsigned count, JS::Value* vp) {
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  auto& buffers = Of(cx).buffers_;
  const auto fits = [&, wanted = call.get(0).isNumber() ? call.get(0).toNumber() : 0] {
    double held = 0;
    for (auto& bytes : buffers) held += static_cast<double>(bytes.count);
    return held + wanted <= static_cast<double>(kMost);
  };
  call.rval().setUndefined();
  if (fits()) return true;
  JS_GC(cx);
  if (fits()) return true;
  JS_ReportErrorASCII(cx, "out of memory");
  return false;
}

// (buffer, bytes)
bool ScriptEnv::Engine::TakeRoom(JSContext* cx, unsigned count, JS::Value* vp) {
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  const double bytes = call.get(1).isNumber() ? call.get(1).toNumber() : 0;
  call.rval().setUndefined();
  if (call.get(0).isObject() && bytes > 0)
    Of(cx).buffers_.push_back({JS::Heap<JSObject*>(&call.get(0).toObject()), static_cast<size_t>(bytes)});
  return true;
}
