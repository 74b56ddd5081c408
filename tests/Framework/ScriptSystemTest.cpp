#include "Framework/System/Script/ScriptSystem.h"

#include <gmock/gmock.h>

#include "Engine/Core/Json.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Scenes.h"

namespace {
struct Files : IScriptLoader {
  std::map<std::string, std::string> files;
  int reads = 0;
  bool FileExists(const std::string& path) override { return files.contains(path); }
  std::string ReadFile(const std::string& path, std::string&) override { return ++reads, files[path]; }
};

struct ScriptEnvTest : testing::Test {
  std::shared_ptr<Files> files = std::make_shared<Files>();
  Ref<ScriptEnv> env = Make<ScriptEnv>(files);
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
  env->Bind("given", [](Args&) { return Value(); });
  EXPECT_EQ(env->Eval("same(kept)").ToObject(), held.Get());
}

TEST_F(ScriptEnvTest, ModulesTakeEachOther) {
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

TEST_F(ScriptEnvTest, FailuresStayWhereTheyBelong) {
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
  EXPECT_EQ(add, env->Eval("add").To<ScriptFunction>());
  EventEmitter emitter;
  emitter.OnEvent("x", add->AsCallback());
  emitter.OnEvent("x", env->Eval("add").To<ScriptFunction>()->AsCallback());
  Args args = {1, 2};
  emitter.EmitEvent("x", args);
  EXPECT_EQ(env->Eval("sum").ToInt(), 3);

  env->Eval("Promise.resolve(4).then(v => { sum = v })");
  EXPECT_EQ(env->Eval("sum").ToInt(), 3);
  env->Tick();
  EXPECT_EQ(env->Eval("sum").ToInt(), 4);

  env = nullptr;
  Object::FreeUnheld();
  EXPECT_THROW(add->Call(args), ScriptError);
}

TEST(ScriptSystem, TheTemplateListsEveryScript) {
  auto system = SceneObject::New("scripts")->Add<ScriptSystem>();
  system->makeIndex();
  const auto app = Json::ParseObject(Assets::Read("Resources/App.json").value());
  std::vector<std::string> listed;
  for (const Value& file : *app->Object("ScriptSystem")->Array("indexes")) listed.push_back(file.ToStr());
  EXPECT_THAT(system->indexes, testing::UnorderedElementsAreArray(listed));
  Scenes::Clear();
}
}  // namespace
