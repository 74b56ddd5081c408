/*
 * Tests the JavaScript environment from the C++ side: values crossing over, modules, game classes
 * offered to scripts, and the limits on memory, time and recursion. Each ScriptEnvTest has a fresh
 * environment whose modules come from a map in memory, and ErrorOf turns a ScriptError into text
 * that can be compared. Lamp is a small game class registered for scripts when the program starts.
 * The final test leaves all this aside and compares the real script index with the one stored in
 * the App template.
 */
#include "Framework/System/Script/ScriptSystem.h"

#include <gmock/gmock.h>

#include "Engine/Core/Json.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/System/Script/ScriptClass.h"
#include "tests/Expected.h"

namespace {
struct Files : IScriptLoader {
  std::map<std::string, std::string> files;
  // Counts the loads, which shows that a module required under several names is read only once.
  int reads = 0;
  bool FileExists(const std::string& path) override { return files.contains(path); }
  std::string ReadFile(const std::string& path, std::string& debugPath) override {
    debugPath = root + path;
    // An unknown path would get an empty entry here and exist from then on, so FileExists has to
    // be asked first.
    return ++reads, files[path];
  }
  std::string root;
};

struct ScriptEnvTest : testing::Test {
  std::shared_ptr<Files> files = std::make_shared<Files>();
  // Built from files, so it must be declared after it.
  Ref<ScriptEnv> env = Make<ScriptEnv>(files);
  // Gives an empty text if nothing failed, which then fails the HasSubstr checks.
  std::string ErrorOf(const std::string& code) {
    try {
      env->Eval(code);
      return "";
    } catch (const ScriptError& error) {
      return error.what();
    }
  }
};

TEST_F(ScriptEnvTest, ValuesCrossBothWays) {
  Value seen;
  env->Bind("same", [&](Args& args) { return seen = args.at(0); });
  // Every expression is evaluated directly and again through same(), and both results must agree.
  // 4000000000 does not fit a signed 32-bit integer, yet must stay whole.
  for (auto& [code, text] : std::map<std::string, std::string>{{"1 + 2", "3"},
                                                               {"7 / 2", "3.5"},
                                                               {"'河' + 1", "河1"},
                                                               {"4000000000", "4000000000"},
                                                               {"({a: [1, {b: '水'}]})", R"({"a":[1,{"b":"水"}]})"}}) {
    EXPECT_EQ(Json::Write(env->Eval("same(" + code + ")")), Json::Write(env->Eval(code))) << code;
    const Value value = env->Eval(code);
    EXPECT_EQ(value.IsText() || value.IsNumber() ? value.ToStr() : Json::Write(value), text);
  }
  EXPECT_EQ(env->Eval("same(4000000000)").Type(), Value::Int);
  EXPECT_TRUE(env->Eval("undefined").IsNull());

  // An object of the game comes back as itself, and lives as long as the script holds it.
  Weak<Object> held;
  {
    auto object = Make<Object>();
    held = object;
    Value given = object;
    env->Bind("given", [&](Args&) { return given; });
    env->Eval("globalThis.kept = given()");
  }
  // Replaces the function that held the object, so from here on only the script's variable keeps
  // it alive.
  env->Bind("given", [](Args&) { return Value(); });
  EXPECT_EQ(env->Eval("same(kept)").ToObject(), held.Get());
}

TEST_F(ScriptEnvTest, ModulesTakeEachOther) {
  // A circle: b.cjs asks for index while index is still running and gets its unfinished exports,
  // which already hold the name. So "a", 5 and "a" join to "a5a".
  files->files = {{"a/index.cjs", "exports.name = 'a'; exports.b = require('./b'); exports.top = require('../c.js').x"},
                  {"a/b.cjs", "exports.backTo = require('./index').name"},
                  {"c.js", "exports.x = 5"},
                  {"bad.cjs", "\nmissing()"}};
  EXPECT_EQ(env->Eval("let a = require('a'); a.b.backTo + a.top + require('a/index.cjs').name").ToStr(), "a5a");
  EXPECT_EQ(files->reads, 3);
  env->Eval("require.register('known', {y: 6})");
  EXPECT_EQ(env->Eval("require('known').y").ToInt(), 6);
  EXPECT_THAT(ErrorOf("require('nothing')"), testing::HasSubstr("there is no module \"nothing\""));
  for (int i = 0; i < 2; ++i)
    EXPECT_THAT(ErrorOf("require('bad')"),
                testing::AllOf(testing::HasSubstr("missing is not defined"), testing::HasSubstr("bad.cjs:2")));
}

TEST_F(ScriptEnvTest, ModulesOfTheLanguage) {
  files->files = {
      {"lamps/index.js",
       "import { log } from 'framework';\nimport near from './near.cjs';\n"
       "import { oil } from 'oil';\nexport class Mod { light() { return near.n + oil } }"},
      {"lamps/near.cjs", "exports.n = 2"},
      {"oil/index.js", "import { Mod } from 'lamps';\nexport const oil = 40, later = () => new Mod().light()"},
      {"bad.js", "export const x = 1;\n\nmissing()"},
      {"worse.js", "export const x = ;"},
      {"lost.js", "import { nothing } from './lamps/near.cjs'"}};
  env->Eval("require.register('framework', {log: 1})");
  // lamps and oil import each other. That works because light() and later() use the imports only
  // when called: 2 from near.cjs and 40 from oil give 42.
  EXPECT_EQ(env->Eval("new (require('lamps').Mod)().light()").ToInt(), 42);
  EXPECT_EQ(env->Eval("require('oil').later()").ToInt(), 42);
  EXPECT_EQ(files->reads, 3);
  for (int i = 0; i < 2; ++i)
    EXPECT_THAT(ErrorOf("require('bad')"),
                testing::AllOf(testing::HasSubstr("missing is not defined"), testing::HasSubstr("bad.js:3")));
  files->root = "/home/x/";
  EXPECT_THAT(ErrorOf("require('worse')"), testing::HasSubstr("/home/x/worse.js"));
  EXPECT_THAT(ErrorOf("require('lost')"), testing::HasSubstr("nothing"));

  // A file that has changed is read again once the old one is forgotten.
  env->Eval("require.register('lamps', require('lamps/index.js'))");
  // Changing the file alone has no effect: the loaded module still answers with its class until it
  // is forgotten, both by path and by registered name.
  files->files["lamps/index.js"] = "export const Mod = 7";
  EXPECT_EQ(env->Eval("typeof require('lamps').Mod").ToStr(), "function");
  env->ForgetModules({"lamps/index.js"}, "lamps");
  EXPECT_EQ(env->Eval("require('lamps').Mod").ToInt(), 7);
  // The library's own modules stay.
  env->Eval("require.register('framework', {log: 2})");
  EXPECT_EQ(env->Eval("require('framework').log").ToInt(), 1);
}

struct Lamp : EventEmitter {
  int oil = 3;
  std::string name = "lamp";
  Ref<Lamp> next;
  int Burn(int hours, bool bright) { return oil -= bright ? 2 * hours : hours; }
};
// Two functions share the name burn, and the arguments decide between them; {1, false} fills in
// what a call to the first leaves out. Scripts may write next, but name has only a reader.
[[maybe_unused]] const auto& lampForScripts =
    ScriptClass::Of<Lamp>("Light.Lamp", "IEventEmitter")
        .Method("burn", &Lamp::Burn, {1, false})
        .Method("burn", [](Lamp& lamp, ScriptId id, std::vector<int> hours) { return id + Value(hours[1]).ToStr(); })
        .Field("next", &Lamp::next)
        .Read("name", [](Lamp& lamp) { return lamp.name; })
        .Static("count", [] { return 12; })
        .New([](int oil) {
          auto lamp = Make<Lamp>();
          lamp->oil = oil;
          return lamp;
        });

TEST_F(ScriptEnvTest, ClassesOfTheGame) {
  auto lamp = Make<Lamp>(), second = Make<Lamp>();
  lamp->next = second;
  env->Bind("lamp", [&](Args&) { return Value(lamp); });
  EXPECT_EQ(env->Eval("lamp() === lamp() && lamp().next !== lamp() && lamp() instanceof Light.Lamp").ToStr(), "True");
  // From 3 of oil: one hour by default leaves 2, another leaves 1, and a bright hour costs two and
  // leaves -1.
  EXPECT_EQ(env->Eval("[lamp().burn(), lamp().burn(1), lamp().burn(1, true)].join()").ToStr(), "2,1,-1");
  EXPECT_EQ(env->Eval("lamp().burn(5, [6, 7]) + lamp().burn('x', [6, 7])").ToStr(), "57x7");
  EXPECT_THAT(ErrorOf("lamp().burn('x')"), testing::HasSubstr("invalid arguments to burn"));
  // Strict mode is needed, as otherwise JavaScript ignores writing to a read-only property without
  // an error.
  EXPECT_THAT(ErrorOf("'use strict'; lamp().name = 'x'"), testing::HasSubstr("name"));
  EXPECT_THAT(ErrorOf("lamp().burn.call({})"), testing::HasSubstr("belongs to a Light.Lamp"));
  env->Eval("lamp().next = null; var made = new Light.Lamp(9)");
  EXPECT_FALSE(lamp->next);
  // Nine less one hour is 8, and count adds 12.
  EXPECT_EQ(env->Eval("made.burn() + Light.Lamp.count()").ToInt(), 20);

  // Handlers share the emission's array; what fails ends there, and is told once.
  env->Eval(
      "var seen = []; const hear = args => { seen.push(args.length); args[0] += 1 };"
      "lamp().OnEvent('x', () => { throw new Error('the wick is wet') }); lamp().OnEvent('x', hear);"
      "lamp().OnEvent('x', hear)");
  Expected::Error("the wick is wet");
  Args args = {1, lamp};
  // hear was added twice but runs once for each emission, raising the first argument from 1 to 4.
  // The handler that throws before it does not stop it.
  for (int i = 0; i < 3; ++i) lamp->EmitEvent("x", args);
  EXPECT_EQ(args[0].ToInt(), 4);
  EXPECT_EQ(args[1].ToObject(), lamp.Get());
  env->Eval("lamp().OffEvent('x', hear); lamp().OnceEvent('y', hear); lamp().EmitEvent('y', 1, 2, 3)");
  EXPECT_EQ(env->Eval("seen.join()").ToStr(), "2,2,2,3");
  EXPECT_FALSE(env->Eval("lamp().IsOnEvent('y')").ToBool());
}

TEST_F(ScriptEnvTest, RoomForBytesIsBounded) {
  // Generous, so that the tests below end for lack of memory and not of time.
  env->timeLimit = 100;
  EXPECT_THAT(ErrorOf("new Uint8Array(1 << 30)"), testing::HasSubstr("out of memory"));
  // Each array takes 8 MiB and is kept, so only the memory limit ends the loop.
  EXPECT_THAT(ErrorOf("var all = []; for (;;) all.push(new Float64Array(1 << 20))"),
              testing::HasSubstr("out of memory"));
  // Letting go of the old arrays must give their room back, or the first new one would already
  // fail.
  EXPECT_EQ(env->Eval("all = []; for (let i = 0; i < 20; ++i) new Float64Array(1 << 20); 'done'").ToStr(), "done");
  for (const char* text : {"'x'.repeat(1 << 29)", "['x'.repeat(1 << 29)]"})
    EXPECT_THAT(ErrorOf(text), testing::HasSubstr("out of memory"));
  EXPECT_EQ(env->Eval("new Uint8Array([1, 2, 3]).map(x => 2 * x).slice(1).join()").ToStr(), "4,6");
}

TEST_F(ScriptEnvTest, WhatTookTooLongRests) {
  env->timeLimit = 0.05;
  EXPECT_THAT(ErrorOf("for (;;) {}"), testing::HasSubstr("took longer"));
  env->timeLimit = 1000;  // it would not end
  // Code that ran out of time is refused at once when it comes again. Other code still runs, as
  // the next test shows.
  EXPECT_THAT(ErrorOf("for (;;) {}"), testing::HasSubstr("rests"));
}

TEST_F(ScriptEnvTest, FailuresStayWhereTheyBelong) {
  // A C++ exception becomes a JavaScript error that the script can catch; uncaught, it returns to
  // C++ as a ScriptError.
  env->Bind("fails", [](Args&) -> Value { throw std::runtime_error("no such role"); });
  EXPECT_EQ(env->Eval("try { fails() } catch (e) { 'caught: ' + e.message }").ToStr(), "caught: no such role");
  EXPECT_THAT(ErrorOf("fails()"), testing::HasSubstr("no such role"));
  EXPECT_THAT(ErrorOf("1 +"), testing::HasSubstr("SyntaxError"));
  EXPECT_THAT(ErrorOf("(function f() { f() })()"), testing::HasSubstr("too much recursion"));
  env->timeLimit = 0.05;
  EXPECT_THAT(ErrorOf("for (;;) {}"), testing::HasSubstr("took longer"));
  env->timeLimit = 5;
  EXPECT_EQ(env->Eval("1").ToInt(), 1);
  EXPECT_EQ(env->Eval("typeof process + typeof fetch + typeof load").ToStr(), "undefinedundefinedundefined");
}

TEST_F(ScriptEnvTest, FunctionsServeAsHandlers) {
  env->Eval("var sum = 0; function add(a, b) { sum += a + b; return sum }");
  auto add = env->Eval("add").To<ScriptFunction>();
  // The same script function gives the same C++ object. That is why adding it to the emitter twice
  // counts once, and the sum is 3 and not 6.
  EXPECT_EQ(add, env->Eval("add").To<ScriptFunction>());
  EventEmitter emitter;
  emitter.OnEvent("x", add->AsCallback());
  emitter.OnEvent("x", env->Eval("add").To<ScriptFunction>()->AsCallback());
  Args args = {1, 2};
  emitter.EmitEvent("x", args);
  EXPECT_EQ(env->Eval("sum").ToInt(), 3);

  env->Eval("Promise.resolve(4).then(v => { sum = v })");
  // Promise callbacks do not run within Eval but wait for Tick.
  EXPECT_EQ(env->Eval("sum").ToInt(), 3);
  env->Tick();
  EXPECT_EQ(env->Eval("sum").ToInt(), 4);

  env = nullptr;
  // Really frees the environment. The function outlives it in C++, and calling it must throw
  // instead of reaching into what is gone.
  Object::FreeUnheld();
  EXPECT_THROW(add->Call(args), ScriptError);
}

TEST(ScriptSystem, TheTemplateListsEveryScript) {
  auto system = SceneObject::New("scripts")->Add<ScriptSystem>();
  system->makeIndex();
  const auto app = Json::ParseObject(Assets::Read("Resources/App.json").value());
  std::vector<std::string> listed;
  for (const Value& file : *app->Object("ModScriptSystem")->Array("indexes")) listed.push_back(file.ToStr());
  // The order does not matter, but a script added or removed without renewing the template makes
  // this fail.
  EXPECT_THAT(system->indexes, testing::UnorderedElementsAreArray(listed));
  Scenes::Clear();
}
}  // namespace
