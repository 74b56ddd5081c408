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
  // As a handler; ends with its owner.
  GameCallback AsCallback(const Weak<Object>& owner = nullptr) {
    return {owner, Ref<ScriptFunction>(this), &ScriptFunction::Call};
  }
};

// Values cross over as they are, JSON objects and arrays as copies, other objects as handles that scripts only pass on.
//
// Modules are files that fill `exports`. They take others with require("./near.cjs"), require("folder/file.cjs"), or by
// the name under which require.register(name, exports) has made them known to all.
class ScriptEnv : public Object {
 public:
  explicit ScriptEnv(std::shared_ptr<IScriptLoader> loader);
  ~ScriptEnv() override;

  // The value of the last expression. Throws a ScriptError.
  Value Eval(std::string_view code, const std::string& chunk = "chunk");
  // A global function. What it throws becomes an exception of the script.
  void Bind(const std::string& name, std::function<Value(Args&)> function);
  // Runs what promises left to be done; each frame.
  void Tick();

  std::atomic<double> timeLimit = 5;  // seconds that one call from outside may take; its watch is another thread

 private:
  struct Engine;
  std::unique_ptr<Engine> engine_;
};
