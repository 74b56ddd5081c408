// A scene for each service around data: assets, ciphers, the server, patterns.
#include <regex>

#include "Engine/Core/Log.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/BaseCrypt.h"
#include "Framework/Common/Crypto/BaseHash.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/System/Asset/AssetSystem.h"
#include "Framework/System/Net/NetSystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Net/NetHandler.h"

// --- Loading

struct TestAssetSystem : Component {
  void Begun() override { StartRoutine(Run()); }
  // An asset that is no SceneObject, or is missing, places nothing. Otherwise the copy under the
  // owner is named after the way it was loaded, so the scene tree shows which ways worked.
  void Place(const Ref<Object>& asset, const std::string& name) {
    if (auto made = As<SceneObject>(asset)) made->Copy(Owner())->name = name;
  }
  // The second part starts only when the first has ended, so their copies and log lines do not
  // mix.
  Routine Run() {
    co_await Loaders();
    co_await System();
  }
  Routine Loaders() {
    // Needs a web server on this machine that answers get.php and post.php.
    const std::string server = "http://127.0.0.1:8080/server/";
    // Makes a fresh form for each call.
    const auto account = [] { return Form().Add("user", "tester").Add("pwd", "123"); };
    Place(LoadRes::LoadSync("test/cube"), "LoadRes.LoadSync");
    auto resource = Make<LoadRes>("test/cube");
    co_await resource->Load();
    Place(resource->Asset(), "LoadRes.Load");
    Log::Info("test:{0}", {LoadWWW::LoadSync("s://Test/test.txt")->Body()});
    Log::Info("get:{0}", {LoadWWW::LoadSync(server + "get.php?user=tester&pwd=123")->Body()});
    Log::Info("post:{0}", {LoadWWW::LoadSync(server + "post.php", account())->Body()});
    auto file = Make<LoadWWW>("s://Test/test.txt");
    co_await file->Load();
    Log::Info("LoadWWW.Load:{0}", {file->Text()});
    auto loader = Make<AssetLoader>();
    Place(loader->Load("res://Test/cube"), "AssetLoader.Load");
    // The callback gets the base type. The cast to a reference throws if the loader chose another
    // wrapper than LoadWWW for this path.
    co_await loader->LoadAsync("s://Test/test.txt", [](LoadWrapper* loaded) {
      Log::Info("AssetLoader.LoadAsync:{0}", {dynamic_cast<LoadWWW&>(*loaded).Text()});
    });
  }
  Routine System() {
    auto assets = App::Asset();
    Place(assets->Load("res://Test/cube"), "App.Asset.Load");
    // The awaited load hands nothing back here; its result is read from LoadedObject on the shared
    // asset system, so read it before starting another load.
    co_await assets->LoadAsync("res://Test/cube");
    Place(assets->LoadedObject(), "App.Asset.LoadAsync");
    // These five are not awaited, so they overlap with each other and with the load of p1 below,
    // all from one bundle.
    for (int i = 0; i < 5; ++i) StartRoutine(One(i));
    co_await assets->LoadAsync(kBundle, "p1");
    Place(assets->LoadedObject(), "App.Asset.LoadAsync test12/b");
  }
  Routine One(int i) {
    // Gives p1 to p4 and then p1 again: for i = 4, 4 % 4 + 1 is 1. One asset is thus asked for
    // twice while loads are under way.
    const std::string name = "p" + std::to_string(i % 4 + 1);
    co_await App::Asset()->LoadAsync(kBundle, name);
    Place(App::Asset()->LoadedObject(),
          "_AssetSystemLoad " + std::string(kBundle) + "/" + name + " " + std::to_string(i));
  }
  static constexpr const char* kBundle = "s://AB/Windows/test12.ab";
};
MEMBERS(TestAssetSystem, Component)

// --- The server

struct TestNetSystem : BaseScript {
  void OnStartHook() override {
    BaseScript::OnStartHook();
    StartRoutine(Run());
  }
  Routine Run() {
    // The network service is fetched only after the program has started.
    co_await App::WaitStart();
    auto net = App::Network();
    // Sets the service and this script's own fields alike, so values the scene gave those fields
    // are replaced.
    net->host = remoteHost = "127.0.0.1";
    net->port = remotePort = 9191;
    // Both handlers are in place before Connect, so that neither the connected event nor an early
    // message is missed. A message without arguments logs an empty value.
    handle("1", {this, [](Args& args) { Log::Info("handle msg 1:{0}", {args.empty() ? Value() : args[0]}); }}, net);
    handle(NetSystem::EVENT_CONNECTED, {this, [] { NetHandler::Login("123", App::Data()->rid()); }}, net);
    net->Connect();
  }
  std::string remoteHost = "localhost";
  int remotePort = 9191;
};
MEMBERS(TestNetSystem, BaseScript, remoteHost, remotePort)

