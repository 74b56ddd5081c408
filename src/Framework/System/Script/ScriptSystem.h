// The scripts of story events, texts and mods, all in one JavaScript environment.
//
//   App::Script()->Eval("1 + 2").ToInt()
//
// Script files lie below "Script/", a module each, with ".txt" after the module's own name. "framework" and "game" are
// known to all modules by these names.
#pragma once
#include "Framework/System/Base/SystemBase.h"
#include "Framework/System/Script/ScriptEnv.h"

// Answers the environment from the system's files.
class ScriptLoader : public IScriptLoader {
 public:
  std::string debugRoot;
  bool FileExists(const std::string& path) override;
  std::string ReadFile(const std::string& path, std::string& debugPath) override;
};

class ScriptSystem : public SystemBase {
 public:
  ScriptSystem() { UseFrames(kFrame); }
  Routine Prepare() override;

  // Throws a ScriptError, which says where the script failed.
  Value Eval(const std::string& code);
  template <class T>
  Ref<T> Eval(const std::string& code) {
    return Eval(code).To<T>();
  }

  // A module's file, by the module's path.
  virtual bool hasScript(const std::string& path);
  virtual std::string getScript(const std::string& path);
  virtual void RegisterModules();

  void InitEnv();
  // A port means that a debugger shall find the sources below debugRoot.
  Ref<ScriptEnv> createEnv(int port);
  std::string debugRoot() const;
  // Lists the files anew, for the template.
  void makeIndex();

  Ref<ScriptEnv> env;

  // Set in the template "App".
  std::string assetDir = "Script/", mainModule = "game";
  bool encoded = false;  // with the cipher of the tables
  int debugPort = 8080;
  std::vector<std::string> indexes;  // every file below assetDir

 protected:
  void OnUpdateHook() override;
  void OnDestroyed() override;
};
