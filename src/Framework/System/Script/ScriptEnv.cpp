#include "Framework/System/Script/ScriptEnv.h"

#include <js/Array.h>
#include <js/CallAndConstruct.h>
#include <js/CharacterEncoding.h>
#include <js/CompilationAndEvaluation.h>
#include <js/Conversions.h>
#include <js/Exception.h>
#include <js/Initialization.h>
#include <js/Interrupt.h>
#include <js/JSON.h>
#include <js/Object.h>
#include <js/SourceText.h>
#include <js/Stack.h>
#include <jsapi.h>
#include <jsfriendapi.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <thread>

#include "Engine/Core/Json.h"
#include "Engine/Core/Log.h"

namespace {
constexpr uint32_t kMemory = 256u << 20;
constexpr size_t kStack = 512 << 10;

// Finds modules as the loader has them, and runs each once.
constexpr std::string_view kRequire = R"((function (exists, read, compile) {
  const known = Object.create(null), modules = Object.create(null);
  const join = (folder, path) => {
    const parts = path.startsWith('.') ? folder.split('/').filter(Boolean) : [];
    for (const part of path.split('/'))
      if (part === '..') parts.pop();
      else if (part && part !== '.') parts.push(part);
    return parts.join('/');
  };
  const requireFrom = folder => path => {
    path = String(path);
    if (path in known) return known[path];
    const whole = join(folder, path);
    const found = [whole, whole + '.cjs', whole + '.js', whole + '/index.cjs'].find(p => p in modules || exists(p));
    if (found === undefined) throw new Error('there is no module "' + path + '"');
    if (found in modules) return modules[found].exports;
    const module = modules[found] = { exports: {} };
    try {
      const near = found.split('/').slice(0, -1).join('/');
      compile(read(found), found).call(module.exports, module.exports, requireFrom(near), module);
    } catch (error) {
      delete modules[found];
      throw error;
    }
    return module.exports;
  };
  globalThis.require = requireFrom('');
  globalThis.require.register = (name, exports) => { known[name] = exports; };
}))";

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// Its threads end before the program does.
struct Library {
  const bool ready = JS_Init();
  ~Library() {
    if (ready) JS_ShutDown();
  }
};

// An object of the game in a script's hands.
void ReleaseHeld(JS::GCContext*, JSObject* handle) {
  if (auto* object = JS::GetMaybePtrFromReservedSlot<Object>(handle, 0)) object->Drop();
}
constexpr JSClassOps kHandleHooks = {nullptr, nullptr,     nullptr, nullptr, nullptr,
                                     nullptr, ReleaseHeld, nullptr, nullptr, nullptr};
constexpr JSClass kHandle = {"GameObject", JSCLASS_HAS_RESERVED_SLOTS(1) | JSCLASS_FOREGROUND_FINALIZE, &kHandleHooks};
constexpr JSClass kGlobal = {"global", JSCLASS_GLOBAL_FLAGS, &JS::DefaultGlobalClassOps};
}  // namespace

struct ScriptEnv::Engine {
  struct Function : ScriptFunction {
    Function(Engine* e, JS::HandleObject f) : engine(e), function(e->cx, f) {}
    ~Function() override {
      if (engine) std::erase(engine->functions, this);
    }
    Value Call(Args& args) override {
      if (!engine) throw ScriptError("the environment of this function has ended");
      return engine->Call(function, args);
    }
    Engine* engine;
    JS::PersistentRootedObject function;
  };

  Engine(ScriptEnv* owner, std::shared_ptr<IScriptLoader> files) : owner(owner), loader(std::move(files)) {
    static const Library library;
    cx = library.ready ? JS_NewContext(kMemory) : nullptr;
    if (!cx || !js::UseInternalJobQueues(cx) || !JS::InitSelfHostedCode(cx))
      throw ScriptError("scripts can't run on this machine");
    JS_SetContextPrivate(cx, this);
    JS_SetNativeStackQuota(cx, kStack);
    JS_AddInterruptCallback(cx, [](JSContext* cx) { return !static_cast<Engine*>(JS_GetContextPrivate(cx))->Late(); });

    JS::RealmOptions options;
    global.init(cx, JS_NewGlobalObject(cx, &kGlobal, nullptr, JS::FireOnNewGlobalHook, options));
    JSAutoRealm realm(cx, global);
    Args natives = {Native([this](Args& a) { return Value(loader->FileExists(a.at(0).ToStr())); }),
                    Native([this](Args& a) {
                      std::string debugPath;
                      return Value(loader->ReadFile(a.at(0).ToStr(), debugPath));
                    }),
                    CompileNative()};
    Eval(kRequire, "require").To<ScriptFunction>()->Call(natives);
    watch = std::jthread([this](std::stop_token stop) { Watch(stop); });
  }

