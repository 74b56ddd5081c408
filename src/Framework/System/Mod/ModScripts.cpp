// Mods and their system in a script's hands. Whatever path a script hands over lies in the folder of the mods, and no
// script reads a password.
#include <deque>
#include <filesystem>

#include "Engine/Audio/AudioClip.h"
#include "Engine/Graphics/Texture.h"
#include "Framework/App/App.h"
#include "Framework/App/BaseScript.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Asset/AssetBundle.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/Script/ScriptClass.h"
#include "Framework/System/Script/ScriptSystem.h"

namespace {
using Handler = Ref<ScriptFunction>;

// A path in the folder of the mods, or a page of the web that proves who it is.
std::string Allowed(const std::string& location) {
  // A web address passes here untouched, since there is no local path to compare; the same test
  // lets a remote package be added by script at all.
  if (location.starts_with("https://")) return location;
  if (FileUtility::IsUrl(location) && !FileUtility::IsFileUrl(location))
    throw ScriptError("mods come from their folder, or over https");
  // Both sides are resolved before they are compared, so ".." and symbolic links cannot lead out:
  // with the folder "/a/mods", "/a/mods/../x" becomes "/a/x" and fails. The weak form also takes a
  // path whose last parts do not exist yet.
  const std::string path = std::filesystem::weakly_canonical(FileUtility::StripScheme(location)),
                    folder = std::filesystem::weakly_canonical(ModSystem::Folder());
  // The added slash keeps a neighbour out: "/a/mods2/x" starts with "/a/mods" but not with
  // "/a/mods/". The folder itself is allowed, as getDirMods and syncMods work with it.
  if (path != folder && !path.starts_with(folder + "/")) throw ScriptError("not in the folder of the mods");
  // The location goes back as it was given, scheme included, so a caller can wrap this around an
  // argument or call it just for its error.
  return location;
}

// A kind without assets gives null, not an empty object. Otherwise the names are copied into a new
// object, so a script that adds or drops keys there leaves the cache as it is.
Value AllOf(const Mod::Assets* assets) {
  if (!assets) return {};
  auto all = Make<JsonObject>();
  for (auto [name, asset] : assets->Each()) all->Set(name, asset);
  return all;
}

// Stands in for Mod::serialize in scripts. ModSystem::save calls the mod's own method instead, so
// what is removed here is missing only from the script's copy, not from the stored list.
Value Saved(Mod& mod) {
  auto saved = Make<JsonObject>();
  mod.serialize(*saved);
  saved->Remove("pwd");
  return saved;
}

// The form of "handle" that also takes an emitter. The handler is bound to the mod's script owner,
// as with OnEvent. A script component is tried before a plain emitter, so an object that is both
// counts as a component; one that is neither raises a script error.
void HandleOn(Mod& mod, const std::string& name, const Handler& handler, const Ref<Object>& emitter) {
  const GameCallback cb = handler->AsHandler(mod.ScriptOwner());
  if (auto component = As<BaseScript>(emitter))
    mod.handle(name, cb, component);
  else if (auto plain = As<EventEmitter>(emitter))
    mod.handle(name, cb, plain);
  else
    throw ScriptError("invalid arguments to handle");
}

// Registration happens while this reference is initialised, before main code runs; nothing needs
// to read it afterwards. Members are bound directly unless a location must pass Allowed, a handler
// needs the mod's owner, or the result needs another shape. A new member that takes a path has to
// go through Allowed too.
[[maybe_unused]] const auto& mod =
    ScriptClass::Of<Mod>("Mod", "IEventEmitter")
        .New([](std::string url) { return Make<Mod>(Allowed(url)); })
        .StaticRead("eLoad", [] { return std::string(Mod::eLoad); })
        .StaticRead("eUnload", [] { return std::string(Mod::eUnload); })
        .StaticRead("infoFile", [] { return std::string(Mod::infoFile); })
        .Static("checkUrl", [](std::string url) { return Mod::checkUrl(Allowed(url)); })
        // What a script subscribes on the mod ends with the mod's scripts.
        .Method("OnEvent", [](Mod& m, std::string name, Handler f) { m.OnEvent(name, f->AsHandler(m.ScriptOwner())); })
        .Method("OnceEvent",
                [](Mod& m, std::string name, Handler f) { m.OnceEvent(name, f->AsHandler(m.ScriptOwner())); })
        .Method("OffEvent",
                [](Mod& m, std::string name, Handler f) { m.OffEvent(name, f->AsHandler(m.ScriptOwner())); })
        .Method("handle", [](Mod& m, std::string name, Handler f) { m.handle(name, f->AsHandler(m.ScriptOwner())); })
        .Method("handle", &HandleOn)
        .Method("removeHandlers", &Mod::removeHandlers)
        .Method("setup", &Mod::setup)
        .Method("install", &Mod::install)
        .Method("uninstall", &Mod::uninstall)
        .Method("deleteCache", &Mod::deleteCache)
        .Method("load", &Mod::load)
        .Method("unload", &Mod::unload)
        .Method("prepare", &Mod::prepare)
        .Method("stopPrepare", &Mod::stopPrepare)
        .Method("unprepare", &Mod::unprepare)
        .Method("getAssets", [](Mod& m, std::string kind) { return AllOf(m.getAssets(kind)); })
        .Method("getJson", &Mod::getJson)
        .Method("getSound", &Mod::getSound)
        .Method("getSprite", &Mod::getSprite)
        .Method("getScript", &Mod::getScript)
        .Method("getAssetBundle", &Mod::getAssetBundle)
        .Method("serialize", &Saved)
        .Method("deserialize",
                [](Mod& m, Ref<JsonObject> from) {
                  // Called only for its error: a forbidden address stops the call before the mod
                  // has changed.
                  Allowed(from->Text("url"));
                  m.deserialize(*from);
                })
        .Method("dump", &Mod::dump)
        .Method("ToString", &Mod::ToText)
        .Field("enabled", &Mod::enabled)
        .Field("installed", &Mod::installed)
        .Field("loaded", &Mod::loaded)
        .Field("md5", &Mod::md5)
        .Field("prepareHandle", &Mod::prepareHandle)
        .Field("prepareType", &Mod::prepareType)
        .Read("url", [](Mod& m) { return m.url; })
        .Read("file", [](Mod& m) { return m.file; })
        .Read("cachePath", &Mod::cachePath)
        .Read("hasCache", &Mod::hasCache)
        .Read("needCache", &Mod::needCache)
        .Read("installPath", &Mod::installPath)
        .Read("prepared", &Mod::prepared)
        .Read("preparing", &Mod::preparing)
        .Read("prepareFailed", &Mod::prepareFailed)
        .Read("prepareError", &Mod::prepareError)
        .Read("name", &Mod::name)
        .Read("title", &Mod::title)
        .Read("desc", &Mod::desc)
        .Read("version", &Mod::version)
        .Read("needRestart", &Mod::needRestart)
        .Read("modVersion", &Mod::modVersion)
        .Read("app", &Mod::app)
        .Read("dependency", [](Mod& m) {
          // Each need becomes a pair of name and version, such as {"core", "1.2"}. An empty
          // version stays an empty string, which means that any version will do.
          std::vector<std::vector<std::string>> pairs;
          for (auto& needed : m.dependency()) pairs.push_back({needed.name, needed.version});
          return pairs;
        });

// Without an id the whole table is returned, otherwise one row. The id is turned into text, so a
// script may pass a number or a string. The registration below supplies the null for calls that
// name just the table.
Value Row(ModSystem& mods, const std::string& table, const Value& id) {
  return id.IsNull() ? mods.getJson(table) : mods.getJson(table, id.ToStr());
}

// Gives each of the system's events a pair of methods, for example "add_modAdded" and
// "remove_modAdded", and returns the class so that the chain of registrations can go on.
ScriptClass& WithEvents(ScriptClass& list) {
  for (const char* event : {ModSystem::eAdded, ModSystem::eRemoved, ModSystem::ePrepared, ModSystem::eEnabled}) {
    // The names are handed over as bare pointers, so their storage must not move or end. A deque
    // leaves its elements in place when it grows, where a vector would move short strings along
    // with their characters, and the deque itself is never destroyed.
    static auto& names = *new std::deque<std::string>;
    list.Method(names.emplace_back(std::string("add_") + event).c_str(),
                [event](ModSystem& m, Handler f) { m.OnEvent(event, f->AsListener()); })
        .Method(names.emplace_back(std::string("remove_") + event).c_str(),
                [event](ModSystem& m, Handler f) { m.OffEvent(event, f->AsListener()); });
  }
  return list;
}

// Sharing, for scripts: what is sent lies in the folder of the mods as well.
void Upload(ModSystem& mods, const Ref<JsonObject>& from, const Handler& done) {
  // Both paths are checked while the item is filled, so a forbidden one raises its error before
  // anything is sent.
  auto item = Make<ModItem>();
  item->title = from->Text("title");
  item->desc = from->Text("desc");
  item->content = Allowed(from->Text("content"));
  // The picture is optional and an absent one becomes an empty path; the content has no such way
  // round the check.
  item->image = from->Has("image") ? Allowed(from->Text("image")) : "";
  item->id = static_cast<uint64_t>(from->Long("id"));
  // The handler is captured by value, which keeps it alive until the service answers. It may be
  // empty when the script does not care about the result.
  mods.uploadMod(item, [done](int code) {
    if (done) done->AsListener()({code});
  });
}
void Query(ModSystem& mods, int kind, int page, const Handler& listed) {
  // With nobody to take the page, no request is made. Upload and Sync differ: they do their work
  // even without a handler.
  if (!listed) return;
  mods.queryMod(kind, page, [listed](int code, const Ref<ModQueryList>& found) {
    // Made before the list is looked at, so a failed query still hands the script an empty "items"
    // and a "total" of 0 beside the code, and it need not test for null.
    auto items = Make<JsonArray>();
    if (found)
      for (auto& item : found->items)
        items->Add(Make<JsonObject>({{"title", item->title},
                                     {"desc", item->desc},
                                     {"image", item->image},
                                     {"subscribed", item->subscribed()}}));
    // "total" counts all pages, so it can exceed the number of items. "subscribed" is the state at
    // the time of the answer and does not follow later changes.
    listed->AsListener()({code, Make<JsonObject>({{"items", items}, {"total", found ? found->total : 0}})});
  });
}
void Sync(ModSystem& mods, const Handler& done) {
  // The handler is optional, as the registration gives null for it; the synchronisation runs
  // either way.
  mods.syncMod([done](int code) {
    if (done) done->AsListener()({code});
  });
}
// The number is cast without a range check, and one that matches no configuration gives null. The
// result is a copy, so a script's changes to it do not reach the system.
Value ConfigOf(ModSystem& mods, int platform) {
  auto config = mods.getModConfig(static_cast<ModPlatform>(platform));
  return config ? Value(Make<JsonObject>({{"platform", platform}, {"app", config->app}})) : Value();
}

// Kept beside ModSystem::modGetPassword because the script's function cannot be got back out of
// the std::function that wraps it. There is one for the whole program, whichever system it was set
// on.
Handler askForPassword;

// The event methods are added first, then the rest of the chain. Where a name is given twice, as
// with "add", the arguments choose: an address goes through Allowed, while a mod was checked when
// the script created it or read it in.
[[maybe_unused]] const auto& modSystem =
    WithEvents(ScriptClass::Of<ModSystem>("ModSystem", "IEventEmitter"))
        .StaticRead("instance", [] { return Ref<ModSystem>(ModSystem::instance); })
        .StaticWrite("instance", [](Ref<ModSystem> system) { ModSystem::instance = system; })
        .StaticRead("modHasEnabled", &ModSystem::modHasEnabled)
        .Static("getDirMods", [](std::string folder) { return ModSystem::getDirMods(Allowed(folder)); })
        .Method("get", &ModSystem::get, {false})
        .Method("create", [](ModSystem& m, std::string url) { return m.create(Allowed(url)); })
        .Method("add", [](ModSystem& m, std::string url) { return m.add(Allowed(url)); })
        .Method("add", [](ModSystem& m, Ref<Mod> one) { return m.add(one); })
        .Method("remove", &ModSystem::remove)
        .Method("clear", &ModSystem::clear)
        .Method("enable", &ModSystem::enable)
        .Method("save", &ModSystem::save)
        .Method("prepareMods", &ModSystem::prepareMods)
        .Method("loadMods", &ModSystem::loadMods)
        .Method("modLoaded", [](ModSystem& m, Ref<Mod> one) { m.modLoaded(one.Get()); })
        .Method("syncMods",
                [](ModSystem& m, std::vector<std::string> paths) {
                  // All paths are checked before the first is used. syncMods both adds and
                  // removes, so an error halfway would leave the list partly changed.
                  for (auto& path : paths) Allowed(path);
                  m.syncMods(paths);
                })
        .Method("rebuildCaches", &ModSystem::rebuildCaches)
        .Method("getCache", [](ModSystem& m, std::string kind) { return AllOf(m.getCache(kind)); })
        .Method("getAsset", [](ModSystem& m, std::string kind, std::string name) { return m.getAsset(kind, name); })
        .Method("getJson", &Row, {Value()})
        .Method("getSound", &ModSystem::getSound)
        .Method("getSprite", &ModSystem::getSprite)
        .Method("getScript", &ModSystem::getScript)
        .Method("hasScript", &ModSystem::hasScript)
        .Method("getAssetBundle", [](ModSystem& m, std::string name) { return m.getAsset("AB", name); })
        .Method("removeBaseAsset", &ModSystem::removeBaseAsset)
        .Method("addBaseAsset", &ModSystem::addBaseAsset)
        .Method("baseAssetRemoved", &ModSystem::baseAssetRemoved)
        .Method("resetBaseAssets", &ModSystem::resetBaseAssets)
        .Read("mods", [](ModSystem& m) { return m.mods; })
        .Read("enabledMods", &ModSystem::enabledMods)
        .Read("loaded", &ModSystem::loaded)
        .Read("ok", &ModSystem::ok)
        .Read("cachePath", &ModSystem::cachePath)
        .Read("cacheDir", [](ModSystem& m) { return m.cacheDir; })
        .Read("modExt", [](ModSystem& m) { return m.modExt; })
        .Method("uploadMod", &Upload)
        .Method("queryMod", &Query)
        .Method("syncMod", &Sync, {Value()})
        .Method("getModConfig", &ConfigOf)
        .Read("modConfig",
              [](ModSystem& m) {
                // Each entry goes through ConfigOf, so a script sees the same shape here as from
                // getModConfig.
                std::vector<Value> all;
                for (auto& config : m.modConfig) all.push_back(ConfigOf(m, static_cast<int>(config.platform)));
                return all;
              })
        .Read("modPlatform", [](ModSystem& m) { return static_cast<int>(m.modPlatform); })
        .Read("modSDK", [](ModSystem& m) { return m.modSDK; })
        .Read("uploadIDName", [](ModSystem& m) { return std::string(m.uploadIDName); })
        .Field("needRestart", &ModSystem::needRestart)
        .Field("version", &ModSystem::version)
        .Field("maxPrepare", &ModSystem::maxPrepare)
        .Field("cacheDirs", &ModSystem::cacheDirs)
        .Field("urlTutorial", &ModSystem::urlTutorial)
        .Read("modGetPassword", [](ModSystem&) { return askForPassword; })
        .Write("modGetPassword", [](ModSystem& m, Handler ask) {
          // The old function is dropped before the new handler is looked at. Setting null
          // therefore brings back the system's own password dialog.
          askForPassword = ask;
          m.modGetPassword = nullptr;
          if (!ask) return;
          // The script gets the mod and a function to call with the password. That function holds
          // its own copy of the answer callback, so the script may call it much later, after this
          // one has returned. Called without arguments it answers with an empty password.
          m.modGetPassword = [ask](Mod* one, const std::function<void(std::string)>& answer) {
            ask->AsListener()({one, App::Script()->env->MakeFunction([answer](Args& args) {
                                 answer(args.empty() ? "" : args[0].ToStr());
                                 return Value();
                               })});
          };
        });
}  // namespace
