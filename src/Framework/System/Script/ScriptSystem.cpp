/*
 * Reads scripts from the asset folder and runs them in one environment, which is made in Prepare
 * and let go in OnDestroyed. The environment asks for its files through ScriptLoader, which comes
 * back to hasScript and getScript here. Both rely on the list in `indexes`, so it has to be filled
 * before InitEnv, which already requires files when a main module is set.
 */
#include "Framework/System/Script/ScriptSystem.h"

#include "Engine/Core/Json.h"
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Config/ConfigSystem.h"

MEMBERS(ScriptSystem, SystemBase, assetDir, mainModule, encoded, debugPort, indexes)

bool ScriptLoader::FileExists(const std::string& path) { return App::Script()->hasScript(path); }

std::string ScriptLoader::ReadFile(const std::string& path, std::string& debugPath) {
  debugPath = debugRoot + path;
  return App::Script()->getScript(path);
}

Routine ScriptSystem::Prepare() {
  InitEnv();
  co_await SystemBase::Prepare();
}

void ScriptSystem::InitEnv() {
  // -1 leaves the loader's debugRoot untouched; any other port sets it to the script output
  // folder.
  env = createEnv(-1);
  if (!mainModule.empty()) RegisterModules();
}

Ref<ScriptEnv> ScriptSystem::createEnv(int port) {
  auto loader = std::make_shared<ScriptLoader>();
  if (port != -1) loader->debugRoot = debugRoot();
  auto made = Make<ScriptEnv>(loader);
  made->Bind("log", [](Args& args) {
    std::string line;
    for (const Value& arg : args) line += (line.empty() ? "" : " ") + arg.ToStr();
    Log::Warning("{0}", {line});  // whoever writes a mod reads it in the terminal
    return Value();
  });
  return made;
}

void ScriptSystem::RegisterModules() {
  // Json::Write adds quotes and escapes, so the names can be put into the code as string literals.
  const std::string entry = Json::Write(mainModule + "/index.cjs"), name = Json::Write(mainModule);
  // The framework is registered first, so that the main module can already require it by name
  // while it loads.
  Eval("require.register('framework', require('framework/index.cjs')); require.register(" + name + ", require(" +
       entry + "));");
}

Value ScriptSystem::Eval(const std::string& code) {
  if (!env) throw ScriptError("scripts are not ready");
  return env->Eval(code);
}

bool ScriptSystem::hasScript(const std::string& path) {
  // Entries keep their ".txt": "game/index.cjs" is looked up as "game/index.cjs.txt".
  return std::ranges::find(indexes, path + ".txt") != indexes.end();
}

std::string ScriptSystem::getScript(const std::string& path) {
  if (!hasScript(path)) return "";
  const std::string full = FileUtility::StreamDir() + assetDir + path + ".txt";
  if (!FileUtility::FileExists(full)) {
    Log::Error("script of [{0}] not found.", {full});
    return "";
  }
  std::string bytes = FileUtility::ReadBytes(full);
  return FileUtility::DecodeText(encoded ? App::Config()->Decrypt(bytes) : bytes);
}

std::string ScriptSystem::debugRoot() const {
  return Replace(FileUtility::CombinePath(FileUtility::DataDir(), "../script/dist/"), "\\", "/");
}

void ScriptSystem::makeIndex() {
  indexes.clear();
  const std::string root = FileUtility::StreamDir() + assetDir;
  // Cuts off everything up to assetDir and evens out the slashes, giving the form that hasScript
  // compares with.
  for (const std::string& file : FileUtility::GetFiles(root, "*.txt", true))
    indexes.push_back(Replace(file.substr(file.rfind(assetDir) + assetDir.size()), "\\", "/"));
}

void ScriptSystem::OnUpdateHook() {
  SystemBase::OnUpdateHook();
  if (env) env->Tick();
}

void ScriptSystem::OnDestroyed() {
  SystemBase::OnDestroyed();
  // From here on Eval throws and OnUpdateHook skips the Tick.
  env = nullptr;
}