  ~Engine() {
    watch = {};
    for (Function* function : functions) function->engine = nullptr, function->function.reset();
    global.reset();
    JS_DestroyContext(cx);
  }

  // Everything below runs inside the realm of the one global object.
  Value Eval(std::string_view code, const std::string& chunk) {
    JSAutoRealm realm(cx, global);
    Running running(*this);
    JS::CompileOptions options(cx);
    options.setFileAndLine(chunk.c_str(), 1);
    JS::SourceText<mozilla::Utf8Unit> source;
    JS::RootedValue result(cx);
    if (!source.init(cx, code.data(), code.size(), JS::SourceOwnership::Borrowed) ||
        !JS::Evaluate(cx, options, source, &result))
      Throw();
    return FromScript(result);
  }

  Value Call(const JS::PersistentRootedObject& function, Args& args) {
    JSAutoRealm realm(cx, global);
    Running running(*this);
    JS::RootedValueVector values(cx);
    for (const Value& arg : args)
      if (!values.append(ToScript(arg))) Throw();
    JS::RootedValue callee(cx, JS::ObjectValue(*function)), result(cx);
    if (!JS::Call(cx, JS::UndefinedHandleValue, callee, values, &result)) Throw();
    return FromScript(result);
  }

  void Tick() {
    JSAutoRealm realm(cx, global);
    Running running(*this);
    js::RunJobs(cx);
  }

  // A function of ours for scripts. Whatever it throws ends here: a C++ exception must not meet a script's frames.
  Value Native(std::function<Value(Args&)> run, const char* name = "native") {
    natives.push_back(std::move(run));
    JS::RootedObject function(cx, JS_GetFunctionObject(js::NewFunctionWithReserved(cx, &RunNative, 0, 0, name)));
    js::SetFunctionNativeReserved(function, 0, JS::Int32Value(static_cast<int>(natives.size()) - 1));
    return Wrap(function);
  }
  static bool RunNative(JSContext* cx, unsigned count, JS::Value* vp) {
    auto& engine = *static_cast<Engine*>(JS_GetContextPrivate(cx));
    JS::CallArgs call = JS::CallArgsFromVp(count, vp);
    try {
      Args args;
      for (unsigned i = 0; i < count; ++i) args.push_back(engine.FromScript(call[i]));
      call.rval().set(
          engine.ToScript(engine.natives[js::GetFunctionNativeReserved(&call.callee(), 0).toInt32()](args)));
      return true;
    } catch (...) {
      JS_ReportErrorUTF8(cx, "%s", Log::MessageOf(std::current_exception()).c_str());
      return false;
    }
  }

  // A module's text as a function, so that its errors name its file.
  Value CompileNative() {
    return Native([this](Args& args) {
      const std::string source = args.at(0).ToStr(), file = args.at(1).ToStr();
      static constexpr const char* kNames[] = {"exports", "require", "module"};
      JS::CompileOptions options(cx);
      options.setFileAndLine(file.c_str(), 0);  // a line for the function's head
      JS::RootedObjectVector scope(cx);
      JSFunction* function = JS::CompileFunctionUtf8(cx, scope, options, "module", std::size(kNames), kNames,
                                                     source.data(), source.size());
      if (!function) Throw();
      return Wrap(JS::RootedObject(cx, JS_GetFunctionObject(function)));
    });
  }

  JS::Value ToScript(const Value& value) {
    switch (value.Type()) {
      case Value::Null: return JS::NullValue();
      case Value::Bool: return JS::BooleanValue(value.ToBool());
      case Value::Int:
      case Value::Float: return JS::NumberValue(value.ToDouble());
      case Value::Text: {
        JSString* text = JS_NewStringCopyUTF8N(cx, JS::UTF8Chars(value.View().data(), value.View().size()));
        if (!text) Throw();
        return JS::StringValue(text);
      }
      case Value::Held: break;
    }
    if (auto function = value.To<Function>(); function && function->engine == this)
      return JS::ObjectValue(*function->function);
    if (value.To<JsonObject>() || value.To<JsonArray>()) {
      JS::RootedString text(cx, ToScript(Json::Write(value)).toString());
      JS::RootedValue copy(cx);
      if (!JS_ParseJSON(cx, text, &copy)) Throw();
      return copy;
    }
    Object* object = value.ToObject();
    if (!object) return JS::NullValue();
    JSObject* handle = JS_NewObject(cx, &kHandle);
    if (!handle) Throw();
    object->Hold();
    JS::SetReservedSlot(handle, 0, JS::PrivateValue(object));
    return JS::ObjectValue(*handle);
  }

