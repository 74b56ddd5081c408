/*
 * Runs scripts in a SpiderMonkey context and turns their failures into ScriptError. ScriptEnv
 * forwards to its Engine, where Eval, Call, Handle and Tick each enter the realm, open a Running
 * and then run the script. Running stamps the start of the outermost call in since_; the watch
 * thread reads it and asks for an interrupt once the limit has passed, and the interrupt callback
 * then stops the script. Failures leave through Throw, but Handle logs them instead of passing
 * them on.
 */
#include "Framework/System/Script/ScriptEnv.h"

#include <js/CompilationAndEvaluation.h>
#include <js/Equality.h>
#include <js/Exception.h>
#include <js/Initialization.h>
#include <js/Interrupt.h>
#include <js/SourceText.h>

#include <chrono>
#include <condition_variable>

#include "Engine/Core/Log.h"
#include "Framework/System/Script/ScriptEngine.h"

namespace {
constexpr uint32_t kMemory = 256u << 20;
// Recursion beyond 512 KiB becomes an error of the script instead of overrunning the thread's own
// stack, which must be larger.
constexpr size_t kStack = 512 << 10;
constexpr JSClass kGlobal = {"global", JSCLASS_GLOBAL_FLAGS, &JS::DefaultGlobalClassOps};

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// Its threads end before the program does.
struct Library {
  const bool ready = JS_Init();
  ~Library() {
    if (ready) JS_ShutDown();
  }
};
}  // namespace

ScriptEnv::Engine::Engine(ScriptEnv* env, std::shared_ptr<IScriptLoader> files) : owner(env), loader(std::move(files)) {
  static const Library library;
  cx = library.ready ? JS_NewContext(kMemory) : nullptr;
  if (!cx || !js::UseInternalJobQueues(cx) || !JS::InitSelfHostedCode(cx))
    throw ScriptError("scripts can't run on this machine");
  JS_SetContextPrivate(cx, this);
  JS_SetNativeStackQuota(cx, kStack);
  JS_AddInterruptCallback(cx, [](JSContext* c) { return !Of(c).Late(); });
  JS_AddWeakPointerCompartmentCallback(cx, &SweepHandles, this);

  JS::RealmOptions options;
  global.init(cx, JS_NewGlobalObject(cx, &kGlobal, nullptr, JS::FireOnNewGlobalHook, options));
  JSAutoRealm realm(cx, global);
  BoundMemory();
  DefineModules();
  DefineClasses();
  watch_ = std::jthread([this](std::stop_token stop) { Watch(stop); });
}

ScriptEnv::Engine::~Engine() {
  // Assigning an empty thread requests a stop and joins the old one, so it no longer touches cx
  // while that is taken down.
  watch_ = {};
  // Script functions can outlive the environment: without an engine they refuse calls and leave
  // the list alone when destroyed. Their roots, like those below, must be reset before the context
  // goes.
  for (Function* function : functions) function->engine = nullptr, function->function.reset();
  classes_.clear();
  findRecord_.reset();
  countLetters_.reset();
  global.reset();
  JS_DestroyContext(cx);
}

Value ScriptEnv::Engine::Eval(std::string_view code, const std::string& chunk) {
  if (!tooSlow_.empty() && tooSlow_.contains(code)) throw ScriptError("this took too long before, and rests");
  JSAutoRealm realm(cx, global);
  Running running(*this);
  JS::CompileOptions options(cx);
  options.setFileAndLine(chunk.c_str(), 1);
  JS::SourceText<mozilla::Utf8Unit> source;
  JS::RootedValue result(cx);
  if (!source.init(cx, code.data(), code.size(), JS::SourceOwnership::Borrowed) ||
      !JS::Evaluate(cx, options, source, &result)) {
    if (running.TookTooLong()) tooSlow_.emplace(code);
    Throw();
  }
  return FromScript(result);
}

Value ScriptEnv::Engine::Call(Function& function, Args& args) {
  if (function.tooSlow) throw ScriptError("this took too long before, and rests");
  JSAutoRealm realm(cx, global);
  Running running(*this);
  JS::RootedValueVector values(cx);
  for (const Value& arg : args)
    if (!values.append(ToScript(arg))) Throw();
  JS::RootedValue callee(cx, JS::ObjectValue(*function.function)), result(cx);
  if (!JS::Call(cx, JS::UndefinedHandleValue, callee, values, &result)) {
    function.tooSlow = running.TookTooLong();
    Throw();
  }
  return FromScript(result);
}

