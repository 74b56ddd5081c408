// The inside of a ScriptEnv: all that touches the JavaScript library.
#pragma once
#include <js/CallAndConstruct.h>
#include <js/Object.h>
#include <jsapi.h>
#include <jsfriendapi.h>

#include <atomic>
#include <deque>
#include <set>
#include <thread>
#include <unordered_map>

#include "Framework/System/Script/ScriptClass.h"
#include "Framework/System/Script/ScriptEnv.h"

struct ScriptEnv::Engine {
  struct Function;

  Engine(ScriptEnv* owner, std::shared_ptr<IScriptLoader> files);
  ~Engine();
  static Engine& Of(JSContext* cx) { return *static_cast<Engine*>(JS_GetContextPrivate(cx)); }

  Value Eval(std::string_view code, const std::string& chunk);
  Value Call(Function& function, Args& args);
  // As a handler: the function gets all arguments as one array, and what it changes there counts.
  void Handle(Function& function, Args& args);
  void Tick();

  // --- Values (ScriptValues.cpp)
  JS::Value ToScript(const Value& value);
  JS::Value ListToScript(const Args& values);
  Value FromScript(JS::HandleValue value);
  Value Wrap(JS::HandleObject function);
  std::string Text(JS::HandleValue value);
  [[noreturn]] void Throw();

  // --- Objects of the game (ScriptObjects.cpp). Each is the same object for scripts as long as they hold it.
  void DefineClasses();
  JSObject* HandleOf(Object* object);
  static Object* ObjectOf(JSObject* handle);  // none when it is something else
  // A function of ours for scripts. Whatever it throws ends here: a C++ exception must not meet a script's frames.
  Value Native(std::function<Value(Args&)> run, const char* name = "native");

  // Runs a function of the environment's own, written in the language, with what `fill` hands it.
  JS::Value RunOwn(const char* name, std::string_view source, const std::function<bool(JS::RootedValueVector&)>& fill);
  JS::Value OwnFunction(JSNative function, const char* name);

  // --- Room for bytes, which the library itself does not count (ScriptMemory.cpp)
  void BoundMemory();

  // --- Modules (ScriptModules.cpp)
  void DefineModules();
  // How errors and a debugger name a file.
  std::string NameOf(const std::string& file) const {
    auto known = debugPaths.find(file);
    return known == debugPaths.end() ? file : known->second;
  }
  std::map<std::string, std::string> debugPaths;  // that the loader gave

  // The time of a call from outside, and of all that it calls in turn.
  class Running {
   public:
    explicit Running(Engine& e);
    ~Running();
    // Whether most of the time went here: then this is not to run again.
    bool TookTooLong() const;

   private:
    Engine& engine_;
    double since_;
    bool outermost_;
  };
  bool Late() const;

  ScriptEnv* owner;
  std::shared_ptr<IScriptLoader> loader;
  JSContext* cx = nullptr;
  JS::PersistentRootedObject global;
  std::vector<Function*> functions;
  std::vector<std::function<Value(Args&)>> natives;

 private:
  friend struct Function;
  struct Known {  // a class in this environment
    const ScriptClass* list;
    JS::PersistentRootedObject prototype;
  };
  void DefineClass(Known& known);
  void DefineMember(JS::HandleObject on, const ScriptClass::Member& member);
  JSObject* MemberFunction(const ScriptClass::Member& member);
  Known* ClassOf(Object* object);
  Known* Find(const ScriptClass* list);
  bool Fits(const ScriptForm& form, const JS::CallArgs& call) const;
  Value RunMember(const ScriptClass::Member& member, const JS::CallArgs& call);
  static bool CallNative(JSContext* cx, unsigned count, JS::Value* vp);
  static bool CallMember(JSContext* cx, unsigned count, JS::Value* vp);
  static void SweepHandles(JSTracer* trc, JS::Compartment*, void* self);
  static bool CountLetters(JSContext* cx, unsigned count, JS::Value* vp);
  static bool HasRoom(JSContext* cx, unsigned count, JS::Value* vp);
  static bool TakeRoom(JSContext* cx, unsigned count, JS::Value* vp);

  static JSObject* ResolveModule(JSContext* cx, JS::HandleValue from, JS::HandleObject request);
  static bool ParseModule(JSContext* cx, unsigned count, JS::Value* vp);
  static bool LinkModule(JSContext* cx, unsigned count, JS::Value* vp);
  static bool RunModule(JSContext* cx, unsigned count, JS::Value* vp);
  void Watch(const std::stop_token& stop);

  std::deque<Known> classes_;
  std::unordered_map<std::type_index, Known*> classOf_;
  std::unordered_map<Object*, JS::Heap<JSObject*>> handles_;  // that scripts hold
  struct Bytes {
    JS::Heap<JSObject*> buffer;
    size_t count;
  };
  std::vector<Bytes> buffers_;  // that scripts hold
  size_t letters_ = 0;          // of the value that is on its way out
  JS::PersistentRootedObject countLetters_;
  std::deque<Args> lists_;  // of arguments, one for each call under way
  size_t callDepth_ = 0;
  JS::PersistentRootedObject findRecord_;
  std::set<std::string, std::less<>> tooSlow_;  // code that ran out of time
  bool ran_ = true;                             // something, since the last tick
  std::atomic<double> since_ = 0;
  std::jthread watch_;
};

struct ScriptEnv::Engine::Function : ScriptFunction {
  Function(Engine* e, JS::HandleObject f) : engine(e), function(e->cx, f) {}
  ~Function() override {
    if (engine) std::erase(engine->functions, this);
  }
  Value Call(Args& args) override {
    if (!engine) throw ScriptError("the environment of this function has ended");
    return engine->Call(*this, args);
  }
  void Handle(Args& args) override {
    if (engine) engine->Handle(*this, args);
  }
  Engine* engine;
  JS::PersistentRootedObject function;
  bool tooSlow = false;
  std::string told;  // its last failure as a handler
};