  Value FromScript(JS::HandleValue value) {
    if (value.isNullOrUndefined()) return {};
    if (value.isBoolean()) return value.toBoolean();
    if (value.isInt32()) return value.toInt32();
    if (value.isDouble()) {
      const double number = value.toDouble();
      const bool whole = std::abs(number) < 9007199254740992.0 && number == std::trunc(number);
      return whole ? Value(static_cast<int64_t>(number)) : Value(number);
    }
    if (!value.isObject()) return Text(value);
    JS::RootedObject object(cx, &value.toObject());
    if (JS::GetClass(object) == &kHandle) return Value(JS::GetMaybePtrFromReservedSlot<Object>(object, 0));
    if (JS::IsCallable(object)) return Wrap(object);
    std::u16string json;
    JS::RootedValue copied(cx, value);
    const auto write = [](const char16_t* text, uint32_t length, void* to) {
      static_cast<std::u16string*>(to)->append(text, length);
      return true;
    };
    if (!JS_Stringify(cx, &copied, nullptr, JS::UndefinedHandleValue, write, &json)) Throw();
    JS::RootedValue text(cx, JS::StringValue(JS_NewUCStringCopyN(cx, json.data(), json.size())));
    return Json::Parse(Text(text), "a script's value");
  }

  Value Wrap(JS::HandleObject function) {
    for (Function* known : functions)
      if (known->function == function) return Value(known);
    auto made = Make<Function>(this, function);
    functions.push_back(made.Get());
    return made;
  }

  std::string Text(JS::HandleValue value) {
    JS::RootedString text(cx, JS::ToString(cx, value));
    if (!text) Throw();
    JS::UniqueChars bytes = JS_EncodeStringToUTF8(cx, text);
    if (!bytes) Throw();
    return bytes.get();
  }

  [[noreturn]] void Throw() {
    if (!JS_IsExceptionPending(cx))
      throw ScriptError(Late() ? "the script took longer than " + Value(owner->timeLimit.load()).ToStr() + " s"
                               : "the script was stopped");
    JS::ExceptionStack thrown(cx);
    JS::ErrorReportBuilder report(cx);
    if (!JS::StealPendingExceptionStack(cx, &thrown) ||
        !report.init(cx, thrown, JS::ErrorReportBuilder::WithSideEffects)) {
      JS_ClearPendingException(cx);
      throw ScriptError("the script failed without saying why");
    }
    std::string message = report.toStringResult().c_str();
    // An error remembers where it was made, also when it was caught and thrown again.
    JS::RootedObject frames(cx, thrown.stack());
    if (JS::RootedObject error(cx, thrown.exception().isObject() ? &thrown.exception().toObject() : nullptr); error)
      if (JSObject* own = JS::ExceptionStackOrNull(error)) frames = own;
    JS::RootedString stack(cx);
    if (frames && JS::BuildStackString(cx, nullptr, frames, &stack, 2))
      if (JS::UniqueChars lines = JS_EncodeStringToUTF8(cx, stack)) message.append("\n").append(lines.get());
    JS_ClearPendingException(cx);
    throw ScriptError(message);
  }

  // The time of a call from outside, and of all that it calls in turn.
  struct Running {
    explicit Running(Engine& e) : engine(e), outermost(e.since == 0) {
      if (outermost) e.since = Now();
    }
    ~Running() {
      if (outermost) engine.since = 0;
    }
    Engine& engine;
    bool outermost;
  };
  bool Late() const { return since > 0 && Now() - since > owner->timeLimit; }
  void Watch(const std::stop_token& stop) {
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any wait;
    while (!stop.stop_requested()) {
      wait.wait_for(lock, stop, std::chrono::milliseconds(250), [] { return false; });
      if (Late()) JS_RequestInterruptCallback(cx);
    }
  }

  ScriptEnv* owner;
  std::shared_ptr<IScriptLoader> loader;
  JSContext* cx = nullptr;
  JS::PersistentRootedObject global;
  std::vector<Function*> functions;
  std::vector<std::function<Value(Args&)>> natives;
  std::atomic<double> since = 0;
  std::jthread watch;
};

ScriptEnv::ScriptEnv(std::shared_ptr<IScriptLoader> loader)
    : engine_(std::make_unique<Engine>(this, std::move(loader))) {}
ScriptEnv::~ScriptEnv() = default;

Value ScriptEnv::Eval(std::string_view code, const std::string& chunk) { return engine_->Eval(code, chunk); }
void ScriptEnv::Tick() { engine_->Tick(); }

void ScriptEnv::Bind(const std::string& name, std::function<Value(Args&)> function) {
  JSAutoRealm realm(engine_->cx, engine_->global);
  JS::RootedValue value(engine_->cx, engine_->ToScript(engine_->Native(std::move(function), name.c_str())));
  if (!JS_SetProperty(engine_->cx, engine_->global, name.c_str(), value)) engine_->Throw();
}