// The arguments go out as one array, and afterwards each element is compared with what was there
// before. From (5, "a"), a handler that sets element 0 to 6 changes args[0] alone; elements added
// beyond the old count are ignored, and a call that fails changes nothing.
void ScriptEnv::Engine::Handle(Function& function, Args& args) {
  if (function.tooSlow) return;
  JSAutoRealm realm(cx, global);
  Running running(*this);
  try {
    JS::RootedValue list(cx, ListToScript(args)), element(cx), result(cx);
    JS::RootedObject array(cx, &list.toObject());
    JS::RootedValueVector before(cx), values(cx);
    for (uint32_t i = 0; i < args.size(); ++i)
      if (!JS_GetElement(cx, array, i, &element) || !before.append(element)) Throw();
    JS::RootedValue callee(cx, JS::ObjectValue(*function.function));
    if (!values.append(list)) Throw();
    const bool done = JS::Call(cx, JS::UndefinedHandleValue, callee, values, &result);
    if (!done) {
      function.tooSlow = running.TookTooLong();
      Throw();
    }
    for (uint32_t i = 0; i < args.size(); ++i) {
      if (!JS_GetElement(cx, array, i, &element)) Throw();
      bool same = false;
      if (!JS::StrictlyEqual(cx, element, before[i], &same)) Throw();
      if (!same) args[i] = FromScript(element);
    }
  } catch (const std::exception& error) {
    // Logged only when the message differs from the last one, so a handler that fails alike on
    // every event doesn't flood the log.
    if (std::exchange(function.told, error.what()) != error.what())
      Log::Error("a script's handler: {0}", {error.what()});
  }
}

// What waits was left by a script that ran since.
void ScriptEnv::Engine::Tick() {
  if (!ran_) return;
  JSAutoRealm realm(cx, global);
  Running running(*this);
  js::RunJobs(cx);
  // Running has just set ran_ to true; this takes it back, unless time ran out and jobs may be
  // left for the next tick.
  ran_ = running.TookTooLong();
}

void ScriptEnv::Engine::Throw() {
  // An interrupted script leaves no exception pending. Late() can still tell why, because the
  // Running in Eval, Call or Handle lives until the throw leaves it.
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
  if (const JSErrorReport* where = report.report(); where && where->filename && message.starts_with("SyntaxError")) {
#if MOZJS_MAJOR_VERSION == 102
    const char* file = where->filename;
#else
    const char* file = where->filename.c_str();
#endif
    message.append("\n  ").append(file) += ":" + std::to_string(where->lineno);  // which did not run
  }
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

// --- Time

ScriptEnv::Engine::Running::Running(Engine& e) : engine_(e), since_(Now()), outermost_(e.since_ == 0) {
  if (outermost_) e.since_ = since_;
  e.ran_ = true;
}
ScriptEnv::Engine::Running::~Running() {
  if (outermost_) engine_.since_ = 0;
}
bool ScriptEnv::Engine::Running::TookTooLong() const {
  // Blames only a call that used over half the limit itself. With a limit of 4 s, an inner call
  // begun at 3.5 s and stopped at 4.2 s took 0.7 s and may run again; the outer one took 4.2 s and
  // may not.
  return engine_.Late() && Now() - since_ > engine_.owner->timeLimit / 2;
}

bool ScriptEnv::Engine::Late() const { return since_ > 0 && Now() - since_ > owner->timeLimit; }

void ScriptEnv::Engine::Watch(const std::stop_token& stop) {
  std::mutex mutex;
  std::unique_lock lock(mutex);
  std::condition_variable_any wait;
  while (!stop.stop_requested()) {
    // The predicate is never true, so this wakes every 250 ms or at a stop request; a script can
    // thus overrun its limit by about a quarter of a second before the interrupt is asked for.
    wait.wait_for(lock, stop, std::chrono::milliseconds(250), [] { return false; });
    if (Late()) JS_RequestInterruptCallback(cx);
  }
}

// --- What others see of it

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

Value ScriptEnv::MakeFunction(std::function<Value(Args&)> function) {
  JSAutoRealm realm(engine_->cx, engine_->global);
  return engine_->Native(std::move(function));
}

Value ScriptFunction::Listen(Args& args) {
  Guarded([&] { Call(args); }, "a script's listener");
  return {};
}

void ScriptEnv::ForgetModules(const std::vector<std::string>& paths, const std::string& name) {
  // Eval only fetches the function; the paths then go to it as a list of values, so they need no
  // quoting as source text.
  Args args = {ToValue(paths), name};
  Eval("require.forget").To<ScriptFunction>()->Call(args);
}
