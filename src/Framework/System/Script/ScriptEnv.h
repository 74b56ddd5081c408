// One JavaScript environment. Scripts reach nothing outside but what is bound to it: no files, no network, no
// processes; and they have a bounded time and memory.
#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <stdexcept>

#include "Engine/Core/Callback.h"

// What a script did wrong: the message, then where.
struct ScriptError : std::runtime_error {
  using runtime_error::runtime_error;
};

// Where an environment asks for its modules, by path.
class IScriptLoader {
 public:
  virtual ~IScriptLoader() = default;
  virtual bool FileExists(const std::string& path) = 0;
  virtual std::string ReadFile(const std::string& path, std::string& debugPath) = 0;
};

// A function of a script. The same one is always the same object.
class ScriptFunction : public Object {
 public:
  virtual Value Call(Args& args) = 0;
  // The same for events: the function gets one array, the emission's own. What it throws is logged and ends there.
  virtual void Handle(Args& args) = 0;
  // As a callback or as the handler of an event; ends with its owner.
  GameCallback AsCallback(const Weak<Object>& owner = nullptr) {
    return {owner, Ref<ScriptFunction>(this), &ScriptFunction::Call};
  }
  GameCallback AsHandler(const Weak<Object>& owner = nullptr) {
    return {owner, Ref<ScriptFunction>(this), &ScriptFunction::HandleEvent};
  }
  // Called like a callback; what it throws is logged and ends there.
  GameCallback AsListener(const Weak<Object>& owner = nullptr) {
    return {owner, Ref<ScriptFunction>(this), &ScriptFunction::Listen};
  }

 private:
  Value HandleEvent(Args& args) { return Handle(args), Value(); }
  Value Listen(Args& args);
};

// Values cross over as they are, JSON objects and arrays as copies. Other objects cross as themselves: scripts see the
// members that a ScriptClass lists, and can pass on those of which none is listed.
//
// Modules are files that fill `exports`, or files with `import` and `export`; either takes the other. They are found by
// path ("./near.cjs", "folder/file.js"), by a folder with an "index", or by the name under which
// require.register(name, exports) has made them known to all.
class ScriptEnv : public Object {
 public:
  explicit ScriptEnv(std::shared_ptr<IScriptLoader> loader);
  ~ScriptEnv() override;

  // The value of the last expression. Throws a ScriptError.
  Value Eval(std::string_view code, const std::string& chunk = "chunk");
  // A global function. What it throws becomes an exception of the script.
  void Bind(const std::string& name, std::function<Value(Args&)> function);
  // A function that scripts can be handed.
  Value MakeFunction(std::function<Value(Args&)> function);
  // Runs what promises left to be done; each frame.
  void Tick();
  // The next who asks for one of these modules, or for the name, gets it anew.
  void ForgetModules(const std::vector<std::string>& paths, const std::string& name);

  std::atomic<double> timeLimit = 5;  // seconds that one call from outside may take; its watch is another thread

  struct Engine;

 private:
  std::unique_ptr<Engine> engine_;
};
