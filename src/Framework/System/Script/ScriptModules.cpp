// How scripts find each other. A file with `import` or `export` is a module of the language, any other fills `exports`.
#include <js/CompilationAndEvaluation.h>
#include <js/Conversions.h>
#include <js/Modules.h>
#include <js/SourceText.h>

#include "Framework/System/Script/ScriptEngine.h"

#if MOZJS_MAJOR_VERSION == 102
namespace JS {
// Newer versions of the library name this call ModuleLink, so LinkModule below is written once for
// both.
constexpr auto ModuleLink = &ModuleInstantiate;  // as later versions call it
}
#endif

namespace {
// Finds modules as the loader has them, and runs each once. What is on its way can already be asked for, so that files
// may take each other.
constexpr std::string_view kRequire = R"((function (exists, read, compile, parse, link, run) {
  const known = Object.create(null), modules = Object.create(null);
  const own = ['framework', 'game'];
  const folderOf = file => file.split('/').slice(0, -1).join('/');
  const find = (folder, path) => {
    const parts = path.startsWith('.') ? folder.split('/').filter(Boolean) : [];
    for (const part of path.split('/'))
      if (part === '..') parts.pop();
      else if (part && part !== '.') parts.push(part);
    const whole = parts.join('/');
    const found = ['', '.cjs', '.js', '/index.cjs', '/index.js'].map(end => whole + end)
      .find(file => file in modules || exists(file));
    if (found === undefined) throw new Error('there is no module "' + path + '"');
    return found;
  };
  const ofLanguage = /^[ \t]*(import\b\s*[\w$*{"']|export\b\s*[\w$*{])/m;
  const begin = file => {
    if (file in modules) return modules[file];
    const source = read(file);
    if (!file.endsWith('.cjs') && ofLanguage.test(source)) return modules[file] = { record: parse(source, file) };
    const module = modules[file] = { exports: {} };
    return whole(file, () => {
      compile(source, file).call(module.exports, module.exports, requireFrom(folderOf(file)), module);
      return module;
    });
  };
  const whole = (file, work) => {
    try { return work(); } catch (error) { delete modules[file]; throw error; }
  };
  const requireFrom = folder => path => {
    path = String(path);
    if (path in known) return known[path];
    const file = find(folder, path), module = begin(file);
    if (!('exports' in module)) whole(file, () => {
      module.exports = link(module.record);
      run(module.record);
    });
    return module.exports;
  };
  // What `import` asks for, the same each time. What fills `exports` gets a module that hands them on.
  const handed = new Map();
  const recordOf = (from, path) => {
    const module = path in known
      ? Object.values(modules).find(m => m.record && m.exports === known[path]) || { exports: known[path] }
      : begin(find(folderOf(from), path));
    if (module.record) return module.record;
    const all = module.exports;
    if (!handed.has(all)) {
      const names = Object.keys(all).filter(name => /^[A-Za-z_$][\w$]*$/.test(name) && name !== 'default');
      handed.set(all, parse('const all = require.handed(' + handed.size + '); export default all;' +
        names.map(name => 'const $' + name + ' = all.' + name + '; export { $' + name + ' as ' + name + ' };').join(''), path));
    }
    return handed.get(all);
  };
  globalThis.require = requireFrom('');
  globalThis.require.handed = place => [...handed.keys()][place];
  globalThis.require.register = (name, exports) => {
    if (!own.includes(name) || !(name in known)) known[name] = exports;
  };
  globalThis.require.forget = (files, name) => {
    for (const file of files) delete modules[file];
    if (!own.includes(name)) delete known[name];
  };
  return recordOf;
}))";

// Turns a value into text as String(value) would, which may run a script's own toString and so can
// fail. Null then means that an exception is waiting on cx, and the caller has to return false to
// pass it on.
JS::UniqueChars TextOf(JSContext* cx, JS::HandleValue value) {
  JS::RootedString text(cx, JS::ToString(cx, value));
  return text ? JS_EncodeStringToUTF8(cx, text) : nullptr;
}
}  // namespace

// Functions made here carry no data of their own, so the natives behind them find their engine
// with Of(cx). The result isn't rooted: store it in something rooted before anything else
// allocates.
JS::Value ScriptEnv::Engine::OwnFunction(JSNative function, const char* name) {
  return JS::ObjectValue(*JS_GetFunctionObject(JS_NewFunction(cx, function, 0, 0, name)));
}

// `code` has to be an expression whose value is a function, hence the parentheses around kRequire
// and kBound. That function is called once with what `fill` appends, and its return value is the
// result.
JS::Value ScriptEnv::Engine::RunOwn(const char* name, std::string_view code,
                                    const std::function<bool(JS::RootedValueVector&)>& fill) {
  JS::CompileOptions options(cx);
  options.setFileAndLine(name, 1);
  JS::SourceText<mozilla::Utf8Unit> source;
  JS::RootedValue function(cx), result(cx);
  JS::RootedValueVector args(cx);
  // Each step runs only if the one before it succeeded, so `fill` may count on an evaluated
  // function. Borrowed means that the text isn't copied: `code` must stay alive until Evaluate is
  // done.
  const bool ready = source.init(cx, code.data(), code.size(), JS::SourceOwnership::Borrowed) &&
                     JS::Evaluate(cx, options, source, &function) && fill(args) &&
                     JS::Call(cx, JS::UndefinedHandleValue, function, args, &result);
  if (!ready) Throw();
  return result;
}