// --- Values, ciphers and digests

struct TestJson : Object {
  // One field of each basic kind, to try conversion by name. The static x belongs to no single
  // record but is listed in MEMBERS like the others.
  int i = 0;
  bool b = false;
  std::string s;
  float f = 0;
  static inline int x = 1000;
};
MEMBERS(TestJson, Object, i, b, s, f, x)

struct TestApp : Component {
  void Begun() override { StartRoutine(Run()); }
  Routine Run() {
    co_await App::WaitStart();
    // Text outside ASCII must survive being written and parsed again; the number checks that a
    // value need not be a string.
    auto object = Make<JsonObject>({{"2", "中国人"}, {"3", "这个"}, {"age", 1}});
    const std::string text = Json::Write(object);
    Log::Info("{0}", {text});
    Value parsed = Json::Parse(text);
    // A reference into parsed, which has to stay alive as long as it is used.
    Object& inside = *parsed.ToObject();
    Log::Info("{0} {1}", {ClassName(typeid(inside)), parsed["2"]});
    Log::Info("age:{0}", {object->Get("age")});

    auto record = Make<TestJson>();
    // Every value here is a string, so SetMember has to turn "1" into an int, "2" into a bool and
    // "4.2" into a float.
    for (auto [name, value] : Json::ParseObject(R"({"i": "1", "b": "2", "s": "3", "f": "4.2"})")->Each())
      SetMember(record.Get(), name, value);
    Log::Info("{0} {1} {2} {3}", {record->i, record->b, record->s, record->f});
    auto fields = Make<JsonObject>();
    // The way back: fields are read by name and put in an object, so the log shows what the
    // conversion made of them.
    for (const char* name : {"i", "b", "s", "f"}) fields->Set(std::string(name), GetMember(record.Get(), name));
    Log::Info("{0}", {Json::Write(fields, 2)});
    Log::Info("{0}", {Json::Write(Make<JsonObject>({{"a", "1"}, {"b", "2"}}), 2)});

    const std::string sample = "The ferry leaves at dawn.";
    // AES-256 takes a key of 32 bytes, and CBC a start vector of one block, 16 bytes. Strings of
    // other lengths do not fit this cipher.
    auto cipher = CryptFactory::Create("aes-256-cbc", "0123456789abcdef0123456789abcdef", "0123456789abcdef");
    Log::Info("{0}", {Common::HexJoin(cipher->Encrypt(sample), true, "-")});
    const std::string hash = HashFactory::Create("sha256")->ComputeHash(sample);
    // A SHA-256 digest has 32 raw bytes, while its hex text would have 64, so the size tells which
    // of the two came back.
    Log::Info("{0}", {hash.size()});
    Log::Info("{0}", {Common::HexJoin(hash, true, "-")});
    Log::Info("{0}", {CryptoUtility::ToBase64(hash)});
    Log::Info("v:{0}", {GetMember(record.Get(), "x")});
    Log::Info("decl:{0}", {ClassName(typeid(TestJson))});
  }
};
MEMBERS(TestApp, Component)

// --- Names between braces

struct TestEvent : BaseScript {
  void OnAwake() override {
    BaseScript::OnAwake();
    const std::string text = "[aaa]{0}{tttt2}{1}[bbb{3}]{2}{r221}";
    // Matches a brace, a small letter and at least one more character, if a closing brace follows.
    // From the text above it finds tttt2 and r221; {0} fails on its digit, and a single letter
    // such as {a} would be too short.
    const std::regex name("\\{([a-z][^{}]+)(?=\\})");
    std::vector<std::string> found;
    // The iterator refers to both the text and the pattern, so they must be named variables that
    // outlive the loop. Group 1 is the name without its brace.
    for (std::sregex_iterator at(text.begin(), text.end(), name), end; at != end; ++at) found.push_back((*at)[1]);
    log("{0}", {Join(",", found)});
    // The result is dropped; the call only takes a null, a nested object and an empty one through
    // the parser.
    Json::ParseObject(R"({"a": null, "b": {"c": 3, "list": {}}})");
  }
};
MEMBERS(TestEvent, BaseScript)