// Hands kRequire its six helpers and keeps the function it returns, recordOf, for ResolveModule to
// call.
void ScriptEnv::Engine::DefineModules() {
  // A module's text as a function, so that its errors name its file.
  Value compile = Native([this](Args& args) {
    const std::string source = args.at(0).ToStr(), file = args.at(1).ToStr();
    static constexpr const char* kNames[] = {"exports", "require", "module"};
    JS::CompileOptions options(cx);
    const std::string name = NameOf(file);
    options.setFileAndLine(name.c_str(), 0);  // a line for the function's head
    JS::RootedObjectVector scope(cx);
    // With an empty scope the text sees the globals and its three parameters, so what it declares
    // at its top stays in the file. kNames has to keep the order in which `begin` passes exports,
    // require and module.
    JSFunction* function =
        JS::CompileFunctionUtf8(cx, scope, options, "module", std::size(kNames), kNames, source.data(), source.size());
    if (!function) Throw();
    return Wrap(JS::RootedObject(cx, JS_GetFunctionObject(function)));
  });
  // The helpers are matched by place, not by name: exists, read, compile, parse, link, run.
  // Changing the order here means changing the head of kRequire too.
  JS::RootedValue find(
      cx, RunOwn("require", kRequire, [&](JS::RootedValueVector& args) {
        return args.append(ToScript(Native([this](Args& a) { return Value(loader->FileExists(a.at(0).ToStr())); }))) &&
               args.append(ToScript(Native([this](Args& a) {
                 // `begin` reads a file before it compiles or parses it, so the debug path is
                 // already stored when those steps ask NameOf for the name to show in errors.
                 std::string debugPath;
                 Value source = loader->ReadFile(a.at(0).ToStr(), debugPath);
                 if (!debugPath.empty()) debugPaths[a[0].ToStr()] = debugPath;
                 return source;
               }))) &&
               args.append(ToScript(compile)) && args.append(OwnFunction(&ParseModule, "module")) &&
               args.append(OwnFunction(&LinkModule, "module")) && args.append(OwnFunction(&RunModule, "module"));
      }));
  findRecord_.init(cx, &find.toObject());
  // The hook belongs to the runtime and takes no pointer of ours, which is why ResolveModule gets
  // its engine from cx.
  JS::SetModuleResolveHook(JS_GetRuntime(cx), &ResolveModule);
}

// Linking asks here for each `import`. `from` is the path that ParseModule stored on the importing
// record, and recordOf looks from its folder: "./b" asked for by "mod/ui/a.js" becomes "mod/ui/b",
// tried as it stands, then with ".cjs", ".js" and the index files.
JSObject* ScriptEnv::Engine::ResolveModule(JSContext* cx, JS::HandleValue from, JS::HandleObject request) {
  JS::RootedValue callee(cx, JS::ObjectValue(*Of(cx).findRecord_)), record(cx);
  JS::RootedValueVector args(cx);
  JS::RootedValue path(cx, JS::StringValue(JS::GetModuleRequestSpecifier(cx, request)));
  // Null with the exception still waiting makes the linking fail, so the script that asked gets
  // recordOf's own error.
  if (!args.append(from) || !args.append(path) || !JS::Call(cx, JS::UndefinedHandleValue, callee, args, &record))
    return nullptr;
  return &record.toObject();
}

// (source, file) → record
bool ScriptEnv::Engine::ParseModule(JSContext* cx, unsigned count, JS::Value* vp) {
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  JS::UniqueChars text = TextOf(cx, call.get(0)), file = TextOf(cx, call.get(1));
  if (!text || !file) return false;
  JS::CompileOptions options(cx);
  const std::string name = Of(cx).NameOf(file.get());
  options.setFileAndLine(name.c_str(), 1);
  JS::SourceText<mozilla::Utf8Unit> source;
  if (!source.init(cx, text.get(), strlen(text.get()), JS::SourceOwnership::Borrowed)) return false;
  JS::RootedObject record(cx, JS::CompileModule(cx, options, source));
  if (!record) return false;
  // This path comes back as `from` in ResolveModule. Without it the relative imports of the module
  // would have no folder to start from.
  JS::SetModulePrivate(record, call.get(1));
  call.rval().setObject(*record);
  return true;
}

// record → what it exports, as yet without values
bool ScriptEnv::Engine::LinkModule(JSContext* cx, unsigned count, JS::Value* vp) {
  // Linking resolves imports through ResolveModule, which may read and parse further files on the
  // way. kRequire stores the namespace in module.exports before it runs the record, so files that
  // take each other find an object there.
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  JS::RootedObject record(cx, &call.get(0).toObject());
  JSObject* exports = JS::ModuleLink(cx, record) ? JS::GetModuleNamespace(cx, record) : nullptr;
  if (exports) call.rval().setObject(*exports);
  return exports;
}

// A module that throws while it runs rejects its promise, and ModuleEvaluate itself still
// succeeds. The last line turns that rejection into an exception at once, so `whole` in kRequire
// forgets the module and the next require starts it anew.
bool ScriptEnv::Engine::RunModule(JSContext* cx, unsigned count, JS::Value* vp) {
  JS::CallArgs call = JS::CallArgsFromVp(count, vp);
  JS::RootedObject record(cx, &call.get(0).toObject());
  JS::RootedValue promise(cx);
  if (!JS::ModuleEvaluate(cx, record, &promise)) return false;
  JS::RootedObject outcome(cx, promise.isObject() ? &promise.toObject() : nullptr);
  call.rval().setUndefined();
  return !outcome || JS::ThrowOnModuleEvaluationFailure(cx, outcome, JS::ThrowModuleErrorsSync);
}
